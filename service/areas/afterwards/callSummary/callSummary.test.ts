/*
 * Runs one service and asks it over HTTP, as different visitors, what a meeting's summary holds
 * and who may open it. The service is started once for all tests and what a test changes stays
 * changed for those after it, such as the removed document, the added meetings and the company's
 * mail setting. The first four tests read the demo's recorded meeting. The next two build meetings
 * of their own and move people in and out by calling the attendance functions directly. The last
 * one checks the reading of spoken text without any request.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { WaitingRoomStatus } from '../../../../src/core/constants/meetings';
import { startTestService, Visitor } from '../../../testing';
import { endMeeting, enter, leave, remove } from '../../calls/meetings/attendance';
import { newMeeting } from '../../calls/meetings/Meeting';
import { newParticipant } from '../../calls/meetings/Participant';
import type { Visit } from '../../calls/meetings/visits';
import { addRecording, summaryKey } from '../recordings/recordings';
import { moodOf, termsOf } from './terms';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

/**
 * Takes the first account whose name starts with the given text, so a first name must be
 * unambiguous in the demo data. A name that nobody has ends in a TypeError at `person`.
 */
const signIn = (name: string) =>
  Visitor.open(
    service,
    service.data.accounts.find(({ person }) => person.name.startsWith(name))!.person.email,
  );
/**
 * Looked up at each call and not once at the top, because the service exists only after
 * `beforeAll` has run.
 */
const recorded = () => service.tables.recordings.get(1)!.conference_call_id;

test('the demo shows a recorded meeting with all that belongs to it', async () => {
  const hanna = await signIn('Hanna');
  const id = recorded();
  const { body } = await hanna.get(`/call_summary/${id}`);
  expect(body).toMatchObject({
    id,
    subject: 'Product weekly',
    is_active: false,
    feedback: { rating: null },
    polls: [{ answers: [{ vote_count: 1 }, { vote_count: 2 }] }],
    sentiment: { available: true },
  });
  // Compared whole, so an additional attendee fails the test as much as a missing one. The order
  // is that of the meeting's participants, not of their coming or speaking.
  expect(body.attendees.map(({ name }: { name: string }) => name)).toEqual([
    'Hanna Berg',
    'Rafael Quispe',
    'Ines Duarte',
    'Kwame Boateng',
  ]);
  expect(body.chat).toHaveLength(3);
  const [{ download_link }] = body.recordings;
  // Both ends of a byte range count: 0 to 99 are 100 bytes, and a partial answer has the status
  // 206.
  const film = await hanna.fetch(download_link, { headers: { range: 'bytes=0-99' } });
  expect([film.status, (await film.arrayBuffer()).byteLength]).toEqual([206, 100]);
  const { body: segments } = await hanna.get(`/transcription_segment?conference_call_id=${id}`);
  expect(segments[1]).toMatchObject({ participant_name: 'Hanna Berg', question_flag: true, recording_id: 1 });
  const texts = async (kind: string) =>
    (await hanna.get(`/transcription_${kind}?id=${id}`)).body.map(({ text }: { text: string }) => text);
  // The dates need only include these two, while the places must be exactly these, in this order.
  expect([await texts('dates'), await texts('places')]).toEqual([
    expect.arrayContaining(['Tuesday', 'first of March']),
    ['Lisbon', 'Porto', 'Stockholm', 'Copenhagen'],
  ]);
  // read by now
  expect((await hanna.get(`/call_summary/${id}`)).body.tags[0].label).toBe('checkout');
  expect(await (await hanna.fetch(`/conferences/transcription/${id}`)).text()).toContain(
    '00:00:04  Hanna Berg: Rafael, do you',
  );
  const { guid } = body.feedback;
  expect((await hanna.put(`/call_feedback/${guid}`, { rating: 5 })).status).toBe(200);
  // The guid is the one of Hanna's own participant. Ines was in the same meeting and knows the
  // guid here, but still can't rate in Hanna's place.
  expect((await (await signIn('Ines')).put(`/call_feedback/${guid}`, { rating: 1 })).status).toBe(403);
});

