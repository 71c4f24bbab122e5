/*
 * Drives the scheduling actions and the store together through the dispatcher, with the requests
 * of RequestHelper replaced, and checks what the form holds and what is posted. Before each test
 * the clock is frozen, an account is received and answers are set up by path. A test then loads a
 * form, calls setters, mostly schedules, and reads the store or the recorded body. The store is
 * one shared object that isn't reset between tests, so each test that reads it loads its own form
 * first.
 */
import { CalendarDate } from '@internationalized/date';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags, FeatureServerActions } from '@/core/features';
import { RequestError, RequestHelper } from '@/core/requests';
import type { Say } from '@/ui/text';
import { DEFAULT_RECURRING_SETTINGS as once, type RecurringSettings } from '../recurrence';
import { quarterHours } from '../time-of-day/quarterHours';
import {
  SchedulingDetailsActions as actions,
  SchedulingDetailsStore as form,
  OneTimeAccessCode,
  type ScheduledConference,
} from './index';

/**
 * Lies between two quarter hours, so a start that wasn't rounded would show.
 */
const NOON = Date.parse('2027-01-01T12:07:30Z');
/**
 * Answers the key followed by the values in the order of their keys, which lets tests compare
 * messages without any translation.
 */
const say = ((id: string, values = {}) => [id, ...Object.values(values)].join(' ')) as Say;

/**
 * A meeting as the service delivers it: its subject is escaped, and it lasts 50 minutes from a
 * time off the quarter hour, so that wrong decoding or rounding shows. Equal id and master_id make
 * it no single occurrence. Overrides replace whole fields, so a changed participant must be given
 * completely.
 */
const conference = (more: Partial<ScheduledConference> = {}): ScheduledConference => ({
  id: 7,
  master_id: 7,
  subject: 'Q&#38;A &lt;x&gt;',
  agenda: null,
  organized_in_timezone: 'Europe/Berlin',
  access_code: '123',
  is_webinar: false,
  participant: {
    start_time: '2027-01-02T10:05:00Z',
    end_time: '2027-01-02T10:55:00Z',
    conference_code: '123',
  },
  primary_dialin_numbers: [],
  auto_record: false,
  auto_stream: false,
  auto_transcribe: false,
  auto_record_type: 'audio',
  conference_mode: 'CONVERSATION_MODE',
  recurring: '',
  recurring_all: null,
  additional_security_type: 0,
  ...more,
});

/**
 * The replaced getJSON reads this when a request comes, so a test can still assign another meeting
 * before it loads the form.
 */
let loaded: ScheduledConference;
/**
 * Person 1 is the account's own person and doesn't appear among the form's participants; 2 and 3
 * do.
 */
const guests = [
  { role: 'organizer', person: { id: 1 } },
  { role: 'moderator', person: { id: 2 } },
  { role: 'participant', person: { id: 3 } },
] as const;
/**
 * Person 4 is in the address book but not invited, and so is the one whom tests can add.
 */
const contacts = [2, 3, 4].map((id) => ({ id, name: `Person ${id}` }));

/**
 * The code differs from the meeting's '123', which marks that meeting as not being in the host's
 * own room.
 */
const account = {
  id: 1,
  conference_code: '999',
  calendar_invites: true,
  conference_mode: 'CONVERSATION_MODE',
  person: { id: 1, name: 'Ann', email: 'ann@x.example' },
  primary_dialin_numbers: [],
} as const;
beforeEach(() => {
  // Has to come before a form is loaded, because the suggested start and the check for past times
  // both depend on the current time.
  vi.useFakeTimers({ now: NOON });
  applyDefaultFeatureFlags();
  // Follows the defaults so that this flag is on whatever they say.
  FeatureServerActions.receiveFeatureFlags([{ name: 'FEATURE_FLAG_ONE_TIME_ACCESS_CODE', active: true }]);
  dispatch({ type: 'RECEIVE_ACCOUNT', account });
  loaded = conference();
  // Any path other than the address book and the participants gets the meeting, so tests that need
  // another answer replace this.
  vi.spyOn(RequestHelper, 'getJSON').mockImplementation((async (path: string) => {
    if (path.startsWith('/address_book')) return contacts;
    return path.startsWith('/participant') ? guests : loaded;
  }) as never);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  // The code is kept apart from the form and would otherwise be left for the next test.
  OneTimeAccessCode.delete();
});
/**
 * ISO text is in UTC, which makes the results independent of the machine's time zone.
 */
