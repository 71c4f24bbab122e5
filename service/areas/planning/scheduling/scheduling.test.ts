/*
 * Drives the planning of meetings over HTTP and sockets, and checks the answers, the stored data
 * and the mails that come of it. One service is started for the whole run, so meetings, mails and
 * account settings outlive the test that made them; many tests therefore use a subject of their
 * own, put settings back or cancel their series. The usual path is to build a request with plan(),
 * post it as Hanna, and look at service.data or at the latest mail to a guest. Some tests write
 * into service.data directly, to reach a state that would otherwise take time or a call.
 */
import ICAL from 'ical.js';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { DEFAULT_RECURRING_SETTINGS as once } from '../../../../src/scheduling/recurrence/RecurringSettings';
import { startTestService, Visitor } from '../../../testing';
import { newAccount } from '../../people/accounts/Account';
import { hasRoom, room } from './hasRoom';
import { sendReminders } from './invitations';

/**
 * Read inside the tests and helpers, not while the module loads, because it is set in beforeAll.
 */
let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

/**
 * Each call opens a new visitor, so two calls for the same person act like two browsers.
 */
const person = (username: string) => Visitor.open(service, username);
let hanna: Visitor;
// Hanna signs in anew before each test, but what she has planned or set earlier is still there.
beforeEach(async () => {
  hanna = await person('hanna@northlight.example');
});

/**
 * In milliseconds; HOUR / 12, used for meetings that are about to start, is 300,000, or five
 * minutes.
 */
const HOUR = 3600_000;
/**
 * A post to this path plans something new. With an id behind it, the post edits: a meeting's id
 * changes that one, a series' master_id changes the whole series.
 */
const PATH = '/conf/conference_info';
const iso = (instant: number) => new Date(instant).toISOString();
/**
 * The ids by which guests are named in a request. They are mostly sent as strings, which the
 * request schema turns into numbers.
 */
const AMARA = 514;
const ADA = 701;
const amara = 'amara@northlight.example';
const ada = 'ada.blom@papermill.example';

/**
 * Builds a full request. `conference` replaces whole fields, so conference_call_settings isn't
 * merged, and `more` goes beside the conference, where it can replace the schedule. The times are
 * taken from the clock at each call: a test that has to send the very same request twice must keep
 * the object.
 */
const plan = (conference: object = {}, more: object = {}) => ({
  one_time_access_code: null,
  conference: {
    subject: 'Prices <b>for</b> Brightwater',
    agenda: 'Bring the questions',
    start_time: iso(Date.now() + 26 * HOUR),
    end_time: iso(Date.now() + 27 * HOUR),
    organized_in_timezone: 'Europe/Stockholm',
    participants: [String(AMARA), String(ADA)],
    participantsToBeModerator: [String(AMARA)],
    primary_dialin_number_features: [401],
    additional_security_type: 0,
    conference_call_settings: {},
    ...conference,
  },
  schedule: once,
  ...more,
});
/**
 * Weekly on all seven days, which makes four meetings on four days in a row, soon enough to be
 * found in the lists of this month and the next.
 */
const weekly = {
  ...once,
  type: 'recurring',
  period: 'weekly',
  weekly: { every: '1', day: ['0', '1', '2', '3', '4', '5', '6'] },
  ending: { ...once.ending, mode: 'n_occurrences', n_occurrences: '4' },
};
/**
 * Gives the stored mail itself, so comparing two results with toBe shows whether another mail has
 * come in between.
 */
const mailTo = (email: string) => service.mailbox.latest(email)!;
/**
 * Reads two months, because a series that starts tomorrow may run over the end of this one.
 */
const upcoming = async (who: Visitor) => {
  const months = await Promise.all(
    [0, 1].map((month) => who.get(`/conf/upcoming_conferences?month=${month}`)),
  );
  return months.flatMap(({ body }) => body) as { id: number; master_id: number; subject: string }[];
};

// Follows one meeting from the invitation to its cancellation, with a guest who answers, one who
// is uninvited and people who may not see it.
test('invites the guests, lets the organizer change the meeting, and tells whom it concerns', async () => {
  const { body: planned, status } = await hanna.post(PATH, plan());
  expect(status).toBe(200);
  expect(mailTo(ada).text).toContain(`/conf/call/${planned.access_code}`);
  expect(mailTo(ada).files?.[0]?.content).toContain('METHOD:REQUEST');
  // The address ends at the first white space, so the whole signed part is caught.
  const [address] = /http\S+rsvp\S+/.exec(mailTo(ada).text)!;
  const { pathname } = new URL(address);
  // Opened without a name: the address in the mail is enough to answer, no account is needed.
  const visitor = await Visitor.open(service);
  // Looks the meeting up at each call, so it sees the answer as it is stored at that moment.
  const saidBy = (email: string) =>
    service.data.meetings.find(({ id }) => id === planned.id)!.participants.find((one) => one.email === email)
      ?.rsvp;
  // The tags in the subject have to reach the page as text, or a subject could put markup into it.
  expect(await (await visitor.fetch(pathname)).text()).toContain('Prices &#60;b&#62;');
  expect(saidBy(ada)).toBe('invited');
  const { token: account_token } = (await hanna.get('/accounts')).body;
  const news = hanna.subscribe('UpcomingConferencesChannel', { account_token });
  // The answer is sent only after the subscription is confirmed; otherwise the news could go out
  // before anybody listens.
  await news.confirmed;
  expect((await visitor.fetch(`${pathname}/maybe_attending`, { method: 'POST' })).status).toBe(303);
  expect((await news.next()).conference_call_ids).toEqual([planned.id]);
  news.close();
  // One letter more spoils the signed part. The answer given before must stand, which the next
  // line checks together with Amara's, who hasn't said anything.
  expect((await visitor.fetch(`${pathname}x/attending`, { method: 'POST' })).status).toBe(404);
  expect([saidBy(ada), saidBy(amara)]).toEqual(['maybe_attending', 'invited']);

  const guest = await person(amara);
  // Amara finds the meeting in her own list because she is invited; she didn't plan it.
  expect((await upcoming(guest)).map(({ id }) => id)).toContain(planned.id);
  // ids can be guessed
  for (const path of [`/participant/fetch?id=${planned.id}`, `/conf/show_conference?id=${planned.id}`])
    expect((await (await person('marta@northlight.example')).get(path)).status).toBeGreaterThan(400);
  // Being invited, even as moderator, gives no right to change the meeting.
  expect((await guest.post(`${PATH}/${planned.id}`, plan())).status).toBe(404);

  const { body: loaded } = await hanna.get(
    `/conf/show_conference?id=${planned.id}&include_call_schedule=true`,
  );
  expect(loaded.subject).toBe('Prices &#60;b&#62;for&#60;/b&#62; Brightwater');
  const { body: people } = await hanna.get(`/participant/fetch?id=${planned.id}`);
  // Amara is in both lists of the request but comes once, as moderator; the organizer is first
  // without being named in either.
  expect(people.map(({ role, person }: never) => [role, (person as { id: number }).id])).toEqual([
    ['organizer', 511],
    ['moderator', AMARA],
    ['participant', ADA],
  ]);

  // Ada is taken off the list, and both flags say that the others needn't hear of it.
  const edit = { remove_people: [String(ADA)], details_changed: 'false', email_updates_to_all: 'false' };
  const before = mailTo(amara);
  await hanna.post(`${PATH}/${planned.id}`, plan({ participants: [String(AMARA)] }, edit));
  expect(mailTo(ada).subject).toContain('was withdrawn');
  // The very same mail is still the latest one, so Amara was told nothing about Ada.
  expect(mailTo(amara)).toBe(before);
  await hanna.delete(`/conf/upcoming_conferences/${planned.id}`);
  // The plan starts with sequence 0, the edit made it 1, and the cancellation has to be higher
  // still, or calendars may take it for old news. The s flag lets the pattern run over line ends.
  expect(mailTo(amara).files?.[0]?.content).toMatch(/METHOD:CANCEL.*SEQUENCE:2/s);
});

// The meeting begins in five minutes and nobody has opened it, so ending it means that it won't
// take place, and guests must be told.
test('tells the guests of a meeting that is ended before anybody has come', async () => {
  const soon = { start_time: iso(Date.now() + HOUR / 12), end_time: iso(Date.now() + HOUR) };
  const { body: planned } = await hanna.post(PATH, plan({ ...soon, subject: 'Too soon' }));
  expect((await hanna.put(`/conf/end_conference/${planned.id}`)).status).toBe(200);
  expect(mailTo(ada).subject).toMatch(/Too soon.* is cancelled/);
});

