export { BreakoutAdminActions } from './BreakoutAdminActions';
export { BreakoutBanner, BreakoutNews } from './BreakoutBanner';
export { BreakoutHelpRequestModal } from './BreakoutHelpRequestModal';
export { BreakoutInvitationFollower } from './BreakoutInvitationFollower';
export { BreakoutInvitationModal } from './BreakoutInvitationModal';
export { BreakoutStore } from './BreakoutStore';
export { ClosedRoom } from './ClosedRoom';
export { manageRooms } from './manageRooms';
export { useRoomChange } from './useRoomChange';