const start = () => new Date(form.get('startDateTime')).toISOString();
const edit = (isCopy = false) => actions.initSchedulingDetails({ conferenceCallId: 7, isCopy, say });

describe('a new meeting', () => {
  // The next quarter hour is taken unless it is too close: at 12:10 the five minutes to 12:15 are
  // enough, but at 12:56 the four minutes to 13:00 aren't, and 13:15 is offered.
  it.each([
    ['12:07:30', '12:15'],
    ['12:10:00', '12:15'],
    ['12:50:00', '13:00'],
    ['12:56:00', '13:15'],
  ])('at %s begins at %s', async (now, begins) => {
    vi.setSystemTime(`2027-01-01T${now}Z`);
    await actions.initSchedulingDetails({ say });
    expect(start()).toBe(`2027-01-01T${begins}:00.000Z`);
  });

  it('needs a title, a time to come, and a day of its series', async () => {
    await actions.initSchedulingDetails({ say });
    actions.setSubject('');
    // One second before the frozen clock is already refused, as the start is compared with now to
    // the millisecond.
    expect([form.isSubjectValid(), form.isStartDateTimeValid(NOON - 1000)]).toEqual([false, false]);
    actions.setTimeZone('America/New_York');
    // Tuesday there, Wednesday in most of the world
    const lateEvening = Date.parse('2027-01-06T03:00Z');
    // The defaults fill in the parts that a weekly series doesn't use but the type requires.
    const weekly = (day: string): RecurringSettings => ({
      ...once,
      type: 'recurring',
      period: 'weekly',
      weekly: { every: '1', day: [day] },
    });
    actions.setRecurringSettings(weekly('2'));
    // New York is five hours behind UTC in January, so 03:00Z on the 6th is 22:00 on the 5th
    // there. Day '2' therefore accepts it and day '3' doesn't; counting in UTC would turn both
    // results round.
    expect(form.isStartDateTimeValid(lateEvening)).toBe(true);
    actions.setRecurringSettings(weekly('3'));
    expect(form.isStartDateTimeValid(lateEvening)).toBe(false);
    const refused = { ...weekly('3'), weekly: { every: '53', day: ['3'] } };
    expect(actions.setRecurringSettings(refused)).toBe('schedule.recurring.errors.weekly_weeks_invalid');
    // Both records name day '3', so the number of weeks is what shows that the refused one wasn't
    // stored.
    expect(form.get('recurringSettings').weekly.every).toBe('1');
  });
});

it('asks everybody who registers for a webinar who they are', async () => {
  const post = vi.spyOn(RequestHelper, 'postJSON').mockResolvedValue(loaded);
  await actions.initSchedulingDetails({ isWebinar: true, say });
  // Only 10 is picked here; 1, 2 and 3 join it in the request. They are sent without registration
  // being switched on, so a webinar starts with it required.
  actions.setRegistrationQuestions([10]);
  await actions.scheduleConference();
  // The picked question stays in the form, yet the second request must carry none.
  actions.setRequireRegistration(false);
  await actions.scheduleConference();
  type Asked = { conference: { registration_questions: number[] } };
  const asked = post.mock.calls.map(([, body]) => (body as Asked).conference.registration_questions);
  expect(asked).toEqual([[1, 2, 3, 10], []]);
});

it('isn’t taken for planned when the answer is about the one before', async () => {
  let answer = (_: ScheduledConference) => {};
  // Takes resolve out of the promise, so that the test decides when the service answers.
  vi.spyOn(RequestHelper, 'postJSON').mockReturnValue(new Promise((resolve) => (answer = resolve as never)));
  await actions.initSchedulingDetails({ say });
  const scheduled = actions.scheduleConference();
  // Loads a second form while the first request is still open; its answer must not mark this one
  // as scheduled.
  await actions.initSchedulingDetails({ say });
  answer(loaded);
  await scheduled;
  expect(form.get('scheduledConference')).toBeNull();
});

