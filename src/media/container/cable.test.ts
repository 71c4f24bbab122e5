/*
 * Drives a CallController through losses and returns of the service connection and checks what it
 * asks of the engine. The cable is a plain emitter joined to Meeting, and the spied engine methods
 * write their names into a shared list instead of touching media. Each test emits states, lets
 * pending work run and then compares that list.
 */
import 'fake-indexeddb/auto';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dispatch, Emitter } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { MediaActions } from '../actions/MediaActions';
import { VideoServerActions } from '../actions/VideoServerActions';
import { VideoActions } from '../engine/VideoActions';
import { type CableEvents, Meeting, type MeetingSide } from '../MeetingLink';
import { CallController } from './CallController';

const cable = new Emitter<CableEvents>();
/** What the engine and the service were asked for. */
let asked: string[];
let end: () => void;

/**
 * Waits one timer turn after the event, so that work it may have set off shows up in `asked`.
 */
const tell = async (state: CableEvents['QUENZO_WEBSOCKET_STATE'][0]) => {
  cable.emit('QUENZO_WEBSOCKET_STATE', state);
  await new Promise((resolve) => setTimeout(resolve));
};
const lost = { connected: false };
const lostForLong = { connected: false, timeout: true } as const;
const back = { connected: true };

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  applyDefaultFeatureFlags();
  asked = [];
  // `startAudio` is noted with its options, as in `startAudio {"muted":true}`; the others leave
  // just their name.
  for (const name of ['init', 'stop', 'restart', 'startAudio'] as const)
    vi.spyOn(VideoActions, name).mockImplementation(async (options?: unknown) => {
      asked.push(name === 'startAudio' ? `${name} ${JSON.stringify(options)}` : name);
      return undefined as never;
    });
  const note = (name: string) => () => void asked.push(name);
  Meeting.connect({
    cable,
    conference: { ...Meeting.conference, getParticipantId: () => 7 },
    actions: {
      ...Meeting.actions,
      mute: note('mute'),
      updateDevices: () => undefined,
    } as MeetingSide['actions'],
  });
  // Must follow `Meeting.connect`, since `start` takes the cable from Meeting at that moment.
  end = new CallController().start();
});
afterEach(() => {
  end();
  dispatch({ type: 'PHONE_CALL_TERMINATED' });
});

/**
 * Asks twice and expects one `init`, because the controller starts the engine once. The
 * `splice(0)` also empties the list, so a test sees only what happens after joining.
 */
async function startCall() {
  MediaActions.startCall();
  MediaActions.startCall();
  await new Promise((resolve) => setTimeout(resolve, 10));
  dispatch({ type: 'PHONE_CALL_ACCEPTED' });
  expect(asked.splice(0)).toEqual(['init']);
}

test('an outage of the service leaves the call alone, however long it is', async () => {
  await startCall();
  for (const state of [lost, back, lost, lostForLong, lost, back]) await tell(state);
  expect(asked).toEqual([]);
});

test('who hasn’t joined yet isn’t brought in by it', async () => {
  for (const state of [lost, lostForLong, back]) await tell(state);
  expect(asked).toEqual([]);
});

test('whoever joins while the service is away reads so at once, not only when the attempts have failed', async () => {
  const closed = vi.spyOn(VideoServerActions, 'conferenceDataChannelClosed').mockReturnValue();
  // The loss has to come before the join: the controller looks at the connection only while it
  // starts the call.
  await tell(lost);
  await startCall();
  expect(closed).toHaveBeenCalledOnce();
});
