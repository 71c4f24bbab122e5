import type { InCallViewType } from '@/core/constants';
import type { Nothing } from '@/core/dispatcher';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** How the stage shows people from now on; `persist` remembers it for later meetings. */
    RECEIVE_INCALL_VIEW_CHANGE: { viewType: InCallViewType; persist: boolean };
    /** The stage goes back to how it began. */
    RESET_INCALL_VIEW: Nothing;
  }
}
