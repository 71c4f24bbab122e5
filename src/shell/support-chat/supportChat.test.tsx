// @vitest-environment jsdom
import { act, cleanup, render } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { InEnglish } from '@/ui/text/InEnglish';
import { SupportChatWidget } from './SupportChatWidget';

const service = {
  host: 'https://chat.example',
  scriptUrl: 'https://chat.example/widget.js',
  frameId: 'chat',
};
/**
 * Counts the script elements, because nothing else shows whether the script was asked for more
 * than once.
 */
const scripts = () => document.querySelectorAll(`script[src="${service.scriptUrl}"]`).length;
/**
 * Stands in for a widget that already runs and knows the person, so `tellChatUser` must choose
 * `update` and not `create`.
 */
const widget = {
  isInitialized: () => true,
  show: vi.fn(),
  hide: vi.fn(),
  on: vi.fn(),
  user: { isExists: vi.fn(async () => ({ data: {} })), create: vi.fn(), update: vi.fn() },
};

/**
 * Draws the chat in a place of the given width. jsdom lays nothing out, so the measured width has
 * to be made up. The site is reset first, or the token of an earlier test could still be in the
 * store.
 */
function open(width: number, token: string | undefined) {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  vi.spyOn(HTMLElement.prototype, 'getBoundingClientRect').mockReturnValue({ width, height: 9 } as DOMRect);
  dispatch({ type: 'SITE_RESET' });
  dispatch({
    type: 'RECEIVE_SITE',
    site: {
      domain: 'brand.example',
      display_name: 'Brand',
      image_icon: '/i.png',
      info: { fresh_desk_token: token },
    },
  });
  return render(
    <InEnglish>
      <SupportChatWidget email="ana@brand.example" name="Ana" accountId={7} />
    </InEnglish>,
  );
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(Platform, 'deployment', 'get').mockReturnValue({ supportChat: service });
  window.fcWidget = widget;
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

// 768 is the limit itself and still too narrow; the second row has the room but no token. These
// cases run before the one below, whose script element stays in the head and would spoil the count
// of zero.
it.each([
  [768, 'token'],
  [1200, undefined],
])('stays away from a place of %i px with the token %s', (width, token) => {
  open(width, token);
  act(() => vi.advanceTimersByTime(500));
  expect([window.fcSettings, scripts()]).toEqual([undefined, 0]);
});

// One pixel above the limit, so the chat is there.
it('tells the widget who and where, loads it once, and comes back to the former talk', async () => {
  const { unmount } = open(769, 'token');
  await act(() => vi.advanceTimersByTimeAsync(500));
  expect(window.fcSettings).toMatchObject({
    token: 'token',
    siteId: 'Brand',
    tags: ['brand.example'],
    externalId: 7,
    firstName: 'Ana',
    meta: { email: 'ana@brand.example' },
  });
  expect([widget.user.update.mock.calls.length, widget.show.mock.calls.length]).toEqual([1, 1]);

  // The outside script doesn't run here, so the test calls `onInit` itself and then plays the
  // widget's answer through the listener that was registered.
  window.fcSettings?.onInit();
  const created = widget.on.mock.calls.find(([event]) => event === 'user:created')?.[1];
  act(() => created({ data: { restoreId: 'r1' } }));
  // The new id has reached the settings, and the second run of the effect has added no second
  // script.
  expect([window.fcSettings?.restoreId, scripts()]).toEqual(['r1', 1]);
  unmount();
  expect(widget.hide).toHaveBeenCalled();
});
