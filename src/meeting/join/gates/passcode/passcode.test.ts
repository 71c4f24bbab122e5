// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { type AnyAction, Dispatcher } from '@/core/dispatcher';
import { errorReporter, Logger } from '@/core/errors';
import { RequestError, RequestHelper } from '@/core/requests';
import { openMeeting } from '@/meeting/state/testMeeting';
import { SecurityAPI } from './SecurityAPI';
import { SecurityStore } from './SecurityStore';

const heard: AnyAction[] = [];
// Registered once for all tests, so `heard` has to be emptied between them. `void` drops the
// number that `push` returns.
Dispatcher.register((action) => void heard.push(action));
const reported = vi.fn();

beforeEach(() => {
  vi.spyOn(Logger, 'error').mockReturnValue();
  vi.spyOn(errorReporter, 'sendError').mockImplementation(reported);
  openMeeting();
  // Emptied after `openMeeting`, so that nothing dispatched while opening counts. It is emptied in
  // place because the callback above keeps using this same array.
  heard.length = 0;
  reported.mockClear();
});

/**
 * The methods can be taken off the object because none of them uses `this`.
 */
const { requestPasscodeBypass: bypass, validateSharedPasscode, validateUniquePasscode } = SecurityAPI;
const shared = () => validateSharedPasscode('27');
const unique = () => validateUniquePasscode('27');
const refusal = (status: number) => new RequestError('no', status);

// The last column is the number of error reports: one for the 502, none for the 403 or for a
// network error without a status.
test.each([
  ['a recorder', bypass, {}, { type: 'BYPASS_PASSCODE_ALLOWED' }, 0],
  ['a service that is down', bypass, refusal(502), { type: 'BYPASS_PASSCODE_DENIED' }, 1],
  ['a wrong code', shared, refusal(403), { type: 'VALIDATE_SHARED_PASSCODE_ERROR', status: 403 }, 0],
  ['no answer', shared, new TypeError('network'), { type: 'VALIDATE_SHARED_PASSCODE_ERROR' }, 0],
  [
    'one’s own code',
    unique,
    { person: { name: 'Ann' } },
    { type: 'VALIDATE_UNIQUE_PASSCODE_SUCCESS', personName: 'Ann' },
    0,
  ],
])('tells what became of %s', async (_, ask, answer, outcome, reports) => {
  const send = async () => {
    if (answer instanceof Error) throw answer;
    return answer as never;
  };
  // Both are replaced because the unique passcode goes out by `putJSON` and the other requests by
  // `getJSON`.
  vi.spyOn(RequestHelper, 'getJSON').mockImplementation(send);
  vi.spyOn(RequestHelper, 'putJSON').mockImplementation(send);
  await ask();
  const requestType = expect.any(String);
  // Checks the order as well, and that nothing else was dispatched. `toEqual` overlooks a `status`
  // that is `undefined`, so the row without an answer can leave it out.
  expect(heard).toEqual([
    { type: 'SECURITY_API_REQUEST_STARTING', requestType },
    outcome,
    { type: 'SECURITY_API_REQUEST_DONE', requestType },
  ]);
  expect(reported).toHaveBeenCalledTimes(reports);
});

test('asks whoever was let in and got no key, in place of fetching the meeting for ever', () => {
  Dispatcher.dispatch({ type: 'BYPASS_PASSCODE_ALLOWED' });
  // The first reset finds "allowed" and turns it into "refused", which brings up the passcode
  // page. The second finds "refused" and goes back to "unknown", from where the bypass is tried
  // again.
  Dispatcher.dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  expect(SecurityStore.getAccess()).toBe('refused');
  Dispatcher.dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  expect(SecurityStore.getAccess()).toBe('unknown');
  // Access has to be "allowed" first, since the store ignores a failed fetch in any other state.
  Dispatcher.dispatch({ type: 'BYPASS_PASSCODE_ALLOWED' });
  Dispatcher.dispatch({ type: 'RECEIVE_CONFERENCE_CALL_ERROR', error: refusal(502) });
  expect(SecurityStore.getAccess()).toBe('unreachable');
});