// The language belongs to the reader, not to the organizer: one request gives a German mail to
// Amara and an English one to Ada.
test('writes to each guest in their own language, in their calendar too', async () => {
  const account = service.data.accounts.find(({ person }) => person.email === amara)!;
  const before = account.language;
  account.language = 'de-CH';
  // A Monday. Every second week on Monday and Thursday, three times, makes October 4, 7 and 18.
  const start = Date.parse('2027-10-04T12:00:00Z');
  const schedule = {
    ...weekly,
    weekly: { every: '2', day: ['1', '4'] },
    ending: { ...weekly.ending, n_occurrences: '3' },
  };
  const times = { start_time: iso(start), end_time: iso(start + HOUR), subject: 'Prices' };
  expect((await hanna.post(PATH, plan(times, { schedule }))).status).toBe(200);
  // Put back before the mails are examined, so a failure there doesn't leave later tests with a
  // German Amara.
  account.language = before;

  const { subject, text, files } = mailTo(amara);
  expect(subject).toBe('Hanna Berg lädt Sie zu „Prices“ ein');
  // The hour is left open, since the mail may tell it on the reader's clock; the date and the full
  // hour are what matters.
  expect(text).toMatch(/Hallo Amara Okafor,.*Montag, 4\. Oktober 2027, \d\d?:00.* bis /s);
  expect(text).toContain('Wiederholt sich alle 2 Wochen am Montag und Donnerstag, insgesamt 3-mal');
  expect(files?.[0]?.content).toContain('Hier teilnehmen');
  expect(mailTo(ada).text).toContain('Repeats every 2 weeks on Monday and Thursday, 3 times');

  const visitor = await Visitor.open(service);
  const { pathname } = new URL(/http\S+rsvp\S+/.exec(mailTo(ada).text)![0]);
  // The page is opened without an account, so its language comes from the browser's header: fr-CA
  // leads to plain French.
  const page = await visitor.fetch(pathname, { headers: { 'accept-language': 'fr-CA,fr;q=0.9' } });
  expect(await page.text()).toMatch(/<html lang="fr">.*Participerez-vous à « Prices » \?/s);
});

// 02:00 UTC on March 2 is 3:00 on Tuesday in Stockholm but 19:00 on Monday in Phoenix. The rule
// 'on Tuesday' is true only on the planner's clock, so that one is shown first.
test('tells a series on the clock where it was planned, and whoever reads another one when the next meeting is', async () => {
  const { person: reader } = service.data.accounts.find(({ person }) => person.email === amara)!;
  const before = reader.time_zone;
  const start = Date.parse('2027-03-02T02:00:00Z');
  const schedule = { ...weekly, weekly: { every: '2', day: ['2'] } };
  const times = { start_time: iso(start), end_time: iso(start + HOUR), subject: 'Early' };
  // Plans the series for a reader in the given zone and cancels it again. The cancellation goes to
  // the same address, so the invitation is looked up by its question instead of being taken as the
  // latest mail.
  const textIn = async (time_zone: string) => {
    reader.time_zone = time_zone;
    const { body } = await hanna.post(PATH, plan(times, { schedule }));
    await hanna.delete(`/conf/upcoming_conferences/${body.master_id}`);
    return service.data.mails.find(({ to, text }) => to === amara && text.includes('Will you'))!.text;
  };
  const series =
    'Tuesday, March 2, 2027, 3:00 AM to 4:00 AM GMT+1\nRepeats every 2 weeks on Tuesday, 4 times\n';
  expect(await textIn('America/Phoenix')).toContain(
    `${series}On your clock, the next one is on Monday, March 1, 2027, 7:00 PM to 8:00 PM MST`,
  );
  // Berlin has the same clock as Stockholm, so the second line is left out and the text goes
  // straight on.
  expect(await textIn('Europe/Berlin')).toContain(`${series}\nJoin`);
  reader.time_zone = before;
});

// Runs through the same steps for a single meeting and for a series: answer, rename, move.
test('asks the guests anew when a meeting moves, and keeps what they said when it doesn’t', async () => {
  const saidBy = (meeting: { participants: { email: string | null; rsvp: string | null }[] }) =>
    meeting.participants.find(({ email }) => email === ada)?.rsvp;
  // Answers through the link in the newest mail to Ada, so it has to be called before another mail
  // without such a link reaches her.
  const answer = async (what: string) => {
    const { pathname } = new URL(/http\S+rsvp\S+/.exec(mailTo(ada).text)![0]);
    await (await Visitor.open(service)).fetch(`${pathname}/${what}`, { method: 'POST' });
  };
  const at = (hours: number) => ({
    start_time: iso(Date.now() + hours * HOUR),
    end_time: iso(Date.now() + (hours + 1) * HOUR),
  });
  // The two starts are 48 hours apart. A series on four days in a row thus shares its last two
  // days with the moved one.
  const [first, later] = [at(30), at(78)];
  for (const schedule of [once, weekly]) {
    const { id, master_id } = (await hanna.post(PATH, plan(first, { schedule }))).body;
    // Filters anew at each call, because a change may add meetings to a series or take some away.
    const held = () =>
      service.data.meetings.filter((one) => one.id === id || one.series_id === master_id).map(saidBy);
    // One answer to the invitation counts for the whole series: further down, every meeting of it
    // must say 'attending'.
    await answer('attending');
    const all = Array(held().length);
    const change = (conference: object) => hanna.post(`${PATH}/${master_id}`, plan(conference, { schedule }));
    await change({ ...first, subject: 'Renamed' });
    expect(held()).toEqual(all.fill('attending'));
    // The file that goes out with the change carries the answer, so the guest's calendar doesn't
    // ask again.
    expect(mailTo(ada).files![0]!.content).toContain('PARTSTAT=ACCEPTED');
    // The name stays as it is, so the time is the one thing that changes and must be what resets
    // the answer.
    await change({ ...later, subject: 'Renamed' });
    // a day that the old series had too was said yes to
    expect(held().at(-1)).toBe('invited');
    await hanna.delete(`/conf/upcoming_conferences/${master_id}`);
  }
});

// The first meeting is moved alone before Ada is invited, so the rule of the series by itself
// would send her to the wrong time. 15:00 UTC is 17:00 in Stockholm in August.
test('whoever is invited to a series later reads that its next meeting was moved', async () => {
  const named = { subject: 'Rowing', participants: [String(AMARA)] };
  const { body: first } = await hanna.post(PATH, plan(named, { schedule: weekly }));
  const start = Date.parse('2027-08-02T15:00:00Z');
  const times = { start_time: iso(start), end_time: iso(start + HOUR) };
  await hanna.post(`${PATH}/${first.id}`, plan({ ...named, ...times }));
  // The series still has its usual start, although one of its meetings was moved. Sending exactly
  // these times back keeps the next request from moving the series.
  const { start_time, minutes } = service.data.series.find(({ id }) => id === first.master_id)!;
  const usual = { start_time, end_time: iso(Date.parse(start_time) + minutes * 60_000) };
  // With details_changed set to 'false' the request just adds a guest, and Ada gets an invitation
  // instead of news about a change.
  const more = { schedule: weekly, details_changed: 'false' };
  await hanna.post(`${PATH}/${first.master_id}`, plan({ subject: 'Rowing', ...usual }, more));
  expect(mailTo(ada).text).toContain(
    '4 times\nThe next one was moved: it is on Monday, August 2, 2027, 5:00 PM to 6:00 PM GMT+2',
  );
  await hanna.delete(`/conf/upcoming_conferences/${first.master_id}`);
});

// The link comes from the mail about the series, and the meeting is then moved by two hours, from
// 26 to 28 hours ahead. The old link must still open and show the answer.
test('guests read what they said about a series, also when its next meeting has moved since', async () => {
  const { body: first } = await hanna.post(PATH, plan({ subject: 'Weekly' }, { schedule: weekly }));
  const { pathname } = new URL(/http\S+rsvp\S+/.exec(mailTo(ada).text)![0]);
  const visitor = await Visitor.open(service);
  await visitor.fetch(`${pathname}/attending`, { method: 'POST' });
  const times = { start_time: iso(Date.now() + 28 * HOUR), end_time: iso(Date.now() + 29 * HOUR) };
  await hanna.post(`${PATH}/${first.id}`, plan(times));
  expect(await (await visitor.fetch(pathname)).text()).toContain('Yes ✓');
});

