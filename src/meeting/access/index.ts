/** How people reach a meeting: its details, its invitation to copy, its numbers and the phone's commands. */
export { AgendaText } from './AgendaText';
export { ConferenceControlsModal } from './ConferenceControlsModal';
export { ConferenceDetails } from './ConferenceDetails';
export { CopyDetailsButton, MeetingLinkBox } from './copy';
export { PasscodeValue } from './PasscodeValue';
export { PhoneControlsList, SupportPhoneControls } from './PhoneControlsList';
