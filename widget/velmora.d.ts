/** The client of Velmora in your own page: load "/widget.js" of your Velmora address, then use `Velmora`. */
declare namespace Velmora {
  type Service = '' | 'Team' | 'Drive' | 'Contacts' | 'Meet';
  type LayoutOption = 'full' | 'list' | 'main' | 'none';
  type MeetingAction = 'auto' | 'popup' | 'intercept';
  type ScheduleAction = 'auto' | 'intercept';

  const Service: {
    readonly None: '';
    readonly Team: 'Team';
    readonly Drive: 'Drive';
    readonly Contacts: 'Contacts';
    readonly Meet: 'Meet';
  };
  const LayoutOption: { readonly [Name in LayoutOption]: Name };
  const MeetingAction: { readonly [Name in MeetingAction]: Name };
  const ScheduleAction: { readonly [Name in ScheduleAction]: Name };

  interface WidgetOptions {
    /** Where the client goes: a selector, an element, or `window` for a popup. */
    container: string | HTMLElement | Window;
    /** The host name of your Velmora, with a port where it has one. */
    domain: string;
    /** Signs your visitor in. Both parts are needed. */
    sso?: { hostId: string | number; token: string };
    /** For popups. */
    target?: {
      name?: string;
      /** As `window.open` takes them: "width=360,height=480". */
      features?: string;
      /** Takes over a popup of this name that an earlier page of yours has opened. */
      checkExisting?: boolean;
      /** The popup of a meeting closes itself afterwards. */
      autoClose?: boolean;
    };
  }

  interface ConferenceState {
    id: number;
    name: string;
    mode: 'CONVERSATION_MODE' | 'Q_AND_A_MODE' | 'PRESENTATION_MODE' | 'FOCUS_MODE';
    roomSize: number;
    isActive: boolean;
    isRecording: boolean;
    isStreaming: boolean;
    isLocked: boolean;
    isSecured: boolean;
    incomingVideo: boolean;
  }
  interface ParticipantState {
    id: number;
    name: string;
    /** The person in front of your page. */
    isCurrent: boolean;
    isOrganizer: boolean;
    isModerator: boolean;
    isObserver: boolean;
    isJoining: boolean;
    isOnCall: boolean;
    isViewingOnly: boolean;
    isLeft: boolean;
    isMuted: boolean;
    isCameraOn: boolean;
    isPhone: boolean;
    isInternet: boolean;
    isStreaming: boolean;
    isBlocked: boolean;
    handRaised: boolean;
  }
  interface Device {
    kind: 'videoinput' | 'audioinput' | 'audiooutput';
    deviceId: string;
    label: string;
  }
  interface Room {
    path: string;
    description?: string | null;
    accounts: { id: number; name: string; picture_url?: string | null }[];
  }

  /** What a widget tells, by the name to listen for. */
  interface Events {
    'widget.LOAD': undefined;
    'widget.UNLOAD': undefined;
    'widget.ERROR': unknown;
    'dashboard.READY': object;
    'dashboard.NAVIGATE': {
      service: Service | 'Loading' | null;
      pathname: string;
      search: string;
      hash: string;
    };
    'dashboard.NAVIGATE_TO_CALL': { accessCode: string; options?: Record<string, unknown> };
    'dashboard.NAVIGATE_TO_SCHEDULE': { id?: number; options: Record<string, unknown> };
    'dashboard.SESSION_EXPIRED': object;
    'dashboard.ROOM_LIST': { rooms: Record<string, Room>; channels: Record<string, Room> };
    'dashboard.UNREAD_MESSAGES': { rooms: Record<string, number> };
    'dashboard.BOT_MESSAGE': { id: string; message: string; room_id: number };
    'dashboard.BOT_MESSAGE_REJECTED': { id: string; reason: 'OLD MESSAGE' | 'INVALID SENDER' | 'INVALID ID' };
    'room.READY': object;
    'conference.CHANGE': ConferenceState;
    'conference.SPEAKER': { id: number; speakerId: number };
    'conference.CONFERENCE_CALL_EXIT': { reason: string };
    'participant.CHANGE': ParticipantState;
    'participant.AUDIO_LEVEL': { id: number; audioLevel: number };
    'device.DEVICE_LIST': { devices: Device[] };
    'device.VIDEO_INPUT': { deviceId: string | null };
    'device.AUDIO_INPUT': { deviceId: string | null };
    'device.AUDIO_OUTPUT': { deviceId: string | null };
    'livestream.READY': object;
    'livestream.INTERCEPT_CHAT': object;
  }

