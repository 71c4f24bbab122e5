import { castDraft, type Draft } from 'immer';
import { MediaChannelType } from '@/core/constants';
import type { ActionType, AnyAction, StoreEvents } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { Platform } from '@/core/platform';
import '@/media';
import { InCallStore, ParticipantStore } from '@/meeting/state';
import { Site } from '@/session/site';
import {
  buildStatusMessage,
  type StatusEntry,
  type StatusMessage,
  type StatusSubject,
  type StatusValues,
} from './StatusMessage';
import { type StatusKey, statusEntries } from './statusEntries';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** The viewer has read it. */
    CLEAR_STATUS_MESSAGE: { key: string };
  }
}

interface Held {
  readonly message: StatusMessage;
  readonly about: StatusSubject | undefined;
}
interface State {
  /** Messages by place: some take each other's. */
  readonly held: Readonly<Record<string, Held>>;
}
interface Events extends StoreEvents {
  /** The message is gone without a word: the viewer closed it, or it never mattered. */
  CLEAR_STATUS_MESSAGE: [];
}

const entries = new Map<string, StatusEntry>(statusEntries.map((entry) => [entry.key, entry]));

/** Messages that say the same thing, one more precisely than the other. */
const places: { readonly [K in StatusKey]?: StatusKey } = {
  VIDEO_LIBRARY_INIT_ERROR: 'VIDEO_RECEIVE_CONFIG_ERROR',
  VIDEO_DATA_CHANNEL_CLOSED: 'VIDEO_CONFERENCE_ERROR',
};
const placeOf = (key: string): string => places[key as StatusKey] ?? key;

/** The actions that are a message by themselves. */
const causes: ReadonlySet<string> = new Set<ActionType & StatusKey>([
  'REQUEST_UNAUTHORIZED',
  'USING_BROWSER_WITH_ISSUES',
  'WEBRTC_GET_MIC_FAILED',
  'WEBRTC_MIC_NOT_READABLE',
  'MIC_NOT_WORKING',
  'VIDEO_WEBRTC_CAMERA_NOT_READABLE',
  'VIDEO_WEBRTC_CAMERA_NOT_FOUND',
  'VIDEO_GENERIC_GUM_ERROR',
  'VIDEO_RECEIVE_CONFIG_ERROR',
  'VIDEO_LIBRARY_INIT_ERROR',
  'VIDEO_CONNECTION_ERROR',
  'VIDEO_RESERVATION_ERROR',
  'VIDEO_CONFERENCE_ERROR',
  'QUENZO_WEBSOCKET_MEDIA_TIMEOUT',
  'SCREEN_SHARING_UNSUPPORTED',
  'SCREEN_SHARING_FAILED',
  'DESKTOP_SHELL_SCREEN_SHARING_ERROR',
  'VIDEO_RECORDING_STOPPED_UNEXPECTEDLY',
]);

const SCREEN_ERRORS: readonly StatusKey[] = [
  'SCREEN_SHARING_UNSUPPORTED',
  'SCREEN_SHARING_PERMISSION_DENIED',
  'SCREEN_SHARING_FAILED',
  'DESKTOP_SHELL_SCREEN_SHARING_ERROR',
];

/** What each of these shows to be in order again. */
const mends: { readonly [T in ActionType]?: readonly StatusKey[] } = {
  QUENZO_WEBSOCKET_CONNECTED: ['QUENZO_WEBSOCKET_MEDIA_TIMEOUT'],
  START_RECORDING_REQUESTED: ['VIDEO_RECORDING_STOPPED_UNEXPECTEDLY'],
  WEBRTC_PERMISSION_GRANTED: ['WEBRTC_GET_MIC_FAILED', 'WEBRTC_PERMISSION_DENIED'],
  VIDEO_CONNECTION_ESTABLISHED: ['VIDEO_CONNECTION_ERROR', 'VIDEO_RECEIVE_CONFIG_ERROR'],
  VIDEO_JOIN_CONFERENCE_SUCCESS: ['VIDEO_CONFERENCE_ERROR', 'VIDEO_RESERVATION_ERROR'],
  CLEAR_SCREEN_SHARING_ERRORS: SCREEN_ERRORS,
  I_AM_MUTED: ['I_AM_UNMUTED'],
};

/** States that are only written to the log, as loud as they are: viewers can't do anything about them. */
const logged: { readonly [T in ActionType]?: 'info' | 'warn' } = {
  QUENZO_WEBSOCKET_DISCONNECTED: 'warn',
  WEBRTC_TRANSIENT_RECONNECTING: 'warn',
  WEBRTC_TRANSIENT_UNRECONNECTABLE: 'warn',
  WEBRTC_TRANSIENT_RECONNECTED: 'info',
  WEBRTC_TRANSIENT_RECONNECTION_DISMISS: 'info',
};

/** After this time without a connection people want to do something themselves. */
const RETRY_MS = 10_000;

function hold(
  state: Draft<State>,
  key: StatusKey,
  values?: StatusValues,
  about: StatusSubject | undefined = entries.get(key)!.about,
): void {
  state.held[placeOf(key)] = castDraft({ message: buildStatusMessage(entries.get(key)!, values), about });
}

