/*
 * Tests live streams against one started service, with visitors who fetch pages and subscribe to
 * channels. filmedMeeting puts a host into their room and returns start, film and end, which call
 * the recordingPieces listeners in place of a recorder. The tests share the service and the host's
 * room, so what one leaves behind can reach the next, and some end the earlier meeting first. What
 * they check is mostly the status of a fetch or the next message on a channel.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestService, Visitor } from '../../../testing';
import { film } from '../../../testing/film';
import { planMeeting } from '../../../testing/planMeeting';
import { endMeeting, sweepMeetings } from '../../calls/meetings/attendance';
import { type Film, recordingPieces } from '../recordings/recordingPieces';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

/** A host in their own room, and a film of it that is to be seen live. */
async function filmedMeeting() {
  const host = await Visitor.open(service, 'hanna@northlight.example');
  const code = service.data.accounts.find(({ person }) => person.name === 'Hanna Berg')!.conference_code;
  const { body } = await host.get(`/conf/fetch/${code}`);
  const room = host.subscribe('ParticipantsChannel', { participant_token: body.participant.token });
  // Takes the first message off the channel, so that later reads of room begin after it.
  await room.next();
  room.perform('join_call', { audio: true, muted: false });
  // This is the service's own object: tests set its waiting_room, is_webinar and plan directly to
  // change how the service treats the meeting.
  const meeting = service.data.meetings.find(({ id }) => id === body.id)!;
  const made: Film = {
    id: service.newId(),
    meeting,
    wish: { type: 'both', stream: true, streamTargets: ['ORVIK'], streamOnly: true, transcribe: false },
    mimetype: 'video/mp4;codecs=avc1,opus',
  };
  // Each function below calls all these listeners and skips those without a handler for that
  // event. What they return is dropped, so nothing here waits for a listener that works
  // asynchronously.
  const tell = [...recordingPieces.of(service)];
  return {
    code,
    meeting,
    room,
    start: () => tell.forEach((listener) => void listener.preparing?.(made)),
    film: (bytes: Buffer) => tell.forEach((listener) => void listener.piece?.(made, bytes)),
    end: () => tell.forEach((listener) => void listener.ended?.(made, 'stopped')),
  };
}

