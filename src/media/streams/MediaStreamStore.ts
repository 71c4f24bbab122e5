/*
 * Keeps the streams of a call, what is being shared, and how loud each participant is, and passes
 * requests of the screens on as events. Dispatched actions reach the handlers, which change the
 * state and emit an event without the new value in most cases, so listeners read it through the
 * getters. Loudness and the phone's sound output live outside the state, in a map and in an
 * AudioRoute. A reset or sign-out therefore has to clear these separately, and it does so before
 * any handler is reached.
 */
import { castDraft } from 'immer';
import { MediaChannelType, VideoType } from '@/core/constants';
import { type AnyAction, Dispatcher, Store, type StoreEvents } from '@/core/dispatcher';
import type { JoinOptions, MediaSharingOptions, PresentableFile } from '../actions/mediaPayloads';
import { Meeting } from '../MeetingLink';
import { AudioRoute } from './AudioRoute';

interface MediaStreamState {
  /** What is sent of the viewer's camera; nothing while that is off. */
  readonly local: MediaStream | null;
  /**
   * The wish, not the fact: a stopped track clears the local stream but leaves this as it was.
   */
  readonly cameraWanted: boolean;
  readonly remote: MediaStream | null;
  readonly content: MediaStream | null;
  readonly remoteContent: MediaStream | null;
  readonly mediaShare: MediaStream | null;
  readonly screenSharing: boolean;
  readonly sharing2ndCamera: boolean;
  readonly presentedFile: PresentableFile | null;
  readonly incomingVideoAllowed: boolean;
}

/**
 * Assigned again as it is on a reset or sign-out, so a new field needs a value here that also
 * suits the time between calls.
 */
const INITIAL: MediaStreamState = {
  local: null,
  cameraWanted: false,
  remote: null,
  content: null,
  remoteContent: null,
  mediaShare: null,
  screenSharing: false,
  sharing2ndCamera: false,
  presentedFile: null,
  incomingVideoAllowed: true,
};

interface MediaStreamEvents extends StoreEvents {
  /** Requests of the screens, for the container of the media to carry out. */
  START_CALL: [options: JoinOptions];
  DISABLE_CAMERA: [];
  ENABLE_CAMERA: [];
  ENABLE_AUDIO: [];
  START_SCREEN_SHARING: [options?: MediaSharingOptions];
  STOP_SCREEN_SHARING: [];

  /**
   * From here on events report changes that have been made, where those above ask for something to
   * be done.
   */
  LOCAL_MEDIA_STREAM_CHANGE: [];
  REMOTE_MEDIA_CHANGE: [];
  CONTENT_MEDIA_CHANGE: [];
  REMOTE_CONTENT_MEDIA_CHANGE: [];
  SET_MEDIA_SHARE_STREAM: [];
  SCREEN_SHARING_STATUS_CHANGE: [];
  PRESENT_MEDIA_FILE: [];
  ALLOW_INCOMING_VIDEO: [];
  AUDIO_LEVEL_CHANGED: [participantId: number, level: number];
  TOGGLE_SPEAKER_CHANGE: [];
}

/** What the viewer sends and shows, and how loud everybody is. */
class MediaStreams extends Store<MediaStreamState, MediaStreamEvents> {
  /** Beside the state: several times a second for everybody who speaks, and read by few. */
  readonly #levels = new Map<number, number>();
  readonly #route: AudioRoute;

  /**
   * The route can be passed in, so the store also works without a phone's plugin. Sound starts
   * away from the loudspeaker, on a headset or the earpiece, and only then does the route follow
   * the system. Without a plugin both calls return at once.
   */
  constructor(dispatcher = Dispatcher, createRoute = (changed: () => void) => new AudioRoute(changed)) {
    super(INITIAL, dispatcher);
    this.#route = createRoute(() => this.emit('TOGGLE_SPEAKER_CHANGE'));
    void this.#route.switch(false);
    this.#route.watch();
  }

