// @vitest-environment jsdom
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { ParticipantActions } from '@/meeting/state';
import { openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { dialled, readNumber } from './calledNumber';
import { useDialOut } from './useDialOut';

const onAnswered = vi.fn();
/**
 * The parameter is typed so that `lastCall` below can be read as what `dialOut` was given.
 */
const dialOut = vi.fn(async (_: Parameters<typeof ParticipantActions.dialOut>[0]) => undefined);
const cancel = vi.fn();

beforeEach(() => {
  vi.spyOn(Logger, 'error').mockReturnValue();
  vi.spyOn(ParticipantActions, 'dialOut').mockImplementation(dialOut);
  vi.spyOn(ParticipantActions, 'cancelDialOut').mockImplementation(cancel);
  // A number left in storage would become the first number of the next hook.
  localStorage.clear();
  openMeeting({ dialout_country_codes: ['GB', 'US', 'NO'] });
  receive(person(1));
});
afterEach(cleanup);

const open = () => renderHook(() => useDialOut(onAnswered)).result;
/**
 * Reports how the call to participant 9 stands. `act` lets the hook's effects run before the next
 * expectation.
 */
const becomes = (dialout_status: 'dialed' | 'noanswer' | 'cancelled' | 'answered') =>
  act(() => update(person(9, { is_internet: false, dialout_status })));

// Columns: country, digits with the calling code, error, validity. Two digits are too few to
// complain about, so 12 is invalid without a message. 12025550143 passes by its 11 digits;
// 4721030201 has 10 and is looked up.
test.each([
  ['us', '12', undefined, false],
  ['us', '2025550143', 'phone_join_modal.error.phone_number.us', false],
  ['us', '12025550143', undefined, true],
  // a whole number, though a short one
  ['no', '4721030201', undefined, true],
  ['no', '47210', 'phone_join_modal.error.phone_number', false],
])('of %s, %s is answered with %s', (country_code, phone_number, errorId, isValid) => {
  const panel = open();
  // The meeting lists GB first, yet an untouched panel starts with us, which `noNumber` prefers
  // wherever it is offered.
  expect(panel.current.number).toEqual({ country_code: 'us', phone_number: '' });
  act(() => panel.current.change({ country_code, phone_number }));
  expect(panel.current).toMatchObject({ errorId, isValid });
});

// Columns: country of the field, typed text, country read, number dialled. The zero in 020 is
// still there after `readNumber`, as 4402083661177, and goes in `dialled`. The country of +49
// isn't among the three of this meeting, so us stays and its 1 is put before all the digits.
test.each([
  ['gb', '20 8366 1177', 'gb', '442083661177'],
  ['gb', '020 8366 1177', 'gb', '442083661177'],
  ['gb', '+44 20 8366 1177', 'gb', '442083661177'],
  ['us', '+44 20 8366 1177', 'gb', '442083661177'],
  // nobody is called there from here
  ['us', '+49 170 1234567', 'us', '1491701234567'],
])('in the field of %s, %s is a number of %s: %s', (field, typed, country_code, number) => {
  const read = readNumber(typed, field);
  expect([read.country_code, dialled(read.phone_number)]).toEqual([country_code, number]);
});

test('calls, hangs up, calls the same telephone again, and goes on once it is answered', () => {
  const target = { country_code: 'us', phone_number: '12025550143' };
  localStorage.setItem('dialOutJoinNumber', JSON.stringify(target));
  const panel = open();
  // Opening the panel takes the number out of storage.
  expect(localStorage.getItem('dialOutJoinNumber')).toBeNull();
  act(() => panel.current.call());
  expect([panel.current.progress, dialOut.mock.lastCall]).toEqual([
    'new',
    [{ participant_id: undefined, target, to_self: true }],
  ]);
  act(() =>
    dispatch({ type: 'ADD_PARTICIPANTS_SUCCESS', method: 'DIAL_OUT', participant: { id: 9 } as never }),
  );
  becomes('dialed');
  expect(panel.current.progress).toBe('dialed');
  act(() => panel.current.hangUp());
  // Hanging up is a request: the call counts as going on until its status says that it is over.
  expect([panel.current.progress, cancel.mock.lastCall]).toEqual(['dialed', [9]]);
  becomes('cancelled');
  expect(panel.current).toMatchObject({
    progress: undefined,
    errorId: 'phone_join_modal.dial_out_status.cancelled',
  });
  // The second call names participant 9 again, so that no second telephone is added.
  act(() => panel.current.call());
  expect(dialOut.mock.lastCall?.[0].participant_id).toBe(9);
  becomes('answered');
  expect(onAnswered).toHaveBeenCalledTimes(1);
});

test('hangs up a call that the service has only just begun', () => {
  // The mock is shared by the tests here, and could still hold the hang-up of the one before.
  cancel.mockClear();
  const panel = open();
  act(() => panel.current.call());
  // No id is known yet, so nothing can be cancelled at this moment. The wish is remembered and
  // carried out, once, when the id arrives.
  act(() => panel.current.hangUp());
  act(() =>
    dispatch({ type: 'ADD_PARTICIPANTS_SUCCESS', method: 'DIAL_OUT', participant: { id: 9 } as never }),
  );
  expect(cancel.mock.calls).toEqual([[9]]);
});