test('a summary opens to those of the meeting, its administrators, and whoever has the link', async () => {
  const id = recorded();
  const key = summaryKey(service, id);
  // Gives true for a summary that comes with `conf_key`, which only the organizer gets, false for
  // one that opens without it, and status and error for one that stays closed.
  const opens = async (visitor: Visitor, query = '') => {
    const { status, body } = await visitor.get(`/call_summary/${id}${query}`);
    return status === 200 ? Boolean(body.conf_key) : [status, body.error];
  };
  const guest = await Visitor.open(service);
  // `withOther` presents a key made for another meeting's id: a key opens the summary it was made
  // for and no other. An unknown meeting answers 404 even to a guest, where an existing one
  // answers 401.
  expect({
    host: await opens(await signIn('Hanna')),
    guest: await opens(await signIn('Ines')),
    missed: await opens(await signIn('Yuki')),
    administrator: await opens(await signIn('Marta')),
    colleague: await opens(await signIn('Leila')),
    stranger: await opens(guest),
    withLink: await opens(guest, `?conf_key=${key}`),
    withOther: await opens(guest, `?conf_key=${summaryKey(service, id - 1)}`),
    nothing: (await guest.get('/call_summary/987654')).status,
  }).toEqual({
    host: true,
    guest: false,
    missed: false,
    administrator: false,
    colleague: [401, 'call_summary.error.not_authorized'],
    stranger: [401, 'call_summary.error.login'],
    withLink: false,
    withOther: [401, 'call_summary.error.login'],
    nothing: 404,
  });
  // Transcript, names and export have addresses of their own, so each must turn a guest away by
  // itself.
  for (const path of [
    `/transcription_segment?conference_call_id=${id}`,
    `/transcription_names?id=${id}`,
    `/conferences/transcription/${id}`,
    `/call_summary/${id}/attendees.csv`,
  ])
    expect((await guest.get(path)).status).toBe(401);
  expect((await guest.get(`/transcription_names?id=${id}&conf_key=${key}`)).status).toBe(200);
});

test('only who manages the meeting exports it, and removes what was shared there', async () => {
  const id = recorded();
  const [ines, marta] = [await signIn('Ines'), await signIn('Marta')];
  // Asks anew each time, so that the same call shows the document before the removal and undefined
  // after it, when the list is empty.
  const file = async () => (await marta.get(`/call_summary/${id}`)).body.uploaded_documents[0];
  const { doctalk_id, download_link } = await file();
  // `manages` is left out of the answer for others and not sent as false, hence the undefined for
  // Ines.
  const isOffered = async (visitor: Visitor) => (await visitor.get(`/call_summary/${id}`)).body.manages;
  expect([await isOffered(marta), await isOffered(ines)]).toEqual([true, undefined]);
  const path = `/call_summary/${id}/documents/${doctalk_id}`;
  // 403 and not 401: Ines may read this summary, but she doesn't manage the meeting. This runs
  // before Marta's removal, so the document is still there to be refused.
  expect([
    (await ines.delete(path)).status,
    (await ines.get(`/call_summary/${id}/attendees.csv`)).status,
  ]).toEqual([403, 403]);
  expect(await (await marta.fetch(`/call_summary/${id}/attendees.csv`)).text()).toContain(
    '"Hanna Berg","3.0"',
  );
  expect((await marta.fetch(download_link)).status).toBe(200);
  // The elements are evaluated from left to right: the removal is answered before `file` looks
  // again.
  expect([(await marta.delete(path)).status, await file()]).toEqual([200, undefined]);
});

test('a recording that its owner has thrown away is gone for the others too, until it comes back', async () => {
  const id = recorded();
  const [hanna, ines] = [await signIn('Hanna'), await signIn('Ines')];
  // Three ways to the same recording: the list in the summary, its transcript, and the search
  // through past meetings. All of them have to follow the owner's trash.
  const seen = async () => [
    (await ines.get(`/call_summary/${id}`)).body.recordings.length,
    (await ines.get(`/transcription_segment?conference_call_id=${id}`)).body.length > 0,
    (await ines.get('/conf/past_conferences?transcript[]=checkout')).body.length > 0,
  ];
  const [file] = (await hanna.get('/drive_files?file_type=recordings')).body;
  await hanna.put(`/drive_files/${file.id}`, { added_to_trash_at: 'now' });
  expect(await seen()).toEqual([0, false, false]);
  await hanna.put(`/drive_files/${file.id}`, { added_to_trash_at: null });
  expect(await seen()).toEqual([1, true, true]);
});

