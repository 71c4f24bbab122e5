import type { InCallViewType } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import { FeatureActions } from '@/core/features';
import './inCallViewPayloads';

export const InCallViewActions = {
  toggleSelfView: () => dispatch({ type: 'TOGGLE_SELF_VIEW' }),
  toggleP2PView: () => dispatch({ type: 'TOGGLE_P2P_VIEW' }),
  changeInCallView: (viewType: InCallViewType, persist = true) =>
    dispatch({ type: 'RECEIVE_INCALL_VIEW_CHANGE', viewType, persist }),
  /** What the person chose on this device on earlier visits: features, and the view that one of them used to be. */
  async loadSaved() {
    const view = await FeatureActions.loadSavedFeatures();
    if (view) InCallViewActions.changeInCallView(view);
  },
  reset: () => dispatch({ type: 'RESET_INCALL_VIEW' }),
};