// Four days are planned and the third is cancelled. Renaming the series goes through its rule
// again, and that must not fill the gap.
test('a day that was cancelled stays free when the whole series changes', async () => {
  const { body: first } = await hanna.post(PATH, plan({ subject: 'Yoga' }, { schedule: weekly }));
  const own = () => service.data.meetings.filter(({ series_id }) => series_id === first.master_id);
  // series_start tells which day of the series a meeting stands for; the first ten letters are its
  // date.
  const days = () => own().map(({ series_start }) => series_start!.slice(0, 10));
  const [one, two, three, four] = days();
  await hanna.delete(`/conf/upcoming_conferences/${own()[2]!.id}`);
  // The times of the first meeting are sent back, so that the rename doesn't shift the series.
  const { start_time, end_time } = first.participant;
  await hanna.post(
    `${PATH}/${first.master_id}`,
    plan({ subject: 'Yoga, outside', start_time, end_time }, { schedule: weekly }),
  );
  // The first part makes sure that a third day existed at all; without it, a series of three days
  // would pass too.
  expect([three, days()]).toEqual([expect.any(String), [one, two, four]]);
});

// Runs on a service of its own, because it fills the store and lowers a limit that would get in
// the way of other tests.
test('when all calendars together are too full, whoever has little still plans, and others don’t', async () => {
  const own = await startTestService();
  const [much, little] = [
    await Visitor.open(own, amara),
    await Visitor.open(own, 'marta@northlight.example'),
  ];
  const add = async (who: Visitor, subject: string) =>
    (await who.post(PATH, plan({ subject, agenda: 'x'.repeat(19_000) }))).status;
  // Eleven agendas of 19,000 letters are 209,000 in all, which the usual limit admits.
  for (let number = 0; number < 11; number += 1) expect(await add(much, `Talk ${number}`)).toBe(200);
  const { ofAll } = room;
  try {
    // Now Amara, who holds much, is refused, while Marta's first meeting still fits under the same
    // limit.
    room.ofAll = 300_000;
    expect([await add(much, 'One more'), await add(little, 'First')]).toEqual([422, 200]);
    // a series that they have goes on
    const planner = own.data.accounts.find(({ person }) => person.email === amara)!;
    // Planning something new is refused to her, but with isPlanned the answer is yes, so a series
    // doesn't stop halfway.
    expect([hasRoom(own, planner), hasRoom(own, planner, { isPlanned: true })]).toEqual([false, true]);
    // Far below what is stored already, so that even somebody who has little gets no more.
    room.ofAll = 100_000;
    expect(await add(little, 'Second')).toBe(422);
  } finally {
    // `room` is shared by everything in this process, so the limit is put back even when an
    // expectation fails.
    room.ofAll = ofAll;
    await own.close();
  }
});

// Only the next twelve days are stored; the later ones are worked out when somebody looks at a
// month. The test checks that such a day has a lasting id and can be treated like any stored
// meeting.
test('a series without an end goes on for years, and each of its days can be opened, changed and cancelled', async () => {
  const schedule = { ...weekly, ending: once.ending };
  const { body: first } = await hanna.post(PATH, plan({ subject: 'Daily' }, { schedule }));
  const made = () => service.data.meetings.filter(({ series_id }) => series_id === first.master_id);
  // The number of stored meetings is the measure here: it shows below which requests turn a day
  // into a meeting.
  expect(made()).toHaveLength(12);
  const guest = await person(amara);
  type Entry = { id: number; start_time: string; participant_count: number };
  const in2029 = async (who: Visitor): Promise<Entry[]> => {
    const now = new Date();
    // The list counts months from the current one, and getMonth() starts at 0, so May is 4. In
    // October 2026 this gives 3 * 12 + 4 - 9 = 31.
    const month = (2029 - now.getFullYear()) * 12 + 4 - now.getMonth();
    const { body } = await who.get(`/conf/upcoming_conferences?month=${month}`);
    return body.filter((one: { master_id: number }) => one.master_id === first.master_id);
  };
  const may = await in2029(guest);
  // May has 31 days and the series takes place on each of them, so a gap or a double would show.
  expect(may.map(({ start_time }) => start_time.slice(0, 10))).toEqual(
    Array.from({ length: 31 }, (_, day) => `2029-05-${String(day + 1).padStart(2, '0')}`),
  );
  expect(await in2029(hanna)).toHaveLength(31);

  // only those who are invited open one, and it is the same for all of them
  const [day, other, third] = may as [Entry, Entry, Entry];
  const stranger = await person('marta@northlight.example');
  const show = (who: Visitor, { id }: Entry) => who.get(`/conf/show_conference?id=${id}`);
  // The refusal has to come before the day is stored; otherwise anybody could make meetings by
  // asking for them. The count is still twelve.
  expect((await show(stranger, day)).status).toBe(403);
  expect(made()).toHaveLength(12);
  // The day is stored under the id that the list gave out, so links from the list stay good.
  expect((await show(guest, day)).body).toMatchObject({ id: day.id, subject: 'Daily' });
  expect((await hanna.get(`/participants?conference_call_id=${day.id}`)).body).toHaveLength(3);
  // The guest and the organizer both opened the same day, and that made one meeting, not two.
  expect(made()).toHaveLength(13);
  expect(await in2029(guest)).toEqual(
    may.map((one) => expect.objectContaining({ id: one.id, participant_count: 3 })),
  );

  // Changes a day that isn't stored yet, and the next line cancels another one. The list must then
  // keep the id of the first and leave out the second.
  const at = { start_time: other.start_time, end_time: iso(Date.parse(other.start_time) + HOUR) };
  await hanna.post(`${PATH}/${other.id}`, plan({ subject: 'Birthday', ...at }, { schedule }));
  expect((await hanna.delete(`/conf/upcoming_conferences/${third.id}`)).status).toBe(200);
  expect((await in2029(guest)).map(({ id }) => id)).toEqual(
    may.filter((one) => one !== third).map(({ id }) => id),
  );

  // all of them an hour later: the day that was cancelled stays free
  const later = (time: string) => iso(Date.parse(time) + HOUR);
  const { start_time, end_time } = first.participant;
  const times = { start_time: later(start_time), end_time: later(end_time) };
  await hanna.post(`${PATH}/${first.master_id}`, plan({ subject: 'Daily', ...times }, { schedule }));
  const moved = await in2029(guest);
  // The day that was changed alone moves along with the others, while the cancelled one stays away
  // at the new hour too.
  expect(moved.map((one) => one.start_time)).toEqual(
    may.filter((one) => one !== third).map((one) => later(one.start_time)),
  );
  await hanna.delete(`/conf/upcoming_conferences/${first.master_id}`);
  // Cancelling the series also takes away the days that were never stored.
  expect(await in2029(guest)).toEqual([]);
});

// The first request has used up the one-time code, so a repeat could easily be refused. It has to
// answer with the meeting that exists and write no second mail.
test('plans one meeting when the same is sent again because the answer was lost', async () => {
  const { body: code } = await hanna.get('/conf/generate_onetime_pin');
  // Kept in one object: a second call of plan() would bring other times, and the requests wouldn't
  // be the same.
  const wish = plan({ subject: 'Once' }, { one_time_access_code: code.encrypted_id });
  const [first, again] = [await hanna.post(PATH, wish), await hanna.post(PATH, wish)];
  expect([again.status, again.body.id]).toEqual([200, first.body.id]);
  expect(service.data.mails.filter(({ to, subject }) => to === ada && subject.includes('Once'))).toHaveLength(
    1,
  );
});

// The counterpart of the test before. The first meeting no longer matches the request, so the
// request is taken as a new wish.
test('plans the same once more when the first meeting was moved since', async () => {
  const wish = plan({ subject: 'Usual' });
  const { id } = (await hanna.post(PATH, wish)).body;
  await hanna.post(`${PATH}/${id}`, plan({ subject: 'Moved' }));
  const again = (await hanna.post(PATH, wish)).body;
  expect([again.id === id, again.subject]).toEqual([false, 'Usual']);
});

// Two windows start from the same revision. The first to save wins, and the second must not
// overwrite it unseen.
test('what one window has saved isn’t taken back by another that was opened before', async () => {
  const { id, revision } = (await hanna.post(PATH, plan())).body;
  const first = plan({ agenda: 'Prices, then lunch' }, { revision });
  const saved = await hanna.post(`${PATH}/${id}`, first);
  // Comes with the old revision and other content, so it is a conflict.
  expect((await hanna.post(`${PATH}/${id}`, plan({ subject: 'Other' }, { revision }))).status).toBe(409);
  // the answer was lost, and the same comes again
  expect((await hanna.post(`${PATH}/${id}`, first)).body.agenda).toBe('Prices, then lunch');
  // The repeat just above counted as a save as well, which puts the meeting one revision past the
  // answer to the first save.
  const known = saved.body.revision + 1;
  const next = await hanna.post(`${PATH}/${id}`, plan({ subject: 'Other' }, { revision: known }));
  expect(next.body.subject).toBe('Other');
});