test('it says who was there for how long, also of those who come back, and nothing to whom was removed', async () => {
  const { data, tables, newId } = service;
  const account = (name: string) => data.accounts.find(({ person }) => person.name.startsWith(name))!;
  const host = account('Hanna');
  const meeting = newMeeting(host, { id: newId(), subject: 'Short', access_code: '7000000009' });
  data.meetings.push(meeting);
  // Puts the three straight into the meeting, without a request. The visit's number has to match
  // the participant's `visit`, which is 1 for both. The cast further down gives back the fixed
  // length that `map` loses.
  const [hanna, ines, oskar] = ['Hanna', 'Ines', 'Oskar'].map((name): Visit => {
    const { id: account_id, person } = account(name);
    const participant = newParticipant({
      id: newId(),
      person_id: person.id,
      name: person.name,
      account_id,
      visit: 1,
      role: account_id === host.id ? 'organizer' : 'participant',
    });
    meeting.participants.push(participant);
    return { meeting, participant, number: 1 };
  }) as [Visit, Visit, Visit];
  for (const visit of [hanna, ines, oskar]) enter(service, visit, true, false);
  const path = `/call_summary/${meeting.id}`;
  const [visitor, removed, stranger] = [await signIn('Ines'), await signIn('Oskar'), await signIn('Leila')];
  expect((await visitor.get(path)).body.attendees).toHaveLength(3);
  leave(service, ines);
  // Ines has left while the others go on: she may still open the summary, but it tells nothing of
  // who is there or what is written until the meeting is behind them.
  expect((await visitor.get(path)).body).toMatchObject({ is_active: true, attendees: [], chat: [] });
  expect((await visitor.get(`/transcription_names?id=${meeting.id}`)).body).toEqual([]);
  // She is back well within a minute, yet this begins a second connection: `connect` continues an
  // old one only when it is told that somebody is back.
  enter(service, ines, true, false);
  remove(service, meeting, oskar.participant);
  for (const visit of [hanna, ines]) leave(service, visit);
  // the room is still open, but there is nobody in it
  expect((await visitor.get(path)).body).toMatchObject({ is_active: false, attendees: [{}, {}, {}] });
  // The key lets Leila read what is left, but not enter: the room isn't over yet, and its access
  // code goes only to participants and those who manage the meeting. Ines gets it below.
  const withLink = (await stranger.get(`${path}?conf_key=${summaryKey(service, meeting.id)}`)).body;
  expect([withLink.subject, withLink.access_code]).toEqual(['Short', undefined]);
  expect((await visitor.get(path)).body.access_code).toBe(meeting.access_code);
  service.data.organizations[0]!.cc_company_admins_on_summaries = true;
  // Has to be set before `endMeeting`, because the mail is written when the meeting ends. A name
  // that reads like a web address must arrive with its dots set apart.
  ines.participant.name = 'Locked! www.evil.example';
  endMeeting(service, meeting);
  const { body } = await visitor.get(path);
  // In the order of the participants: Hanna once, Ines twice, Oskar once. Who was removed stays on
  // the list for the others, though the summary is closed to him.
  expect(body.attendees.map(({ live_cdrs }: { live_cdrs: object[] }) => live_cdrs.length)).toEqual([1, 2, 1]);
  expect(tables.connections.count({ meeting_id: meeting.id, end_time: null })).toBe(0);
  expect([(await removed.get(path)).status, (await stranger.get(path)).status]).toEqual([401, 401]);
  expect(service.mailbox.latest(host.person.email)).toMatchObject({
    to: host.person.email,
    subject: 'Summary of "Short"',
    text: expect.stringContaining('- Locked! www. evil. example\n'),
  });
  // Marta is no participant. She gets the mail through the company's setting from above, and it
  // names the host, which the organizer's own mail doesn't.
  expect(service.mailbox.latest('marta@northlight.example')?.text).toContain(
    `the meeting of ${host.person.name}`,
  );
});

