/*
 * Runs podcasts end to end against one started test service: shows, episodes, feeds, listens,
 * reviews, locks, live events that become episodes, and what goes when something is deleted. Most
 * steps go through HTTP as a signed-in visitor; where a state is awkward to reach that way, such
 * as a meeting in progress, the test writes to the service's data or calls its functions. Service,
 * host and other visitor are shared by the whole run, so a test that changes a setting, a lock or
 * a mock puts it back, and most make a show of their own to count from zero.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { Refusal } from '../../../ground/Refusal';
import { startTestService, Visitor } from '../../../testing';
import { endForAll, endMeeting } from '../../calls/meetings/attendance';
import { newMeeting } from '../../calls/meetings/Meeting';
import { putOnAir } from '../../calls/meetings/onAir';
import { newParticipant } from '../../calls/meetings/Participant';
import { keepRecording } from '../../files/driveFiles/keptFiles';
import { outlived } from '../../files/storage/keepClean';
import { accountToken } from '../../people/accounts/accountToken';
import { usualPlan } from '../../planning/scheduling/usualPlan';
import { release } from '../recordings/publish';
import { addRecording, changeRecording } from '../recordings/recordings';
import { bucketsOf } from './serveAnalytics';

let service: Awaited<ReturnType<typeof startTestService>>;
let host: Visitor;
let other: Visitor;
// The callback runs after the whole module has been evaluated, so it may use idOf and signIn,
// which are defined further down.
beforeAll(async () => {
  service = await startTestService();
  [host, other] = [await signIn('oskar'), await signIn('rafael')];
  // These two may make shows of their own. Marta isn't added, which the test of the feature at the
  // end counts on.
  service.data.podcasters.push(idOf('rafael'), idOf('kwame'));
});
afterAll(() => service.close());

/**
 * A name that isn't in the demo data throws here, at the id, and not later in some request.
 */
const idOf = (name: string) =>
  service.data.accounts.find(({ person }) => person.email === `${name}@northlight.example`)!.id;

const signIn = (name: string) => Visitor.open(service, `${name}@northlight.example`);