  /**
   * This initializer runs before the constructor has set the route, so handlers may use the route
   * only inside their bodies, when an action arrives.
   */
  protected override handlers = this.handle({
    START_CALL: (state, { options }, emit) => {
      state.cameraWanted = options.joinWithCamera;
      emit('START_CALL', options);
    },
    CAMERA_WANTED: (state, { isWanted }) => {
      state.cameraWanted = isWanted;
    },
    // This and the next requests leave the state alone; turning the camera on or off here doesn't
    // touch cameraWanted, which has its own action.
    DISABLE_CAMERA: (_state, _action, emit) => emit('DISABLE_CAMERA'),
    ENABLE_CAMERA: (_state, _action, emit) => emit('ENABLE_CAMERA'),
    ENABLE_AUDIO: (_state, _action, emit) => emit('ENABLE_AUDIO'),
    START_SCREEN_SHARING: (_, { options }, emit) => emit('START_SCREEN_SHARING', options),
    STOP_SCREEN_SHARING: (_state, _action, emit) => emit('STOP_SCREEN_SHARING'),

    RECEIVE_LOCAL_VIDEO_TRACK: (state, { track, channel }, emit) => {
      // Tracks of the content channel are not the viewer's camera; without this check a shared
      // screen on its own channel would replace or clear the local stream.
      if (channel === MediaChannelType.CONTENT) return;
      // where there is one way only, a shared screen takes the camera's place
      state.local = track.videoType === VideoType.DESKTOP ? null : track.stream;
      emit('LOCAL_MEDIA_STREAM_CHANGE');
    },
    LOCAL_VIDEO_TRACK_STOPPED: (state, { channel }, emit) => {
      if (channel === MediaChannelType.CONTENT) return;
      state.local = null;
      emit('LOCAL_MEDIA_STREAM_CHANGE');
    },
    SET_REMOTE_MEDIA_STREAM: (state, { mediaStream }, emit) => {
      state.remote = mediaStream;
      emit('REMOTE_MEDIA_CHANGE');
    },
    SET_CONTENT_MEDIA_STREAM: (state, { mediaStream }, emit) => {
      state.content = mediaStream;
      emit('CONTENT_MEDIA_CHANGE');
    },
    SET_REMOTE_CONTENT_MEDIA_STREAM: (state, { mediaStream }, emit) => {
      state.remoteContent = mediaStream;
      emit('REMOTE_CONTENT_MEDIA_CHANGE');
    },
    SET_MEDIA_SHARE_STREAM: (state, { mediaStream }, emit) => {
      state.mediaShare = mediaStream;
      emit('SET_MEDIA_SHARE_STREAM');
    },

    SCREEN_SHARING_STARTED: (state, _, emit) => {
      // A repeated start emits nothing, since the flag is already set.
      if (!state.screenSharing) emit('SCREEN_SHARING_STATUS_CHANGE');
      state.screenSharing = true;
    },
    SECOND_CAMERA_SHARING_STARTED: (state, _, emit) => {
      if (!state.sharing2ndCamera) emit('SCREEN_SHARING_STATUS_CHANGE');
      state.sharing2ndCamera = true;
    },
    SCREEN_SHARING_STOPPED: (state, _, emit) => {
      // Has to come before the reset below, which clears the file this check depends on.
      if (state.presentedFile) Meeting.room.setMediaFileBanner(false);
      Object.assign(state, {
        screenSharing: false,
        sharing2ndCamera: false,
        mediaShare: null,
        presentedFile: null,
      });
      // Both events go out even if only one kind of sharing was on, because all four fields are
      // reset together.
      emit('PRESENT_MEDIA_FILE');
      emit('SCREEN_SHARING_STATUS_CHANGE');
    },
    PRESENT_MEDIA_FILE: (state, { driveFile }, emit) => {
      // castDraft changes only the type, from read-only to writable; the file itself is not
      // copied. A null file ends the presentation and takes the banner away.
      state.presentedFile = castDraft(driveFile);
      Meeting.room.setMediaFileBanner(driveFile !== null);
      emit('PRESENT_MEDIA_FILE');
    },

    ALLOW_INCOMING_VIDEO: (state, { allowed }, emit) => {
      // A missing value counts as not allowed, and an unchanged one wakes no listener.
      if (state.incomingVideoAllowed === Boolean(allowed)) return;
      state.incomingVideoAllowed = Boolean(allowed);
      emit('ALLOW_INCOMING_VIDEO');
    },
    AUDIO_LEVEL_CHANGED: (_, { participantId, audioLevel }, emit) => {
      // A missing level counts as 0. If participant 7 is at 0.4, another 0.4 stops here; a
      // following 0 removes the entry and is emitted, so the map holds only those who are heard.
      if ((audioLevel || 0) === this.getAudioLevel(participantId)) return;
      if (audioLevel) this.#levels.set(participantId, audioLevel);
      else this.#levels.delete(participantId);
      emit('AUDIO_LEVEL_CHANGED', participantId, audioLevel);
    },
    // Without force it flips between loudspeaker and quiet output. Nothing is emitted here: the
    // route calls back later, and only if the mode did change.
    TOGGLE_SPEAKER: (_, { force }) => void this.#route.switch(force),
  });

  getLocalMediaStream = () => this.state.local;
  /**
   * Whether the viewer has their camera on: also while it opens, while a broken call is put together anew, and when the
   * call has ended with it. So they are seen again wherever they come back.
   */
  isCameraWanted = () => this.state.cameraWanted;
  getRemoteVideoMediaStream = () => this.state.remote;
  getContentMediaStream = () => this.state.content;
  getRemoteContentMediaStream = () => this.state.remoteContent;
  getMediaShareStream = () => this.state.mediaShare;
  isScreenSharing = () => this.state.screenSharing;
  isSharing2ndCamera = () => this.state.sharing2ndCamera;
  getMediaFileBeingPresented = () => this.state.presentedFile;
  isIncomingVideoAllowed = () => this.state.incomingVideoAllowed;
  /** 0 to 1; 0 while somebody is silent. */
  getAudioLevel = (participantId: number) => this.#levels.get(participantId) ?? 0;
  /** Phones alone have a loudspeaker and an earpiece. */
  hasAudioToggle = () => this.#route.exists;
  /**
   * Still false while a switch to the loudspeaker waits its turn, and false wherever there is no
   * plugin.
   */
  isSpeaker = () => this.#route.isSpeaker;

  /** The end of a call is silent: whoever showed it is gone. */
  protected override receive(action: AnyAction): void {
    // These two actions skip the handlers altogether, so a handler added for either would never
    // run. No event is emitted here either, though leaving the loudspeaker can still bring a
    // TOGGLE_SPEAKER_CHANGE afterwards.
    if (action.type === 'MEDIA_CLIENT_RESET' || action.type === 'ACCOUNT_SIGN_OUT') {
      this.state = INITIAL;
      this.#levels.clear();
      void this.#route.switch(false);
    } else super.receive(action);
  }
}

/**
 * Created on import, so loading this module already sets the sound output and begins to watch it
 * on a phone.
 */
export const MediaStreamStore = new MediaStreams();
