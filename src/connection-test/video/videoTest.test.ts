/*
 * Runs the video test's actions, engine and store against a fake conferencing library. What
 * matters is what stays open: each check compares the store's verdict with the number of
 * connections made so far and the devices still live. Every attempt needs two connections, one to
 * send and one to receive, so the count grows by two whenever the engine connects anew and stands
 * still when it reuses them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { errorReporter } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import { ConnectionErrors } from '@/media/conferencing';
import { FakeLibrary, FakeMediaStream, FakeMediaTrack } from '@/media/engine/fakeLibrary';
import { TestVideoEngine, VideoTestActions, VideoTestStore } from '.';

let library: FakeLibrary;
/**
 * A timer fires only after the promise callbacks already queued, so waiting for it lets the engine
 * get as far as the fakes allow.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));
/** Where something was reported. */
let reports: string[];

beforeEach(() => {
  library = new FakeLibrary();
  vi.stubGlobal('ConferencingLibrary', library.asLibrary());
  vi.stubGlobal('MediaStream', FakeMediaStream);
  // The list is shared by all tests, so it is emptied in place.
  FakeMediaTrack.all.length = 0;
  reports = [];
  vi.spyOn(errorReporter, 'sendError').mockImplementation((action) => void reports.push(action));
  vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue({
    video: { bosh: '/signalling', mediaToken: 'token' },
  });
});
// The engine is one object for the whole page; without this its connections would carry over into
// the next test.
afterEach(() => VideoTestActions.cleanUp());

/** How the test stands, and what it holds: connections made so far, devices whose lights are on. */
const state = () => [
  VideoTestStore.getError() ?? (VideoTestStore.isTesting() ? 'testing' : 'fine'),
  library.connections.length,
  library.live,
];

test('connects once for several attempts, and films only while one is under way', async () => {
  void VideoTestActions.setTesting();
  // The second call waits for the same connections, hence 2 and not 4. Its camera replaces the
  // first call's, so only one stays on.
  void VideoTestActions.setTesting();
  await settle();
  expect(state()).toEqual(['testing', 2, ['camera']]);
  VideoTestActions.setFailed();
  expect(state()).toEqual(['video_test_failed', 2, []]);
  await VideoTestActions.setTesting();
  expect(state()).toEqual(['testing', 2, ['camera']]);
  VideoTestActions.setSuccessful();
  expect(state()).toEqual(['fine', 2, []]);

  // Success has closed everything, so this attempt opens two new connections and the count goes
  // from 2 to 4.
  await VideoTestActions.setTesting();
  expect(state()).toEqual(['testing', 4, ['camera']]);
  // All four conferences bear one name, so the set has a single entry and nothing is left over.
  const [room, ...others] = new Set(library.conferences.map(({ name }) => name));
  expect([room, others]).toEqual([expect.stringMatching(/^webrtc-test-[0-9a-f-]{36}$/), []]);
});

test.each([
  ['leaves', () => VideoTestActions.cleanUp()],
  ['says that they see nothing', () => VideoTestActions.setFailed()],
  ['closes the page', () => TestVideoEngine.stop()],
])('no camera stays on when somebody %s while it opens', async (_, end) => {
  // Holds the camera back, so that each way of ending comes while it is still opening. It is let
  // go only afterwards.
  library.holdDevices();
  const testing = VideoTestActions.setTesting();
  await settle();
  end();
  library.open?.();
  await testing;
  expect(library.live).toEqual([]);
});

test('who leaves or gives up while it still connects isn’t filmed afterwards', async () => {
  for (const end of [VideoTestActions.cleanUp, VideoTestActions.setFailed]) {
    const testing = VideoTestActions.setTesting();
    // Ends the attempt before anything has connected. Cleaning up makes the connecting fail, while
    // a verdict lets it finish but finds the store no longer testing. Either way no track is even
    // created.
    end();
    await testing;
    expect(FakeMediaTrack.all).toEqual([]);
  }
});

test('a lost connection ends the attempt, and the next one connects anew', async () => {
  library.connectFailures.push('', ConnectionErrors.SERVER);
  await VideoTestActions.setTesting();
  expect(state()).toEqual(['video_connection_error', 2, []]);
  await VideoTestActions.setTesting();
  expect(state()).toEqual(['testing', 4, ['camera']]);
  // A loss after the attempt has succeeded in connecting closes its partner and the camera too, so
  // the next try goes from 4 to 6.
  library.connections.at(-1)?.emit('connection.disconnected');
  expect(state()).toEqual(['video_connection_error', 4, []]);
  await VideoTestActions.setTesting();
  expect(state()).toEqual(['testing', 6, ['camera']]);
  // Failed connections are told to the person but not reported as errors.
  expect(reports).toEqual([]);
});

test('says what is missing, and reports only what is no matter of the person’s', async () => {
  const opens = vi.spyOn(library, 'createLocalTracks');
  for (const [name, error] of [
    ['gum.not_found', 'video_webrtc_camera_not_found'],
    ['gum.permission_denied', 'webrtc_permission_denied'],
    ['gum.general', 'webrtc_permission_denied'],
  ]) {
    opens.mockRejectedValueOnce(Object.assign(new Error(), { name }));
    await VideoTestActions.setTesting();
    // A camera that doesn't open leaves the connections standing, so the count stays at 2 through
    // all three tries.
    expect(state()).toEqual([error, 2, []]);
  }
  expect(reports).toEqual([]);
  opens.mockRejectedValueOnce(new Error('odd'));
  await VideoTestActions.setTesting();
  expect(state()).toEqual(['video_test_failed', 2, []]);

  // Without this the engine would reuse its connections and never ask for the configuration again.
  VideoTestActions.cleanUp();
  vi.mocked(RequestHelper.getJSON).mockRejectedValueOnce(new Error('down'));
  await VideoTestActions.setTesting();
  // The configuration fails before any connection is made, so the count is still 2.
  expect(state()).toEqual(['video_connection_error', 2, []]);
  expect(reports).toEqual(['api/Video#createLocalTracks', 'api/Video#fetchConfig']);
});