it('comes with another code once the service doesn’t take the first one any more', async () => {
  vi.mocked(RequestHelper.getJSON).mockImplementation((async (path: string) =>
    path === '/conf/generate_onetime_pin' ? { encrypted_id: `code ${++codes}`, to_s: '1' } : []) as never);
  // Declared after the function that counts with it, which works because that function runs only
  // once a request is made.
  let codes = 0;
  // The first post is refused with 409 and later ones succeed. scheduleConference must not reject
  // on this, or the await below would fail the test.
  const post = vi.spyOn(RequestHelper, 'postJSON').mockRejectedValueOnce(new RequestError('Too old', 409));
  post.mockResolvedValue(loaded);
  await actions.initSchedulingDetails({ isWebinar: true, say });
  // Makes sure that the first code has arrived before it is sent.
  await OneTimeAccessCode.get();
  await actions.scheduleConference();
  // The refusal leads to a request for a second code; waiting for it keeps the next post from
  // going out too early.
  await vi.waitFor(() => expect(codes).toBe(2));
  await actions.scheduleConference();
  const sent = post.mock.calls.map(
    ([, body]) => (body as { one_time_access_code: string }).one_time_access_code,
  );
  expect(sent).toEqual(['code 1', 'code 2']);
});

describe('a meeting that is there', () => {
  it('isn’t the one whose late answer comes after it', async () => {
    // Fetched before the replacement below, which passes the other paths on to it.
    const answer = vi.mocked(RequestHelper.getJSON).getMockImplementation() as (path: string) => unknown;
    let release = () => {};
    const delayed = new Promise<void>((resolve) => {
      release = resolve;
    });
    vi.mocked(RequestHelper.getJSON).mockImplementation((async (path: string, query?: { id?: number }) => {
      // Holds back meeting 6 alone, so meeting 7, asked for later, is answered first.
      if (query?.id === 6) await delayed;
      return path === '/conf/show_conference' ? { ...loaded, id: query?.id } : answer(path);
    }) as never);
    const first = actions.initSchedulingDetails({ conferenceCallId: 6, say });
    await edit();
    release();
    // Gives the late answer its chance to be written; checking earlier would prove nothing.
    await first;
    expect(form.get('originalConferenceCall')?.id).toBe(7);
  });

  it('stays as it is until somebody changes it', async () => {
    await edit();
    expect([form.get('subject'), start(), form.get('duration')]).toEqual([
      'Q&A <x>',
      '2027-01-02T10:05:00.000Z',
      50,
    ]);
    expect([form.detailsChanged(), form.mustConfirmInvites()]).toEqual([false, false]);
    // The guests loaded were 2 and 3, so one leaves and one comes while the details stay equal,
    // which is the case where people are asked whom to write to.
    actions.setParticipants([2, 4]);
    expect([form.detailsChanged(), form.mustConfirmInvites()]).toEqual([false, true]);
    expect([form.getRemovedParticipants(), form.getNewlyAddedParticipants()]).toEqual([['3'], ['4']]);
    // Going from 50 to 60 minutes changes the details, so the question about guests is no longer
    // asked although the lists still differ.
    actions.setDuration(60);
    expect([form.detailsChanged(), form.mustConfirmInvites()]).toEqual([true, false]);
    // the same hour on the next day, and then another hour
    actions.setStartDateTime(form.get('startDateTime') + 24 * 3600_000);
    expect(start()).toBe('2027-01-03T10:05:00.000Z');
    actions.setStartDateTime(Date.parse('2027-01-03T11:01Z'));
    expect(start()).toBe('2027-01-03T11:15:00.000Z');
  });

  it('may begin earlier than its series on the first day, not before that', async () => {
    // A master_id other than the id makes this one occurrence of a series.
    loaded = conference({ master_id: 6, call_schedule: { start_date: '2027-01-02T10:05:00Z' } });
    await edit();
    // Both moments lie after the frozen clock, so only the day of the series' start can refuse the
    // second: 08:00Z is on that day, 22:00Z on the day before.
    const begins = ['2027-01-02T08:00Z', '2027-01-01T22:00Z'].map(Date.parse);
    expect(begins.map((moment) => form.isStartDateTimeValid(moment))).toEqual([true, false]);
  });

  it('sends what the service has to know of an edit, and no code', async () => {
    const post = vi.spyOn(RequestHelper, 'postJSON').mockResolvedValue({ ...loaded, updates_sent: true });
    await edit();
    actions.setParticipants([2, 4]);
    await actions.scheduleConference();
    const [path, body] = post.mock.calls[0] as [string, Record<string, unknown>];
    expect(path).toBe('/conf/conference_info/7');
    // Changed guests alone don't count as changed details, and the flag travels as text.
    expect(body).toMatchObject({
      one_time_access_code: null,
      details_changed: 'false',
      remove_people: ['3'],
    });
    // Guest 4 is the one new invitation. As updates_sent is true, the rest of the two guests count
    // as updated: 2 - 1 = 1.
    expect(form.getInvitationsSentMessage(say)).toBe(
      'schedule.complete.invites_new_and_updated schedule.complete.invite_type.calendar 1 1',
    );
  });

  it('keeps who has left the address book since, until they are taken off the list', async () => {
    const ids = () => form.getParticipantNamesAndRoles().map(({ id }) => id);
    // Person 9 is invited but absent from the address book, and the name comes with the
    // participant.
    const people = [...guests, { role: 'participant', person: { id: 9, name: 'Gone' } }];
    vi.mocked(RequestHelper.getJSON).mockImplementation((async (path: string) =>
      path.startsWith('/address_book')
        ? contacts
        : path.startsWith('/participant')
          ? people
          : loaded) as never);
    const post = vi.spyOn(RequestHelper, 'postJSON').mockResolvedValue(loaded);
    // A copy invites only people who are still in the address book, so 9 drops out; the edit that
    // follows keeps them.
    await edit(true);
    expect(ids()).toEqual(['2', '3']);
    await edit();
    expect(ids()).toEqual(['2', '3', '9']);
    actions.setParticipants([2, 3]);
    await actions.scheduleConference();
    expect(post.mock.lastCall?.[1]).toMatchObject({ remove_people: ['9'] });
  });

  it('is only a pattern for its copy: new code, new polls, a time to come, everybody invited', async () => {
    const answers = [{ id: 5, answer: 'Yes', participant_ids: [2] }];
    const poll = { id: 4, question: 'Well?', answers, active: false, participant_count: 1 };
    loaded = conference({
      participant: {
        start_time: '2026-12-20T10:00:00Z',
        end_time: '2026-12-20T11:00:00Z',
        conference_code: '123',
      },
      polls: [{ ...poll, show_everyone_results: true, anonymous_voting: false }],
    });
    const post = vi.spyOn(RequestHelper, 'postJSON').mockResolvedValue(loaded);
    await edit(true);
    // The pattern began at 10:00, which has passed on the frozen day at 12:07:30, so the copy gets
    // 10:00 on the following day.
    expect([form.isEditing(), start()]).toEqual([false, '2027-01-02T10:00:00.000Z']);
    await actions.scheduleConference();
    const [path, body] = post.mock.calls[0] as [string, { conference: { polls: unknown[] } }];
    expect(path).toBe('/conf/conference_info/');
    expect(body).not.toHaveProperty('remove_people');
    // Ids become null so that the polls count as new ones, and the votes of the earlier meeting
    // are left behind.
    expect(body.conference.polls).toEqual([
      {
        id: null,
        question: 'Well?',
        answers: [{ id: null, answer: 'Yes' }],
        active: null,
        show_everyone_results: true,
        anonymous_voting: false,
      },
    ]);
    // The copy treats nobody as already invited, so both guests of the pattern count as new.
    expect(form.getNewlyAddedParticipants()).toEqual(['2', '3']);
  });
});

