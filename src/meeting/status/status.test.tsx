// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Action, dispatch } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { applyDefaultFeatureFlags } from '@/core/features';
import room from '@/locales/en/app/room.json';
import { InLanguage } from '@/ui/text/InEnglish';
import { StatusMessageBar } from './StatusMessageBar';
import { StatusMessageStore } from './StatusMessageStore';

for (const level of ['error', 'warn'] as const) vi.spyOn(Logger, level).mockReturnValue();
applyDefaultFeatureFlags();
// The store is one object for all tests here, so messages left by one test would otherwise show up
// in the next. The fake clock drives both the wait before a retry is offered and the time that the
// resolved notice stays.
beforeEach(() => {
  vi.useFakeTimers();
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
});
// Unmounts first, while the clock on which the bar set its timer is still in place.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

/**
 * Codes stand for messages in these tests; undefined means that none is held.
 */
const code = () => StatusMessageStore.getMessage()?.priority;
/** The codes that are shown after each of these actions. */
const after = (...actions: Action[]) =>
  actions.map((action) => {
    // The code is read straight after each action, and messages pile up along the list: a later
    // code depends on all actions before it.
    dispatch(action);
    return code();
  });
/**
 * The store reads the channel of this action and not the track, so an empty one will do.
 */
const track = { stream: null } as never;

// Each row has a name, the actions, and the code expected after each of them. In the first, 44
// outranks 25, and 25 returns once the connection is mended. For the refused camera, a working
// microphone mends 'audio' and a shared screen 'content', so 20 stays until a track without a
// channel counts as 'video'. In the last, VIDEO_CONFERENCE_ERROR on the content channel gives 79
// rather than its own 70, because a failed screen connection doesn't end the call.
test.each<[string, Action[], (number | undefined)[]]>([
  [
    'the most important first, then the next',
    [
      { type: 'MIC_NOT_WORKING' },
      { type: 'VIDEO_CONNECTION_ERROR' },
      { type: 'VIDEO_CONNECTION_ESTABLISHED' },
      { type: 'MIC_WORKING' },
    ],
    [25, 44, 25, undefined],
  ],
  [
    'the first of equals',
    [{ type: 'WEBRTC_PERMISSION_DENIED' }, { type: 'WEBRTC_MIC_NOT_READABLE' }, { type: 'MIC_WORKING' }],
    [20, 20, undefined],
  ],
  [
    'one of those that share a place',
    [{ type: 'VIDEO_RECEIVE_CONFIG_ERROR', message: '' }, { type: 'VIDEO_LIBRARY_INIT_ERROR' }],
    [40, 42],
  ],
  [
    'what the viewer holds open, above all else',
    [
      { type: 'VIDEO_RECORDING_STOPPED_UNEXPECTEDLY' },
      { type: 'I_AM_UNMUTED' },
      { type: 'I_AM_UNMUTED', hotkey: true },
      { type: 'I_AM_MUTED' },
    ],
    [100, 100, 150, 100],
  ],
  [
    'a microphone that was missing, until one works',
    [{ type: 'WEBRTC_GET_MIC_FAILED' }, { type: 'MIC_WORKING', removeOnly: true }],
    [15, undefined],
  ],
  [
    'a refused camera, although the microphone works and a screen is shared',
    [
      { type: 'WEBRTC_PERMISSION_DENIED', device: 'video' },
      { type: 'MIC_WORKING', removeOnly: true },
      { type: 'RECEIVE_LOCAL_VIDEO_TRACK', track, channel: 'content' },
      { type: 'RECEIVE_LOCAL_VIDEO_TRACK', track },
    ],
    [20, 20, 20, undefined],
  ],
  [
    'a shared window without a picture, although the camera has one',
    [
      { type: 'LOCAL_VIDEO_TRACK_2x2_FEED', channel: 'content' },
      { type: 'LOCAL_VIDEO_TRACK_NON_2x2_FEED', channel: 'video' },
      { type: 'LOCAL_VIDEO_TRACK_NON_2x2_FEED', channel: 'content' },
    ],
    [90, 90, undefined],
  ],
  [
    'a failed share, until the next attempt',
    [
      { type: 'SCREEN_SHARING_FAILED' },
      { type: 'CLEAR_SCREEN_SHARING_ERRORS' },
      { type: 'VIDEO_CONFERENCE_ERROR', channel: 'content' },
      { type: 'CLEAR_SCREEN_SHARING_ERRORS' },
    ],
    [79, undefined, 79, undefined],
  ],
])('shows %s', (_, actions, codes) => {
  expect(after(...actions)).toEqual(codes);
});

