/*
 * Tests the past meetings through the HTTP routes of a running test service, with its sample
 * people and meetings. The service is started once and shared, so each test leaves its changes to
 * the next ones. Where a state would be slow to reach by requests, the tests write to the tables
 * or call the functions that end and keep meetings, and then look at the result as a visitor
 * would.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { startTestService, Visitor } from '../../../testing';
import { endForAll, endMeeting } from '../../calls/meetings/attendance';
import type { Participant } from '../../calls/meetings/Participant';
import { dropPast, keepPast } from '../../calls/meetings/PastMeeting';
import { newFile } from '../../files/driveFiles/keptFiles';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const person = (name: string) => Visitor.open(service, `${name}@northlight.example`);
const PATH = '/conf/past_conferences';
interface Hit {
  _id: number;
  _source: {
    subject: string;
    is_organizer: boolean;
    participants: { name: string; email?: string }[];
    tags?: string[];
  };
  highlight: Record<string, string[]>;
}
/**
 * The hits are one page; the total comes from a header and counts all pages.
 */
async function find(visitor: Visitor, query = '') {
  const { body, headers } = await visitor.get(`${PATH}?${query}`);
  return { hits: body as Hit[], total: Number(headers.get('total')) };
}
const subjects = ({ hits }: { hits: Hit[] }) => hits.map(({ _source }) => _source.subject);

test('finds what somebody looks for in the places where they look, and nothing of others', async () => {
  const [hanna, oskar] = [await person('hanna'), await person('oskar')];
  // A page this large holds the whole list, so the number of hits and the total must agree.
  const all = await find(hanna, 'per_page=500');
  expect(all.total).toBe(all.hits.length);
  expect(subjects(await find(hanna, 'query=CHECKOUT'))).toEqual([
    'Design review: checkout',
    'Product weekly',
    'What customers say when they pay',
  ]);
  // By score, the meeting with the word in its subject comes first, and only the place where the
  // word was found is highlighted.
  expect((await find(hanna, 'query=checkout&sort=_score')).hits[0]?.highlight).toEqual({
    subject: ['Design review: <mark>checkout</mark>'],
  });
  // Every word has to be found: "twelve" leaves one of the three meetings that have "checkout".
  expect(subjects(await find(hanna, 'query=checkout+twelve'))).toEqual(['What customers say when they pay']);
  expect(subjects(await find(hanna, 'query=checkout&participant[]=leila'))).toEqual([
    'What customers say when they pay',
  ]);
  // The same word finds nothing here, because it stands in that meeting but not in a subject.
  expect((await find(hanna, 'subject[]=twelve')).total).toBe(0);
  expect((await find(hanna, `after[]=${new Date().toISOString()}`)).total).toBe(0);
  expect(subjects(await find(hanna, 'webinar=true'))).toEqual(['Light and skin: an introduction']);
  expect((await find(oskar, 'query=checkout')).total).toBe(0);
  // How it sounded, and what it was about: the first who asks has it read.
  const [good, bad] = [await find(hanna, 'sentiment[]=positive'), await find(hanna, 'sentiment[]=negative')];
  expect(good.total).toBeGreaterThan(0);
  // A meeting has one mood, the sign of positive minus negative sentences, so none can be in both
  // lists. A tie is in neither.
  expect(subjects(good).filter((subject) => subjects(bad).includes(subject))).toEqual([]);
  // The first answer only starts the reading and comes without tags, so the question is repeated
  // until they are there.
  await vi.waitFor(async () => {
    const [spoken] = (await find(hanna, 'sentiment[]=positive')).hits;
    expect(spoken?._source.tags?.length).toBeGreaterThan(0);
  }, 15_000);
  // who was invited learns no addresses
  const [shared] = (await find(oskar, 'subject[]=studio')).hits;
  // If no meeting were found, this would be undefined rather than false, and the test would fail
  // instead of passing on nothing.
  expect(shared?._source.participants.some(({ email }) => email)).toBe(false);
});

test('keeps a meeting that ended, finds what was written there, and lets only its host delete it', async () => {
  const [hanna, amara] = [await person('hanna'), await person('amara')];
  const meeting = service.data.meetings.find(({ subject }) => subject === 'Portfolio weekly')!;
  meeting.started_at = new Date().toISOString();
  // Written for moderators only: Amara, who hosts this meeting, must find it later, and Hanna must
  // not.
  const message = service.tables.messages.put({
    id: service.newId(),
    chat_room_id: meeting.id,
    uuid: 'a',
    content: 'The blue one, for the hosts',
    message_type: 'user_message',
    moderators_only: true,
    person_id: 1,
    account_id: null,
    participant_id: 1,
    name: 'Guest',
    timestamp: new Date().toISOString(),
  });
  const file = { filename: 'The bluest.png', person_id: 1, account_id: null, size: 7 };
  // The file hangs on the hosts' message, so its name has to stay hidden from Hanna as well.
  service.tables.driveFiles.put(
    newFile(service, { ...file, chat_room_id: meeting.id, chat_message_id: message.id }),
  );
  endMeeting(service, meeting);
  // Pretends that two hours have passed, so that the ended meeting leaves the list of current ones
  // without any waiting.
  dropPast(service, Date.now() + 2 * 3600_000);
  expect(service.data.meetings).not.toContain(meeting);
  expect((await find(amara, 'chat[]=blue')).hits.map(({ _id }) => _id)).toEqual([meeting.id]);
  expect((await find(hanna, 'chat[]=blue')).total).toBe(0);
  expect((await find(amara, 'filename[]=bluest')).hits.map(({ _id }) => _id)).toEqual([meeting.id]);
  expect((await find(hanna, 'filename[]=bluest')).total).toBe(0);
  // Hanna still has the meeting itself, at the top because the list is newest first; only what was
  // written to the hosts is kept from her.
  expect(subjects(await find(hanna))[0]).toBe('Portfolio weekly');
  expect((await hanna.get(`/conf/fetch/${meeting.access_code}`)).body).toMatchObject({ is_past: true });

  // Hanna has to try first: once Amara has deleted the meeting, a 404 would prove nothing about
  // who may do it.
  expect((await hanna.delete(`${PATH}/${meeting.id}`)).status).toBe(404);
  expect((await amara.delete(`${PATH}/${meeting.id}`)).status).toBe(200);
  // Deleting removes the attendances of everybody, so the meeting is gone from Hanna's list too.
  expect(subjects(await find(hanna))).not.toContain('Portfolio weekly');
  // A visitor opened without an email is not signed in.
  expect((await (await Visitor.open(service)).get(PATH)).status).toBe(401);
});

