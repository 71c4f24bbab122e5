/*
 * Runs the action creators against the real dispatcher and compares the actions that come out. A
 * listener registered once gathers them in one list for all tests, and fake timers let waits of up
 * to two seconds pass at once. The IndexedDB substitute is imported first, so that it is in place
 * when the modules after it load.
 */
import 'fake-indexeddb/auto';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type AnyAction, Dispatcher } from '@/core/dispatcher';
import type { RemoteTrack } from '../conferencing';
import { Meeting } from '../MeetingLink';
import { MediaActions } from './MediaActions';
import { VideoServerActions } from './VideoServerActions';

const actions: AnyAction[] = [];
// `void` makes the listener return nothing instead of the new length that `push` gives.
Dispatcher.register((action) => void actions.push(action));
/**
 * Looks without emptying the list, so later checks in the same test still see these actions.
 */
const types = () => actions.map(({ type }) => type);
/** All actions since the last look. */
const taken = () => actions.splice(0);

const sound = { kind: 'audio', stream: {} } as unknown as RemoteTrack;
/**
 * The number tells pictures apart. Comparison goes by content, so a newly made `picture(1)` equals
 * the earlier one.
 */
const picture = (ssrc: number) => ({ kind: 'video', ssrc }) as unknown as RemoteTrack;

beforeEach(() => {
  vi.useFakeTimers();
  // The list outlives each test; what the one before left in it must go.
  taken();
});
afterEach(() => vi.useRealTimers());

test('gathers a burst of videos, for a second at most, and keeps nobody’s sound waiting', () => {
  // These methods don't use `this`, so they can be taken out of the object.
  const { conferenceTrackAdded, conferenceTrackRemoved } = VideoServerActions;
  conferenceTrackAdded('1', picture(1));
  // Sound from the content connection is dropped, so it is missing from the next check.
  conferenceTrackAdded('c1', sound, { channel: 'content' });
  conferenceTrackRemoved('endpoint', sound);
  expect(taken()).toEqual([{ type: 'REMOTE_AUDIO_TRACK_STOPPED', participantId: 'endpoint', track: sound }]);
  // Still within the 200 ms of quiet, so the first picture goes on waiting and the second joins
  // it.
  vi.advanceTimersByTime(150);
  conferenceTrackAdded('2', picture(2));
  // The change from adding to removing sends both waiting pictures at once, without the clock
  // moving.
  conferenceTrackRemoved('1', picture(1));
  expect(taken()).toEqual([
    {
      type: 'RECEIVE_REMOTE_VIDEO_TRACK',
      payloads: [
        { type: 'RECEIVE_REMOTE_VIDEO_TRACK', participantId: '1', track: picture(1) },
        { type: 'RECEIVE_REMOTE_VIDEO_TRACK', participantId: '2', track: picture(2) },
      ],
    },
  ]);
  vi.advanceTimersByTime(200);
  expect(types()).toEqual(['REMOTE_VIDEO_TRACK_STOPPED']);
  taken();
  // Pictures every 100 ms never leave 200 ms of quiet. The limit of 1000 ms after the first sends
  // ten of them together; the two added at 1000 and 1100 ms still wait when the loop ends at 1200
  // ms.
  for (let i = 0; i < 12; i += 1) {
    conferenceTrackAdded('3', picture(3));
    vi.advanceTimersByTime(100);
  }
  expect(types()).toEqual(['RECEIVE_REMOTE_VIDEO_TRACK']);
});

test('tells of outages that last, and of the last of several reasons', () => {
  const main = { channel: 'video' } as const;
  VideoServerActions.connectionFailed(main);
  // 100 ms short of an outage, so the connection that follows cancels the announcement.
  vi.advanceTimersByTime(900);
  VideoServerActions.connectionEstablished(main);
  // A failure of the content connection starts no timer, however long the wait that follows.
  VideoServerActions.connectionFailed({ channel: 'content' });
  vi.advanceTimersByTime(2_000);
  expect(types()).toEqual(['VIDEO_CONNECTION_ESTABLISHED']);
  VideoServerActions.connectionDisconnected(main);
  for (const code of [1, 2]) VideoServerActions.conferenceDataChannelClosed({ code, reason: '' }, main);
  // Must neither be announced nor take the place of code 2, which is still waiting.
  VideoServerActions.conferenceDataChannelClosed({ code: 3, reason: '' }, { channel: 'content' });
  vi.advanceTimersByTime(1_000);
  // The first entry is the established connection from before, as `types` didn't remove it. Both
  // timers began at the same moment and fire in the order they were set.
  expect(taken().slice(1)).toEqual([
    { type: 'VIDEO_CONNECTION_ERROR' },
    { type: 'VIDEO_DATA_CHANNEL_CLOSED', code: 2, reason: '', channel: 'video' },
  ]);
});

