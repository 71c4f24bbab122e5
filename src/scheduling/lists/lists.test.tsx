// @vitest-environment jsdom
import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { InEnglish } from '@/ui/text/InEnglish';
import type { PastConference, PastParticipant, SearchHit } from '../past/PastConference';
import { calendarEventAddress } from '../preview/calendarEventAddress';
import { byDay } from './ConferenceList';
import { monthInAddress } from './monthAddress';
import { ParticipantsLine } from './ParticipantsLine';
import { readPastView } from './pastAddress';

// Each test renders into the same document, so what one has rendered is taken out before the next
// begins.
afterEach(cleanup);

it('keeps the days in the order of the list, and each day in that of the clock', () => {
  // The hours are read on the local clock, so the expected days hold in whatever time zone the
  // test runs. Hour 24 rolls over to midnight: "late" ends on January 10 but is expected under the
  // 9th, the day on which it starts.
  const meeting = (id: string, day: number, from: number, to: number) => ({
    id,
    start_time: new Date(2027, 0, day, from).toISOString(),
    end_time: new Date(2027, 0, day, to).toISOString(),
  });
  // The input has the later day first, and the latest meeting of that day first. Days must keep
  // this order while the meetings within a day are sorted. "long" and "short" both start at 8, so
  // the end decides: 9 comes before 12.
  const meetings = [
    meeting('late', 9, 23, 24),
    meeting('long', 9, 8, 12),
    meeting('short', 9, 8, 9),
    meeting('old', 2, 10, 11),
  ];
  const days = byDay(meetings, (one) => one).map(([day, list]) => [day, ...list.map(({ id }) => id)]);
  expect(days).toEqual([
    ['2027-01-09', 'short', 'long', 'late'],
    ['2027-01-02', 'old'],
  ]);
});

const person = (name: string, more: Partial<PastParticipant> = {}) => ({
  name,
  is_organizer: false,
  is_you: false,
  ...more,
});
const people = [
  person('Ana Silva', { is_organizer: true }),
  person('Bo Chen', { is_you: true }),
  person('Cem Kaya'),
  person('Dora Lind'),
  person('Eli Roth'),
];

// Each row holds the participants, the found names, the expected line and the marked words.
// Whoever is named leaves the count: of five people, Ana and Cem are named and 3 remain. A host
// who is found isn't named twice, and a found name that no participant bears adds nothing.
it.each([
  [people, [], 'Ana Silva & 4 more', []],
  [people, ['<mark>Cem</mark> Kaya', 'Nobody <mark>here</mark>'], 'Ana Silva, Cem Kaya & 3 more', ['Cem']],
  [people, ['<mark>Bo</mark> Chen'], 'Ana Silva, you & 3 more', ['you']],
  [people, ['Ana <mark>Silva</mark>'], 'Ana Silva & 4 more', ['Silva']],
  // a breakout room in which the host never was
  [people.slice(2), [], 'Cem Kaya & 2 more', []],
  [[], [], 'No one attended this meeting.', []],
])('names who led a meeting and whom the search has found: %#', (participants, found, line, marked) => {
  const _source = { participants } as unknown as PastConference;
  const hit: SearchHit = { _id: 1, _source, highlight: { 'participants.name': found } };
  const { container } = render(
    <InEnglish>
      <ParticipantsLine hit={hit} />
    </InEnglish>,
  );
  expect(container.textContent).toBe(line);
  // The text content above drops the tags, so the marks need a check of their own.
  expect([...container.querySelectorAll('mark')].map((mark) => mark.textContent)).toEqual(marked);
});

it('reads addresses that people have written by hand', () => {
  // An absent value counts as 0, and "abc" as NaN. Neither these nor negative numbers are above 0,
  // so the current month, -1, is left; 4 gives 4 - 1 = 3.
  const months = ['', '?month=0', '?month=-4', '?month=abc', '?month=1', '?month=4'].map(monthInAddress);
  expect(months).toEqual([-1, -1, -1, -1, 0, 3]);
  expect(readPastView('?search=a%20b&page=-3&sort=x')).toEqual({
    search: 'a b',
    page: 1,
    sort: 'start_time',
    meeting: undefined,
  });
});

it('names an event of the outside calendar as that does', () => {
  expect(atob(calendarEventAddress('cal::event').split('/').at(-1)!)).toBe('event cal');
});