test('somebody without a seat watches, writes and is counted, until they are sent away', async () => {
  const { meeting, code, room, ...recorder } = await filmedMeeting();
  const [viewer, stranger] = [await Visitor.open(service), await Visitor.open(service)];
  // The page is fetched before the film starts, so the target is already known in shared_streams
  // while streaming_targets is still empty.
  const page = (await viewer.get(`/livestream/${code}/fetch`)).body;
  expect(page).toMatchObject({ streaming_targets: [], shared_streams: [{ target: 'ORVIK' }] });
  const news = viewer.subscribe('ConferenceCallChannel', { pin: code, livestream: true });
  expect((await news.next()).data.streaming_targets).toEqual([]);

  recorder.start();
  // Preparing the film makes the target appear, but started_at stays null until pieces have come
  // in.
  expect((await news.next()).data.streaming_targets).toMatchObject([{ name: 'ORVIK', started_at: null }]);
  const { header, fragments } = film(3);
  recorder.film(Buffer.concat([header, ...fragments]));
  const [target] = (await news.next()).data.streaming_targets;
  expect(target.started_at).toBeTruthy();
  // The parts lie beside the playlist, so its address without the file name is the start of every
  // part's address.
  const folder = target.stream_url.replace('stream.m3u8', '');
  // Three fragments are numbered 0 to 2, so 2.m4s is the last of them.
  expect(await (await viewer.fetch(target.stream_url)).text()).toContain('2.m4s');
  expect(Buffer.from(await (await viewer.fetch(`${folder}2.m4s`)).arrayBuffer())).toEqual(fragments[2]);
  // The stranger has the right address but hasn't opened the page of the stream, and is refused.
  // Further down they open it and can read the playlist.
  expect((await stranger.fetch(`${folder}2.m4s`)).status).toBe(403);

  // they read and write, and are no part of the call
  const { id } = page.participant;
  const participant_token = page.participant.token;
  const chat = viewer.subscribe('ConferenceChatChannel', { participant_token });
  viewer.subscribe('LivestreamChannel', { participant_token });
  expect(await chat.confirmed).toBe(true);
  expect((await viewer.get(`/chat_messages?chat_room_id=${meeting.id}`)).status).toBe(200);
  const commands = viewer.subscribe('ParticipantsChannel', { participant_token });
  expect((await commands.next()).map((one: { name: string }) => one.name)).toEqual([
    'Hanna Berg',
    expect.stringContaining('Guest'),
  ]);
  // A watcher asks to join the call here. The checks that follow expect it to have no effect:
  // viewing_call stays false and inside stays 0.
  commands.perform('join_call', { audio: true, muted: false });
  let told = await room.next();
  // Other messages can come first on the host's channel, so they are skipped until the one about
  // the audience.
  while (told.event !== 'receive_streaming_attendees') told = await room.next();
  expect(told.attendees).toMatchObject([{ id, on_call_status: 'streaming_call', viewing_call: false }]);
  expect(meeting.participants.find((one) => one.id === id)?.inside).toBe(0);

  room.perform('kick_participant', { participant_id: id });
  // The command goes over the channel without an answer to wait for, so the status is polled until
  // it changes.
  await expect.poll(async () => (await viewer.fetch(target.stream_url)).status).toBe(403);
  // Somebody who was sent away gets the stream back by opening the page again. After a block the
  // page still answers, with is_blocked, but the playlist stays at 403.
  await viewer.get(`/livestream/${code}/fetch`);
  expect((await viewer.fetch(target.stream_url)).status).toBe(200);
  room.perform('block_participant', { participant_id: id });
  await expect.poll(async () => (await viewer.fetch(target.stream_url)).status).toBe(403);
  expect((await viewer.get(`/livestream/${code}/fetch`)).body.is_blocked).toBe(true);
  expect((await viewer.fetch(target.stream_url)).status).toBe(403);

  recorder.end();
  // After the end the page offers no target any more, though the playlist can still be fetched at
  // its old address.
  const again = (await stranger.get(`/livestream/${code}/fetch`)).body;
  expect(again.streaming_targets).toEqual([]);
  // whoever is some seconds behind sees the end
  expect(await (await stranger.fetch(target.stream_url)).text()).toContain('#EXT-X-ENDLIST');
});

test('whoever was in the meeting and watches it isn’t taken back into it while the stream begins anew', async () => {
  const { meeting, code, ...recorder } = await filmedMeeting();
  const visitor = await Visitor.open(service);
  // Opening the meeting first makes this visitor a participant of it before they turn to the
  // stream, which is the case under test.
  await visitor.get(`/conf/fetch/${code}`);
  const { id, token: participant_token } = (await visitor.get(`/livestream/${code}/fetch`)).body.participant;
  for (const channel of ['LivestreamChannel', 'ConferenceChatChannel'])
    await visitor.subscribe(channel, { participant_token }).confirmed;
  const isInCall = () => {
    // The sweep takes the time as an argument, so five seconds can pass without waiting for them.
    for (const later of [0, 5_000]) sweepMeetings(service, Date.now() + later);
    return meeting.participants.find((one) => one.id === id)!.viewing_call;
  };
  recorder.start();
  recorder.film(Buffer.concat([film(1).header, ...film(1).fragments]));
  recorder.end();
  // Checked both after the first stream has ended and after the second has begun, as the visitor
  // must stay out of the call across the gap.
  expect(isInCall()).toBe(false);
  recorder.start();
  expect(isInCall()).toBe(false);
  recorder.end();
});

