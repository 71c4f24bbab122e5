/*
 * Builds a command that enters or leaves full screen. Where the platform doesn't support it,
 * `look` returns undefined and no button appears.
 */
import { Platform } from '@/core/platform';
import { FullScreenActions, FullScreenStore } from '@/meeting/state';
import { Command } from './Command';

/** The room without the browser around it. */
export const toggleFullScreen = new Command({
  follows: [FullScreenStore],
  look() {
    if (!Platform.supportsFullScreen()) return undefined;
    const isFull = FullScreenStore.isFullScreen();
    return {
      icon: isFull ? 'compress' : 'full-screen',
      label: isFull ? 'call_toolbar.exit_fullscreen' : 'call_toolbar.fullscreen',
      isPossible: true,
    };
  },
  // Asks the store at the press, so the action follows the state of that moment and not the label
  // last drawn.
  run: () =>
    FullScreenStore.isFullScreen() ? FullScreenActions.exitFullScreen() : FullScreenActions.setFullScreen(),
});
