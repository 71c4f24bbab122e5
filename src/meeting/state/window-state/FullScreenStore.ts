import { type Nothing, Store } from '@/core/dispatcher';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    FULL_SCREEN_ENABLED: Nothing;
    FULL_SCREEN_DISABLED: Nothing;
    /** The stage takes the place of the tiles below it. */
    EXPANDED_ENABLED: Nothing;
    EXPANDED_DISABLED: Nothing;
  }
}

interface WindowUse {
  readonly fullScreen: boolean;
  readonly expanded: boolean;
}

/** Whether the room has the whole screen, and the stage the whole room. */
class WindowUses extends Store<WindowUse> {
  protected override handlers = this.handle({
    FULL_SCREEN_ENABLED: (state) => {
      state.fullScreen = true;
    },
    FULL_SCREEN_DISABLED: (state) => {
      state.fullScreen = false;
    },
    EXPANDED_ENABLED: (state) => {
      state.expanded = true;
    },
    EXPANDED_DISABLED: (state) => {
      state.expanded = false;
    },
    ACCOUNT_SIGN_OUT: (state) => void Object.assign(state, this.initial),
  });

  isFullScreen = () => this.state.fullScreen;
  isExpanded = () => this.state.expanded;
}

export const FullScreenStore = new WindowUses({ fullScreen: false, expanded: false });