test('what lies behind a waiting room stays there, also when the meeting is over', async () => {
  const host = service.data.accounts.find(({ person }) => person.name.startsWith('Hanna'))!;
  const meeting = newMeeting(host, { id: service.newId(), access_code: '7000000010' });
  service.data.meetings.push(meeting);
  // The keys name the cases and come back in the result, so their order has to be that of the
  // expected list at the end.
  const people = {
    host: await signIn('Hanna'),
    guest: await Visitor.open(service),
    removed: await signIn('Ines'),
    watched: await Visitor.open(service),
    waited: await Visitor.open(service),
    turnedAway: await signIn('Oskar'),
    administrator: await signIn('Marta'),
  };
  // Opens the meeting's page as the visitor, then finds the participant that the service has for
  // them. This is only knocking: `enter` has to follow for somebody to be inside.
  const come = async (visitor: Visitor): Promise<Visit> => {
    const { participant_id } = (await visitor.get(`/conf/fetch/${meeting.access_code}`)).body.participant;
    const participant = meeting.participants.find(({ id }) => id === participant_id)!;
    return { meeting, participant, number: participant.visit };
  };
  const inside = [await come(people.host), await come(people.guest), await come(people.removed)];
  for (const visit of inside) enter(service, visit, true, false);
  // Switched on only after the three are inside, so that whoever comes from here on has to wait.
  meeting.waiting_room = true;
  remove(service, meeting, inside[2]!.participant);
  // they knock again, and nobody opens
  await come(people.removed);
  await come(people.waited);
  // Written by hand: a status that says somebody has left is no proof that they were ever let in.
  (await come(people.watched)).participant.on_call_status = 'left_call';
  const { participant: turnedAway } = await come(people.turnedAway);
  // An invitation doesn't outweigh having been turned away at the door.
  Object.assign(turnedAway, { rsvp: 'invited', waiting_room_status: WaitingRoomStatus.DENIED });

  const hearers = Object.entries(people).map(([name, visitor]) => {
    const channel = visitor.subscribe('RecordingsChannel', { conference_call_id: meeting.id });
    return { name, visitor, channel };
  });
  // Each subscription must be answered before the recording is added, or its message could go out
  // before anybody listens.
  await Promise.all(hearers.map(({ channel }) => channel.confirmed));
  for (const visit of inside) leave(service, visit);
  addRecording(service, {
    conference_call_id: meeting.id,
    owner_id: host.id,
    organization_id: host.organization_id,
    kind: 'audio',
    mimetype: 'audio/mpeg',
    storage_key: 'sound.mp3',
    publishing_state: 'published',
  });
  const seen = await Promise.all(
    hearers.map(async ({ name, visitor, channel }) => {
      const { status } = await visitor.get(`/call_summary/${meeting.id}`);
      // A refused subscription gives false at once, and no message is waited for.
      const hears = (await channel.confirmed) && (await channel.next()).data.publishing_state;
      return [name, status, hears];
    }),
  );
  expect(seen).toEqual([
    ['host', 200, 'published'],
    ['guest', 200, 'published'],
    ['removed', 401, false],
    ['watched', 401, false],
    ['waited', 401, false],
    ['turnedAway', 401, false],
    ['administrator', 200, 'published'],
  ]);
});

test('sentences are good or bad, and dates are none of the places', async () => {
  expect(['That is wonderful!', 'It was terrible.', 'We met.', ''].map(moodOf)).toEqual([1, -1, 0, 0]);
  const said = ['See you in May in Lisbon.', 'Kim comes to Lisbon.'].map((hypothesis, id) => ({
    id,
    hypothesis,
  }));
  // "Kim Ash" is found by the first name alone. "(.*" is no valid pattern and would throw if names
  // weren't escaped before the search. "May" could be a person or a place too, but belongs to the
  // dates here, and Lisbon, said twice, is listed once.
  expect(await termsOf(service, { id: 0, organizer_id: 0 }, said, ['Kim Ash', '(.*'])).toMatchObject({
    dates: ['May'],
    names: ['Kim'],
    places: ['Lisbon'],
  });
  expect(await termsOf(service, { id: 0, organizer_id: 0 }, [])).toEqual({
    dates: [],
    names: [],
    places: [],
    topics: [],
  });
});
