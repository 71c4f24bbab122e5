import { InCallStore } from '../InCallStore';

interface PopoutState {
  readonly isPoppedOut: boolean;
  readonly shouldMainApplyGallery: boolean;
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    POPOUT: PopoutState;
  }
}

/** Whether the stage is in a window of its own, and the room shows the gallery meanwhile. */
class Popouts extends InCallStore<PopoutState> {
  protected override handlers = this.handle({
    POPOUT: (state, { isPoppedOut, shouldMainApplyGallery }) => {
      Object.assign(state, { isPoppedOut, shouldMainApplyGallery });
    },
  });

  isPoppedOut = () => this.state.isPoppedOut;
  shouldMainApplyGallery = () => this.state.shouldMainApplyGallery;
}

export const PopoutStore = new Popouts({ isPoppedOut: false, shouldMainApplyGallery: false });
