export type { DialInNumber } from './DialInNumber';
export {
  CompanyNumberActions,
  DialInNumberActions,
  MeetingNumberActions,
  PersonalNumberActions,
  type Rehoming,
} from './DialInNumberActions';
export { DialInNumbersPricingPanel } from './DialInNumbersPricingPanel';
export {
  CompanyNumbersStore,
  DialInNumbersStore,
  type DialInStatus,
  MeetingNumbersStore,
  PersonalNumbersStore,
} from './DialInNumbersStore';
export { DialInNumberTable } from './DialInNumberTable';
export { ISO_COUNTRIES } from './isoCountries';
export { PhoneNumberLink } from './PhoneNumberLink';
