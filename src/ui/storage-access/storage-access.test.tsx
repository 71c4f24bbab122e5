// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Dispatcher } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import texts from '@/locales/en/common/shell.json';
import { InLanguage } from '@/ui/text/InEnglish';
import { SafariStorageAccessGate, SessionKeepAlive } from './index';

// A single word stands in for the error screen, so the tests can compare the page's whole text.
vi.mock('../error/ErrorScreen', () => ({ ErrorScreen: () => 'failed' }));
const request = vi.fn<() => Promise<void>>();

// Both must hold for the gate to ask at all; set anew before each test, they also undo the
// override in the first one.
beforeEach(() => {
  vi.spyOn(Platform, 'isIframe').mockReturnValue(true);
  vi.spyOn(Platform, 'isSafari').mockReturnValue(true);
});
afterEach(cleanup);

const show = async (hasAccess: boolean) => {
  // The gate looks for these functions on the document while it first renders, so they must be
  // there before render.
  Object.assign(document, { hasStorageAccess: async () => hasAccess, requestStorageAccess: request });
  render(
    <InLanguage messages={texts}>
      <SafariStorageAccessGate>client</SafariStorageAccessGate>
    </InLanguage>,
  );
  // Lets the promise of the access check settle, and the state it sets be drawn, before the text
  // is read.
  await act(async () => {});
  return document.body.textContent;
};

it('draws the client at once where no frame of Safari holds it', async () => {
  // Access is denied here as well, so the client can show only because the gate never asks.
  vi.mocked(Platform.isSafari).mockReturnValue(false);
  expect(await show(false)).toBe('client');
});

it('draws it as soon as access is known', async () => expect(await show(true)).toBe('client'));

it.each([
  ['client', () => Promise.resolve()],
  ['failed', () => Promise.reject(new Error('refused'))],
])('asks by a click, and then shows: %s', async (shown, answer) => {
  request.mockImplementation(answer);
  vi.spyOn(console, 'error').mockReturnValue();
  expect(await show(false)).toBe('Click to load');
  await act(async () => void fireEvent.click(screen.getByRole('button')));
  expect(document.body.textContent).toBe(shown);
});

it('asks about the session when the page comes back or is refused something, at most once in five seconds, and never for a guest', () => {
  // The throttle goes by the clock, so time must be faked before the first call.
  vi.useFakeTimers();
  vi.spyOn(console, 'info').mockReturnValue();
  const ask = vi.spyOn(RequestHelper, 'validateAccountSession').mockResolvedValue(undefined);
  const comeBack = () => fireEvent(document, new Event('visibilitychange'));
  const { rerender } = render(<SessionKeepAlive isGuest />);
  comeBack();
  expect(ask).not.toHaveBeenCalled();
  rerender(<SessionKeepAlive isGuest={false} />);
  // Of three returns in a row the first asks at once; the others merge into one call when the five
  // seconds are over, which makes two.
  for (let time = 0; time < 3; time++) comeBack();
  expect(ask).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(5000);
  expect(ask).toHaveBeenCalledTimes(2);
  vi.advanceTimersByTime(5000);
  Dispatcher.dispatch({ type: 'REQUEST_UNAUTHORIZED' });
  expect(ask).toHaveBeenCalledTimes(3);
  rerender(<SessionKeepAlive isGuest />);
  // Lets the throttle's window pass, so that the silence after it comes from the guest and not
  // from the throttle.
  vi.advanceTimersByTime(5000);
  Dispatcher.dispatch({ type: 'REQUEST_UNAUTHORIZED' });
  expect(ask).toHaveBeenCalledTimes(3);
  vi.useRealTimers();
});
