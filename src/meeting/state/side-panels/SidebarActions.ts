/*
 * Offers the opening and closing of panels as plain functions that dispatch an action with
 * `isVisible`. The bare import has the store's module evaluated first, so `SidebarStore` exists
 * even where a caller takes only the actions.
 */
import { dispatch } from '@/core/dispatcher';
import './SidebarStore';

type PanelAction =
  | 'RECEIVE_LEFT_SIDEBAR_VISIBILITY_CHANGE'
  | 'RECEIVE_POLL_VISIBILITY_CHANGE'
  | 'RECEIVE_CHAT_VISIBILITY_CHANGE'
  | 'RECEIVE_PARTICIPANTS_LIST_VISIBILITY_CHANGE'
  | 'RECEIVE_INVITE_PARTICIPANTS_VISIBILITY_CHANGE';

/**
 * Gives back a function, since `show(…)` itself already runs while the object below is built; the
 * dispatch waits for the later call.
 */
const show = (type: PanelAction) => () => dispatch({ type, isVisible: true });
const hide = (type: PanelAction) => () => dispatch({ type, isVisible: false });

/** The only way to open and close what stands beside the stage. */
export const SidebarActions = {
  showLeftSidebar: show('RECEIVE_LEFT_SIDEBAR_VISIBILITY_CHANGE'),
  hideLeftSidebar: hide('RECEIVE_LEFT_SIDEBAR_VISIBILITY_CHANGE'),
  showPoll: show('RECEIVE_POLL_VISIBILITY_CHANGE'),
  hidePoll: hide('RECEIVE_POLL_VISIBILITY_CHANGE'),
  showChat: show('RECEIVE_CHAT_VISIBILITY_CHANGE'),
  hideChat: hide('RECEIVE_CHAT_VISIBILITY_CHANGE'),
  showParticipantsList: show('RECEIVE_PARTICIPANTS_LIST_VISIBILITY_CHANGE'),
  hideParticipantsList: hide('RECEIVE_PARTICIPANTS_LIST_VISIBILITY_CHANGE'),
  showInviteParticipants: show('RECEIVE_INVITE_PARTICIPANTS_VISIBILITY_CHANGE'),
  hideInviteParticipants: hide('RECEIVE_INVITE_PARTICIPANTS_VISIBILITY_CHANGE'),
};
