/*
 * Checks that FullScreen keeps FullScreenStore in step with the browser, with a bare EventTarget
 * in place of a real window.
 */
import { expect, it } from 'vitest';
import type { Page } from '@/core/platform';
import { FullScreen } from './FullScreenAPI';
import { FullScreenStore } from './index';

it('knows how the screen is, also when that changed between two meetings', () => {
  const document = { fullscreenElement: null as object | null };
  const window = Object.assign(new EventTarget(), { document });
  const fullScreen = new FullScreen(window as unknown as Page);
  const change = (element: object | null) => {
    document.fullscreenElement = element;
    window.dispatchEvent(new Event('fullscreenchange'));
    return FullScreenStore.isFullScreen();
  };
  fullScreen.subscribe();
  expect(change({})).toBe(true);
  fullScreen.unsubscribe();
  // Changed while unsubscribed: the store may still hold true from before, so subscribing again
  // has to read the present state.
  change(null);
  fullScreen.subscribe();
  expect(FullScreenStore.isFullScreen()).toBe(false);
  fullScreen.unsubscribe();
});
