export { AgendaText } from './AgendaText';
export { ConferenceControlsModal } from './ConferenceControlsModal';
export { ConferenceDetails } from './ConferenceDetails';
export { ConferenceDetailsActions } from './ConferenceDetailsView';
export { PasscodeValue } from './PasscodeValue';
export { PhoneControlsList } from './PhoneControlsList';
export { SupportModal } from './SupportModal';