test('a show with an episode that its host brings is heard through its feed, and goes with all that is its own', async () => {
  const { body: slugs } = await host.put('/shows/generate_slug', { name: 'Små Timmar & <Co>' });
  // freeSlugs tries the word without a number first, so the plainest is at index 0; signs that
  // have no letter fall away.
  expect(slugs[0]).toBe('sma-timmar-co');
  // Letters that are no accented form of another become two: æ turns into ae and ø into oe.
  expect((await host.put('/shows/generate_slug', { name: 'Ærø Kro' })).body[0]).toBe('aeroe-kro');
  const { body: show } = await host.post('/shows', { name: 'Små Timmar & <Co>', slug: slugs[0] });
  expect(await other.put('/shows/validate_slug', { slug: slugs[0] })).toMatchObject({ status: 422 });

  const details = {
    show_slug: show.slug,
    subject: 'One\u0001 & only',
    start_time: '2026-12-24T08:00:00.000Z',
  };
  expect(await other.post('/episodes', details)).toMatchObject({ status: 403 });
  const { body: episode } = await host.post('/episodes', details);
  // The address is read from the show as it was first answered and never renewed, so the later
  // calls prove that the feed stays where it was after the slug has changed. rss comes without its
  // leading slash.
  const feed = async () => (await other.fetch(`/${show.rss}`)).text();
  // The episode exists, but has nothing to play yet, and so the feed leaves it out.
  expect(await feed()).not.toContain('<item>');

  const { body: upload } = await host.post('/recordings', { conference_call_id: episode.id });
  // Three steps bring a sound in: a recording row that answers with an upload address, the bytes
  // themselves, then the word that it is published. 'sound!' is 6 bytes, the length that the
  // enclosure must show.
  await host.fetch(upload.upload_url, { method: 'PUT', body: 'sound!' });
  await host.put(`/recordings/${upload.id}`, { publishing_state: 'published', size: 6 });
  const text = await feed();
  expect(text).toContain('<title>Små Timmar &amp; &lt;Co&gt;</title>');
  expect(text).toContain('<title>One &amp; only</title>');
  const [, address] = /<enclosure url="([^"]+)" length="6" type="audio\/mpeg"\/>/.exec(text)!;
  const player = await fetch(address!, { headers: { 'user-agent': 'Spotify/9 iPhone' } });
  expect(await player.text()).toBe('sound!');
  // The same player asks a second time; the report below must still count one listen, not two.
  await fetch(address!, { headers: { 'user-agent': 'Spotify/9 iPhone' } });
  // directories go on reading the feed where they found it
  await host.put(`/shows/${show.slug}`, { slug: 'other-word', description: 'One line\nand <b>two</b>' });
  expect(await feed()).toContain('/show/other-word</link>');
  // players take it for HTML: lines stay lines, and typed signs are no markup
  expect(await feed()).toContain(
    '&lt;p&gt;One line&lt;br&gt;and &amp;lt;b&amp;gt;two&amp;lt;/b&amp;gt;&lt;/p&gt;',
  );
  // and so do links and covers, which nobody else can take over
  expect((await other.get(`/shows/${show.slug}`)).body).toMatchObject({ slug: 'other-word' });
  // The first word is now a former address of the show. slugRefusal looks among those too, so it
  // stays taken for others.
  expect(await other.put('/shows/validate_slug', { slug: slugs[0] })).toMatchObject({ status: 422 });
  // The show itself may take its former word back, since the owner found is the show that asks.
  // After that 'other-word' is the former one and still leads here.
  await host.put('/shows/other-word', { slug: show.slug });
  expect((await other.get('/shows/other-word')).body).toMatchObject({ slug: show.slug });

  // An hour to either side of now, so that the listens just made fall within the range.
  const start_date = new Date(Date.now() - 3600_000).toISOString();
  const end_date = new Date(Date.now() + 3600_000).toISOString();
  const range = new URLSearchParams({ start_date, end_date, show_slug: show.slug });
  const { body: report } = await host.get(`/ad_listen?${range}`);
  expect(report).toMatchObject({
    ad_listen_total: { total_listens: 1 },
    ad_listen_source_data: [{ source: 'Spotify', total_listens: 1 }],
    ad_listen_device_data: [{ device_type: 'Phone' }],
  });
  const listen = service.tables.listens.last({ show_id: show.id })!;
  // The country is written into the row by hand, so that there is one whose label can be read in
  // another language.
  service.tables.listens.put({ ...listen, country: 'SE' });
  await host.put('/accounts/', { language: 'de' });
  expect((await host.get(`/ad_listen?${range}`)).body).toMatchObject({
    ad_listens_geo_data: [{ country_code: 'SE', country_label: 'Schweden' }],
    ad_listen_device_data: [{ device_type: 'Telefon' }],
  });
  // The host's account is shared by the tests that follow, so its language goes back to English.
  await host.put('/accounts/', { language: 'en' });
  expect(await other.get(`/ad_listen?${range}`)).toMatchObject({ status: 404 });

  expect(await other.delete(`/shows/${show.slug}`)).toMatchObject({ status: 403 });
  await host.delete(`/shows/${show.slug}`);
  // The recording belonged to the episode and the episode to the show: deleting the outermost must
  // reach the innermost row.
  expect(service.tables.recordings.get(upload.id)).toBeUndefined();
  expect(await other.get(`/episodes/${episode.id}`)).toMatchObject({ status: 404 });
});

