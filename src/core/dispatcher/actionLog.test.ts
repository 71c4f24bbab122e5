// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { Logger } from '@/core/errors';
import { Dispatcher } from './index';

it('prints the type of each delivered action while the storage key is filled and debug lines are on', () => {
  const debug = vi.spyOn(console, 'debug').mockReturnValue();
  const send = (key: string, debugs: boolean) => {
    localStorage.setItem('LOG_DISPATCHED_EVENTS', key);
    Logger.setDebugOutput(debugs);
    Dispatcher.dispatch({ type: 'REQUEST_UNAUTHORIZED' });
    return debug.mock.calls.length;
  };
  // Each number is the running total of one spy, not the prints of that call. So 0, 0, 1 says that
  // the third dispatch alone printed, the one with both the key and debug lines on.
  expect([send('', true), send('yes', false), send('yes', true)]).toEqual([0, 0, 1]);
  expect(debug).toHaveBeenCalledWith('Dispatcher:', 'REQUEST_UNAUTHORIZED');
});
