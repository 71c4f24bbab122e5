// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { Toasts } from '@/ui/toast';
import { showDeviceInUseToast } from './DeviceInUseToasts';
import { OverlayActions } from './OverlayActions';
import { BROWSER_PERMISSIONS_OVERLAY, OverlayStore } from './OverlayStore';

// The store waits a second with `setTimeout`, so the tests move the clock themselves.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  // The store is shared by the tests. Its reset comes before the real clock returns, so that a
  // wait still pending is cleared on the clock that started it.
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  vi.useRealTimers();
});

test('explains the browser’s question only to those who think about it', () => {
  const asked = () => OverlayStore.isBrowserPermissionsOverlayVisible();
  dispatch({ type: 'WEBRTC_USER_MEDIA_REQUEST' });
  // Answered after 300 of the 1,000 ms: the wait is cancelled, and even 5,000 ms later nothing
  // shows.
  vi.advanceTimersByTime(300);
  dispatch({ type: 'WEBRTC_USER_MEDIA_REQUEST_DONE' });
  vi.advanceTimersByTime(5_000);
  expect(asked()).toBe(false);

  const field = document.body.appendChild(document.createElement('input'));
  field.focus();
  dispatch({ type: 'WEBRTC_USER_MEDIA_REQUEST' });
  // The wait ends at 1,000, 2,000 and 3,000 ms, finds the focus in a field each time and begins
  // again. With the field gone, the one ending at 4,000 ms shows the dialog.
  vi.advanceTimersByTime(3_000);
  expect(asked()).toBe(false);
  field.remove();
  vi.advanceTimersByTime(1_000);
  expect(asked()).toBe(true);
  dispatch({ type: 'WEBRTC_USER_MEDIA_REQUEST_DONE' });
  expect(asked()).toBe(false);
});

test('shows other overlays when asked, until the next meeting', () => {
  // SHOW_OVERLAY leaves this type out, so the first answer below stays false.
  OverlayActions.show(BROWSER_PERMISSIONS_OVERLAY);
  OverlayActions.show('HELP');
  expect([OverlayStore.isBrowserPermissionsOverlayVisible(), OverlayStore.isOverlayVisible('HELP')]).toEqual([
    false,
    true,
  ]);
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  expect(OverlayStore.isOverlayVisible('HELP')).toBe(false);
});

test('names one device of each kind at a time', () => {
  const shown = new Map<number, unknown>();
  vi.spyOn(Toasts, 'info').mockImplementation((label) => {
    // Dismissed notices keep their entry, with undefined as label, so the size still gives a new
    // number. The third toast dismisses number 1 and leaves the headset's alone.
    const id = shown.size + 1;
    shown.set(id, label);
    return id;
  });
  vi.spyOn(Toasts, 'dismiss').mockImplementation((id) => void shown.set(Number(id), undefined));
  showDeviceInUseToast({ kind: 'videoinput', label: 'Desk camera' });
  showDeviceInUseToast({ kind: 'audioinput', label: 'Headset' });
  showDeviceInUseToast({ kind: 'videoinput', label: 'Room camera' });
  expect([...shown.values()]).toEqual([undefined, 'Headset', 'Room camera']);
});