test('a meeting that was held early was over when it was, and one that its host tried out is still to come', async () => {
  const hanna = await person('hanna');
  const { data, newId } = service;
  const { id: organizer_id } = data.accounts.find(
    ({ person }) => person.email === 'hanna@northlight.example',
  )!;
  const pattern = data.meetings.find((one) => one.organizer_id === organizer_id && !one.personal)!;
  const at = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString();
  // Holds a meeting with one participant per role, copied from the pattern, and ends it for all.
  // The same object is given back, so the tests can read which times the ending left in it.
  const hold = (subject: string, ...roles: Participant['role'][]) => {
    const participants = pattern.participants
      .slice(0, roles.length)
      .map((one, place) => ({ ...one, id: newId(), role: roles[place]!, last_viewed_call: Date.now() }));
    // Planned to begin in 40 minutes, but begun two minutes ago: it ends before its planned start.
    const times = { start_time: at(40), end_time: at(70), started_at: at(-2), ended_at: null };
    const meeting = { ...pattern, ...times, id: newId(), subject, is_webinar: false, participants };
    data.meetings.push(meeting);
    endForAll(service, meeting);
    return meeting;
  };
  const held = hold('Short talk', 'organizer', 'participant');
  // A second person is enough for a meeting to count as held, even if both are hosts.
  expect(hold('Among hosts', 'organizer', 'moderator').ended_at).not.toBeNull();
  // With the organizer alone, the start is undone and no end is set, so the meeting is still to
  // come.
  expect(hold('Try', 'organizer')).toMatchObject({ started_at: null, ended_at: null });
  const [hit] = (await find(hanna, 'subject[]=talk')).hits;
  // The list shows when it really took place, two minutes ago until now, and not the planned
  // times.
  expect(hit?._source).toMatchObject({ start_time: held.started_at, end_time: held.ended_at });
});

test('names who was in a meeting, not who was only invited, looked in at its door, or filmed it', async () => {
  const hanna = await person('hanna');
  const meeting = service.data.meetings.find(({ subject }) => subject === 'Spring catalogue: first proofs')!;
  const [host, ...guests] = meeting.participants;
  const came = { last_viewed_call: 1 };
  // The host and Tom came in. The other guests were only invited, the one at the door has no
  // last_viewed_call of their own, and "Film" came in but is a recorder.
  const participants = [
    { ...host!, ...came },
    ...guests,
    { ...guests[0]!, id: service.newId(), account_id: null, rsvp: null, name: 'Tom', ...came },
    { ...guests[0]!, id: service.newId(), account_id: null, rsvp: null, name: 'Somebody at the door' },
    { ...guests[0]!, id: service.newId(), account_id: null, name: 'Film', recorder: true, ...came },
  ];
  // Kept directly under a new id, so the sample meeting it is copied from stays as it is.
  keepPast(service, { ...meeting, id: service.newId(), subject: 'Proofs, again', participants });
  const [hit] = (await find(hanna, 'subject[]=again')).hits;
  expect(hit?._source.participants.map(({ name }) => name)).toEqual([host!.name, 'Tom']);
  // Whoever isn't named can't be searched for either.
  expect((await find(hanna, 'subject[]=again&participant[]=door')).total).toBe(0);
});

test('lists no breakout room in which nobody has been', () => {
  const meeting = service.data.meetings.find(({ participants }) => participants.length > 0)!;
  const breakout = {
    kind: 'regular' as const,
    person_ids: [],
    primary_id: meeting.id,
    closes_at: null,
    help: null,
  };
  // The two rooms differ only in who was inside, so nothing else can explain why one is kept and
  // the other isn't.
  const [empty, used] = [service.newId(), service.newId()];
  keepPast(service, { ...meeting, id: empty, breakout, participants: [] });
  const inside = meeting.participants.map((one) => ({ ...one, last_viewed_call: 1 }));
  keepPast(service, { ...meeting, id: used, breakout, participants: inside });
  expect([empty, used].map((id) => service.tables.pastMeetings.get(id)?.id)).toEqual([undefined, used]);
});
