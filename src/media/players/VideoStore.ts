/*
 * Tracks the connection that carries a meeting's media, and steers the sound of the other
 * participants by the same actions. Handlers either write flags and cameras into the state or pass
 * tracks, speaker and volume on to RemoteAudioPlayers, which keeps its own state outside the
 * store. A successful join starts the keep-alive, which resumes the remote players and the shared
 * one. Actions that end a call go past the handlers: they build the state anew and stop the sound.
 */
import { isEqual } from 'es-toolkit';
import { SessionKeys } from '@/core/constants';
import { type AnyAction, Dispatcher, Store, type StoreEvents } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import type { ConnectionOptions } from '../conferencing';
import { AudioOutputStore } from '../devices/AudioOutputStore';
import type { CameraDevice } from '../devices/CameraDevice';
import { registerDebugHandle } from '../devices/debugHandle';
import { Meeting } from '../MeetingLink';
import { sharedPlayer } from './AudioPlayer';
import { KeepAlivePlayer } from './KeepAlivePlayer';
import { RemoteAudioPlayers } from './RemoteAudioPlayers';

/** Options of the conferencing library; `bosh` is where its signalling is. */
export type VideoConfiguration = ConnectionOptions & { bosh?: string };

interface VideoState {
  readonly cameras: readonly CameraDevice[];
  readonly ready: boolean;
  /** Since this call began: an interruption changes nothing about it. */
  readonly joined: boolean;
  readonly failed: boolean;
  readonly protocol: string | undefined;
}

interface VideoEvents extends StoreEvents {
  VIDEO_JOIN_CONFERENCE_SUCCESS: [];
  /** Carries the cameras that are to be sent. */
  SET_MULTI_CAMERA: [selected: readonly CameraDevice[]];
  RESTART_VIDEO: [];
  VIDEO_LIMIT_REACHED: [];
}

/**
 * A function, not a constant, because each reset has to read the cameras that the session holds by
 * then.
 */
const initial = (): VideoState => ({
  cameras: savedCameras(),
  ready: false,
  joined: false,
  failed: false,
  protocol: undefined,
});

function savedCameras(): readonly CameraDevice[] {
  try {
    // Broken JSON, or JSON that isn't an array, counts as no cameras, so a bad saved value can't
    // keep the store from being made.
    const cameras: unknown = JSON.parse(Platform.getSessionValue(SessionKeys.MULTI_CAMERA, '[]'));
    return Array.isArray(cameras) ? cameras : [];
  } catch {
    return [];
  }
}

/** For when the page is loaded anew, or another room of the meeting opens. */
export function keepCameras(cameras: readonly CameraDevice[]): void {
  if (cameras.length > 0) Platform.setSessionValue(SessionKeys.MULTI_CAMERA, JSON.stringify(cameras));
  else Platform.clearSessionValue(SessionKeys.MULTI_CAMERA);
}

/** With these the call is over, and nothing of it may go on playing. */
const ENDS: ReadonlySet<string> = new Set([
  'RESET_CONFERENCE_CALL_STORES',
  'MEDIA_CLIENT_RESET',
  'ACCOUNT_SIGN_OUT',
]);

