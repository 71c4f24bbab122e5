import type { InCallViewType } from '@/core/constants';
import type { Nothing } from '@/core/dispatcher';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** How the stage shows people from now on; `persist` remembers it for later meetings. */
    RECEIVE_INCALL_VIEW_CHANGE: { viewType: InCallViewType; persist: boolean };
    /** The stage goes back to how the viewer last chose it. */
    RESET_INCALL_VIEW: Nothing;
    /** The viewer's own tile in the gallery comes or goes. */
    TOGGLE_SELF_VIEW: Nothing;
    /** Two people see each other in the arrangement for two, or not. */
    TOGGLE_P2P_VIEW: Nothing;
  }
}
