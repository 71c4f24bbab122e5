// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { ReactNode } from 'react';
import { MemoryRouter, Route, Routes } from 'react-router';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { localDay } from '@/core/formats/localDay';
import { RequestError, RequestHelper } from '@/core/requests';
import { RecordingAPI, RecordingUploadChannel } from '@/recordings/list';
import { ModalHost } from '@/ui/modal';
import { InEnglish } from '@/ui/text/InEnglish';
import { UpcomingConferencesStore } from '@/upcoming';
import { ShowManager, ShowPage } from '.';
import { PodcastAnalytics } from './analytics';
import { rangeOf } from './analytics/reports';
import { type Show, ShowImportChannel, showEpisodes } from './data';
import { quartersOf } from './episodes/dayTimes';
import { EpisodeUploads } from './episodes/EpisodeUploads';
import { UploadRecordingsModal } from './episodes/UploadRecordingsModal';
import { ShowTile } from './manager/ShowTile';
import { PublicEpisodePage, PublicShowPage } from './public';

/**
 * The name holds a slash and a question mark, which have to be encoded in a path. `account_id`
 * equals the account that `beforeEach` signs in, so the show is the user's own. Several tests
 * count on these values: two episodes make the next one "Ep. 3", and the single publisher address
 * makes "1 of 9 directories".
 */
const show = {
  id: 7,
  slug: 'small-hours',
  name: 'Small / Hours?',
  description: 'At night.',
  status: 'published',
  rating: 'all_audiences',
  show_category_relationships: [],
  image: null,
  locked: false,
  publish_as_podcast: true,
  rss: 'feeds/small-hours.xml',
  original_key: '4096001',
  account_id: 1,
  host_name: 'Oskar',
  host_username: 'oskar',
  episode_count: 2,
  podcast_episode_count: 2,
  live_event_episode_count: 0,
  past_live_event_episode_count: 0,
  avg_rating: 3.5,
  number_of_reviews: 2,
  publishers_url: { spotify_url: 'spotify.example' },
} satisfies Show;
/**
 * The sound lasts 2520 seconds, which the player's button shows as 42 min.
 */
const episode = {
  id: 71,
  show_id: 7,
  show_slug: 'small-hours',
  episode_type: 'podcast',
  subject: 'The baker',
  agenda: '',
  start_time: '2026-12-10T05:00:00.000Z',
  end_time: null,
  active: false,
  sounds: [{ url: '/episodes/71/sound/5.mp3', seconds: 2520 }],
};

/** What the service answers, by the path. */
const answers: Record<string, unknown> = {
  '/shows': [show, { ...show, id: 8, slug: 'maps', name: 'Two Maps', status: 'unlisted' }],
  '/shows/small-hours': show,
  '/shows/following': [],
  '/shows/categories': [{ id: 15, name: 'Society & Culture', unlisted: false }],
  '/episodes': [episode],
  '/show_reviews': [],
};

// The order of the tests matters for `answers`: it is shared by all of them and not reset, so a
// test that replaces a standing entry has to put it back.
beforeEach(() => {
  vi.spyOn(Features, 'enabled').mockReturnValue(false);
  dispatch({ type: 'RECEIVE_ACCOUNT', account: { id: 1 } });
  // Looks at the path alone, whatever the parameters. A path without an entry fails with 404,
  // which is how tests get a show that doesn't exist.
  vi.spyOn(RequestHelper, 'getJSON').mockImplementation(async (path) => {
    if (path in answers) return answers[path] as never;
    throw new RequestError('Not there', 404);
  });
});
// Unmounts the pages before emptying `showEpisodes`, which outlives a single test, and then takes
// back the spies, including those of `beforeEach`.
afterEach(() => {
  cleanup();
  showEpisodes.clear();
  vi.restoreAllMocks();
});

const open = async (path: string, pages: ReactNode) => {
  render(
    <MemoryRouter initialEntries={[path]}>
      <Routes>{pages}</Routes>
    </MemoryRouter>,
    { wrapper: InEnglish },
  );
  // Gives the mocked requests a chance to resolve and render, so that tests can query the page
  // right after `open`.
  await act(async () => undefined);
};
const host = (
  <>
    <Route path="/conf/shows/*" element={<ShowManager />} />
    <Route path="/conf/show/:slug/*" element={<ShowPage />} />
  </>
);