/** How the connection that carries the media stands. It also makes the others audible. */
class VideoConnectionStore extends Store<VideoState, VideoEvents> {
  readonly players: RemoteAudioPlayers;
  #config: VideoConfiguration | undefined;
  /**
   * This field is set up before the constructor assigns players, so the arrow must look them up
   * when it is called, not when it is made.
   */
  readonly #keepAlive = new KeepAlivePlayer(() => {
    this.players.resume();
    void sharedPlayer.resume();
  });

  constructor(dispatcher = Dispatcher, players = new RemoteAudioPlayers()) {
    super(initial(), dispatcher);
    this.players = players;
  }

  /** The participants carry the videos: who reads both hears of them when both are up to date. */
  #videosChanged = () => {
    const { dispatchToken } = Meeting.participants;
    if (dispatchToken) this.waitFor({ dispatchToken });
    // Emitted by hand, because the videos aren't part of this store's state, which stays as it is.
    this.emit('CHANGE');
  };
  #followSpeaker = () => {
    this.waitFor(AudioOutputStore);
    this.players.setOutput(AudioOutputStore.getPreferredDevice()?.deviceId);
  };

  protected override handlers = this.handle({
    RECEIVE_LOCAL_VIDEO_TRACK: this.#videosChanged,
    LOCAL_VIDEO_TRACK_STOPPED: this.#videosChanged,
    RECEIVE_REMOTE_VIDEO_TRACK: this.#videosChanged,
    REMOTE_VIDEO_TRACK_STOPPED: this.#videosChanged,
    VIDEO_MEDIA_TRACK_MUTED: this.#videosChanged,
    VIDEO_MEDIA_TRACK_UNMUTED: this.#videosChanged,
    BUFFER_VIDEO_FEEDS: this.#videosChanged,
    PIN_PARTICIPANT: this.#videosChanged,
    UNPIN_PARTICIPANT: this.#videosChanged,

    // An id that is undefined or not numeric becomes NaN. That equals no id in adjustAudio, so a
    // change for one person never reaches such a player, while the volume for everybody does.
    RECEIVE_REMOTE_AUDIO_TRACK: (_, { participantId, track }) =>
      this.players.play(
        participantId,
        Number(track['quenzo-id']),
        track.stream,
        AudioOutputStore.getPreferredDevice()?.deviceId,
      ),
    REMOTE_AUDIO_TRACK_STOPPED: (_, { participantId }) => this.players.stop(participantId),
    SAVE_MEDIA_DEVICES: this.#followSpeaker,
    MEDIA_DEVICES_GOT_DEVICES: this.#followSpeaker,
    REMOTE_AUDIO_ENABLED: () => this.players.syncPlayerState(true),
    // With an id, volume and pan are for one person; without one, volume is for everybody and pan
    // is ignored. Comparing with undefined lets an id of 0 and a volume of 0 count.
    VOLUME_CHANGE: (_, { quenzoId, volume, pan }) => {
      if (quenzoId !== undefined) this.players.adjustAudio(quenzoId, { volume, pan });
      else if (volume !== undefined) this.players.volume = volume;
    },

    RESTART_VIDEO: (_state, _action, emit) => emit('RESTART_VIDEO'),
    VIDEO_LIMIT_REACHED: (_state, _action, emit) => emit('VIDEO_LIMIT_REACHED'),
    SET_MULTI_CAMERA: (state, { devices }, emit) => {
      // The same list again ends here without an event. An action without devices goes on: it
      // leaves the state alone and announces the current selection once more.
      if (devices && isEqual(devices, this.state.cameras)) return;
      // The clone keeps later changes to the sender's objects out of the state. All cameras are
      // stored, but only selected ones are announced: with A selected and B not, the state holds
      // both and the event carries [A].
      if (devices) state.cameras = structuredClone([...devices]);
      emit(
        'SET_MULTI_CAMERA',
        (devices ?? this.state.cameras).filter(({ selected }) => selected),
      );
    },
    VIDEO_JOIN_CONFERENCE_SUCCESS: (state, _, emit) => {
      state.ready = true;
      state.joined = true;
      this.#keepAlive.start();
      emit('VIDEO_JOIN_CONFERENCE_SUCCESS');
    },
    VIDEO_DATA_CHANNEL_CLOSED: (state, _, emit) => {
      // The flag joined stays true, as the call goes on. The event below is the same as after a
      // join, so by itself it doesn't tell a listener whether video is ready.
      state.ready = false;
      emit('VIDEO_JOIN_CONFERENCE_SUCCESS');
    },
    VIDEO_CONNECTION_ERROR: (state) => {
      state.failed = true;
    },
    VIDEO_CONNECTION_ESTABLISHED: (state) => {
      state.failed = false;
    },
    VIDEO_PROTOCOL: (state, { protocol }) => {
      state.protocol = protocol;
    },
  });

  /**
   * Kept outside the state: setting it emits nothing, and the end of a call doesn't clear it.
   */
  setConfig(config: VideoConfiguration): void {
    this.#config = config;
  }
  getConfig = () => this.#config;
  /**
   * A deep copy, which callers may change without touching the state.
   */
  getCameraDevices = () => structuredClone([...this.state.cameras]);
  isAudioReady = () => this.players.isAudioReady;
  isVideoReady = () => this.state.ready;
  hasJoined = () => this.state.joined;
  isVideoConnectionFailed = () => this.state.failed;
  getConnectionProtocol = () => this.state.protocol;
  getUnifiedAudioVolume = () => this.players.volume;

  protected override receive(action: AnyAction): void {
    if (ENDS.has(action.type)) {
      this.state = initial();
      this.#keepAlive.stop();
      this.players.reset();
      // The other two endings replace the state without a CHANGE from here.
      if (action.type === 'ACCOUNT_SIGN_OUT') this.emit('CHANGE');
    } else super.receive(action);
  }
}

export const VideoStore = new VideoConnectionStore();

if (Platform.isDevelopmentMode())
  registerDebugHandle({
    sharedPlayer: { configurable: true, get: () => sharedPlayer },
    players: { configurable: true, get: () => VideoStore.players },
  });
