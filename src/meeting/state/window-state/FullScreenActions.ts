/*
 * Puts the two window states behind one object: full screen goes through FullScreenAPI, while
 * expanding the stage is a plain action that FullScreenStore turns into state.
 */
import { dispatch } from '@/core/dispatcher';
import { FullScreenAPI } from './FullScreenAPI';
import './FullScreenStore';

export const FullScreenActions = {
  subscribe: FullScreenAPI.subscribe,
  unsubscribe: FullScreenAPI.unsubscribe,
  setFullScreen: (page?: Document) => void FullScreenAPI.setFullScreen(page),
  exitFullScreen: (page?: Document) => void FullScreenAPI.exitFullScreen(page),
  /** Hides the tiles below the stage. */
  setExpanded: () => dispatch({ type: 'EXPANDED_ENABLED' }),
  exitExpanded: () => dispatch({ type: 'EXPANDED_DISABLED' }),
};