test('listings are web addresses, and only administrators lock a show', async () => {
  const change = (body: object) => host.put('/shows/small-hours', body);
  expect(await change({ spotify_url: 'javascript:alert(1)' })).toMatchObject({ status: 422 });
  const { body } = await change({ spotify_url: 'spotify.example/show', locked: true });
  // The wish to lock is passed over without an error, and the rest of the same change is kept.
  expect(body).toMatchObject({ locked: false, publishers_url: { spotify_url: 'spotify.example/show' } });
  const administrator = await signIn('marta');
  const details = { show_slug: 'small-hours', subject: 'Late', start_time: '2026-12-24T08:00:00.000Z' };
  // Episode and recording are made before the lock. Made after it, the attempts below would have
  // nothing to be refused on.
  const { body: episode } = await host.post('/episodes', details);
  const { body: sound } = await host.post('/recordings', { conference_call_id: episode.id });
  // ownShow lets an administrator through before it looks at owner or lock, so Marta can lock the
  // show and also open it again.
  await administrator.put('/shows/small-hours', { locked: true });
  // what an episode plays is part of it
  const tried = [
    await change({ name: 'Mine' }),
    await host.post('/recordings', { conference_call_id: episode.id }),
    await host.put(`/recordings/${sound.id}`, { publishing_state: 'published' }),
    await host.delete(`/recordings/${sound.id}`),
  ];
  expect(tried.map(({ status }) => status)).toEqual([403, 403, 403, 403]);
  // A kept file is a second way to the same sound, so throwing it away or deleting it there has to
  // meet the lock as well.
  const file = keepRecording(service, {
    account: service.data.accounts.find(({ id }) => id === idOf('oskar'))!,
    filename: 'late.mp3',
    storage_key: 'late.mp3',
    recording_id: sound.id,
    conference_call_id: episode.id,
  });
  const inDrive = `/drive_files/${file.id}`;
  expect(await host.put(inDrive, { added_to_trash_at: details.start_time })).toMatchObject({ status: 403 });
  expect(await host.delete(inDrive)).toMatchObject({ status: 403 });
  // Unlocked again, as the host's delete needs it here and the next test changes the name of this
  // same show.
  await administrator.put('/shows/small-hours', { locked: false });
  await host.delete(`/episodes/${episode.id}`);
});

test('names can be read, and nobody fills the house with shows or listeners', async () => {
  const change = (body: object) => host.put('/shows/small-hours', body);
  // A zero width space and a blank braille pattern: characters are there, but nothing that can be
  // read.
  expect(await change({ name: '\u200b\u2800' })).toMatchObject({ status: 422 });
  // The sign that turns the direction of writing and the line break are taken out, and the rest is
  // kept as the name.
  expect((await change({ name: 'Small \u202eHours\n' })).body.name).toBe('Small Hours');

  // An account of its own, so that the hundred shows don't use up the room of the visitors whom
  // other tests need.
  const crowd = await signIn('kwame');
  const answers = [];
  // One after the other: the first 100 succeed and the 101st meets the limit.
  for (let count = 0; count < 101; count++)
    answers.push((await crowd.post('/shows', { name: 'Echo' })).status);
  expect(answers.filter((status) => status === 200)).toHaveLength(100);
  expect(answers.at(-1)).toBe(422);

  // Stands for a limit that is reached. The listener must still be sent on to the sound; what is
  // left out is the row that counts the listen.
  const limit = vi.spyOn(service.limits, 'count').mockImplementation(() => {
    throw new Refusal(429, 'Too many.');
  });
  const listens = service.tables.listens.count({});
  // With manual redirects the 302 itself is seen, and the address it points to isn't fetched.
  const player = { redirect: 'manual', headers: { 'user-agent': 'one of thousands' } } as const;
  expect((await fetch(`${service.url}/episodes/9600011/sound/episode.mp3`, player)).status).toBe(302);
  expect(service.tables.listens.count({})).toBe(listens);
  // The limits belong to the shared service: left mocked, whatever counts against them in later
  // tests would be refused.
  limit.mockRestore();
});

