export { BlockedPage } from './gates/BlockedPage';
export { MeetingLockGate } from './gates/MeetingLockGate';
export { SecurityGuard } from './gates/passcode/SecurityGuard';
export { keepInviterName } from './inviterName';
export { joinDefaults } from './joinDefaults';
export { MediaContainerGate } from './media-gate/MediaContainerGate';
export { presenceBeforeReload } from './presence';
export { SilentAudio } from './SilentAudio';
