/*
 * Turns plain calls into dispatched actions for the dashboard's shared state. The store is
 * imported only for its effect, so that it exists before an action is sent.
 */
import { dispatch } from '@/core/dispatcher';
import './DashboardStore';

export const DashboardActions = Object.freeze({
  toggleMenu: (show?: boolean) => dispatch({ type: 'DASHBOARD_TOGGLE_MENU', show }),
  toggleSidebar: (show?: boolean) => dispatch({ type: 'DASHBOARD_TOGGLE_SIDEBAR', show }),
  showAdminHint: () => dispatch({ type: 'DASHBOARD_TOGGLE_ADMIN_HINT', show: true }),
  hideAdminHint: () => dispatch({ type: 'DASHBOARD_TOGGLE_ADMIN_HINT', show: false }),
  receivedChatRooms: (rooms: readonly unknown[]) =>
    dispatch({ type: 'DASHBOARD_CHAT_ROOMS_RECEIVED', rooms }),
});
