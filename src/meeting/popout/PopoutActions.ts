import { dispatch } from '@/core/dispatcher';

export const PopoutActions = {
  /** Moves the stage into a window of its own, or back. The room can show everybody meanwhile. */
  setPoppedOut: (isPoppedOut: boolean, shouldMainApplyGallery = false) =>
    dispatch({ type: 'POPOUT', isPoppedOut, shouldMainApplyGallery }),
};