// Changing one meeting twice must not make the revision of the series look old: the first save of
// the whole still comes with 0. After that the revision from each answer is used for the next
// save.
test('a series can be saved again from one window, also when one of its meetings was changed alone', async () => {
  const { body: first } = await hanna.post(PATH, plan({}, { schedule: weekly }));
  for (const subject of ['Alone', 'Still alone'])
    await hanna.post(`${PATH}/${first.id}`, plan({ subject }, { schedule: weekly }));
  let revision = 0;
  for (const subject of ['Whole', 'Whole again']) {
    const whole = plan({ subject }, { schedule: weekly, revision });
    const { status, body } = await hanna.post(`${PATH}/${first.master_id}`, whole);
    expect(status).toBe(200);
    revision = body.revision;
  }
});

// The address book entry differs from Amara's address by a capital letter only, so addresses have
// to be compared without regard to case. The second save checks that an edit doesn't bring the
// double in either.
test('invites somebody once who is in the address book twice', async () => {
  const { body } = await hanna.post('/address_book/', { name: 'Amara', email: 'Amara@northlight.example' });
  const twice = { participants: [String(AMARA), String(body[0].id)] };
  const { body: planned } = await hanna.post(PATH, plan(twice));
  await hanna.post(`${PATH}/${planned.id}`, plan({ ...twice, subject: 'Once more' }));
  const meeting = service.data.meetings.find(({ id }) => id === planned.id);
  expect(meeting?.participants.map(({ name }) => name)).toEqual(['Hanna Berg', 'Amara Okafor']);
});

// The organizer is a participant already, and the address book gives her a second id with a
// capital letter in the address. Matching by id alone would list her twice.
test('lets organizers who invite their own address come once', async () => {
  const { body } = await hanna.post('/address_book/', { name: 'Me', email: 'Hanna@northlight.example' });
  const { body: planned } = await hanna.post(PATH, plan({ participants: [String(body[0].id)] }));
  const meeting = service.data.meetings.find(({ id }) => id === planned.id);
  expect(meeting?.participants.map(({ name }) => name)).toEqual(['Hanna Berg']);
});

// Walks through the life of a series: one meeting changed, one cancelled, the whole renamed, the
// whole cancelled.
test('repeats a meeting, changes one of them or all, and cancels the rest', async () => {
  await hanna.post(PATH, plan({ subject: 'Round' }, { schedule: weekly }));
  // Filters by the beginning of the name, so a meeting still belongs here after it was renamed to
  // 'Round, moved' or 'Round two'.
  const round = async () => (await upcoming(hanna)).filter(({ subject }) => subject.startsWith('Round'));
  const [first, second, ...others] = await round();
  // The first participant is the organizer; this guid stands for her in the calendar link.
  const { guid } = service.data.meetings.find(({ id }) => id === first!.id)!.participants[0]!;
  const google = await hanna.fetch(`/conf/add_to_calendar/${guid}/google?series=true`);
  expect(google.headers.get('location')).toContain('recur=RRULE%3AFREQ%3DWEEKLY');
  // on the organizer's clock, wherever it is read
  expect(google.headers.get('location')).toMatch(/dates=\d{8}T\d{6}%2F\d{8}T\d{6}&.*ctz=Europe%2FStockholm/);
  // Two beside the first and the second make the four that `weekly` asks for.
  expect(others).toHaveLength(2);
  expect(mailTo(ada).files?.[0]?.content).toContain('RRULE:FREQ=WEEKLY');

  // One meeting that departs from the rule is sent with RECURRENCE-ID, so that a calendar replaces
  // that day and leaves the others alone.
  await hanna.post(`${PATH}/${second!.id}`, plan({ subject: 'Round, moved' }, { schedule: weekly }));
  expect(mailTo(ada).files?.[0]?.content).toContain('RECURRENCE-ID');
  expect((await round()).map(({ subject }) => subject)).toEqual(['Round', 'Round, moved', 'Round', 'Round']);

  await hanna.delete(`/conf/upcoming_conferences/${first!.id}`);
  expect(await round()).toHaveLength(3);
  // The series stays reachable by this id even after its first meeting was cancelled.
  const head = first!.master_id;
  const { body } = await hanna.get(`/conf/show_conference?id=${head}&include_call_schedule=true`);
  expect(body).toMatchObject({ id: head, master_id: head, recurring: 'weekly' });
  // Ada's entries in the meetings that haven't ended. They are read anew each time, since a change
  // of the series may replace them.
  const sayings = () =>
    service.data.meetings
      .filter(({ series_id, ended_at }) => series_id === head && ended_at === null)
      .map(({ participants }) => participants.find(({ email }) => email === ada)!);
  // She declines the last day alone, which is set in the data directly. The rename below leaves
  // the times as they are, so this answer has to survive it.
  sayings().at(-1)!.rsvp = 'not_attending';
  const { start_time, end_time } = body.participant;
  const renamed = plan({ subject: 'Round two', start_time, end_time }, { schedule: weekly });
  await hanna.post(`${PATH}/${head}`, renamed);
  // Three and not four: the cancelled first meeting isn't brought back by renaming the series.
  expect((await round()).map(({ subject }) => subject)).toEqual(Array(3).fill('Round two'));
  expect(sayings().map(({ rsvp }) => rsvp)).toContain('not_attending');
  await hanna.delete(`/conf/upcoming_conferences/${head}`);
  expect(await round()).toEqual([]);
});

// A meeting that was moved from its day still stands for that day. When the series changes
// afterwards, the day must neither be filled a second time nor be lost.
test('gives no day a second meeting, and drops none, when a series changes after one was moved forward', async () => {
  const daily = { ...weekly, ending: { ...once.ending, mode: 'none' } };
  const { body: first } = await hanna.post(PATH, plan({ subject: 'Stand-up' }, { schedule: daily }));
  const head = service.data.series.find(({ id }) => id === first.master_id)!;
  const own = () => service.data.meetings.filter(({ series_id }) => series_id === head.id);
  const starts = () => own().map(({ series_start }) => series_start!.slice(0, 10));
  const before = starts();
  // the third one takes place today
  const third = own()[2]!;
  // Moves the third meeting to this moment; its series_start keeps the day that it was planned
  // for.
  const today = { start_time: iso(Date.now()), end_time: iso(Date.now() + HOUR) };
  await hanna.post(`${PATH}/${third.id}`, plan({ subject: 'Stand-up', ...today }, { schedule: daily }));
  // Marks it as held and over, so the change of the series can't simply plan it anew.
  third.started_at = third.ended_at = iso(Date.now());
  const later = (time: string, minutes: number) => iso(Date.parse(time) + minutes * 60_000);
  // Five minutes later and still an hour long: enough to count as another time, while the days
  // should stay as they were.
  const times = { start_time: later(head.start_time, 5), end_time: later(head.start_time, 65) };
  const change = plan({ subject: 'Stand-up', ...times }, { schedule: daily });
  expect((await hanna.post(`${PATH}/${head.id}`, change)).status).toBe(200);
  // Sorted by date, then cut to the old length. A day that came twice or went missing would push
  // the rest out of place.
  expect(starts().sort().slice(0, before.length)).toEqual(before);
});

