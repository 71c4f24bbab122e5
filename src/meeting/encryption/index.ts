export { encryptMeeting } from './encryptMeeting';
export { useEncryptionNotices } from './useEncryptionNotices';