test('each listener has one review', async () => {
  const { body: show } = await host.post('/shows', { name: 'Heard by one' });
  const { body: review } = await other.post('/show_reviews', { show_id: show.id, rating: 4 });
  // A second review is refused and doesn't replace the first; had it been added, the average would
  // be (4 + 1) / 2 = 2.5.
  expect(await other.post('/show_reviews', { show_id: show.id, rating: 1 })).toMatchObject({ status: 422 });
  expect(await host.put(`/show_reviews/${review.id}`, { show_id: show.id, rating: 5 })).toMatchObject({
    status: 404,
  });
  // Changing one's own is the way to another rating: 4 becomes 2, so one review with an average of
  // 2 / 1 = 2.
  await other.put(`/show_reviews/${review.id}`, { show_id: show.id, rating: 2 });
  expect((await other.get(`/shows/${show.slug}`)).body).toMatchObject({
    avg_rating: 2,
    number_of_reviews: 1,
  });
});

test('days are those of the host, also where clocks change', () => {
  // Midnight in Stockholm, still at UTC+2. On 25 October 2026 the clocks go back to UTC+1, so that
  // day has 25 hours and the two days together 49. Steps of 24 hours would meet 25 October twice,
  // at 00:00 and at 23:00.
  const start = Date.parse('2026-10-24T22:00:00Z');
  const { buckets, bucketOf } = bucketsOf(
    start,
    Date.parse('2026-10-26T22:59:59.999Z'),
    'daily',
    'Europe/Stockholm',
  );
  expect(buckets).toEqual(['2026-10-25', '2026-10-26']);
  // 22:30 UTC is 23:30 by winter time, still the 25th; with the summer offset of the day's start
  // it would be 00:30 on the 26th.
  expect(bucketOf('2026-10-25T22:30:00Z')).toBe('2026-10-25');
});