it('lists the shows, the unlisted ones apart', async () => {
  await open('/conf/shows', host);
  expect(screen.getByRole('link', { name: /Small/ }).getAttribute('href')).toBe('/conf/show/small-hours');
  // The heading is there because of the second show in `answers`, whose status is "unlisted".
  expect(screen.getByRole('heading', { name: 'My Unlisted Podcasts' })).toBeTruthy();
});

it('says when the next live stream is, also of shows that others host', async () => {
  // Has no `start_time_display`, so the tile must format `start_time` itself. Noon in UTC is still
  // January 5 in zones from twelve hours behind to eleven hours ahead.
  const next_episode = { ...episode, episode_type: 'podcast' as const, start_time: '2027-01-05T12:00:00Z' };
  await open(
    '/',
    <Route path="/" element={<ShowTile show={{ ...show, next_episode }} to="/show/small-hours" />} />,
  );
  expect(screen.getByRole('link').textContent).toContain('Next episode: Jan 5 2027');
});

// The episode on air is part of the count: of 2 live streams one remains to be cancelled, of 1
// none does, and then the dialog must not speak of it.
it.each([
  ['one is on the air, another planned', 2, true],
  ['the only one is on the air', 1, false],
])(
  'says what deleting a show does to its live streams when %s',
  async (_, live_event_episode_count, isSaid) => {
    const next_episode = { ...episode, active: true };
    // Replaces the usual answers for this test; an unknown path yields an empty list here instead
    // of a 404.
    vi.mocked(RequestHelper.getJSON).mockImplementation(
      async (path) =>
        (path === '/shows/small-hours'
          ? { ...show, next_episode, live_event_episode_count }
          : (answers[path] ?? [])) as never,
    );
    // The dialog appears in this host, which is rendered apart from the page.
    render(<ModalHost />, { wrapper: InEnglish });
    await open('/conf/show/small-hours', host);
    await userEvent.click(screen.getByRole('button', { name: 'Delete podcast' }));
    const dialog = await screen.findByRole('alertdialog');
    expect(dialog.textContent?.includes('are cancelled')).toBe(isSaid);
    await userEvent.click(screen.getByRole('button', { name: 'No, Keep Show' }));
  },
);

it('creates a show once, with the word that the service proposes', async () => {
  await open('/conf/shows/add', host);
  const put = vi.spyOn(RequestHelper, 'putJSON').mockResolvedValue(['morning-talk'] as never);
  // The promise below puts its own `resolve` here as soon as it is constructed. Until the test
  // calls it, the request stays open, and so the second click falls into the time of the first
  // save.
  let answer = (_: never) => {};
  const post = vi.spyOn(RequestHelper, 'postJSON').mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  await userEvent.type(screen.getByLabelText('Title'), 'Morning Talk');
  // Leaving the title field is what asks for a proposed slug.
  await userEvent.tab();
  expect(put.mock.calls).toEqual([['/shows/generate_slug', { name: 'Morning Talk' }]]);
  expect(screen.getByText('morning-talk')).toBeTruthy();
  await userEvent.dblClick(screen.getByRole('button', { name: 'Save' }));
  await act(async () => answer(show as never));
  // Two clicks, one request: a second one would create a second show.
  expect(post.mock.calls).toHaveLength(1);
  expect(post.mock.lastCall?.[1]).toMatchObject({ name: 'Morning Talk', slug: 'morning-talk' });
});

it('saves the address that somebody is still typing', async () => {
  await open('/conf/shows/small-hours/edit', host);
  await userEvent.click(screen.getByRole('button', { name: /small-hours/ }));
  const field = screen.getByPlaceholderText('your-show-url');
  await userEvent.clear(field);
  await userEvent.type(field, 'late-hours');
  // Spied on only after the typing, so that the calls compared below start with the click on Save.
  const put = vi.spyOn(RequestHelper, 'putJSON').mockResolvedValue({ ...show, slug: 'late-hours' } as never);
  // The open address field has a Save button of its own; the last one in the page belongs to the
  // form.
  await userEvent.click(screen.getAllByRole('button', { name: 'Save' }).at(-1)!);
  // Both the number and the order count: the new slug is validated first, then the show is updated
  // under its old one.
  expect(put.mock.calls).toMatchObject([
    ['/shows/validate_slug', { slug: 'late-hours' }],
    ['/shows/small-hours', { slug: 'late-hours' }],
  ]);
});