// Combines a cancelled day, a day changed alone and a change of the guests, and then reads what a
// late guest's calendar is told about all three.
test('brings back nothing that was cancelled when only the guests of a series change, and keeps it whole', async () => {
  const { body: first } = await hanna.post(PATH, plan({ subject: 'Walk' }, { schedule: weekly }));
  const days = async () =>
    (await upcoming(hanna)).filter(({ subject }) => subject === 'Walk').map(({ id }) => id);
  const all = await days();
  await hanna.delete(`/conf/upcoming_conferences/${first.id}`);
  const { conference } = plan();
  const held = service.data.series.find(({ id }) => id === first.master_id)!;
  // The start and length that the series has already, so `change` sends no new time unless a test
  // step adds one.
  const same = {
    subject: 'Walk',
    start_time: held.start_time,
    end_time: iso(Date.parse(held.start_time) + HOUR),
  };
  const change = (more: object, details_changed: string, schedule = weekly) =>
    hanna.post(`${PATH}/${first.master_id}`, plan({ ...same, ...more }, { schedule, details_changed }));
  const second = service.data.meetings.find(({ id }) => id === all[1])!;
  const later = (time: string) => iso(Date.parse(time) + HOUR);
  // The second meeting departs from the series in two ways: it starts an hour later, and it is
  // recorded.
  const moved = {
    subject: 'Walk',
    start_time: later(second.start_time),
    end_time: later(second.end_time!),
    conference_call_settings: { auto_record: true },
  };
  expect((await hanna.post(`${PATH}/${second.id}`, plan(moved, { schedule: weekly }))).status).toBe(200);
  // Adds a guest and one setting, and says nothing about recording.
  const more = {
    participants: [...conference.participants, '515'],
    conference_call_settings: { auto_transcribe: true },
  };
  expect((await change(more, 'false')).status).toBe(200);
  // What the series changes reaches this meeting, but its own setting stays: auto_record is still
  // true although the request for the series didn't have it.
  expect(second.plan).toMatchObject({ auto_record: true, auto_transcribe: true });
  expect(await days()).toEqual(all.slice(1));
  const guest = second.participants.find(({ person_id }) => person_id === 515);
  // Who comes late has the same calendar as the others.
  const series = new ICAL.Component(ICAL.parse(mailTo(guest!.email!).files![0]!.content));
  // The first event carries the rule for the whole series, the second one the meeting that departs
  // from it.
  const [whole, apart] = series.getAllSubcomponents('vevent');
  // The cancelled meeting was the first, so the excluded date is the very start of the series.
  expect(whole!.getFirstPropertyValue('exdate')?.toString()).toBe(
    whole!.getFirstPropertyValue('dtstart')?.toString(),
  );
  expect(apart!.getFirstProperty('rrule')).toBeNull();
  // recurrence-id names the hour that the rule gives, dtstart the hour after the move. If they
  // were equal, the calendar would show the old time.
  expect(apart!.getFirstPropertyValue('recurrence-id')).not.toEqual(apart!.getFirstPropertyValue('dtstart'));

  // All of its meetings would be over.
  const before = mailTo(ada);
  // 900 hours are more than 37 days, so all four meetings would lie in the past.
  const past = { start_time: iso(Date.now() - 900 * HOUR), end_time: iso(Date.now() - 899 * HOUR) };
  expect((await change(past, 'true')).status).toBe(422);
  // The refusal comes before anything is changed: the meetings are the same, and no mail went out.
  expect(await days()).toEqual(all.slice(1));
  expect(mailTo(ada)).toBe(before);
  expect((await hanna.post(`${PATH}/${all[1]}`, plan(past, { schedule: weekly }))).status).toBe(422);
});

// Compares a meeting that has its own access code with one in the organizer's room. The latter
// follows each change of the account's passcode and code, the former doesn't.
test('has a code of its own only for whom it was made, and follows the room otherwise', async () => {
  const { body: code } = await hanna.get('/conf/generate_onetime_pin');
  const other = await person(amara);
  // The token was signed for Hanna's account, so Amara can't use it. The refusal doesn't use it
  // up: Hanna plans with it on the next line.
  expect((await other.post(PATH, plan({}, { one_time_access_code: code.encrypted_id }))).status).toBe(409);
  const { body: apart } = await hanna.post(PATH, plan({}, { one_time_access_code: code.encrypted_id }));
  expect(apart.access_code).toBe(code.to_s);
  const { body: webinar } = await hanna.post(PATH, plan({ webinar: true }));
  expect(webinar.error).toContain('access code');
  // The list is replaced, not altered, so the old one can be put back as it was. Without the
  // feature the answer is 403, although the code is missing here too, so the feature is asked
  // about first.
  const { features } = service.data;
  service.data.features = features.filter(({ name }) => name !== 'webinars');
  expect((await hanna.post(PATH, plan({ webinar: true }))).status).toBe(403);
  service.data.features = features;

  const secret = { additional_security_type: 1, security_code: '4410' };
  const { body: own } = await hanna.post(PATH, plan(secret));
  await hanna.put('/accounts/update', {
    account: { additional_security_type: 1, conference_security_code: '7788' },
  });
  const held = (id: number) => service.data.meetings.find((meeting) => meeting.id === id)!;
  // The meeting in the room has taken over 7788; the one with its own code was planned without a
  // passcode and stays so.
  expect([held(own.id).security_code, held(apart.id).security_code]).toEqual(['7788', null]);
  expect(mailTo(ada).text).toContain('Passcode: 7788');
  // Takes the key from the link in the latest mail; it ends at white space or at the next
  // parameter.
  const keyOf = (email: string) => /invitation=([^\s&]+)/.exec(mailTo(email).text)![1];
  // Kept from before the access code changes. The key in the next mail is another one, and this
  // one has to stop working.
  const oldKey = keyOf(ada);
  await hanna.put('/accounts/regenerate_access');
  expect(mailTo(ada).text).toContain(held(own.id).access_code);
  // the room is open to everybody until the meeting is due
  const visitor = await Visitor.open(service);
  // Asks by the access code and gives the id of what opens. The meeting is still a day away, so at
  // first it is something else.
  const open = async () => (await visitor.get(`/conf/fetch/${held(own.id).access_code}`)).body.id;
  expect(await open()).not.toBe(own.id);
  // who was invited learns by their own address what they are early for, for as long as they are invited
  const awaited = async (key: string | undefined) =>
    (await visitor.get(`/conf/invitations/${key}`)).body.awaited;
  expect(await awaited(keyOf(ada))).toMatchObject({
    subject: plan().conference.subject,
    start_time: held(own.id).start_time,
  });
  // Blocking works at once for a key that was mailed before, because the entry of the guest is
  // looked at when the key is used.
  const guest = held(own.id).participants.find(({ email }) => email === amara)!;
  guest.blocked = true;
  expect(await awaited(keyOf(amara))).toBeNull();
  for (const key of [oldKey, String(own.id)]) expect(await awaited(key)).toBeNull();
  // With five minutes to go, the code opens the meeting itself, and so nothing is left to wait
  // for.
  held(own.id).start_time = iso(Date.now() + 5 * 60_000);
  expect(await open()).toBe(own.id);
  expect(await awaited(keyOf(ada))).toBeNull();
});

// Runs once for a planned meeting and once for a room that is opened without any plan; changing
// the passcode has to shut out both.
test.each([true, false])(
  'a passcode that got into wrong hands opens nothing any more, also to whoever has used it (planned: %s)',
  async (isPlanned) => {
    const host = await person(isPlanned ? 'hanna@northlight.example' : 'marta@northlight.example');
    const lock = (conference_security_code: string) =>
      host.put('/accounts/update', { account: { additional_security_type: 1, conference_security_code } });
    await lock('1111');
    // Starts in five minutes, so that the room's code already leads to this meeting.
    const times = { start_time: iso(Date.now() + HOUR / 12), end_time: iso(Date.now() + HOUR) };
    if (isPlanned)
      await host.post(PATH, plan({ ...times, additional_security_type: 1, security_code: '1111' }));
    // Asked for each time, because the code is replaced further down.
    const codeNow = async () => (await host.get('/accounts')).body.conference_code;
    const stranger = await Visitor.open(service);
    const open = async () => (await stranger.get(`/conf/fetch/${await codeNow()}`)).body;
    const enter = (id: number, code: string) =>
      stranger.get(`/conferences/validate_security_code?id=${id}&code=${code}`);
    const { id } = await open();
    await enter(id, '1111');
    // After the right passcode the visitor gets the passcode and a token back on each opening,
    // which is exactly what has to end with the change.
    expect((await open()).participant).toMatchObject({ security_code: '1111', token: expect.any(String) });

    await lock('2222');
    const { participant } = await open();
    // The same visitor comes back without a token: having known the old passcode doesn't count any
    // more.
    expect([participant.security_code, participant.token]).toEqual([undefined, undefined]);
    await enter(id, '2222');
    expect((await open()).participant.token).toEqual(expect.any(String));
    // nor do they learn the access code that takes the place of theirs
    await host.put('/accounts/regenerate_access');
    // The visitor still knows the id, and an answer to it would give the new access code away.
    for (const path of ['/conf/fetch?conference_call_id', '/conf/show_conference?id'])
      expect((await stranger.get(`${path}=${id}`)).status).toBeGreaterThan(400);
    await host.put('/accounts/update', { account: { additional_security_type: 0 } });
  },
);

// The visitor opens the page while there is no waiting room. Opening one must reach that page
// through its subscription and hold the visitor back when they join.
test('a waiting room that is opened in time is for those too who have the page open already', async () => {
  const marta = await person('marta@northlight.example');
  const wait = (waiting_room_allowed: boolean) =>
    marta.put('/accounts/update', { account: { waiting_room_allowed } });
  await wait(false);
  const { conference_code } = (await marta.get('/accounts')).body;
  const early = await Visitor.open(service);
  const { id, participant } = (await early.get(`/conf/fetch/${conference_code}`)).body;
  const page = early.subscribe('ParticipantsChannel', { participant_token: participant.token });
  // Takes the first list, which comes on subscribing, so that the next message is the one about
  // the change.
  await page.next();
  await wait(true);
  expect((await page.next()).participants).toMatchObject([{ id: participant.id, waiting_room_status: 1 }]);
  page.perform('join_call', { audio: true });
  // Marta comes as well, which makes two participants. Neither of them is inside: she has only
  // opened the page, and the visitor's join was held back.
  await marta.get(`/conf/fetch/${conference_code}`);
  expect(plannedOf(id).participants.map(({ inside }) => inside)).toEqual([0, 0]);
  page.close();
  await wait(false);
});