test('a live event that is over is a past one of its show, and an episode that plays its recordings', async () => {
  // This has to be the host's own account: comingEvents passes over meetings whose organizer isn't
  // the one who has the show.
  const owner = service.data.accounts.find(({ id }) => id === 19)!;
  const { body: show } = await host.post('/shows', { name: 'Live' });
  const plan = usualPlan(owner, 1, { show_id: show.id, publish_as_podcast: true });
  const start = { start_time: new Date().toISOString(), started_at: new Date().toISOString() };
  // viewing_call is what makes the event live: isLive looks for a participant who is in the call
  // and is no recorder.
  const there = newParticipant({ id: service.newId(), person_id: 1, name: 'Oskar', viewing_call: true });
  const meeting = newMeeting(owner, {
    id: service.newId(),
    access_code: '7000000009',
    ...start,
    plan,
    participants: [there],
  });
  service.data.meetings.push(meeting);
  const read = async () => (await host.get(`/shows/${show.slug}?my_show=true`)).body;
  expect(await read()).toMatchObject({ next_live_event_episode: { id: meeting.id, active: true } });

  // The same address is asked throughout, with the id of the meeting; the answer changes from
  // event to episode and back again.
  const page = async () => (await other.get(`/episodes/${meeting.id}`)).body;
  expect(await page()).toMatchObject({ active: true, watch_path: null });
  // the host has left, and may come back
  there.viewing_call = false;
  // Nobody is in the call, so it isn't active; but it has started and isn't over, so has_begun
  // stays true.
  expect(await page()).toMatchObject({ active: false, has_begun: true });
  putOnAir(meeting);
  expect(await page()).toMatchObject({ watch_path: '/livestream/7000000009' });

  // Filmed and not yet published when the event ends, so the episode is made before there is
  // anything to hear.
  const recording = addRecording(service, {
    conference_call_id: meeting.id,
    owner_id: owner.id,
    organization_id: 1,
    kind: 'video',
    mimetype: 'video/mp4',
    storage_key: 'none.mp4',
    size: 5,
    is_filmed: true,
  });
  endMeeting(service, meeting);
  // The event counts twice from now on: as a past live event, and as the podcast episode made of
  // its recording.
  expect(await read()).toMatchObject({
    next_live_event_episode: null,
    past_live_event_episode_count: 1,
    podcast_episode_count: 1,
  });
  // is_processing comes from a filmed recording that isn't published; soundsOf leaves that one
  // out, hence the empty list.
  expect((await host.get(`/episodes?show_id=${show.id}`)).body).toMatchObject([
    { sounds: [], is_processing: true },
  ]);
  changeRecording(service, recording.id, { publishing_state: 'published' });
  // a link from the time when it was live leads to the episode
  expect(await page()).toMatchObject({ episode_type: 'podcast', sounds: [{}] });
  const { body: episodes } = await other.get(`/episodes?show_id=${show.id}`);
  // The path has the episode's id, though the recording is kept under the meeting's. The ending
  // follows from its type, video/mp4.
  const url = `/episodes/${episodes[0].id}/sound/${recording.id}.mp4`;
  expect(episodes).toMatchObject([{ sounds: [{ url }] }]);
  // what its owner has thrown away nobody hears
  const file = keepRecording(service, {
    account: owner,
    filename: 'live.mp4',
    storage_key: 'none.mp4',
    recording_id: recording.id,
    conference_call_id: meeting.id,
  });
  const throwAway = (added_to_trash_at: string | null) =>
    service.tables.driveFiles.change(file.id, { added_to_trash_at });
  throwAway(new Date().toISOString());
  expect(await other.fetch(url, { redirect: 'manual' })).toMatchObject({ status: 404 });
  // nor when the meeting is off their list, whose files know it no more
  service.tables.driveFiles.change(file.id, { conference_call_id: null });
  expect(await other.fetch(url, { redirect: 'manual' })).toMatchObject({ status: 404 });
  // Out of the trash again, since the sounds checked further down include this one.
  throwAway(null);

  // one window writes the notes, another the title
  await host.put(`/episodes/${episodes[0].id}`, { agenda: 'With notes' });
  // The second change carries nothing but the title, so fields that a request leaves out must keep
  // their value.
  const { body: both } = await host.put(`/episodes/${episodes[0].id}`, { subject: 'Renamed' });
  expect(both).toMatchObject({ subject: 'Renamed', agenda: 'With notes' });

  // what is added to it is heard after it, as the form has it
  const more = addRecording(service, {
    conference_call_id: episodes[0].id,
    owner_id: owner.id,
    organization_id: 1,
    kind: 'audio',
    mimetype: 'audio/mpeg',
    storage_key: 'more.mp3',
    size: 5,
    publishing_state: 'published',
  });
  // recordingsFor puts those of the live event first and then those kept under the episode's own
  // id, which is the order expected here.
  expect((await other.get(`/episodes/${episodes[0].id}`)).body.sounds).toMatchObject([
    { url },
    { url: `/episodes/${episodes[0].id}/sound/${more.id}.mp3` },
  ]);

  await host.delete(`/episodes/${episodes[0].id}`);
  // removeEpisode deletes what lies under the episode's own id. This recording lies under the
  // meeting's and outlives it.
  expect(service.tables.recordings.get(recording.id)).toBeDefined();
  // what its host doesn't publish, nobody else hears
  expect(await page()).toMatchObject({ episode_type: 'live_event', sounds: [] });
  expect((await other.get(`/episodes?show_id=${show.id}&episode_type=live_event`)).body).toEqual([]);
  const sound = `/episodes/${meeting.id}/sound/${recording.id}.mp4`;
  expect(await other.fetch(sound, { redirect: 'manual' })).toMatchObject({ status: 404 });
  // Without an episode the recording is the host's alone: the same address that is a 404 for
  // others still redirects the host.
  expect(await host.fetch(sound, { redirect: 'manual' })).toMatchObject({ status: 302 });
  await host.delete(`/shows/${show.slug}`);
  // Deleting the episode had left this recording with its event; deleting the show takes it too.
  expect(service.tables.recordings.get(recording.id)).toBeUndefined();
});

