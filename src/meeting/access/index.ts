/** How people reach a meeting. What copies an invitation has an entrance of its own: "@/meeting/access/copy". */
export { AgendaText } from './AgendaText';
export { ConferenceControlsModal } from './ConferenceControlsModal';
export { ConferenceDetails } from './ConferenceDetails';
export { ConferenceDetailsActions } from './ConferenceDetailsView';
export { PasscodeValue } from './PasscodeValue';
export { PhoneControlsList, SupportPhoneControls } from './PhoneControlsList';
