import { Platform } from '@/core/platform';
import { InCallStore } from '@/meeting/state';
import { isInField } from '@/ui/layout/keyboard';

/** Covers the room while the browser asks for camera and microphone. */
export const BROWSER_PERMISSIONS_OVERLAY = 'BROWSER_PERMISSIONS_OVERLAY';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    SHOW_OVERLAY: { overlayType: string };
    HIDE_OVERLAY: { overlayType: string };
  }
}

/** Who has given permission before isn't asked: nothing needs explaining then. */
const ASKING_MS = 1_000;

interface OverlayState {
  readonly visible: readonly string[];
}

/** What covers the room at present. */
class Overlays extends InCallStore<OverlayState> {
  #pending: ReturnType<typeof setTimeout> | undefined;

  protected override handlers = this.handle({
    SHOW_OVERLAY: (state, { overlayType }) => {
      // that one comes with the browser's question alone
      if (overlayType !== BROWSER_PERMISSIONS_OVERLAY && !state.visible.includes(overlayType))
        state.visible.push(overlayType);
    },
    HIDE_OVERLAY: (state, { overlayType }) => {
      if (overlayType === BROWSER_PERMISSIONS_OVERLAY) this.#cancel();
      state.visible = state.visible.filter((type) => type !== overlayType);
    },
    WEBRTC_USER_MEDIA_REQUEST: () => {
      // these ask in windows of their own
      if (Platform.isPhoneShell() || Platform.isDesktopShell()) return;
      this.#cancel();
      this.#explainLater();
    },
    WEBRTC_USER_MEDIA_REQUEST_DONE: (state) => {
      if (!this.#cancel())
        state.visible = state.visible.filter((type) => type !== BROWSER_PERMISSIONS_OVERLAY);
    },
  });

  isOverlayVisible = (overlayType: string) => this.state.visible.includes(overlayType);
  isBrowserPermissionsOverlayVisible = () => this.isOverlayVisible(BROWSER_PERMISSIONS_OVERLAY);

  /** A device can be slow, too, without any question: somebody who writes meanwhile isn't interrupted. */
  #explainLater(): void {
    this.#pending = setTimeout(() => {
      if (isInField()) return this.#explainLater();
      this.#pending = undefined;
      this.change((state) => void state.visible.push(BROWSER_PERMISSIONS_OVERLAY));
    }, ASKING_MS);
  }

  protected override fresh(): OverlayState {
    this.#cancel();
    return this.initial;
  }

  /** True when the browser had been asked, and had not answered yet. */
  #cancel(): boolean {
    const wasPending = this.#pending !== undefined;
    clearTimeout(this.#pending);
    this.#pending = undefined;
    return wasPending;
  }
}

export const OverlayStore = new Overlays({ visible: [] });