// Amara has switched reminders off, so they go to Ada and to Hanna herself.
test('reminds those who want it, once', async () => {
  const { body } = await hanna.post(
    PATH,
    plan({ subject: 'Soon', start_time: iso(Date.now() + 600_000), end_time: iso(Date.now() + HOUR) }),
  );
  expect(body.id).toBeDefined();
  // somebody was there before, to see that all is well
  service.data.meetings.find(({ id }) => id === body.id)!.started_at = iso(Date.now());
  await (await person(amara)).put('/accounts/update', {
    account: { conference_call_settings: { disabled_email_types: { conference_reminders: true } } },
  });
  sendReminders(service);
  // Called a second time on purpose: whoever was reminded must not be written to again.
  sendReminders(service);
  const reminders = service.data.mails.filter(({ subject }) => subject === '"Soon" starts soon');
  expect(reminders.map(({ to }) => to).sort()).toEqual([ada, 'hanna@northlight.example']);
});

// Elias is invited to the whole series, Noor to one meeting of it, and Ada is uninvited early.
// Each may hear just what concerns them.
test('tells those too who were invited to one meeting of a series alone, and nobody of a series that is over', async () => {
  const [elias, noor] = ['elias@stern-print.example', 'noor@brightwater.example'];
  const named = (subject: string) =>
    upcoming(hanna).then((all) => all.filter((one) => one.subject === subject));
  const changePasscode = (conference_security_code: string) =>
    hanna.put('/accounts/update', { account: { additional_security_type: 1, conference_security_code } });

  const stretching = { subject: 'Stretching', participants: ['702', String(ADA)] };
  await hanna.post(PATH, plan(stretching, { schedule: weekly }));
  // Two meetings are enough: the first leads to the series, the second is the one that Noor is
  // added to.
  const [first, second] = await named('Stretching');
  // The second meeting's own times are sent back with the new guest, so that it isn't moved at the
  // same time.
  const { start_time, end_time } = service.data.meetings.find(({ id }) => id === second!.id)!;
  // who alone is uninvited doesn't hear that the series is off
  const edit = { schedule: weekly, details_changed: 'false', remove_people: [ADA] };
  await hanna.post(`${PATH}/${first!.master_id}`, plan({ ...stretching, participants: ['702'] }, edit));
  expect(mailTo(ada).subject).toBe('Your invitation to "Stretching" was withdrawn');
  expect(mailTo(ada).text).not.toContain('All meetings');
  const withNoor = { subject: 'Stretching', participants: ['702', '704'], start_time, end_time };
  await hanna.post(`${PATH}/${second!.id}`, plan(withNoor, { schedule: weekly, details_changed: 'false' }));
  await changePasscode('5511');
  // The new passcode has to reach Noor too, although she isn't on the list of the series.
  for (const guest of [elias, noor]) expect(mailTo(guest).text).toContain('5511');
  await hanna.delete(`/conf/upcoming_conferences/${first!.master_id}`);
  for (const guest of [elias, noor]) expect(mailTo(guest).files?.[0]?.name).toBe('cancellation.ics');
  // Elias reads that everything is off, and nothing about a rule or a next date, which would
  // contradict it. Noor was never told of a series, so her mail doesn't mention one.
  expect(mailTo(elias).text).toContain('All meetings of this series are cancelled.');
  expect(mailTo(elias).text).not.toMatch(/Repeats|next one/);
  expect(mailTo(noor).text).not.toContain('All meetings');

  await hanna.post(PATH, plan({ subject: 'Swimming', participants: ['702'] }, { schedule: weekly }));
  const { master_id } = (await named('Swimming'))[0]!;
  // Ends every meeting of the series in the data, so nothing of it lies ahead and neither the new
  // passcode nor the cancellation is news for anybody.
  for (const meeting of service.data.meetings)
    if (meeting.series_id === master_id) meeting.ended_at = iso(Date.now());
  const invitation = mailTo(elias);
  await changePasscode('5522');
  await hanna.delete(`/conf/upcoming_conferences/${master_id}`);
  // by now so many others were written to that it may have made room
  expect([invitation, undefined]).toContain(mailTo(elias));
});

// Somebody who is in the meeting can't vanish from its list of participants, or the others would
// hear a person they don't see. The entry stays and just loses its answer.
test('keeps those in sight who are in a meeting when they are taken off its list of guests', async () => {
  const times = { start_time: iso(Date.now()), end_time: iso(Date.now() + HOUR) };
  const { body } = await hanna.post(PATH, plan({ ...times, participants: [String(AMARA)] }));
  const meeting = service.data.meetings.find(({ id }) => id === body.id)!;
  const own = () => meeting.participants.filter(({ email }) => email === amara);
  const [guest] = own();
  // Marks Amara as being in the meeting without opening a connection for it.
  guest!.visit = 1;
  const save = (participants: string[], remove_people: number[]) =>
    hanna.post(
      `${PATH}/${body.id}`,
      plan({ ...times, participants }, { remove_people, details_changed: 'false' }),
    );
  await save([], [AMARA]);
  // Still the same entry, but rsvp is null: she is there and no longer invited.
  expect([own(), guest!.rsvp]).toEqual([[guest], null]);
  await save([String(AMARA)], []);
  // Inviting her again takes up the entry that exists. A second one would show her twice.
  expect([own(), guest!.rsvp]).toEqual([[guest], 'invited']);
});

// Amara comes as moderator first, so she holds a token, a role and a passcode. Taking her off the
// list has to end all three.
test('whoever has led a meeting and is taken off its list of guests comes as a stranger from then on', async () => {
  const one_time_access_code = (await hanna.get('/conf/generate_onetime_pin')).body.encrypted_id;
  const times = { start_time: iso(Date.now() + HOUR / 12), end_time: iso(Date.now() + HOUR) };
  const own = { ...times, additional_security_type: 2, participants: [String(AMARA)] };
  const { body } = await hanna.post(PATH, plan(own, { one_time_access_code }));
  const guest = await person(amara);
  const open = async () => (await guest.get(`/conf/fetch/${body.access_code}`)).body.participant;
  expect(await open()).toMatchObject({ moderator: true, token: expect.any(String) });
  // Taken from the mail now, because the latest one after the change is about the withdrawal.
  const passcode = /Passcode: (\d+)/.exec(mailTo(amara).text)![1];

  // Both lists have to be emptied: plan() names Amara as moderator unless that is replaced.
  const without = { ...own, participants: [], participantsToBeModerator: [] };
  await hanna.post(`${PATH}/${body.id}`, plan(without, { remove_people: [String(AMARA)] }));
  expect(mailTo(amara).subject).toContain('was withdrawn');
  const again = await open();
  expect([again.moderator, again.token]).toEqual([false, undefined]);
  // Her session is the same as before, so the right to lead must be read from the meeting and not
  // be remembered from her first visit.
  expect((await guest.put(`/conferences/update_settings/${body.id}`, { chat: 'closed' })).status).toBe(403);
  const enter = { id: body.id, code: passcode };
  // The passcode that was mailed to her is refused as well, so she can't come back in by that way.
  expect((await guest.put('/conferences/verify_unique_passcode', enter)).status).toBe(403);
});

// The page stays open all the while, so the door has to decide by the list of guests at the moment
// of joining and not by what was true when the page was opened.
test('whoever is taken off the list of guests waits at the door, until they are invited again', async () => {
  await hanna.put('/accounts/update', { account: { waiting_room_allowed: true } });
  const one_time_access_code = (await hanna.get('/conf/generate_onetime_pin')).body.encrypted_id;
  const times = { start_time: iso(Date.now() + HOUR / 12), end_time: iso(Date.now() + HOUR) };
  const own = { ...times, participants: [String(AMARA)] };
  const { body } = await hanna.post(PATH, plan(own, { one_time_access_code }));
  const guest = await person(amara);
  const { participant } = (await guest.get(`/conf/fetch/${body.access_code}`)).body;
  const held = () => plannedOf(body.id).participants.find(({ id }) => id === participant.id)!;
  const page = guest.subscribe('ParticipantsChannel', { participant_token: participant.token });
  await page.confirmed;
  // Tries to join and tells whether it worked. The ping follows the messages on the same socket,
  // so its pong shows that they have arrived; the listener is set before the ping, or the pong
  // could be missed.
  const join = async () => {
    page.perform('join_call', { audio: true });
    page.perform('send_participants');
    const answered = new Promise((resolve) => page.socket.once('pong', resolve));
    page.socket.ping();
    await answered;
    return held().inside > 0;
  };
  const nobody = { ...times, participants: [], participantsToBeModerator: [] };
  await hanna.post(`${PATH}/${body.id}`, plan(nobody, { remove_people: [String(AMARA)] }));
  expect(await join()).toBe(false);
  await hanna.post(`${PATH}/${body.id}`, plan(own));
  // The same page and the same participant get in now, without being opened again.
  expect(await join()).toBe(true);
  page.close();
  await hanna.put('/accounts/update', { account: { waiting_room_allowed: false } });
});