test('a passcode and a waiting room keep what is written from those who only watch', async () => {
  const { meeting, code, ...recorder } = await filmedMeeting();
  recorder.start();
  recorder.film(Buffer.concat([film(1).header, ...film(1).fragments]));
  // Set while the stream is running and before the viewer comes. They still get the film, but no
  // token, and the chat answers 403.
  meeting.waiting_room = true;
  const viewer = await Visitor.open(service);
  const { participant, streaming_targets } = (await viewer.get(`/livestream/${code}/fetch`)).body;
  expect(participant.token).toBeUndefined();
  expect((await viewer.fetch(streaming_targets[0].stream_url)).status).toBe(200);
  expect((await viewer.get(`/chat_messages?chat_room_id=${meeting.id}`)).status).toBe(403);
});

test('a meeting is left to those who watched it, and not to whoever opened the page of a stream', async () => {
  // Opens the page as a watcher and waits for the channel to be confirmed, so that the visitor
  // counts as present before the test goes on.
  const open = async (code: string) => {
    const visitor = await Visitor.open(service);
    const participant_token = (await visitor.get(`/livestream/${code}/fetch`)).body.participant.token;
    await visitor.subscribe('LivestreamChannel', { participant_token }).confirmed;
    return visitor;
  };
  const summary = async (visitor: Visitor, { id }: { id: number }) =>
    (await visitor.get(`/call_summary/${id}`)).status;

  // No film is ever made of this meeting. Having its page open, during it or after its end,
  // therefore doesn't open the summary.
  const unseen = planMeeting(service, { started_at: new Date().toISOString(), locked: true });
  const during = await open(unseen.access_code);
  endMeeting(service, unseen);
  const after = await open(unseen.access_code);
  expect([await summary(during, unseen), await summary(after, unseen)]).toEqual([401, 401]);

  // the room of the tests before has a waiting room by now
  endMeeting(service, (await filmedMeeting()).meeting);
  const { meeting, code, ...recorder } = await filmedMeeting();
  // One visitor comes before the film starts and one while it runs. Both get the summary, so it
  // doesn't matter that the first had to wait for a picture.
  const early = await open(code);
  recorder.start();
  recorder.film(Buffer.concat([film(1).header, ...film(1).fragments]));
  const late = await open(code);
  endMeeting(service, meeting);
  recorder.end();
  expect([await summary(early, meeting), await summary(late, meeting)]).toEqual([200, 200]);
});

test('who comes to the door of a webinar watches it only once they have registered', async () => {
  const { meeting, code, ...recorder } = await filmedMeeting();
  // One question is enough to make registration necessary; its id, 1, is the one answered below.
  Object.assign(meeting, {
    is_webinar: true,
    plan: { registration_questions: [1], webinar_options: {} },
  });
  recorder.start();
  recorder.film(Buffer.concat([film(1).header, ...film(1).fragments]));
  const visitor = await Visitor.open(service);
  // The page at the door already gives the address of the stream, but the address alone brings a
  // 403.
  const [{ stream_url }] = (await visitor.get(`/conf/fetch/${code}`)).body.streaming_targets;
  expect((await visitor.fetch(stream_url)).status).toBe(403);
  const page = `/livestream/${code}/fetch`;
  const { webinar_registration_url: url } = (await visitor.get(page)).body;
  // The last part of the registration address is what the service expects as encrypted_id.
  const { body: seat } = await visitor.post('/registration_answers', {
    encrypted_id: url.split('/').at(-1),
    answers: [{ id: 1, answer: 'Eve' }],
  });
  // The key from the registration leads the page to the seat just made, as the equal ids show.
  // After this visit the address that was refused before answers 200.
  expect((await visitor.get(`${page}?participant_key=${seat.key}`)).body.participant.id).toBe(seat.id);
  expect((await visitor.fetch(stream_url)).status).toBe(200);
});

