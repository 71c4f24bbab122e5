// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { Platform } from '@/core/platform';
import { VideoActions } from '@/media';
import { hearCommands, openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { enable } from './Room';

const host = 'https://surgery.example';
const frame = document.createElement('iframe');
document.body.append(frame);
const opener = frame.contentWindow!;
let heard: { type: string; event: string; [field: string]: unknown }[] = [];

/** The page that opened this window, as far as this window can tell. */
Object.assign(window, { opener, frameAncestors: `${host} https://*.clinic.example` });
Object.defineProperty(document, 'referrer', { value: `${host}/appointment`, configurable: true });
// Stands in for the opener's own method and records at once. The expectation inside runs for each
// recorded message, whichever test sends it.
opener.postMessage = ((data: (typeof heard)[number], origin: string) => {
  // Older pages hear of the end in this way, wherever they are.
  if (data.type === 'ombrixLeaveCallEvent') return;
  // The target origin counts as much as the content: a wildcard would hand the message to whatever
  // page the opener shows by then.
  expect(origin).toBe(host);
  heard.push(data);
}) as never;
/**
 * Dispatches the event directly, because `postMessage` would be asynchronous and wouldn't let a
 * test choose `source` and `origin`. The defaults are those of the real host; a test overrides one
 * of them to be turned away.
 */
const order = (data: object, origin = host, source: Window | null = opener) =>
  window.dispatchEvent(new MessageEvent('message', { source, origin, data }));
const told = (type: string, event: string) => heard.filter((one) => one.type === type && one.event === event);

beforeEach(() => {
  // The open room is kept in a variable of its module and outlives a test. `enable(null)` returns
  // that room, or opens one if there is none, and `disconnect` clears it either way.
  enable(null).disconnect();
  heard = [];
});

// The wildcard source needs a label before ".clinic.example", so neither the bare domain nor
// "evilclinic.example" fits. The exact source compares whole origins, which rules out http and a
// longer host name. "null" doesn't parse as a URL, and the page's own origin passes without being
// listed.
it.each([
  [host, true],
  ['https://a.clinic.example', true],
  ['https://clinic.example', false],
  ['http://surgery.example', false],
  ['https://surgery.example.evil.example', false],
  ['https://evilclinic.example', false],
  ['null', false],
  [window.location.origin, true],
])('%s may embed the client: %s', (origin, expected) => expect(Platform.host.allows(origin)).toBe(expected));

it('tells who is there once, then what changes, and at last who has left', async () => {
  openMeeting({ is_active: true, subject: 'Appointment' });
  receive(person(1), person(2));
  enable(null, true);
  // `SdkBridge.listen` posts READY before the room reports its devices and starts the conference,
  // so a host hears it ahead of all content.
  expect(heard.findIndex(({ event }) => event === 'READY')).toBe(0);
  await vi.waitFor(() => expect(told('conference', 'CHANGE').at(-1)?.roomSize).toBe(2));
  expect(told('conference', 'CHANGE').at(-1)).toMatchObject({ id: 7, name: 'Appointment', isActive: true });
  expect(told('participant', 'CHANGE').map(({ id, isCurrent }) => [id, isCurrent])).toEqual([
    [1, true],
    [2, false],
  ]);

  heard = [];
  // The same person again gives an equal `ParticipantState`, and `updateState` then stays silent.
  update(person(2));
  expect(told('participant', 'CHANGE')).toEqual([]);
  // Leaving is told as a change of state with `isLeft`, in exactly one message; the room size
  // follows.
  update(person(2, { on_call_status: 'left_call' as never, viewing_call: false }));
  expect(told('participant', 'CHANGE')).toMatchObject([{ id: 2, isLeft: true }]);
  await vi.waitFor(() => expect(told('conference', 'CHANGE').at(-1)?.roomSize).toBe(1));

  heard = [];
  dispatch({ type: 'CONFERENCE_CALL_EXIT' });
  // The exit has disconnected the room, so person 3 must not reach the host: the exit stays the
  // last message.
  receive(person(1), person(3));
  expect(heard.at(-1)).toEqual({ type: 'conference', event: 'CONFERENCE_CALL_EXIT', reason: '' });
});

it('tells that somebody has ended the meeting for all', () => {
  openMeeting({ is_active: true });
  receive(person(1));
  enable(null, true);
  // No exit is dispatched here: a call that arrives as past has to lead to the same message.
  dispatch({ type: 'RECEIVE_CONFERENCE_CALL', conferenceCall: { id: 7, is_active: false, is_past: true } });
  expect(heard.at(-1)).toEqual({ type: 'conference', event: 'CONFERENCE_CALL_EXIT', reason: '' });
});

it('follows its host alone, and never past the moderators', () => {
  openMeeting({ is_active: true });
  receive(person(1), person(2));
  enable(null, true);
  const commands = hearCommands();
  const refused = vi.spyOn(Logger, 'error').mockImplementation(() => {});
  const volume = vi.spyOn(VideoActions, 'changeVolume').mockReturnValue(undefined as never);
  const sound = vi.spyOn(VideoActions, 'adjustAudio').mockReturnValue(undefined as never);

  // The window is right but the origin isn't allowed, so the bridge drops it.
  order({ type: 'conference', action: 'setVolume', volume: 0 }, 'https://elsewhere.example');
  // The origin is right, but the sender is this window and not its opener.
  order({ type: 'conference', action: 'setVolume', volume: 0 }, host, window);
  // Null is not a number; converted to one it would be 0, and so silence.
  order({ type: 'conference', action: 'setVolume', volume: null });
  expect(volume).not.toHaveBeenCalled();
  order({ type: 'conference', action: 'setVolume', volume: 0.5 });
  expect(volume).toHaveBeenCalledWith(0.5);
  // The unusable volume becomes undefined and leaves the loudness alone, while the pan in the same
  // order still counts.
  order({ type: 'participant', action: 'adjustAudio', id: 2, volume: null, pan: -1 });
  expect(sound).toHaveBeenCalledWith(2, { volume: undefined, pan: -1 });

  order({ type: 'participant', action: 'mute', id: 2 });
  order({ type: 'conference', action: 'unmute' });
  // Nobody has the id 99, so the order ends at `getParticipant` without a log entry: two tags are
  // expected below, not three.
  order({ type: 'participant', action: 'mute', id: 99 });
  // Refusals are rejected promises, logged only after the current code has run, hence the wait.
  return vi.waitFor(() => {
    expect(refused.mock.calls.map(([tag]) => tag)).toEqual(['sdk/Participant', 'sdk/Conference']);
    expect(commands).toEqual([]);
  });
});

it('offers its popup when the page that opened it goes, and tells the next one everything', async () => {
  // A popup without a name offers nothing, since a new host couldn't tell which one it is.
  window.name = 'reception';
  openMeeting({ is_active: true });
  receive(person(1), person(2));
  enable(null, true);
  await vi.waitFor(() => expect(told('conference', 'CHANGE').at(-1)?.roomSize).toBe(2));
  heard = [];
  // Without a running offer a `_pong` adopts nothing, and a `_ping` for another name isn't meant
  // for this window. Neither reaches the room.
  order({ type: 'widget', action: '_pong' });
  order({ type: 'widget', action: '_ping', name: 'kitchen' });
  expect(heard).toEqual([]);
  // The page that opened it has gone by now.
  order({ type: 'widget', action: '_ping', name: 'reception' }, host, null);
  // The first offer goes out at once and the next after 300 ms; more than one shows that it
  // repeats until somebody answers.
  await vi.waitFor(() => expect(told('widget', '_ping').length).toBeGreaterThan(1));
  expect(heard[0]).toEqual({ type: 'widget', event: '_ping', name: 'reception' });
  heard = [];
  // Now the offer is running, so `_pong` ends it and is passed on to the room, which starts the
  // conference again: both participants are told anew although neither has changed.
  order({ type: 'widget', action: '_pong' });
  expect(told('participant', 'CHANGE').map(({ id }) => id)).toEqual([1, 2]);
});