test('a live event of which nothing was recorded becomes no episode', async () => {
  const owner = service.data.accounts.find(({ id }) => id === 19)!;
  const { body: show } = await host.post('/shows', { name: 'Unheard' });
  const plan = usualPlan(owner, 1, { show_id: show.id, publish_as_podcast: true });
  const now = new Date().toISOString();
  const times = { start_time: now, started_at: now };
  const meeting = newMeeting(owner, { id: service.newId(), access_code: '7000000010', ...times, plan });
  service.data.meetings.push(meeting);
  // The plan asks for a podcast as in the test before, but there is no recording to make one of:
  // the event is counted as past and no episode appears.
  endMeeting(service, meeting);
  expect((await host.get(`/shows/${show.slug}`)).body).toMatchObject({
    past_live_event_episode_count: 1,
    podcast_episode_count: 0,
  });
});

/** The sound of an event of the demo's host of podcasts. */
const recordSound = (id: number, start_time?: string) =>
  addRecording(service, {
    conference_call_id: id,
    owner_id: 19,
    organization_id: 1,
    kind: 'audio',
    mimetype: 'audio/mpeg',
    storage_key: `${id}.mp3`,
    publishing_state: 'processing',
    ...(start_time && { start_time }),
  });

test('a live event that its host recorded alone, long before its time, becomes an episode', async () => {
  const { data, newId } = service;
  const owner = data.accounts.find(({ id }) => id === 19)!;
  const { body: show } = await host.post('/shows', { name: 'Early bird' });
  const plan = usualPlan(owner, 1, { show_id: show.id, publish_as_podcast: true });
  const now = new Date().toISOString();
  const later = new Date(Date.now() + 3600_000).toISOString();
  // Planned for an hour from now and started at the given time, or not at all with null. The
  // recording begins now, ahead of the planned start.
  const addEvent = (started_at: string | null, isRecorded = true) => {
    const id = newId();
    const times = { start_time: later, end_time: later, started_at };
    const meeting = newMeeting(owner, { id, access_code: `70${id}`, plan, ...times });
    data.meetings.push(meeting);
    if (isRecorded) recordSound(meeting.id, now);
    return meeting;
  };
  const episodes = async () => (await host.get(`/shows/${show.slug}`)).body.podcast_episode_count;
  const rehearsal = addEvent(now, false);
  endForAll(service, rehearsal);
  // Ending a call before its time with nothing recorded leaves the event to come: no end is set
  // and no episode is made.
  expect([rehearsal.ended_at, await episodes()]).toEqual([null, 0]);
  endForAll(service, addEvent(now));
  expect(await episodes()).toBe(1);
  const tried = addEvent(now);
  // With this set, an early recording is no sign that the event was held, so ending the call
  // leaves it open like the rehearsal.
  tried.recorded_itself = true;
  endForAll(service, tried);
  expect([tried.ended_at, await episodes()]).toEqual([null, 1]);
  // Now it is held at its planned time, with a second recording from then. The early one still
  // lies under the same event.
  tried.started_at = later;
  const { id: held } = recordSound(tried.id, later);
  endMeeting(service, tried);
  const { id } = service.tables.episodes.last({ live_event_id: tried.id })!;
  const { ignore_recording_ids: leftOut } = (await host.get(`/episodes/${id}`)).body;
  // The episode is made with the early recording on its list to ignore and the one from the event
  // itself not on it.
  expect([leftOut.length, leftOut.includes(held)]).toEqual([1, false]);
  // its host only left it then, and didn't come back
  endMeeting(service, addEvent(null));
  // One from the event recorded early, one from the event held after its trial, and one from the
  // event that was never marked as started.
  expect(await episodes()).toBe(3);
});

