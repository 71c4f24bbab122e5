// @vitest-environment jsdom
import { act, render } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { fakeCable } from '@/core/channels/fakeCable';
import { dispatch } from '@/core/dispatcher';
import { AccountChannel } from '@/session/account';
import { UserPresenceChannel } from './UserPresenceChannel';
import { UserPresencePinger } from './UserPresencePinger';

// Account, clock and channels are all steered from here: subscribe, unsubscribe and perform are
// replaced, so nothing reaches a real connection, and the fake clock moves Date.now() along with
// the timers. The away reckoning depends on both.
it('says each minute that the account’s owner is there, and nothing for a guest', () => {
  vi.useFakeTimers();
  const subscribe = vi.spyOn(UserPresenceChannel, 'subscribe').mockReturnValue();
  const unsubscribe = vi.spyOn(UserPresenceChannel, 'unsubscribe').mockReturnValue();
  const ping = vi.spyOn(UserPresenceChannel, 'perform').mockReturnValue();
  const listen = vi.spyOn(AccountChannel, 'subscribe').mockReturnValue();
  vi.spyOn(AccountChannel, 'unsubscribe').mockReturnValue();
  render(<UserPresencePinger />);
  expect(subscribe).not.toHaveBeenCalled();

  act(() => dispatch({ type: 'RECEIVE_ACCOUNT', account: { id: 1, token: 'a' } }));
  expect([subscribe.mock.calls, listen.mock.calls]).toEqual([
    [[{ account_token: 'a' }]],
    [[{ account_token: 'a' }]],
  ]);
  // The timer starts with the subscription at 0, so nothing is due at 59,999 ms. The next step
  // lands on exactly 120,000 ms and takes in the ticks at 60,000 and 120,000.
  vi.advanceTimersByTime(59_999);
  expect(ping).not.toHaveBeenCalled();
  vi.advanceTimersByTime(60_001);
  // splice(0) empties the list of calls in place, so told() gives just what came since it was last
  // asked.
  const told = () => ping.mock.calls.splice(0).map(([action]) => action);
  expect(told()).toEqual(['ping', 'ping']);
  // Ticks run from 180,000 to 600,000 ms. The last one finds the page untouched for the full ten
  // minutes and says 'away'; the seven before it still ping.
  vi.advanceTimersByTime(8 * 60_000);
  expect(new Set(told())).toEqual(new Set(['away', 'ping']));
  // The first touch ends the absence and tells at once; the second finds nobody away and waits for
  // the timer.
  window.dispatchEvent(new Event('pointermove'));
  window.dispatchEvent(new Event('pointermove'));
  expect(told()).toEqual(['ping']);

  act(() => dispatch({ type: 'ACCOUNT_SIGN_OUT' }));
  vi.advanceTimersByTime(120_000);
  expect([ping.mock.calls.length, unsubscribe.mock.calls.length]).toEqual([0, 1]);
  vi.useRealTimers();
});

// The session must name the administrator before the pinger renders. The account is still followed
// for changes, but its owner's presence isn't claimed.
it('passes no administrator off as the owner of the account that they look through', () => {
  const cable = fakeCable();
  dispatch({ type: 'RECEIVE_SESSION', session: { administrator: 'Marta Lindqvist' } });
  dispatch({ type: 'RECEIVE_ACCOUNT', account: { id: 1, token: 'a' } });
  render(<UserPresencePinger />);
  expect(cable.subscribed().map(({ channel }) => channel)).toEqual(['AccountChannel']);
});
