/*
 * Runs recordings against a whole test service: visitors sign in, upload, subscribe to channels
 * and join calls as clients would, and the tests compare the answers with what the service holds.
 * Most of them share one service, so meetings, files and account settings from one test are still
 * there in the next. The restart test starts two services of its own on one folder, and the film
 * file is also tried directly on a full disk. Where a browser would be needed, the functions that
 * find or open it are replaced.
 */
import { mkdtempSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { disk } from '../../../ground/disk';
import { startTestService, Visitor } from '../../../testing';
import { newMeeting } from '../../calls/meetings/Meeting';
import { newParticipant } from '../../calls/meetings/Participant';
import { FilmFile } from './recorder/FilmFile';
import * as hiddenPages from './recorder/hiddenPages';
import { Recorder } from './recorder/Recorder';
import { addSegment, summaryKey } from './recordings';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

/**
 * Without an email Visitor.open gives somebody who has no account; with one, the visitor acts as
 * that account.
 */
const signIn = (id: number) =>
  Visitor.open(service, service.data.accounts.find((account) => account.id === id)!.person.email);

/**
 * Needs three accounts in organization 1: the owner, one who is a participant, and one who has
 * nothing to do with the meeting. Each call adds another meeting under the same access code, so a
 * test that has to find its own meeting by code must give it a new one.
 */
function planMeeting() {
  const [owner, invited, other] = service.data.accounts.filter(
    ({ organization_id }) => organization_id === 1,
  );
  const meeting = newMeeting(owner!, { id: service.newId(), access_code: '7000000001' });
  service.data.meetings.push(meeting);
  meeting.participants.push(
    newParticipant({
      id: service.newId(),
      person_id: invited!.person.id,
      account_id: invited!.id,
      name: invited!.person.name,
      last_viewed_call: 1,
    }),
  );
  return { meeting, owner: owner!, invited: invited!, other: other! };
}

test('a recording that somebody brings is heard by those of the meeting, and changed by its owner alone', async () => {
  const { meeting, owner, invited, other } = planMeeting();
  const [host, guest, stranger] = [await signIn(owner.id), await signIn(invited.id), await signIn(other.id)];
  // everybody has gone by now
  meeting.started_at = new Date().toISOString();
  const wish = { conference_call_id: meeting.id };
  expect((await guest.post('/recordings/', wish)).status).toBe(403);
  const { body: added } = await host.post('/recordings/', wish);
  const path = `/recordings/${added.id}`;
  // Nothing has been uploaded yet, so there is nothing to publish and the answer is a conflict.
  expect((await host.put(path, { publishing_state: 'published' })).status).toBe(409);
  // A second recording gets the bytes of a PDF, which are refused only when it is to be published.
  // It is deleted again so that the list further down holds the first one alone.
  const { body: paper } = await host.post('/recordings/', wish);
  await host.fetch(paper.upload_url, { method: 'PUT', body: '%PDF-1.7' });
  expect((await host.put(`/recordings/${paper.id}`, { publishing_state: 'published' })).status).toBe(422);
  await host.delete(`/recordings/${paper.id}`);

  const watching = guest.subscribe('RecordingsChannel', wish);
  // This visitor has no account and isn't in the meeting; the summary key alone lets the
  // subscription through, and a wrong key doesn't.
  const byLink = (await Visitor.open(service)).subscribe('RecordingsChannel', {
    ...wish,
    conf_key: summaryKey(service, meeting.id),
  });
  const unwelcome = (await Visitor.open(service)).subscribe('RecordingsChannel', { ...wish, conf_key: 'x' });
  expect(await Promise.all([watching, byLink, unwelcome].map(({ confirmed }) => confirmed))).toEqual([
    true,
    true,
    false,
  ]);
  await host.fetch(added.upload_url, { method: 'PUT', body: 'sound' });
  expect((await guest.put(path, { publishing_state: 'published' })).status).toBe(404);
  // pressed in two windows
  await Promise.all([1, 2].map(() => host.put(path, { publishing_state: 'published', size: 99_999 })));
  // The host named 99,999 bytes, but 'sound' has 5: the size that counts is that of the upload.
  for (const channel of [watching, byLink])
    expect(await channel.next()).toMatchObject({
      event: 'UPDATE',
      data: { id: added.id, publishing_state: 'published', size: 5 },
    });

  // it takes room there like any other
  const inDrive = () => service.tables.driveFiles.find({ recording_id: added.id });
  // The array has to match in length too, so publishing twice at once may leave one file in the
  // drive, not two.
  expect(inDrive()).toMatchObject([{ account_id: owner.id, size: 5, mimetype: 'audio/mpeg' }]);

  const list = `/recordings/?conference_call_id=${meeting.id}`;
  const { body } = await guest.get(list);
  expect(await (await guest.fetch(body[0].download_link)).text()).toBe('sound');
  expect((await stranger.get(list)).body).toEqual([]);
  expect([(await guest.delete(path)).status, (await host.delete(path)).status]).toEqual([404, 200]);
  expect([(await host.get(list)).body, inDrive()]).toEqual([[], []]);
  // Each try takes the next message, so an UPDATE that still waits from the second press is passed
  // over until the DELETE comes.
  await vi.waitFor(async () =>
    expect(await watching.next()).toEqual({ event: 'DELETE', data: { id: added.id } }),
  );
});

test('what is said stands beside the recording that runs meanwhile', () => {
  const { meeting } = planMeeting();
  const start = Date.parse('2027-01-05T10:00:00Z');
  const { id: recording_id } = service.tables.recordings.put({
    id: service.newId(),
    conference_call_id: meeting.id,
    owner_id: meeting.organizer_id,
    organization_id: 1,
    kind: 'video',
    mimetype: 'video/webm',
    storage_key: 'x.webm',
    size: 1,
    start_time: new Date(start).toISOString(),
    end_time: new Date(start + 60_000).toISOString(),
    publishing_state: 'published',
    transcribe: true,
    finished_transcribing: true,
  });
  // Times are given in ms from the start of the recording, and each segment lasts 1.5 s. The last
  // argument lies 10 s before that start and serves as zero where no recording runs.
  const say = (from: number, hypothesis: string) =>
    addSegment(
      service,
      {
        conference_call_id: meeting.id,
        participant_id: 1,
        participant_name: 'Hanna Berg',
        hypothesis,
        from: start + from,
        to: start + from + 1500,
      },
      start - 10_000,
    );
  // 5 s falls within the 60 s of the recording, so the segment belongs to it and counts from its
  // start: 5 to 6.5.
  expect(say(5_000, 'Shall we begin?')).toMatchObject({
    recording_id,
    beginSec: 5,
    endSec: 6.5,
    question_flag: true,
  });
  // At 70 s the recording has been over for 10 s. The segment belongs to none and counts from the
  // earlier zero: 70 + 10 = 80.
  expect(say(70_000, 'Goodbye.')).toMatchObject({ recording_id: null, beginSec: 80, question_flag: false });
});

test('nobody but its browser comes in as the recorder, and only those who lead can call it', async () => {
  const { meeting } = planMeeting();
  const guest = await Visitor.open(service);
  expect((await guest.fetch('/recorder/guessed')).status).toBe(403);
  const { body } = await guest.get(`/conf/fetch/${meeting.access_code}`);
  const channel = guest.subscribe('ParticipantsChannel', { participant_token: body.participant.token });
  await channel.confirmed;
  // The guest is no moderator, which start_recording requires, and isRecorder in the data must
  // give no rights. Both commands go over one channel, the join last, so waiting for the join
  // means that the first has arrived as well.
  channel.perform('start_recording', { type: 'both', isRecorder: true });
  channel.perform('join_call', { isRecorder: true });
  await expect
    .poll(() =>
      service.data.meetings.flatMap(({ participants }) => participants).some(({ inside }) => inside > 0),
    )
    .toBe(true);
  // Earlier tests have left meetings with the same access code, so the people of all meetings are
  // searched instead of those of this one.
  const people = service.data.meetings.flatMap(({ participants }) => participants);
  expect(people.filter(({ recorder }) => recorder)).toEqual([]);
});

test('a full disk ends a film, and says so once', async () => {
  const failed = vi.fn();
  // On Linux each write to /dev/full fails with ENOSPC. Three pieces are added, yet the callback
  // may be called once only.
  const film = await FilmFile.create('/dev/full', failed);
  for (const piece of ['header', 'fragment', 'fragment']) film.add(Buffer.from(piece));
  await film.close();
  expect(failed.mock.calls).toMatchObject([[{ code: 'ENOSPC' }]]);

  // the rest of the room is for what people are told
  const free = vi.spyOn(disk, 'free').mockReturnValue(1_000_000);
  const path = join(service.folder, 'film.mp4');
  // With 1,000,000 bytes reported as free the file is still created, but the header isn't written:
  // its size stays 0, and the shared mock counts its second failure.
  const next = await FilmFile.create(path, failed);
  next.add(Buffer.from('header'));
  await next.close();
  free.mockRestore();
  expect([failed.mock.calls.length, statSync(path).size]).toEqual([2, 0]);
});

test('a long recording that somebody brings over a slow line may take hours', async () => {
  const { meeting, owner } = planMeeting();
  const host = await signIn(owner.id);
  const { body: added } = await host.post('/recordings/', { conference_call_id: meeting.id });
  // Both parts have five letters and fill the ten bytes: 0-4 and 5-9.
  const send = (body: string, range: string) =>
    host.fetch(added.upload_url, { method: 'PUT', body, headers: { 'content-range': `bytes ${range}/10` } });
  expect((await send('first', '0-4')).status).toBe(204);
  // Only Date is faked. The request still needs real timers, while the service sees a clock three
  // hours on and has to accept the same upload address.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 3 * 3600_000 });
  expect((await send('later', '5-9')).status).toBe(204);
  vi.useRealTimers();
});

test('a meeting that is to be recorded by itself begins with its host, and says where that fails', async () => {
  vi.spyOn(hiddenPages, 'hasBrowser').mockReturnValue(false);
  const { meeting, owner } = planMeeting();
  meeting.access_code = '7000000002';
  // Set on the account, which usualWish reads for a meeting without a plan of its own.
  owner.conference_call_settings = { ...owner.conference_call_settings, auto_record: true };
  // Joins and waits until the service counts the visitor as inside, then fetches the meeting anew,
  // as the first answer was given before the arrival.
  const come = async (who: Visitor) => {
    const { body } = await who.get(`/conf/fetch/${meeting.access_code}`);
    const room = who.subscribe('ParticipantsChannel', { participant_token: body.participant.token });
    await room.confirmed;
    room.perform('join_call', { audio: true });
    await expect
      .poll(() => meeting.participants.some((one) => one.id === body.participant.id && one.inside > 0))
      .toBe(true);
    return (await who.get(`/conf/fetch/${meeting.access_code}`)).body;
  };
  // what isn't named in an answer stays as it was at the client
  const none = { current_recordings: [], recorder_missing: true };
  // One visitor who doesn't lead isn't enough to begin, so nothing has been tried and no failure
  // is shown. With the owner a moderator is there; the start is tried and fails for want of a
  // browser.
  expect(await come(await Visitor.open(service))).toMatchObject({ ...none, recording_status: null });
  expect(await come(await signIn(owner.id))).toMatchObject({
    ...none,
    recording_status: 'init_record_failed',
  });
});

test('a host whose recording has to wait for others reads why', async () => {
  vi.spyOn(hiddenPages, 'hasBrowser').mockReturnValue(true);
  // A browser is there, but opening a page in it fails with the error for too many pages, which is
  // what recorder_full tells the host.
  const open = vi.spyOn(hiddenPages, 'openHiddenPage').mockRejectedValue(new hiddenPages.TooManyPages());
  const { meeting, owner } = planMeeting();
  meeting.access_code = '7000000004';
  const host = await signIn(owner.id);
  const look = async () => (await host.get(`/conf/fetch/${meeting.access_code}`)).body;
  const room = host.subscribe('ParticipantsChannel', { participant_token: (await look()).participant.token });
  await room.confirmed;
  room.perform('start_recording');
  await expect.poll(look).toMatchObject({ recording_status: 'init_record_failed', recorder_full: true });
  room.close();
  open.mockRestore();
});

test('after a restart hosts alone hear that their film was cut off, and one that began by itself does so again', async () => {
  // Replaced on the prototype because each service makes a Recorder of its own; the one after the
  // restart has to be counted too.
  const begins = vi.spyOn(Recorder.prototype, 'startByItself').mockImplementation(() => {});
  const folder = mkdtempSync(join(tmpdir(), 'velmora-'));
  const first = await startTestService({ folder });
  const host = first.data.accounts.find(({ organization_id }) => organization_id === 1)!;
  host.conference_call_settings = { ...host.conference_call_settings, auto_record: true };
  // Stored as a running film would leave it: already recorded by itself, with the recorder still
  // among the participants.
  const meeting = newMeeting(host, {
    id: first.newId(),
    recorded_itself: true,
    access_code: '7000000003',
    started_at: new Date().toISOString(),
    participants: [newParticipant({ id: 1, person_id: 1, name: 'Recorder', recorder: true })],
  });
  first.data.meetings.push(meeting);
  await first.stop();

  const second = await startTestService({ folder });
  const hears = async (email?: string) => {
    const visitor = await Visitor.open(second, email);
    const { body } = await visitor.get(`/conf/fetch/${meeting.access_code}`);
    const room = visitor.subscribe('ParticipantsChannel', { participant_token: body.participant.token });
    await room.confirmed;
    room.perform('join_call', { audio: true });
    await expect
      .poll(() => second.data.meetings.find(({ id }) => id === meeting.id)!.participants.at(-1)!.inside)
      .toBe(1);
    const news = visitor.subscribe('ConferenceCallChannel', { pin: meeting.access_code });
    await news.confirmed;
    // The pong comes back after whatever was sent before it on this socket. That makes an empty
    // list meaningful without waiting for a fixed time.
    const answered = new Promise((resolve) => news.socket.once('pong', resolve));
    news.socket.ping();
    await answered;
    return Reflect.get(news, 'arrived');
  };
  expect(await hears(host.person.email)).toEqual([{ event: 'VIDEO_RECORDING_STOPPED_UNEXPECTEDLY' }]);
  expect(await hears()).toEqual([]);
  // The first start sets recorded_itself again, so the second visitor's arrival begins nothing
  // more.
  expect(begins).toHaveBeenCalledOnce();
  begins.mockRestore();
  await second.close();
});