test('who came to the door of a webinar’s stage by mistake reads along in its audience like all others', async () => {
  const { meeting, code, ...recorder } = await filmedMeeting();
  Object.assign(meeting, { is_webinar: true, plan: { registration_questions: [], webinar_options: {} } });
  recorder.start();
  recorder.film(Buffer.concat([film(1).header, ...film(1).fragments]));
  const visitor = await Visitor.open(service);
  const stage = `/conf/fetch/${code}`;
  const stream = `/livestream/${code}/fetch`;
  // The same visitor goes through both orders: door then stream, and stream, door, then stream
  // again. The token always comes from the last visit to the stream.
  for (const before of [[stage], [stream, stage]]) {
    for (const page of before) await visitor.get(page);
    const { token: participant_token } = (await visitor.get(stream)).body.participant;
    const chat = visitor.subscribe('ConferenceChatChannel', { participant_token });
    await chat.confirmed;
    expect((await visitor.get(`/chat_messages?chat_room_id=${meeting.id}`)).status).toBe(200);
    // Closed so that the second round begins without the subscription of the first.
    chat.close();
  }
  recorder.end();
});

test('tells the audience of a webinar how many it is, where its host wants that', async () => {
  const { meeting, code } = await filmedMeeting();
  const options = { show_attendee_count: true };
  Object.assign(meeting, {
    is_webinar: true,
    plan: { registration_questions: [], webinar_options: options },
  });
  // Being on LivestreamChannel makes the visitor part of the audience, while the count is read
  // from the ParticipantsChannel that is returned.
  const watch = async () => {
    const viewer = await Visitor.open(service);
    const { participant } = (await viewer.get(`/livestream/${code}/fetch`)).body;
    const participant_token = participant.token;
    viewer.subscribe('LivestreamChannel', { participant_token });
    return viewer.subscribe('ParticipantsChannel', { participant_token });
  };
  const first = await watch();
  // whoever was sent away before is none of them, though their page is open still
  await watch();
  let told = await first.next();
  // Counts are gathered for a second before they are sent, and lists or a lower count can arrive
  // earlier, so the loop reads on until both viewers are counted.
  while (told.count !== 2) told = await first.next();
  expect(told.event).toBe('receive_attendee_count');
});

test('keeps who watched, for the host and for the figures of a podcast, and charges nobody for it', async () => {
  const { tables } = service;
  // others have been in the same room before
  endMeeting(service, (await filmedMeeting()).meeting);
  const { meeting, code } = await filmedMeeting();
  Object.assign(meeting, { is_webinar: true, plan: { registration_questions: [], webinar_options: {} } });
  const viewer = await Visitor.open(service);
  const { participant } = (await viewer.get(`/livestream/${code}/fetch`)).body;
  await viewer.subscribe('LivestreamChannel', { participant_token: participant.token }).confirmed;
  const [show] = tables.shows.find({});
  const { id, start_time } = meeting;
  const [episode] = tables.episodes.find({});
  // A copy of an existing episode is stored under the meeting's id. That ties the meeting to the
  // show, so its audience can turn up in the podcast's figures.
  tables.episodes.put({ ...episode!, id, show_id: show!.id, episode_type: 'live_event', start_time });
  // The viewer is still connected at this point. Ending the meeting has to close their connection
  // too, which is why an end_time is expected below.
  endMeeting(service, meeting);

  const host = await Visitor.open(service, 'hanna@northlight.example');
  const { attendees } = (await host.get(`/call_summary/${id}`)).body;
  expect(attendees).toMatchObject([
    { name: 'Hanna Berg', is_panelist: true },
    { id: participant.id, is_panelist: false, live_cdrs: [{ end_time: expect.any(String) }] },
  ]);
  // Both people are attendees, but only the host has a row in calls: watching leaves none.
  expect(tables.calls.find({ conference_call_id: id }).map((call) => call.name_of_attendee)).toEqual([
    'Hanna Berg',
  ]);
  const podcaster = await Visitor.open(service, 'oskar@northlight.example');
  // The range begins with this meeting, and one viewer who connected once makes one view and one
  // unique view.
  const range = new URLSearchParams({ start_date: start_time, end_date: new Date().toISOString() });
  expect((await podcaster.get(`/livestream_analytics?${range}`)).body).toMatchObject({
    livestream_total: { total_views: 1, total_unique_views: 1 },
  });
});