it('keeps what is typed when news of the show come', async () => {
  await open('/conf/shows/small-hours/edit', host);
  await userEvent.type(screen.getByLabelText('Title'), '!');
  // The news has the same id, so the form stays mounted. The title, already touched, keeps its
  // "!", while the untouched description takes the new text.
  act(() => dispatch({ type: 'SHOW_UPDATE_SUCCESS', result: { ...show, description: 'By day.' } }));
  expect((screen.getByLabelText('Title') as HTMLInputElement).value).toBe('Small / Hours?!');
  expect((screen.getByLabelText('Description') as HTMLInputElement).value).toBe('By day.');
});

it("shows a show's episodes, and its live event as long as that goes on", async () => {
  await open('/conf/show/small-hours', host);
  expect(screen.getByRole('link', { name: 'The baker' }).getAttribute('href')).toBe('/episode/71');
  // The name stands in the path, with its slash as %2F and its question mark as %3F; the slug
  // travels in the query.
  expect(screen.getByRole('link', { name: 'New live stream' }).getAttribute('href')).toBe(
    '/conf/show/Small%20%2F%20Hours%3F/livestream/schedule?publishAsPodcast=true&showSlug=small-hours',
  );
  const counts = { podcast_episode_count: 1, live_event_episode_count: 1 };
  const live = { ...episode, id: 72, episode_type: 'live_event' as const, active: true };
  // `void` makes the callback return nothing, so `act` stays synchronous and the page is up to
  // date on the next line.
  act(() => void showEpisodes.update({ ...counts, next_live_event_episode: live }));
  expect(screen.getByRole('link', { name: 'Join live' }).getAttribute('href')).toBe('/studio/72');
  // The count still says 1; the missing episode alone has to take the link away.
  act(() => void showEpisodes.update({ ...counts, next_live_event_episode: null }));
  expect(screen.queryByRole('link', { name: 'Join live' })).toBeNull();
});

it('lists the live streams anew when one ends, though they are as many as before', async () => {
  await open('/conf/show/small-hours', host);
  await userEvent.click(screen.getByRole('tab', { name: /Live Streams/i }));
  // Counts the requests for episodes made so far, so that the test can compare before and after.
  const asked = () =>
    vi.mocked(RequestHelper.getJSON).mock.calls.filter(([path]) => path === '/episodes').length;
  // Both updates below carry the same counts. A page that watched nothing but the numbers would
  // miss the end of the stream.
  const counts = { podcast_episode_count: 2, live_event_episode_count: 1 };
  const live = { ...episode, id: 72, episode_type: 'live_event' as const, active: true };
  await act(async () => void showEpisodes.update({ ...counts, next_live_event_episode: live }));
  const before = asked();
  await act(async () => void showEpisodes.update({ ...counts, next_live_event_episode: null }));
  // The end of the stream sets off two requests for episodes.
  expect(asked()).toBe(before + 2);

  // The event below carries no count, so the 2 in the tab can only come from asking for the show
  // again. The usual answer is put back straight after, because later tests use it.
  answers['/shows/small-hours'] = { ...show, live_event_episode_count: 2 };
  await act(async () => UpcomingConferencesStore.emit('UPCOMING_CONFERENCES_UDPATED', { monthIdx: -1 }));
  answers['/shows/small-hours'] = show;
  expect(screen.getByRole('tab', { name: 'Live Streams (2)' })).toBeTruthy();
});

it('stays on a show that gets another word in its address', async () => {
  await open('/conf/show/small-hours/episode/new', host);
  await userEvent.type(await screen.findByLabelText('Title'), '!');
  // The address still has the old slug when the news comes. If the page took the show for another
  // one, the form would start anew and the typed "!" would be lost.
  act(() => dispatch({ type: 'SHOW_UPDATE_SUCCESS', result: { ...show, slug: 'late-hours' } }));
  expect((screen.getByLabelText('Title') as HTMLInputElement).value).toBe('Ep. 3 - Small / Hours?!');
});