/** True when there was one. `about`: what is in order again; messages about something else stay. */
function drop(state: Draft<State>, keys: readonly string[], about?: StatusSubject): boolean {
  const gone = keys.filter((key) => {
    const held = state.held[key];
    return held && (!about || !held.about || held.about === about);
  });
  for (const key of gone) delete state.held[key];
  return gone.length > 0;
}

/** All that is wrong in the meeting just now. The most important of it is shown. */
class StatusMessages extends InCallStore<State, Events> {
  #retryTimer: ReturnType<typeof setTimeout> | undefined;

  protected override handlers = this.handle({
    WEBRTC_PERMISSION_DENIED: (state, { showConnectionTestLink = false, device }) =>
      hold(
        state,
        'WEBRTC_PERMISSION_DENIED',
        { showConnectionTestLink, isMobileApp: Platform.isPhoneShell() },
        device,
      ),
    SCREEN_SHARING_PERMISSION_DENIED: (state) =>
      hold(state, 'SCREEN_SHARING_PERMISSION_DENIED', {
        helpUrl: Platform.os() === 'mac' ? Site.getInfo('mac_screen_sharing_support_url') : undefined,
      }),
    I_AM_UNMUTED: (state, { hotkey }) => {
      if (hotkey) hold(state, 'I_AM_UNMUTED');
    },
    MIC_WORKING: (state, { removeOnly }, emit) => {
      const wasHeld = drop(
        state,
        ['MIC_NOT_WORKING', 'WEBRTC_GET_MIC_FAILED', 'WEBRTC_MIC_NOT_READABLE', 'WEBRTC_PERMISSION_DENIED'],
        'audio',
      );
      if (wasHeld && removeOnly) emit('CLEAR_STATUS_MESSAGE');
    },
    RECEIVE_LOCAL_VIDEO_TRACK: (state, { channel = 'video' }) =>
      void drop(
        state,
        [
          'VIDEO_WEBRTC_CAMERA_NOT_READABLE',
          'VIDEO_WEBRTC_CAMERA_NOT_FOUND',
          'WEBRTC_PERMISSION_DENIED',
          'VIDEO_GENERIC_GUM_ERROR',
          'VIDEO_LOCAL_MEDIA_TRACK_MUTED',
        ],
        channel,
      ),
    // the figures of each second say it again
    LOCAL_VIDEO_TRACK_2x2_FEED: (state, { channel = 'video' }) => {
      if (!state.held.VIDEO_LOCAL_MEDIA_TRACK_MUTED)
        hold(state, 'VIDEO_LOCAL_MEDIA_TRACK_MUTED', {}, channel);
    },
    LOCAL_VIDEO_TRACK_NON_2x2_FEED: (state, { channel = 'video' }) =>
      void drop(state, ['VIDEO_LOCAL_MEDIA_TRACK_MUTED'], channel),
    LOCAL_VIDEO_TRACK_STOPPED: (state, { channel = 'video' }) =>
      void drop(state, ['VIDEO_LOCAL_MEDIA_TRACK_MUTED'], channel),
    PARTICIPANT_REACHABILITY: (state) => this.#followReachability(state),
    BUFFER_VIDEO_FEEDS: (state) => this.#followReachability(state),
    VIDEO_DATA_CHANNEL_CLOSED: (state) => {
      // who can't take part at all isn't helped by waiting; who waits already keeps the way to try again
      if (state.held.VIDEO_CONFERENCE_ERROR) return;
      hold(state, 'VIDEO_DATA_CHANNEL_CLOSED');
      clearTimeout(this.#retryTimer);
      this.#retryTimer = setTimeout(this.#offerRetry, RETRY_MS);
    },
    CLEAR_STATUS_MESSAGE: (state, { key }, emit) => {
      if (drop(state, [placeOf(key)])) emit('CLEAR_STATUS_MESSAGE');
    },
  });

  /** The most important one; of equals the first. */
  getMessage = (): StatusMessage | undefined => {
    let top: StatusMessage | undefined;
    for (const { message } of Object.values(this.state.held))
      if (!top || message.priority > top.priority) top = message;
    return top;
  };

  protected override receive(action: AnyAction): void {
    super.receive(action);
    const type = action.type as ActionType;
    // the connection of a shared screen is its own: the call goes on
    const isOfScreen = (action as { channel?: unknown }).channel === MediaChannelType.CONTENT;
    const cause = isOfScreen ? 'SCREEN_SHARING_FAILED' : type;
    if (causes.has(type)) this.change((state) => hold(state, cause as StatusKey));
    const mended = mends[type];
    if (mended) this.change((state) => void drop(state, mended));
    const level = logged[type];
    if (level) Logger[level](type);
  }

  #followReachability(state: Draft<State>): void {
    this.waitFor(ParticipantStore);
    const names = ParticipantStore.getUnreachable().map(({ name }) => name);
    if (names.length > 0) hold(state, 'PARTICIPANT_REACHABILITY', { names });
    else drop(state, ['PARTICIPANT_REACHABILITY']);
  }

  #offerRetry = (): void =>
    this.change((state) => {
      if (state.held.VIDEO_CONFERENCE_ERROR?.message.key === 'VIDEO_DATA_CHANNEL_CLOSED')
        hold(state, 'VIDEO_DATA_CHANNEL_CLOSED', { manualRetry: true });
    });
}

export const StatusMessageStore = new StatusMessages({ held: {} });
