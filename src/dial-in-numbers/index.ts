export type { DialInNumber } from './DialInNumber';
export { DialInNumberActions } from './DialInNumberActions';
export { DialInNumbersPricingPanel } from './DialInNumbersPricingPanel';
export { DIAL_IN_NUMBER_LOCALES, DialInNumbersStore, type DialInStatus } from './DialInNumbersStore';
export { DialInNumberTable } from './DialInNumberTable';
export { ISO_COUNTRIES } from './isoCountries';
export { PhoneNumberLink } from './PhoneNumberLink';