test('sorts a report by participant, screens apart, and turns the viewer’s own picture into what they send', () => {
  // The viewer is participant 1. The lookup compares as text because the code under test asks with
  // a number in one place and with text in another.
  Meeting.connect({
    conference: { ...Meeting.conference, getParticipantId: () => 1 },
    participants: { ...Meeting.participants, get: (id) => ({ isCurrent: String(id) === '1', video: {} }) },
  });
  // The endpoint `stranger` from the report has no owner here, so its figures must vanish.
  const endpoints = new Map([
    ['own', { participantId: '1', channel: 'video' } as const],
    ['other', { participantId: '2', channel: 'video' } as const],
    ['screen', { participantId: '2', channel: 'content' } as const],
  ]);
  // Two by two, the size that counts as an empty picture for the viewer's own camera.
  const size = { width: 2, height: 2 };
  const report = {
    resolution: { own: { a: size }, other: { a: size }, screen: { a: size }, stranger: { a: size } },
    framerate: { other: { a: 30 } },
    rtt: 12,
    quality: 87.126,
    bitrate: { upload: 1, download: 2, audio: { upload: 1, download: 1 }, video: { upload: 0, download: 1 } },
    transport: [
      { type: 'udp', localip: 'a', ip: 'b' },
      { type: 'tcp', localip: 'c', ip: 'd' },
    ],
  };
  // What remains of the connection: 87.126 is rounded to 87.13, the audio bitrate is left out, and
  // of two transports the first is taken.
  const connection = {
    rtt: 12,
    quality: 87.13,
    bitrate: { upload: 1, download: 2, video: { upload: 0, download: 1 } },
    transport: report.transport[0],
  };
  VideoServerActions.receiveConferenceStats(report, '1', endpoints);
  // The viewer's own state comes first, then the screens, then the rest. Participant 2's screen is
  // listed under the reporter, 1, and their camera gets no figures of the connection.
  expect(taken()).toEqual([
    { type: 'VIDEO_PROTOCOL', protocol: 'udp', channel: 'video' },
    { type: 'LOCAL_VIDEO_TRACK_2x2_FEED', channel: 'video' },
    {
      type: 'RECEIVE_SCREEN_SHARING_STATS',
      participantID: '1',
      stats: { channel: 'content', resolution: size, ...connection },
    },
    {
      type: 'RECEIVE_VIDEO_CONNECTION_STATS',
      current: true,
      active: true,
      stats: {
        1: { channel: 'video', sendingResolution: size, ...connection },
        2: { channel: 'video', resolution: size, framerate: 30 },
      },
    },
  ]);
});

test('passes captions on in the language that was asked for', () => {
  const caption = { timestamp: 1, message_id: 'm', text: 'Hello' };
  VideoServerActions.receiveTranscription('2', 'en-US', { ...caption, language: 'en' });
  VideoServerActions.receiveTranscription('2', 'en-US', { ...caption, language: 'fr' });
  expect(taken()).toMatchObject([{ type: 'RECEIVE_TRANSCRIPTION', participantId: '2', text: 'Hello' }]);
});

test('sends only those cameras together whose position is on', () => {
  const source = { id: 1, position: 0, broadcast: false };
  // The sources reach their store by way of the dispatcher, as `setCameraDevices` looks them up
  // there.
  Dispatcher.dispatch({
    type: 'RECEIVE_VIDEO_SOURCES',
    sources: [source, { ...source, position: 1, broadcast: true }],
  });
  // The listener has recorded the preparing action too.
  taken();
  // All are selected: position 0 has a source that is off, 1 one that is on, and 2 has none, so
  // just the middle one stays selected.
  const cameras = [0, 1, 2].map((position) => ({ label: '', position, selected: true }));
  MediaActions.setCameraDevices(cameras);
  expect(taken()).toMatchObject([
    { devices: [{ selected: false }, { selected: true }, { selected: false }] },
  ]);
});