it('saves no new episode without its sound', async () => {
  await open('/conf/show/small-hours/episode/new', host);
  expect(((await screen.findByLabelText('Title')) as HTMLInputElement).value).toBe('Ep. 3 - Small / Hours?');
  const save = screen.getByRole('button', { name: 'Save' });
  // Accepts either way of disabling a button: the `aria-disabled` attribute if there is one,
  // otherwise the `disabled` property turned into text.
  expect(save.getAttribute('aria-disabled') ?? String((save as HTMLButtonElement).disabled)).toBe('true');
});

it('marks the directories that list the show', async () => {
  await open('/conf/show/small-hours/publish', host);
  // `publishers_url` names one directory, so one of nine counts as done.
  expect(screen.getByRole('heading', { level: 1 }).textContent).toBe('Publish in 1 of 9 directories');
  expect(screen.getByRole('button', { name: /Spotify.*spotify.example/ })).toBeTruthy();
});

it('says that there is no such show', async () => {
  await open('/conf/show/nothing', host);
  expect(screen.getByText('Show does not exist')).toBeTruthy();
});

it('lets everybody listen', async () => {
  await open('/show/small-hours', <Route path="/show/:slug/*" element={<PublicShowPage />} />);
  expect(screen.getByText('3.50 out of 5 stars')).toBeTruthy();
  // More than one button has this name, and the first is enough to start the sound.
  await userEvent.click(screen.getAllByRole('button', { name: 'The baker: 42 min' })[0]!);
  expect(document.querySelector('audio')?.getAttribute('src')).toBe('/episodes/71/sound/5.mp3');
});

it('leads from a former address to the one of today', async () => {
  // The service answers the old word with a show whose slug is "small-hours". From that difference
  // the page has to notice the move and ask again under the present slug.
  answers['/shows/old-word'] = show;
  await open('/show/old-word', <Route path="/show/:slug/*" element={<PublicShowPage />} />);
  expect(vi.mocked(RequestHelper.getJSON).mock.calls.map(([path]) => path)).toContain('/shows/small-hours');
  expect(screen.getByRole('button', { name: 'Follow' })).toBeTruthy();
});

it('lets those who wait for a live stream watch as soon as it is on air', async () => {
  // Set before the page is rendered, so that the timers it starts are the fake ones.
  vi.useFakeTimers();
  try {
    // The start lies 60 seconds ahead, but the test moves on by just 20. The link must therefore
    // come from a fresh answer of the service and not from the clock reaching the start.
    const soon = new Date(Date.now() + 60_000).toISOString();
    answers['/episodes/72'] = {
      ...episode,
      id: 72,
      episode_type: 'live_event',
      start_time: soon,
      sounds: [],
    };
    await open('/episode/72', <Route path="/episode/:id/*" element={<PublicEpisodePage />} />);
    expect(screen.queryByRole('link', { name: 'Watch live' })).toBeNull();
    answers['/episodes/72'] = {
      ...(answers['/episodes/72'] as object),
      active: true,
      watch_path: '/livestream/7',
    };
    await act(() => vi.advanceTimersByTimeAsync(20_000));
    expect(screen.getByRole('link', { name: 'Watch live' }).getAttribute('href')).toBe('/livestream/7');
  } finally {
    // Stands in `finally` so that a failed expectation doesn't leave the following tests with a
    // clock that stands still.
    vi.useRealTimers();
  }
});

it('asks strangers for their age before a show that is not for everybody', async () => {
  // Account 2 is not the one signed in, so the user is a stranger to this show; its rating also
  // differs from "all_audiences". The warning must then replace the page's content, not just stand
  // above it.
  answers['/shows/late'] = { ...show, slug: 'late', account_id: 2, rating: 'explicit_language' };
  await open('/show/late', <Route path="/show/:slug/*" element={<PublicShowPage />} />);
  expect(screen.getByRole('heading', { name: 'Content warning' })).toBeTruthy();
  expect(screen.queryByText('3.50 out of 5 stars')).toBeNull();
});

// 24 hours with 4 quarters each make 96.
it('offers each quarter hour of a day', () => expect(quartersOf('2027-01-31')).toHaveLength(96));