it('plans a copy in the host’s own room with the passcode that the room has now', async () => {
  const security = { additional_security_type: 1, conference_security_code: '7788' } as const;
  dispatch({ type: 'RECEIVE_ACCOUNT', account: { ...account, ...security } });
  const participant = { ...conference().participant, security_code: '4410' };
  // '999' is the account's own code, so the copy takes the account's present passcode 7788. '123'
  // isn't, and the passcode 4410 comes from the meeting itself.
  for (const [conference_code, passcode] of [
    ['999', '7788'],
    ['123', '4410'],
  ] as const) {
    loaded = conference({
      additional_security_type: 1,
      participant: { ...participant, conference_code },
    });
    await edit(true);
    expect(form.get('sharedPasscode')).toBe(passcode);
  }
});

it('offers the quarter hours that a day really has', () => {
  const count = (month: number, day: number) =>
    new Set(quarterHours(new CalendarDate(2027, month, day), 'America/New_York')).size;
  // An ordinary day has 24 × 4 = 96 quarter hours. On 14 March the clocks skip an hour, which
  // leaves 23 × 4 = 92, and on 7 November one hour comes twice, which gives 25 × 4 = 100.
  expect([count(3, 13), count(3, 14), count(11, 7)]).toEqual([96, 92, 100]);
});
