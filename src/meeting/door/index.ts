export { GuestDoor } from './GuestDoor';
export { GUEST_NAME, GuestNameForm } from './GuestNameForm';
export { guestName } from './guestName';