test('a live event goes with all that was made of it, and a show with the events that were still to come', async () => {
  const { tables, data, newId } = service;
  const owner = data.accounts.find(({ id }) => id === 19)!;
  const { body: show } = await host.post('/shows', { name: 'Going' });
  const plan = usualPlan(owner, 1, { show_id: show.id, publish_as_podcast: true });
  const now = new Date().toISOString();
  const addEvent = (times: object) => {
    const id = newId();
    const meeting = newMeeting(owner, { id, access_code: `70${id}`, start_time: now, plan, ...times });
    data.meetings.push(meeting);
    return meeting;
  };
  // Two alike: the first is deleted as an event, the second loses its episode alone.
  const [over, kept] = [addEvent({ started_at: now }), addEvent({ started_at: now })];
  const recordings = [over, kept].map(({ id }) => recordSound(id));
  for (const { id } of recordings) release(service, id, { size: 5, end_time: now });
  for (const meeting of [over, kept]) endMeeting(service, meeting);

  // a rule of the company's that deletes old recordings leaves what listeners may still ask for
  const recordings_value = 1;
  await (await signIn('marta')).put('/files_retentions/1', { recordings_value, recordings_interval: 'day' });
  // Thirty days on, far beyond the one day that the rule set above allows, so age can't be what
  // spares a recording.
  const later = new Date(Date.now() + 30 * 24 * 3600_000);
  const outlivedIds = () => outlived(service, later).map(({ recording_id }) => recording_id);
  expect(outlivedIds()).not.toContain(recordings[1]!.id);
  await host.delete(`/episodes/${tables.episodes.last({ live_event_id: kept.id })!.id}`);
  // With the episode gone nothing plays the recording any more, and the rule applies to it.
  expect(outlivedIds()).toContain(recordings[1]!.id);

  // Looked up before the delete, since its id is needed afterwards to see that the row is gone.
  const published = tables.episodes.last({ live_event_id: over.id })!;
  // Asked with the id of the event, not of the episode: the episode made of it, the recording and
  // the past meeting go together.
  await host.delete(`/episodes/${over.id}`);
  expect([
    tables.recordings.get(recordings[0]!.id),
    tables.pastMeetings.get(over.id),
    tables.episodes.get(published.id),
  ]).toEqual([undefined, undefined, undefined]);

  // Still ahead, so it is among the meetings and not yet an episode row of the show; it has to be
  // taken away from there.
  const planned = addEvent({ start_time: later.toISOString(), end_time: later.toISOString() });
  await host.delete(`/shows/${show.slug}`);
  expect(data.meetings.some(({ id }) => id === planned.id)).toBe(false);
});

test('podcasts are for those who have the feature, made by hand or from a feed', async () => {
  const outsider = await signIn('marta');
  expect(await outsider.post('/shows', { name: 'Mine' })).toMatchObject({ status: 403 });
  const account_token = accountToken(service, idOf('marta'));
  const channel = outsider.subscribe('ShowImportChannel', { account_token });
  // The subscription has to be confirmed before a command is sent on it.
  await channel.confirmed;
  channel.perform('import', { url: `${service.url}/feeds/example.xml` });
  // A channel has no status to answer with, so the refusal arrives as an event.
  expect(await channel.next()).toMatchObject({ event: 'errors' });
  channel.socket.close();
});

test('who follows an unlisted show finds it again, and nobody else does', async () => {
  const { body: show } = await host.post('/shows', { name: 'Between us', status: 'unlisted' });
  await other.put(`/shows/${show.slug}/follow`, { follow: true });
  // Both visitors ask for the same public name, so the difference in the answers comes from who is
  // asking.
  const followed = async (visitor: Visitor) =>
    (await visitor.get('/shows/following?public_username=rafael')).body;
  expect(await followed(other)).toMatchObject([{ id: show.id }]);
  // Even the one who made the show learns nothing here: the list is Rafael's, and the unlisted one
  // is left out for anyone but him.
  expect(await followed(host)).toEqual([]);
});