it('asks for the report of the last week by itself, once', async () => {
  const figures = { total_listens: 3, average_time_listened: 2 };
  answers['/ad_listen'] = {
    ad_listen_total: figures,
    ad_listen_period_data: [
      { period_name: 'Jan 1', ...figures },
      { period_name: 'Jan 2', ...figures },
    ],
    ad_listens_geo_data: [
      { country_code: 'PT', country_label: 'Portugal', state_code: '11', state_label: 'Lisboa', ...figures },
    ],
    ad_listen_category_data: [],
    ad_listen_source_data: [],
    ad_listen_device_data: [],
  };
  await open('/conf/analytics', <Route path="/conf/analytics" element={<PodcastAnalytics />} />);
  // Waits for a row of the report itself, made of the country code and the state's label, so that
  // the requests are counted after the answer is on the page.
  await screen.findByText('PT, Lisboa');
  // Matches by the beginning of the path, so a request to a longer path of the same kind would
  // count as well.
  const asked = vi.mocked(RequestHelper.getJSON).mock.calls.filter(([path]) => path.startsWith('/ad_listen'));
  expect(asked).toHaveLength(1);

  // nobody chooses days for live streams: whoever streamed today, or last year, finds that one too
  await userEvent.click(screen.getByRole('tab', { name: 'Live stream stats' }));
  const live = vi.mocked(RequestHelper.getJSON).mock.calls.find(([path]) => path === '/livestream_analytics');
  // The range starts in 2000 and ends today, so both an old stream and one of today fall into it.
  expect(live?.[1]).toMatchObject(rangeOf('2000-01-01', localDay()));
});

it('deletes before it uploads, and uploads nothing when that failed', async () => {
  // Keeps the channel from connecting by itself; its events come from `emit`, at the moment the
  // test chooses.
  vi.spyOn(RecordingUploadChannel, 'subscribe').mockReturnValue();
  // `upload` resolves to the files that didn't get through, so an empty list is a full success.
  const upload = vi.spyOn(RecordingAPI, 'upload').mockResolvedValue([]);
  // Just the first deletion fails with 409. That is a real failure and has to stop the upload.
  const remove = vi.spyOn(RequestHelper, 'deleteJSON').mockRejectedValueOnce(new RequestError('No', 409));
  const file = new File(['sound'], 'one.mp3');
  const close = vi.fn();
  const begin = () => {
    const key = EpisodeUploads.begin({ episodeId: 71, files: [file], deleted: [5] });
    render(<UploadRecordingsModal upload={key} returnToShow={close} />, { wrapper: InEnglish });
  };
  begin();
  await act(async () => undefined);
  // Nothing may happen until the channel is connected, not even the deletion.
  expect(remove).not.toHaveBeenCalled();
  await act(async () => RecordingUploadChannel.emit('CHANNEL_CONNECTED'));
  expect(screen.getByText('Failed to delete one or more recordings.')).toBeTruthy();
  expect(upload).not.toHaveBeenCalled();
  cleanup();

  // deleted in another window meanwhile
  remove.mockRejectedValue(new RequestError('No', 404));
  begin();
  await act(async () => undefined);
  await act(async () => RecordingUploadChannel.emit('CHANNEL_CONNECTED'));
  // A channel can connect more than once. The second time must not send the files again, as the
  // single call below shows.
  await act(async () => RecordingUploadChannel.emit('CHANNEL_CONNECTED'));
  expect(upload.mock.calls).toEqual([[71, [file]]]);
  expect(close).toHaveBeenCalledOnce();
});

