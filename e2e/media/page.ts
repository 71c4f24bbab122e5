import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import * as media from '@/media';
import type { ConnectionOptions } from '@/media/conferencing';
import { installConferencingLibrary } from '@/media/conferencing/library';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';

/** What the page has opened, to tell afterwards what is still on. */
const opened: { tracks: MediaStreamTrack[]; peers: RTCPeerConnection[]; contexts: AudioContext[] } = {
  tracks: [],
  peers: [],
  contexts: [],
};
const { mediaDevices } = navigator;
for (const name of ['getUserMedia', 'getDisplayMedia'] as const) {
  const open = mediaDevices[name].bind(mediaDevices);
  mediaDevices[name] = async (constraints?: MediaStreamConstraints) => {
    const stream = await open(constraints);
    opened.tracks.push(...stream.getTracks());
    return stream;
  };
}
const { clone } = MediaStreamTrack.prototype;
MediaStreamTrack.prototype.clone = function () {
  const copy = clone.call(this);
  opened.tracks.push(copy);
  return copy;
};
const noteNew = <T extends new (...args: never[]) => object>(type: T, made: object[]): T =>
  new Proxy(type, {
    construct(target, args) {
      const one = Reflect.construct(target, args);
      made.push(one);
      return one;
    },
  });
globalThis.RTCPeerConnection = noteNew(RTCPeerConnection, opened.peers);
globalThis.AudioContext = noteNew(AudioContext, opened.contexts);

const nothing = () => undefined;

/** One person in a meeting without service: they know who is there, and see everybody. */
const person = {
  media,
  /** Who has been heard. */
  heard: new Set<number>(),

  async join(id: number, ids: number[], video: ConnectionOptions, options: object): Promise<void> {
    applyDefaultFeatureFlags();
    installConferencingLibrary();
    dispatch({
      type: 'RECEIVE_CONFERENCE_CALL',
      conferenceCall: { id: 1, participant: { participant_id: id } },
    });
    const participants = ids.map((one) => ({ id: one, meeting_id: 1, name: `Person ${one}` }));
    dispatch({ type: 'RECEIVE_PARTICIPANTS', participants });
    media.Meeting.connect({
      conference: ConferenceCall,
      participants: ParticipantStore,
      actions: new Proxy({} as media.MeetingSide['actions'], {
        get: (_, name) => (name === 'fetchConnectVideoDelay' ? async () => 0 : nothing),
      }),
    });
    media.MediaStreamStore.on('AUDIO_LEVEL_CHANGED', (speaker, level) => {
      if (level > 0) person.heard.add(speaker);
    });
    ParticipantStore.on('CHANGE', show);
    media.Video.setRoom('room');
    await media.Video.init(video, null, options);
  },

  /** The videos on the page, by kind and participant; a "?" stands behind those whose picture stands still. */
  async videos(): Promise<string[]> {
    const frames = () =>
      new Map([...shown].map(([key, video]) => [key, video.getVideoPlaybackQuality().totalVideoFrames]));
    const before = frames();
    await new Promise((resolve) => setTimeout(resolve, 500));
    return [...frames()].map(([key, count]) => (count > (before.get(key) ?? 0) ? key : `${key}?`)).sort();
  },

  /** What still runs. */
  running: () => ({
    devices: opened.tracks.filter(({ readyState }) => readyState === 'live').map(({ label }) => label),
    peers: opened.peers.filter(({ connectionState }) => connectionState !== 'closed').length,
    sound: opened.contexts.filter(({ state }) => state === 'running').length,
  }),
};

const shown = new Map<string, HTMLVideoElement>();
let selection = '';

/** A stage as small as can be: everybody's videos, and a shared screen in the middle. */
function show(): void {
  const others = ParticipantStore.getAll().filter(({ isCurrent }) => !isCurrent);
  const streams = new Map<string, MediaStream>();
  for (const { id, video = {} } of others)
    for (const [type, { track }] of Object.entries(video))
      if (track) streams.set(`${type} ${id}`, track.stream);
  for (const [key, video] of shown)
    if (!streams.has(key)) {
      video.remove();
      shown.delete(key);
    }
  for (const [key, stream] of streams) {
    const video = shown.get(key) ?? document.createElement('video');
    video.autoplay = true;
    video.muted = true;
    if (video.srcObject !== stream) video.srcObject = stream;
    shown.set(key, video);
    document.body.append(video);
  }
  const selected = others.map(({ id }) => id);
  const onStage = others.filter(({ video }) => video?.desktop).map(({ id }) => id);
  const next = JSON.stringify([selected, onStage]);
  if (next === selection) return;
  selection = next;
  media.VideoActions.selectParticipants(
    { selected, onStage },
    { onStageType: 'desktop', totalTiles: selected.length + 1 },
  );
}

Object.assign(window, { person });

declare global {
  interface Window {
    person: typeof person;
  }
}
