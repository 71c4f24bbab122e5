import { dispatch } from '@/core/dispatcher';
import './OverlayStore';

export const OverlayActions = {
  show: (overlayType: string) => dispatch({ type: 'SHOW_OVERLAY', overlayType }),
  hide: (overlayType: string) => dispatch({ type: 'HIDE_OVERLAY', overlayType }),
  /** The viewer has answered the browser with no. */
  hidePermissionOverlayAsDenied: () => dispatch({ type: 'WEBRTC_PERMISSION_DENIED' }),
};