/**
 * Looks the meeting up afresh, since the list in service.data may be replaced. Tests further up
 * use it too, which works because they run after the whole module was loaded.
 */
const plannedOf = (id: number) => service.data.meetings.find((meeting) => meeting.id === id)!;
const likeHanna = (account: object) => hanna.put('/accounts/update', { account });

// Settings of an account reach meetings that are planned already, and so do a new name and address
// of a guest.
test('keeps to what its people have changed in their settings since it was planned', async () => {
  await likeHanna({ conference_call_settings: { entry_chime: false } });
  const { body: code } = await hanna.get('/conf/generate_onetime_pin');
  const wish = plan({ subject: 'Later' }, { one_time_access_code: code.encrypted_id, schedule: weekly });
  const { id, master_id } = (await hanna.post(PATH, wish)).body;
  const before = mailTo(ada);
  const series = service.data.series.find((one) => one.id === master_id)!;
  // Reads the stored meeting and the pattern that the series makes later meetings from; if one of
  // them lagged behind, days would differ.
  const reception = () =>
    [plannedOf(id), series.meeting].map(({ waiting_room, entry_chime }) => [waiting_room, entry_chime]);
  await likeHanna({ waiting_room_allowed: true, conference_call_settings: { entry_chime: true } });
  expect(reception()).toEqual(Array(2).fill([true, true]));
  await likeHanna({ waiting_room_allowed: false });
  // The chime wasn't part of this request and stays on.
  expect(reception()).toEqual(Array(2).fill([false, true]));
  // that's no news for guests
  expect(mailTo(ada)).toBe(before);

  const { person: moved } = service.data.accounts.find(({ person }) => person.email === amara)!;
  const { name } = moved;
  // Changes the person in the data, while the meeting still has the old name and address in its
  // list of guests.
  Object.assign(moved, { name: 'Amara Lind', email: 'amara.lind@northlight.example' });
  await hanna.post(`${PATH}/${id}`, plan({ subject: 'Later still' }, { schedule: weekly }));
  // News about the change goes to the new address, so the address is taken from the person and not
  // from the old entry.
  expect(mailTo(moved.email).subject).toBe('"Later still" has changed');
  // Coming to the meeting brings her name there up to date.
  await (await person(moved.email)).get(`/conf/fetch/${code.to_s}`);
  expect(plannedOf(id).participants.map((one) => one.name)).toContain('Amara Lind');
  Object.assign(moved, { name, email: amara });
  await hanna.delete(`/conf/upcoming_conferences/${master_id}`);
});

// People who have the page open are known by the ids of their participants. Planning the series
// anew must keep these ids, or the open pages would belong to nobody.
test('a series that is planned anew leaves nobody at a door that is gone, and invites nobody again', async () => {
  const soon = { subject: 'Door', start_time: iso(Date.now() + 300_000), end_time: iso(Date.now() + HOUR) };
  const { body: code } = await hanna.get('/conf/generate_onetime_pin');
  const wish = plan(soon, { one_time_access_code: code.encrypted_id, schedule: weekly });
  const { id, master_id } = (await hanna.post(PATH, wish)).body;
  const [visitor, guest] = [await Visitor.open(service), await person(amara)];
  // Opens the meeting by its code and gives the participant's id; the same visitor should get the
  // same id each time.
  const come = async (who: Visitor) => (await who.get(`/conf/fetch/${code.to_s}`)).body.participant.id;
  const there = [await come(visitor), await come(guest)];
  const renamed = { ...soon, subject: 'Next door' };
  await hanna.post(`${PATH}/${master_id}`, plan(renamed, { schedule: weekly }));
  const meeting = plannedOf(id);
  // A new name alone keeps the meeting's id, the visitor who came without an invitation, and the
  // guest.
  expect([meeting.subject, await come(visitor), await come(guest)]).toEqual(['Next door', ...there]);
  expect(meeting.participants.filter(({ email }) => email === amara)).toHaveLength(1);
  // nor does another hour
  renamed.start_time = iso(Date.now() + 600_000);
  await hanna.post(`${PATH}/${master_id}`, plan(renamed, { schedule: weekly }));
  expect(plannedOf(id).start_time).toBe(renamed.start_time);
  expect([await come(visitor), await come(guest)]).toEqual(there);

  // uninvited from one of them alone
  const second = service.data.meetings.filter(({ series_id }) => series_id === master_id)[1]!;
  const { start_time, end_time } = second;
  const edit = { schedule: weekly, details_changed: 'false' };
  const without = { ...renamed, start_time, end_time, participants: [String(AMARA)] };
  await hanna.post(`${PATH}/${second.id}`, plan(without, { ...edit, remove_people: [ADA] }));
  const more = { ...renamed, participants: [String(AMARA), String(ADA), '702'] };
  await hanna.post(`${PATH}/${master_id}`, plan(more, edit));
  // The organizer isn't from the address book and has no contact_id. Elias was added, Ada stays
  // away.
  expect(second.participants.map(({ contact_id }) => contact_id)).toEqual([undefined, AMARA, 702]);
  await hanna.delete(`/conf/upcoming_conferences/${master_id}`);
});

// One day has had its meeting, and that meeting isn't among the current ones any more. Changing
// the series must still know that the day is taken.
test('of a series that goes on for long, mails name the next meeting, and a day that had its own gets no other', async () => {
  const schedule = { ...weekly, ending: { ...once.ending, mode: 'none' } };
  const { master_id } = (await hanna.post(PATH, plan({ subject: 'Choir' }, { schedule }))).body;
  const series = service.data.series.find(({ id }) => id === master_id)!;
  const own = () => service.data.meetings.filter((meeting) => meeting.series_id === master_id);
  const days = () => own().map(({ series_start }) => series_start!.slice(0, 10));
  // Seven days from the fourth on; they have to be there still after the change.
  const later = days().slice(3, 10);
  const third = own()[2]!;
  const day = third.series_start!.slice(0, 10);
  const today = { start_time: iso(Date.now()), end_time: iso(Date.now() + HOUR) };
  await hanna.post(`${PATH}/${third.id}`, plan({ subject: 'Choir', ...today }, { schedule }));
  third.started_at = today.start_time;
  await hanna.put(`/conf/end_conference/${third.id}`);
  // it is found among the past ones by now
  service.data.meetings = service.data.meetings.filter((meeting) => meeting !== third);

  // Starts the series 100 days earlier. It then lies partly in the past, and the mail must name
  // the next meeting and not the first one by the rule.
  const shift = (time: string) => iso(Date.parse(time) - 100 * 24 * HOUR);
  const times = {
    start_time: shift(series.start_time),
    end_time: iso(Date.parse(shift(series.start_time)) + HOUR),
  };
  await hanna.post(`${PATH}/${master_id}`, plan({ subject: 'Large choir', ...times }, { schedule }));
  expect(days()).not.toContain(day);
  expect(days()).toEqual(expect.arrayContaining(later));
  // Writes the date as the mail does, in English and on the clock of the place where the series
  // was planned.
  const next = new Intl.DateTimeFormat('en', { dateStyle: 'full', timeZone: 'Europe/Stockholm' });
  expect(mailTo(ada).text).toContain(next.format(Date.parse(own()[0]!.start_time)));
  await hanna.delete(`/conf/upcoming_conferences/${master_id}`);
});

// The meeting is due in 26 hours, so starting it now is a trial. Ending the trial puts it back as
// if it hadn't begun, ready for its real time.
test('a webinar that its host has tried out days before can be cancelled, and ending the trial ends nothing else', async () => {
  const { body: code } = await hanna.get('/conf/generate_onetime_pin');
  const { id } = (await hanna.post(PATH, plan({}, { one_time_access_code: code.encrypted_id }))).body;
  const meeting = plannedOf(id);
  // Started and locked, as a host might leave it; both have to be undone, or guests would find it
  // shut later.
  Object.assign(meeting, { started_at: iso(Date.now()), locked: true });
  await hanna.put(`/conf/end_conference/${id}`);
  expect(plannedOf(id)).toMatchObject({ started_at: null, ended_at: null, locked: false });
  // Started once more and not ended: a trial that still runs doesn't stand in the way of
  // cancelling, and guests are told.
  meeting.started_at = iso(Date.now());
  expect((await hanna.delete(`/conf/upcoming_conferences/${id}`)).status).toBe(200);
  expect(mailTo(ada).files?.[0]?.content).toContain('METHOD:CANCEL');
});