const closed = { type: 'VIDEO_DATA_CHANNEL_CLOSED', code: 1006, reason: '' } as const;

// The wait is 10 seconds from the first loss. The second one, at 5 seconds, finds the message held
// and doesn't start the timer anew, so the link is there at 10. The third loss must not replace
// the message that has the link.
test('offers another try when the connection stays away, but not after it is back or beyond help', () => {
  dispatch(closed);
  expect(StatusMessageStore.getMessage()).toMatchObject({ priority: 60, showSpinner: true });
  expect(StatusMessageStore.getMessage()?.link).toBeUndefined();
  vi.advanceTimersByTime(5_000);
  dispatch(closed);
  vi.advanceTimersByTime(5_000);
  dispatch(closed);
  expect(StatusMessageStore.getMessage()?.link).toBe('status_bar.retry');

  // Joining again removes the message because it is held in the place of VIDEO_CONFERENCE_ERROR,
  // which a successful join mends.
  expect(
    after({ type: 'VIDEO_JOIN_CONFERENCE_SUCCESS' }, closed, { type: 'VIDEO_JOIN_CONFERENCE_SUCCESS' }),
  ).toEqual([undefined, 60, undefined]);
  // The timer of the second loss still runs out here, but finds its message gone and must not
  // bring it back.
  vi.advanceTimersByTime(10_000);
  expect(code()).toBeUndefined();
  // Once the conference itself has failed, a lost data channel is ignored: 70 stays, and no wait
  // for a retry begins.
  expect(after({ type: 'VIDEO_CONFERENCE_ERROR' }, closed)).toEqual([70, 70]);
});

// The first empty feed adds the message and the next two find it held. Clearing a key that isn't
// held changes nothing either, so listeners hear of one change in all.
test('tells once of a feed that stays empty', () => {
  const changed = vi.fn();
  const end = StatusMessageStore.listen('CHANGE', changed);
  for (let second = 0; second < 3; second++) dispatch({ type: 'LOCAL_VIDEO_TRACK_2x2_FEED' });
  dispatch({ type: 'CLEAR_STATUS_MESSAGE', key: 'MIC_NOT_WORKING' });
  expect(changed).toHaveBeenCalledTimes(1);
  end();
});

const RESOLVED = /Microphone audio is now working/;

test('says that it is in order again, unless it was closed or something else is wrong', async () => {
  render(
    <InLanguage messages={{ ...room, 'buttons.close': 'Close' }}>
      <StatusMessageBar />
    </InLanguage>,
  );
  const say = (action: Action) => act(async () => dispatch(action));
  await say({ type: 'MIC_NOT_WORKING' });
  // A warning has the role of a status, and its text carries the priority 25 as the code.
  expect(screen.getByRole('status').textContent).toContain('(E25)');
  await say({ type: 'MIC_WORKING' });
  expect(screen.getByText(RESOLVED)).toBeTruthy();
  // Just as long as the notice stays, so its timer runs out here.
  act(() => void vi.advanceTimersByTime(5_000));
  expect(screen.queryByText(RESOLVED)).toBeNull();

  await say({ type: 'MIC_NOT_WORKING' });
  await say({ type: 'MIC_WORKING' });
  // The notice is still up at this point; a new fault has to take it away at once.
  await say({ type: 'VIDEO_WEBRTC_CAMERA_NOT_FOUND' });
  expect(screen.queryByText(RESOLVED)).toBeNull();
  expect(screen.getByRole('alert').textContent).toContain('Camera not found (E55)');
  // Ranks below the camera's 55, so it is held unseen until the first click on Close uncovers it.
  await say({ type: 'MIC_NOT_WORKING' });
  await act(async () => fireEvent.click(screen.getByRole('button', { name: 'Close' })));
  expect(screen.getByRole('status').textContent).toContain('(E25)');
  // Nothing is left after this, yet no notice may appear: closing a message doesn't mean that the
  // microphone works.
  await act(async () => fireEvent.click(screen.getByRole('button', { name: 'Close' })));
  expect(screen.queryByRole('status')).toBeNull();
  await say({ type: 'MIC_NOT_WORKING' });
  // With removeOnly the store emits CLEAR_STATUS_MESSAGE, so the message goes as silently as if it
  // had been closed.
  await say({ type: 'MIC_WORKING', removeOnly: true });
  expect(screen.queryByText(RESOLVED)).toBeNull();
});
