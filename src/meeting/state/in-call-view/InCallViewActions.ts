import type { InCallViewType } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import './inCallViewPayloads';

export const InCallViewActions = {
  toggleSelfView: () => dispatch({ type: 'TOGGLE_SELF_VIEW' }),
  toggleP2PView: () => dispatch({ type: 'TOGGLE_P2P_VIEW' }),
  changeInCallView: (viewType: InCallViewType, persist = true) =>
    dispatch({ type: 'RECEIVE_INCALL_VIEW_CHANGE', viewType, persist }),
  reset: () => dispatch({ type: 'RESET_INCALL_VIEW' }),
};
