/*
 * Checks the two decisions behind a recording that begins by itself: what the plan asks for, and
 * whether enough people are there. Both are called directly with bare objects, without a service.
 */
import { expect, it } from 'vitest';
import type { Meeting } from '../../meetings/Meeting';
import type { Participant } from '../../meetings/Participant';
import { isTimeToBegin, usualWish } from './recordByItself';

/**
 * The empty data is never searched, because a meeting with a plan doesn't need its organizer's
 * settings.
 */
const wishFor = (plan: object, more: object = {}) =>
  usualWish({ data: {} as never }, { plan, is_webinar: false, breakout: undefined, ...more } as Meeting);

it.each([
  ['a meeting left to its hosts', { auto_stream: true }, {}, undefined],
  ['a meeting', { auto_record: true }, {}, { type: 'audio', stream: false, streamOnly: false }],
  ['a breakout room', { auto_record: true }, { breakout: {} }, undefined],
  ['a webinar that practises first', { auto_record: true }, { is_webinar: true }, undefined],
  [
    'a webinar that begins at once',
    { auto_stream: true },
    { is_webinar: true },
    { type: 'both', stream: true, streamOnly: true },
  ],
])('begins by itself as it was planned: %s', (_, plan, meeting, wish) => {
  // toMatchObject leaves the other fields of a wish, such as transcribe, unchecked.
  if (wish) expect(wishFor(plan, meeting)).toMatchObject(wish);
  else expect(wishFor(plan, meeting)).toBeUndefined();
});

it('begins a meeting with two people, and a webinar with nobody but its host', () => {
  const begins = (is_webinar: boolean, ...roles: Participant['role'][]) =>
    isTimeToBegin(
      { is_webinar },
      roles.map((role) => ({ role }) as Participant),
    );
  expect([begins(false, 'participant'), begins(false, 'participant', 'participant')]).toEqual([false, true]);
  // Two participants are enough for a meeting but not for a webinar, where one organizer is.
  expect([begins(true, 'participant', 'participant'), begins(true, 'organizer')]).toEqual([false, true]);
});