it('sends the sound of an episode whose page was left, and lists what got stuck', async () => {
  vi.spyOn(RecordingUploadChannel, 'subscribe').mockReturnValue();
  const file = new File(['sound'], 'one.mp3');
  const upload = vi.spyOn(RecordingAPI, 'upload').mockResolvedValue([file]);
  let created: (made: unknown) => void = () => undefined;
  // The creation stays unanswered until `created` is called, so the page can be left while the
  // request is under way.
  vi.spyOn(RequestHelper, 'postJSON').mockReturnValue(new Promise((done) => (created = done)) as never);
  // The list already knows episode 72, but without a sound.
  answers['/episodes'] = [{ ...episode, id: 72, subject: 'Too late', sounds: [] }];
  await open('/conf/show/small-hours/episode/new', host);
  await userEvent.upload(document.querySelector<HTMLInputElement>('input[type=file]')!, file);
  await userEvent.click(screen.getByRole('button', { name: 'Save' }));
  // Unmounts the page before the episode has an id. The upload has to go on without it, and start
  // once the answer brings 72.
  cleanup();
  await open('/conf/show/small-hours', host);
  expect(screen.getByText('No recording yet')).toBeTruthy();
  await act(async () => created({ ...episode, id: 72 }));
  await act(async () => RecordingUploadChannel.emit('CHANNEL_CONNECTED'));
  expect(upload.mock.calls).toEqual([[72, [file]]]);
  // `upload` gave the file back, so it counts as stuck and is offered again in the show's list.
  expect(screen.getByText('Upload failed')).toBeTruthy();

  // From here the file gets through. The list of episodes also returns to its usual answer, which
  // the other tests expect.
  upload.mockResolvedValue([]);
  answers['/episodes'] = [episode];
  await userEvent.click(screen.getByRole('button', { name: 'Retry one.mp3' }));
  await act(async () => RecordingUploadChannel.emit('CHANNEL_CONNECTED'));
  expect(screen.getByRole('link', { name: 'The baker' })).toBeTruthy();
});

it("says in the service's words why a feed can't be imported, and lets people try again", async () => {
  vi.spyOn(ShowImportChannel, 'subscribe').mockReturnValue();
  const perform = vi.spyOn(ShowImportChannel, 'perform').mockReturnValue();
  await open('/conf/shows/import', host);
  const button = () => screen.getByRole('button', { name: 'Import' });
  // The import is asked for over the channel, so it has to be connected first.
  act(() => ShowImportChannel.emit('CHANNEL_CONNECTED'));
  await userEvent.type(screen.getByLabelText('RSS Feed URL'), 'https://a.example/feed');
  await userEvent.dblClick(button());
  // A double click must ask once, as long as no reply has come.
  expect(perform.mock.calls).toEqual([['import', { url: 'https://a.example/feed' }]]);
  act(() => ShowImportChannel.emit('errors', { error: 'This is no feed.' }));
  expect(screen.getByText(/This is no feed\./)).toBeTruthy();
  await userEvent.click(button());
  // The error ends the wait and frees the button: the first request and this one make two.
  expect(perform).toHaveBeenCalledTimes(2);
});

it('leaves out what came from a live event, and deletes only what is its own', async () => {
  const recording = { start_time: '', end_time: null, publishing_state: 'published', download_link: null };
  // Recordings are asked for by call: 71, the episode itself, has recording 5, and 60, the live
  // event, has 1 and 2. Number 1 is already ignored, which leaves 5 and 2 on the page, hence two
  // buttons.
  vi.mocked(RequestHelper.getJSON).mockImplementation(async (path, params) => {
    if (path === '/episodes/71') return { ...episode, live_event_id: 60, ignore_recording_ids: [1] } as never;
    if (path === '/episodes') return [] as never;
    if (path !== '/recordings/') return show as never;
    const { conference_call_id } = params as { conference_call_id: number };
    const ids = conference_call_id === 71 ? [5] : [1, 2];
    return ids.map((id) => ({ ...recording, id, conference_call_id })) as never;
  });
  vi.spyOn(RecordingUploadChannel, 'subscribe').mockReturnValue();
  const put = vi.spyOn(RequestHelper, 'putJSON').mockResolvedValue(episode as never);
  const remove = vi.spyOn(RequestHelper, 'deleteJSON').mockResolvedValue(null as never);
  await open('/conf/show/small-hours/episode/71/edit', host);
  const buttons = await screen.findAllByRole('button', { name: 'Remove' });
  expect(buttons).toHaveLength(2);
  // Goes from the last button to the first, so that a row that disappears doesn't shift those
  // still to be clicked.
  for (const button of buttons.toReversed()) await userEvent.click(button);
  await userEvent.click(screen.getByRole('button', { name: 'Save' }));
  // Number 2 joins the one ignored before, as it belongs to the live event and is merely left out
  // here. Number 5 is missing from the list because it gets deleted.
  expect(put.mock.lastCall?.[1]).toMatchObject({ ignore_recording_ids: [1, 2] });
  await act(async () => RecordingUploadChannel.emit('CHANNEL_CONNECTED'));
  // The deletion waits for the channel, and touches nothing but the episode's own recording.
  expect(remove.mock.calls.map(([path]) => path)).toEqual(['/recordings/5']);
});