  interface Widget {
    readonly isReady: boolean;
    readonly instance: HTMLIFrameElement | Window | null;
    readonly wnd: Window | null;
    on<Name extends keyof Events>(name: Name, listener: (data: Events[Name]) => void): this;
    off<Name extends keyof Events>(name: Name, listener: (data: Events[Name]) => void): this;
    once<Name extends keyof Events>(name: Name, listener: (data: Events[Name]) => void): this;
    removeAllListeners(name: keyof Events): this;
    emit<Name extends keyof Events>(name: Name, data?: Events[Name]): boolean;
    /** Shows or hides a frame. */
    toggle(visible: boolean): void;
    /** Ends the client and takes it out of your page. */
    unload(): void;
    /** For actions without a method of their own. */
    _send(type: string, action: string, fields?: object): void;
  }

  interface LoadOptions {
    pathname?: string;
    /** Commands that begin with "/" come to you as "dashboard.BOT_MESSAGE". */
    bot?: boolean;
    layout?: LayoutOption;
    meetingAction?: MeetingAction;
    scheduleAction?: ScheduleAction;
    hiddenElements?: string;
    /** Where "Back" leads, in the whole window; a page of a site that may embed Velmora. */
    returnUrl?: string;
    events?: boolean;
    [key: string]: unknown;
  }
  interface Dashboard extends Widget {
    load(service: Service | 'Loading', options?: LoadOptions): void;
    go(delta: number): void;
    setHiddenElements(ids: readonly number[] | string): void;
  }
  const Dashboard: new (options: WidgetOptions, service?: Service, loadOptions?: LoadOptions) => Dashboard;

  interface MeetingOptions {
    name?: string | null;
    /** Goes in at once, without the page that asks for camera and microphone. */
    skipJoin?: boolean | null;
    mute?: { mic?: boolean; camera?: boolean } | null;
    observer?: boolean | null;
    moderatorToken?: string | null;
    /** The camera's height in pixels. */
    resolution?: number | null;
    view?: 'gallery' | 'bottom_speaker' | 'left_side_speaker' | null;
    tiles?: number | null;
    /** False: you don't hear how loud everybody is. */
    audioLevel?: boolean | null;
    stripLayout?: boolean | null;
    autoView?: boolean | null;
    /** Where people go afterwards; a page of a site that may embed Velmora. */
    afterCallUrl?: string | null;
  }
  interface Meeting extends Widget {
    setVideoInput(deviceId: string): void;
    setAudioInput(deviceId: string): void;
    setAudioOutput(deviceId: string): void;
    setCamera(on: boolean): void;
    setMute(muted: boolean): void;
    setIncomingVideo(on: boolean): void;
    /** From 0 to 1. */
    setVolume(level: number): void;
    muteParticipant(id: number): void;
    /** `volume` from 0 to 1, `pan` from -1, left, to 1, right. */
    adjustParticipantAudio(id: number, sound: { volume?: number; pan?: number }): void;
  }
  const Meeting: new (
    options: WidgetOptions,
    accessCode: string | number,
    meetingOptions?: MeetingOptions,
  ) => Meeting;

  type Livestream = Widget;
  const Livestream: new (
    options: WidgetOptions,
    liveStreamId: string | number,
    streamOptions?: Record<string, unknown>,
  ) => Livestream;
}