// A meeting that is started at once has no plan, yet the form can load it to plan another one like
// it.
test('lets what began without a plan be copied, and not be moved to another day', async () => {
  const atOnce = { conference: { subject: 'Now', conference_call_settings: { reservationless: 'true' } } };
  const { id } = (await hanna.post(PATH, atOnce)).body;
  const { body } = await hanna.get(`/conf/show_conference?id=${id}&include_call_schedule=true`);
  const { start_time, end_time } = body.participant;
  // There is no planned end, so the form is offered one hour.
  expect([body.subject, Date.parse(end_time) - Date.parse(start_time)]).toEqual(['Now', HOUR]);
  // Refused, and the line below makes sure that the attempt left no plan behind.
  expect((await hanna.post(`${PATH}/${id}`, plan())).status).toBe(409);
  expect(plannedOf(id).plan).toBeUndefined();
});

// The contact keeps its id while the address changes, so a save with the same guests has to notice
// that the invitation went elsewhere.
test('invites people at the right address once it was corrected', async () => {
  const contact = { name: 'Bea', email: 'bea@cafe.exmaple' };
  const { id } = (await hanna.post('/address_book/', contact)).body[0];
  const wish = { participants: [String(id)] };
  const { body: first } = await hanna.post(PATH, plan(wish));
  const { body: series } = await hanna.post(PATH, plan(wish, { schedule: weekly }));
  // The last mail to the old address; at the end it must still be the last one, so nothing more
  // was sent there, not even a withdrawal.
  const wrong = mailTo(contact.email);
  const right = 'bea@cafe.example';
  await hanna.put(`/address_book/${id}`, { ...contact, email: right });
  // The request looks unchanged and says so, but the guest at the new address has heard nothing
  // yet and gets a full invitation.
  await hanna.post(`${PATH}/${first.id}`, plan(wish, { details_changed: 'false' }));
  expect(mailTo(right).subject).toContain('invites you');
  const { start_time, end_time } = series.participant;
  const same = { ...wish, start_time, end_time };
  await hanna.post(`${PATH}/${series.master_id}`, plan(same, { schedule: weekly, details_changed: 'false' }));
  expect(mailTo(right).files![0]!.content).toContain('RRULE');
  expect(mailTo(contact.email)).toBe(wrong);
  // Collects the address from each meeting that has this contact: one single meeting and four of
  // the series make five.
  const invited = service.data.meetings.flatMap(({ participants }) =>
    participants.flatMap(({ contact_id, email }) => (contact_id === id ? [email] : [])),
  );
  expect(invited).toEqual(Array(5).fill(right));
});

// A passcode belongs to one guest. It has to stop working when that guest's address turns out to
// be wrong, or when their account is removed.
test('a passcode opens nothing any more once its address was corrected, or its owner’s account is gone', async () => {
  const contact = { name: 'Lea', email: 'lea@cafe.exmaple' };
  const { id } = (await hanna.post('/address_book/', contact)).body[0];
  const { body: code } = await hanna.get('/conf/generate_onetime_pin');
  const colleague = newAccount({
    id: service.newId(),
    organization_id: 1,
    role: 'organizer',
    conference_code: '5550007771',
    person: { id: service.newId(), name: 'Theo Lind', email: 'theo@northlight.example' },
  });
  // Put into the data directly; his person's id can then be used in the list of guests like a
  // contact's.
  service.data.accounts.push(colleague);
  const secret = { additional_security_type: 2, participants: [String(id), String(colleague.person.id)] };
  const own = { one_time_access_code: code.encrypted_id };
  const { body: meeting } = await hanna.post(PATH, plan(secret, own));
  const passcodeFor = (email: string) => /Passcode: (\d+)/.exec(mailTo(email).text)![1]!;
  // Tries a passcode as a new stranger each time, so that an earlier success can't help a later
  // try.
  const opens = async (code: string) => {
    const stranger = await Visitor.open(service);
    const { participant } = (await stranger.get(`/conf/fetch/${meeting.access_code}`)).body;
    // nor do they read at its door what it is about
    const calendar = `/conf/add_to_calendar/${participant.guid}/google`;
    expect((await stranger.fetch(calendar)).status).toBe(404);
    return (await stranger.put('/conferences/verify_unique_passcode', { id: meeting.id, code })).status;
  };
  // Both are read before the changes, while the mails that hold them are the latest ones.
  const [wrong, theos] = [passcodeFor(contact.email), passcodeFor(colleague.person.email)];
  await hanna.put(`/address_book/${id}`, { ...contact, email: 'lea@cafe.example' });
  await hanna.post(`${PATH}/${meeting.id}`, plan(secret, { details_changed: 'false' }));
  // The new address got a passcode of its own by the save, and this one opens the meeting while
  // the old one doesn't.
  expect([await opens(wrong), await opens(passcodeFor('lea@cafe.example'))]).toEqual([403, 200]);
  const marta = await person('marta@northlight.example');
  expect((await marta.delete(`/organization_accounts/${colleague.person.id}`)).status).toBe(200);
  // No save of the meeting comes between the removal and this try, so deleting the account must be
  // enough by itself.
  expect(await opens(theos)).toBe(403);
});

// The links in old mails can't be taken back, so the pages behind them have to look at whether the
// guest is blocked.
test('whoever is blocked learns no more of a meeting by what they were mailed before', async () => {
  const times = { start_time: iso(Date.now() + 600_000), end_time: iso(Date.now() + HOUR) };
  const { body } = await hanna.post(PATH, plan({ ...times, subject: 'Without Ada' }));
  const guest = service.data.meetings
    .find(({ id }) => id === body.id)!
    .participants.find(({ email }) => email === ada)!;
  const visitor = await Visitor.open(service);
  const answers = new URL(/http\S+rsvp\S+/.exec(mailTo(ada).text)![0]).pathname;
  const pages = [answers, `/conf/add_to_calendar/${guest.guid}/google`];
  const read = () => Promise.all(pages.map(async (page) => (await visitor.fetch(page)).status));
  // Both links work at first: one shows a page, the other leads on to the calendar. That makes the
  // two 404s below a result of the blocking.
  expect(await read()).toEqual([200, 302]);
  guest.blocked = true;
  expect(await read()).toEqual([404, 404]);
  sendReminders(service);
  const reminded = service.data.mails.filter(({ subject }) => subject === '"Without Ada" starts soon');
  // The reminder did go out, to Hanna, so Ada's missing one isn't just a reminder that nobody got.
  expect(reminded.map(({ to }) => to)).toContain('hanna@northlight.example');
  expect(reminded.map(({ to }) => to)).not.toContain(ada);
});

// Tries three ways to take up much space: very long polls, a new meeting when the store is full,
// and days of an endless series that are stored on opening.
test('nobody fills the memory, which all meetings share, with plans', async () => {
  // 300 answers of more than 250 letters come to over 75,000, past the 50,000 that the polls of
  // one meeting may take.
  const answers = Array.from({ length: 300 }, (_, number) => ({ answer: `${number}${'a'.repeat(250)}` }));
  const poll = { question: 'Which?', answers, show_everyone_results: true, anonymous_voting: true };
  expect((await hanna.post(PATH, plan({ polls: [poll] }))).status).toBe(422);

  const daily = plan({ subject: 'Each day' }, { schedule: { ...weekly, ending: once.ending } });
  const { master_id } = (await hanna.post(PATH, daily)).body;
  // Nine months ahead is far beyond the twelve days that are stored, so opening one of these would
  // store another meeting.
  const later = (await hanna.get('/conf/upcoming_conferences?month=9')).body as Record<string, unknown>[];
  const dates = later.filter((one) => one.master_id === master_id);
  const show = (place: number) => hanna.get(`/conf/show_conference?id=${dates[place]!.id}`);
  const { id } = (await hanna.post(PATH, plan({ subject: 'Full' }))).body;
  const meeting = service.data.meetings.find((one) => one.id === id)!;
  // Written straight into the data, since a request may bring an agenda of 20,000 letters at most.
  meeting.agenda = 'a'.repeat(64e6);
  expect(await hanna.post(PATH, plan({ subject: 'One more' }))).toMatchObject({
    status: 422,
    body: { error: expect.stringContaining('no room') },
  });
  // nor by opening each day of a series, for years ahead
  expect((await show(0)).status).toBeGreaterThan(400);
  meeting.agenda = '';
  expect((await hanna.post(PATH, plan({ subject: 'One more' }))).status).toBe(200);
  // Takes another day than the one refused above, so the result doesn't depend on what that
  // attempt left behind.
  expect((await show(1)).status).toBe(200);
});
