export { BreakoutBanner, BreakoutNews } from './BreakoutBanner';
export { BreakoutHelpRequestModal } from './BreakoutHelpRequestModal';
export { BreakoutInvitationModal } from './BreakoutInvitationModal';
export { ClosedRoom } from './ClosedRoom';
export { manageRooms } from './manageRooms';
export { useRoomChange } from './useRoomChange';
