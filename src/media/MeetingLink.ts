import type { MediaChannelType, VideoType } from '@/core/constants';
import type { DispatchToken, StoreEvents } from '@/core/dispatcher';
import type { ConferencingEmitter } from './conferencing';

interface Channel {
  readonly channel?: MediaChannelType;
}

/** What the media read of one participant. */
interface MeetingParticipant {
  readonly isCurrent?: boolean;
  readonly video?: object;
  readonly e2ee_supported?: boolean;
  readonly e2ee_enabled?: boolean;
  /** Whether they send several cameras as one picture. */
  readonly multiCamera?: boolean;
}

/**
 * What the media need of the meeting around them. They lie below it and never import it: the meeting hands its own
 * stores and actions over. Without a meeting (device settings, the connection test) everything answers that there
 * is none.
 */
export interface MeetingSide {
  readonly conference: ConferencingEmitter<StoreEvents> & {
    isLoaded(): boolean;
    getParticipantId(): number | undefined;
    getUseOrviknet(): unknown;
    isModerator(): boolean;
    isMuted(): boolean;
    isSoftMuted(): boolean;
    canUnmute(): boolean;
    shouldJoinMuted(): boolean;
    /** Under this number the meeting's sound is reached from the telephone network. */
    getBridgeNumber(): string | undefined;
  };
  readonly participants: {
    readonly dispatchToken?: DispatchToken;
    get(id: number | string): MeetingParticipant | undefined;
    isCurrentOnCall(): boolean;
    isCurrentMuted(): boolean;
  };
  readonly cable: ConferencingEmitter<CableEvents>;
  /** The commands that follow from what the media do. */
  readonly actions: {
    /** How many milliseconds to wait before connecting. */
    fetchConnectVideoDelay(): Promise<number>;
    joinConference(audio: boolean, muted: boolean): void;
    mute(participantId: number): unknown;
    unmute(participantId: number): unknown;
    makeSpeaker(timestamp: number, participantId?: number): void;
    updateDevices(devices: readonly unknown[]): void;
    /** Keeps a still picture of the video, to show while it doesn't flow. */
    captureFrame(video: HTMLVideoElement, participantId: number, type: VideoType): void;
    videoUpdateProtocol(protocol: string, local: string, remote: string, info: Channel): void;
    phoneUpdateProtocol(
      protocol: string,
      local: string,
      remote: string,
      networkType: string,
      candidateType: string,
    ): void;
    phoneConnected(): void;
    phoneDisconnected(): void;
    videoWorking(info?: Channel): void;
    videoNotWorking(info?: Channel): void;
    microphoneWorking(): void;
    microphoneNotWorking(): void;
    currentParticipantJoinedAgain(): void;
    disableE2EE(reason?: { readonly reason: 'transcription' | 'unsupported' }): void;
  };
  /** What the service is told for those who look into trouble later. */
  readonly log: {
    clearChannel(): void;
    call(data?: { readonly channel: 'main' | 'content' } & object): void;
    hangUp(): void;
    saveMediaLatency(data: object): void;
    saveDeviceInUse(device: { readonly label: string; readonly kind: MediaDeviceKind }): void;
    turnOnVideo(): void;
    turnOffVideo(): void;
    turnOnScreenSharing(): void;
    turnOffScreenSharing(): void;
    screenSharingFailed(error?: unknown): void;
    toggleE2EE(on: boolean): void;
    setE2eeState(state: { readonly active?: boolean; readonly failed?: boolean }): void;
    turnOnCallCaptions(language: string): void;
    turnOffCallCaptions(): void;
    requestMediaBridge(): void;
    videoRTCError(timeout: boolean): void;
    videoSessionTerminated(rejoined: boolean): void;
    videoTrackNotStarting(participantId: number | string, type: VideoType): void;
  };
  /** Here participants tell each other whether a video arrives. */
  readonly feeds: ConferencingEmitter<FeedEvents> & {
    sendVideoWorkingMessage(participantId: number): void;
    sendVideoNotWorkingMessage(participantId: number): void;
    sendContentNotStartingMessage(participantId: number): void;
  };
  /** What the screens of the room do for the media. */
  readonly room: {
    showVideoFailed(): void;
    hideVideoFailed(): void;
    exitFullScreen(): void;
    /** What is drawn over a video is as large as its picture. */
    setVideoSize(
      size: { readonly width: number; readonly height: number },
      type?: VideoType,
      participantId?: number,
    ): void;
    /** The desktop shell's choice of screens and windows. */
    showDesktopPicker(
      options: object,
      onSourceChoose: (sourceId: string, type?: string, withAudio?: boolean) => void,
    ): void;
    /** One presentation at a time: ends a shared document and the shared whiteboard. */
    stopPresentations(): void;
    presentDocument(driveFileId: number): void;
    /** Somebody else shows something now, and what the viewer shared has ended. */
    shareReplaced(participantId: number): void;
    setMediaFileBanner(shown: boolean): void;
    isTranscribing(): boolean;
    getTranscriberLanguage(): string | undefined;
  };
}

export interface CableEvents {
  QUENZO_WEBSOCKET_STATE: [state: { readonly connected: boolean; readonly timeout?: true }];
}

type FeedMessage = [message: { readonly participant_id: number }];
export interface FeedEvents {
  video_working: FeedMessage;
  video_not_working: FeedMessage;
  content_not_starting: FeedMessage;
}

const nothing = () => undefined;
const no = () => false;
const silent = { on: nothing as never, off: nothing as never, listen: () => nothing, eventMap: {} as never };
/** Answers every call with nothing, but for those that are given. */
const deaf = <T extends object>(given: Partial<T> = {}): T =>
  new Proxy(given as T, { get: (held, name) => Reflect.get(held, name) ?? nothing });

const ABSENT: MeetingSide = {
  conference: {
    ...silent,
    isLoaded: no,
    getParticipantId: nothing,
    getUseOrviknet: nothing,
    isModerator: no,
    isMuted: no,
    isSoftMuted: no,
    canUnmute: () => true,
    shouldJoinMuted: no,
    getBridgeNumber: nothing,
  },
  participants: { get: nothing, isCurrentOnCall: no, isCurrentMuted: no },
  cable: silent,
  actions: deaf<MeetingSide['actions']>({ fetchConnectVideoDelay: async () => 0 }),
  log: deaf(),
  feeds: deaf(),
  room: deaf(),
};

/** Holds the meeting that the media serve. */
class Link {
  #side: MeetingSide = ABSENT;

  /** Called once, by the meeting; what is left out stays unanswered. */
  connect({ room, ...side }: Partial<Omit<MeetingSide, 'room'>> & { room?: Partial<MeetingSide['room']> }) {
    this.#side = { ...ABSENT, ...side, room: deaf(room) };
  }

  /** Called when the inside of the room has come: it adds what only that can do. */
  addToRoom(more: Partial<MeetingSide['room']>) {
    this.#side = { ...this.#side, room: deaf({ ...this.#side.room, ...more }) };
  }

  get conference() {
    return this.#side.conference;
  }
  get participants() {
    return this.#side.participants;
  }
  get cable() {
    return this.#side.cable;
  }
  get actions() {
    return this.#side.actions;
  }
  get log() {
    return this.#side.log;
  }
  get feeds() {
    return this.#side.feeds;
  }
  get room() {
    return this.#side.room;
  }
}

export const Meeting: MeetingSide & Pick<Link, 'connect' | 'addToRoom'> = new Link();
