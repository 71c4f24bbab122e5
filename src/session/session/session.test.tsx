// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Dispatcher, dispatch } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { AccountChannel } from '@/session/account';
import { CustomerNotificationChannel, CustomerNotifications } from './CustomerNotifications';
import { Session } from './index';
import { TimezoneProvider } from './TimezoneProvider';
import { TimezoneReport } from './TimezoneReport';
import { UserPresenceChannel } from './UserPresenceChannel';
import { UserPresencePinger } from './UserPresencePinger';

// Braces are spared with void: the hook gives back undefined, as Vitest would take a returned
// function for a clean-up.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// No test before this one may dispatch a session, or getSSO() would answer and not throw: the
// store is shared by the whole module.
it('tells a failed load before the error, and throws for questions that come too early', () => {
  const happened: string[] = [];
  Session.on('ERROR', () => happened.push('ERROR')).on('LOAD_ERROR_EVENT', () => happened.push('LOAD'));
  dispatch({ type: 'RECEIVE_SESSION_ERROR', error: 'errors.session.get' });
  expect(happened).toEqual(['LOAD', 'ERROR']);
  expect(() => Session.getSSO()).toThrow('Session#get called before the Store is bootstraped');
});

it('says each minute that the account’s owner is there, and nothing for a guest', () => {
  const subscribe = vi.spyOn(UserPresenceChannel, 'subscribe').mockReturnValue();
  const unsubscribe = vi.spyOn(UserPresenceChannel, 'unsubscribe').mockReturnValue();
  const ping = vi.spyOn(UserPresenceChannel, 'perform').mockReturnValue();
  const listen = vi.spyOn(AccountChannel, 'subscribe').mockReturnValue();
  vi.spyOn(AccountChannel, 'unsubscribe').mockReturnValue();
  render(<UserPresencePinger />);
  expect(subscribe).not.toHaveBeenCalled();

  // act() lets React render again and run its effects before the calls are compared; both channels
  // are to be joined with the account's token.
  act(() => dispatch({ type: 'RECEIVE_ACCOUNT', account: { id: 1, token: 'a' } }));
  expect([subscribe.mock.calls, listen.mock.calls]).toEqual([
    [[{ account_token: 'a' }]],
    [[{ account_token: 'a' }]],
  ]);
  vi.advanceTimersByTime(59_999);
  expect(ping).not.toHaveBeenCalled();
  // This brings the clock to 120,000 ms, so the ticks of the first and the second minute have both
  // passed.
  vi.advanceTimersByTime(60_001);
  expect(ping.mock.calls).toEqual([['ping'], ['ping']]);

  // Nothing empties the recorded calls here. The count of 2 after two more minutes means that no
  // ping was added since sign-out.
  act(() => dispatch({ type: 'ACCOUNT_SIGN_OUT' }));
  vi.advanceTimersByTime(120_000);
  expect([ping.mock.calls.length, unsubscribe.mock.calls.length]).toEqual([2, 1]);
});

it('hands on each notice for this host once', () => {
  vi.spyOn(CustomerNotificationChannel, 'subscribe').mockReturnValue();
  const notices: unknown[] = [];
  // Listens at the dispatcher itself, so the test sees the actions as any store would.
  Dispatcher.register((action) => {
    if (action.type === 'RECEIVE_CUSTOMER_NOTIFICATION') notices.push(action);
  });
  // Subscribing twice is deliberate: a second listener on the channel would hand on each notice
  // twice.
  CustomerNotifications.subscribe();
  CustomerNotifications.subscribe();
  // Notice 1 names no domain and is for everybody, 2 names this page's host, and 3 names another
  // and must be dropped.
  for (const [id, domain] of [
    [1, undefined],
    [2, location.host],
    [3, 'other.example'],
  ])
    CustomerNotificationChannel.emit('CHANNEL_DATA_RECEIVED', { id, message: 'Tonight', domain } as never);
  // The domain isn't part of what is handed on. Notice 2 proves it: toEqual would fail if its host
  // were still there.
  const notice = (id: number) => ({
    type: 'RECEIVE_CUSTOMER_NOTIFICATION',
    customer_notification: { id, message: 'Tonight' },
  });
  expect(notices).toEqual([notice(1), notice(2)]);
});

it('reports each zone once, and a failure to nobody but the log', async () => {
  const reported = vi.spyOn(errorReporter, 'sendError').mockReturnValue();
  let zone = 'Europe/Stockholm';
  const send = vi.fn((sent: string) =>
    sent === 'Asia/Tokyo' ? Promise.reject(new Error('away')) : Promise.resolve(),
  );
  const report = new TimezoneReport(() => zone, send);
  // The second check begins while the first is still under way, and must not send the same zone
  // again.
  await Promise.all([report.check(), report.check()]);
  zone = 'Asia/Tokyo';
  // Sending Tokyo is refused, yet the next check doesn't try again, and the failure is logged
  // once. check() has to resolve all the same, or the await would fail the test.
  await report.check();
  await report.check();
  expect([send.mock.calls, reported.mock.calls.length]).toEqual([[['Europe/Stockholm'], ['Asia/Tokyo']], 1]);
});

it('shows the client after the first report or two seconds, and never takes it away again', async () => {
  // The resolvers are gathered but never called, so no report is ever answered. It is the time
  // limit that brings the client up here.
  const answers: (() => void)[] = [];
  const report = { check: vi.fn(() => new Promise<void>((resolve) => answers.push(resolve))) };
  render(
    <TimezoneProvider loading="Loading" report={report}>
      Client
    </TimezoneProvider>,
  );
  const shown = () => [screen.queryByText('Loading') !== null, screen.queryByText('Client') !== null];
  expect(shown()).toEqual([true, false]);
  // The async variant lets promises settle between timers, and act() has React draw the result
  // before the screen is read.
  await act(() => vi.advanceTimersByTimeAsync(2000));
  expect(shown()).toEqual([false, true]);
  // Twelve seconds in, the report has been checked three times, and checks that are still open
  // don't bring the loading text back.
  await act(() => vi.advanceTimersByTimeAsync(10_000));
  expect([report.check.mock.calls.length, shown()]).toEqual([3, [false, true]]);
});
