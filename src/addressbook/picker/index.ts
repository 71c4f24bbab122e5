export { ContactPicker } from './ContactPicker';
export { peopleByAddress } from './peopleByAddress';
