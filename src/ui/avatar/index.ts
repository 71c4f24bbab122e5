export { Avatar } from './Avatar';
export { AvatarHelpers } from './AvatarHelpers';
export { ParticipantIconButton } from './ParticipantIconButton';
export { Person } from './Person';
