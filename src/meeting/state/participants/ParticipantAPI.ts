/*
 * Carries participant traffic between this client and the service in both directions. Pushed
 * messages come in on two channels and are handed on to `ParticipantServerActions` through two
 * tables, `pushes` and `meetingPushes`. Outgoing messages either wait for a connection without a
 * limit (`send`) or lapse after a while (`command`). The full list can arrive by push or as the
 * answer to `index`; both end in `receiveList`, and the shared counter `pushedLists` lets a push
 * win over a slower answer. Listeners are attached and detached by the same function references,
 * and joining starts the ping that leaving stops.
 */
import { COMMAND_EFFECT_MS, ConferenceMode, RELEASE_TAG, SessionKeys } from '@/core/constants';
import { sendError } from '@/core/errors';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { isRefusal, RequestHelper } from '@/core/requests';
import { UpdateClientsChannel } from '../cable-connection';
import { ConferenceCall } from '../conference';
import { ParticipantEventLog } from './ParticipantEventLog';
import type { ReceivedParticipant } from './ParticipantRecord';
import { ParticipantServerActions } from './ParticipantServerActions';
import { ParticipantsChannel, type ParticipantsMessages } from './ParticipantsChannel';
import { SpeakerEventsChannel } from './SpeakerEventsChannel';
import { ViewingParticipantsChannel } from './ViewingParticipantsChannel';

export interface RecordingLayout {
  readonly record_gallery_mode_enabled: boolean;
  readonly record_speaker_mode_tiles: boolean;
  readonly record_stage_view: boolean;
}

/**
 * Goes unchanged into both the event log and the `start_recording` command, so a field added here
 * reaches both.
 */
export interface RecordingOptions {
  readonly type?: 'audio' | 'both';
  readonly stream?: boolean;
  readonly transcribe?: boolean;
  readonly streamOnly?: boolean;
  readonly streamTargets?: readonly string[];
}

const PING_MS = 10_000;
/** How long a command may wait for a connection: after that the viewer has been told that it had no effect. */
const COMMAND_MS = COMMAND_EFFECT_MS - 1_000;
/** How long the message of who speaks may wait for a connection: later somebody else speaks. */
const SPEAKER_MS = 1_000;

/**
 * Partial on purpose: `changeMuteMode` sends nothing for a mode that has no entry here.
 * Q_AND_A_MODE, for example, leads to `soft_mute_all_participants`.
 */
const MUTE_COMMANDS: Readonly<Partial<Record<ConferenceMode, string>>> = {
  [ConferenceMode.CONVERSATION_MODE]: 'unmute_all_participants',
  [ConferenceMode.PRESENTATION_MODE]: 'mute_all_participants',
  [ConferenceMode.Q_AND_A_MODE]: 'soft_mute_all_participants',
};

/** For what is still meant when the connection is back: who the viewer is, where they are, a hand that is up. */
const send = (action: string, data?: object) => ParticipantsChannel.perform(action, data);
/** For what is meant now: somebody waits for it after a press, and tries again when nothing comes of it. */
const command = (action: string, data?: object) =>
  ParticipantsChannel.perform(action, data, { within: COMMAND_MS });
/** A command about one participant. */
const about =
  (action: string, say = command) =>
  (participant_id: number) =>
    say(action, { participant_id });

/**
 * The participants are handed over before `getAll` is reported done, so that the report doesn't
 * run ahead of the data. The client hint comes last because it has to wait for the user agent
 * data; it is sent again after each full list that is taken in.
 */
async function receiveList(participants: readonly ReceivedParticipant[]): Promise<void> {
  ParticipantServerActions.receiveParticipants(participants);
  ParticipantServerActions.requestDone('getAll');
  ParticipantEventLog.sendClientHint(await Platform.getUAData());
}

const hear = ParticipantServerActions;

/** What the participants channel pushes. A message without a name is the full list. */
const pushes: {
  /**
   * Ties each handler's parameters to the message of the same name, so a wrong pairing fails to
   * compile. Messages may be left out of the table.
   */
  readonly [K in keyof ParticipantsMessages]?: (...message: ParticipantsMessages[K]) => void;
} = {
  update_participants: ({ participants }) => hear.updateParticipants(participants),
  receive_streaming_attendees: ({ attendees }) => hear.receiveAttendees(attendees),
  receive_attendee_count: ({ count }) => hear.receiveAttendeeCount(count),
  unmute_permission: ({ participant_id, permission }) =>
    hear.receiveUnmutePermission(participant_id, permission),
  participant_kicked: ({ participant_id }) => hear.receiveParticipantKicked(participant_id),
  participant_blocked: ({ participant_id, blocked }) =>
    hear.receiveParticipantBlocked(participant_id, blocked),
  breakout_help_request: ({ breakout, person }) => hear.breakoutHelpRequest(breakout, person),
  room_full: () => hear.roomFull(),
};
/**
 * Counts the full lists pushed so far and is not reset between meetings: `index` only compares the
 * value before its request with the one after it.
 */
let pushedLists = 0;
/**
 * A named constant, because `getAllOff` must pass the very same function to take it off again. The
 * count goes up before any asynchronous work, so an `index` that is waiting notices the push at
 * once.
 */
const receivePushedList = (list: unknown) => {
  pushedLists += 1;
  void receiveList(list as readonly ReceivedParticipant[]);
};

/**
 * The fields of several messages in one type. A given message brings only some of them, so a
 * handler may read just those that belong to its own message; nothing checks this at run time.
 */
interface Content {
  readonly participant_id: number;
  readonly blocked: boolean;
  readonly conference_mode: ConferenceMode;
  readonly breakout_conference_call_id: number;
  readonly breakout: unknown;
  readonly person: unknown;
}
/**
 * `never` as the type of the content lets handlers with different content types share one table.
 * The compiler therefore doesn't check that a handler fits the message it is listed under.
 */
type MeetingPush = (attributes: unknown, content: never) => void;

/** What everybody in the meeting is told about its participants. */
const meetingPushes: Readonly<Record<string, MeetingPush>> = {
  // Here the content is the list itself, while the message of the same name in `pushes` wraps it
  // in `participants`.
  update_participants: (_, list: readonly ReceivedParticipant[]) => hear.updateParticipants(list),
  participant_blocked: (_, { participant_id, blocked }: Content) =>
    hear.receiveParticipantBlocked(participant_id, blocked),
  participant_left: (_, { participant_id }: Content) => hear.receiveParticipantLeft(participant_id),
  participant_kicked: (_, { participant_id }: Content) => hear.receiveParticipantKicked(participant_id),
  update_conference_mode: (_, { conference_mode }: Content) =>
    hear.updateParticipantOnConferenceModeChange(conference_mode),
  close_breakout: () => hear.closeBreakout(),
  breakout_closed: (_, content: Content) => hear.breakoutClosed(content.breakout_conference_call_id),
  breakout_help_request: (_, { breakout, person }: Content) => hear.breakoutHelpRequest(breakout, person),
  // This message may come without content; the handler then gets undefined as the id of the
  // breakout.
  breakout_cancel_help_request: (_, content?: Content) =>
    hear.breakoutCancelHelpRequest(content?.breakout_conference_call_id),
};

/**
 * One timer for the whole module, so that `leaveConference` can stop what `joinConference`
 * started.
 */
let ping: ReturnType<typeof setInterval> | undefined;

/** Hears of the participants and sends the commands about them. */
export const ParticipantAPI = {
  getAll({ onlySelf = false } = {}): void {
    // The listeners go on before the subscription, so that nothing pushed in reply to it is
    // missed. `Object.entries` loses the link between a name and its listener; the casts only
    // bridge that, since the type of `pushes` has already checked each pair.
    for (const [event, listener] of Object.entries(pushes))
      ParticipantsChannel.on(event as 'update_participants', listener as never);
    ParticipantsChannel.on('CHANNEL_DATA_RECEIVED', receivePushedList);
    ParticipantsChannel.subscribe({
      api_version: ParticipantsChannel.api_version,
      only_self: onlySelf,
      participant_token: ConferenceCall.getParticipantToken(),
      app_version: RELEASE_TAG,
      release_date: import.meta.env?.VITE_RELEASE_DATE,
    });
  },
  getAllOff(): void {
    for (const [event, listener] of Object.entries(pushes))
      ParticipantsChannel.off(event as 'update_participants', listener as never);
    ParticipantsChannel.off('CHANNEL_DATA_RECEIVED', receivePushedList);
    ParticipantsChannel.unsubscribe();
    // What couldn't be said in this meeting must not be said in the next.
    ParticipantsChannel.clear();
  },
  /** Asks for the full list anew; `onReceived` is called once when it is here. */
  refreshAll(onReceived?: () => void): void {
    // Listens before asking. The callback runs on the next full list that is pushed, whether or
    // not this request brought it about.
    if (onReceived) ParticipantsChannel.once('CHANNEL_DATA_RECEIVED', () => onReceived());
    send('send_participants');
  },

  subscribe(): void {
    // Only attaches listeners to the meeting's channel; it doesn't open a subscription as `getAll`
    // does.
    for (const [name, listener] of Object.entries(meetingPushes)) UpdateClientsChannel.on(name, listener);
  },
  unsubscribe(): void {
    for (const [name, listener] of Object.entries(meetingPushes)) UpdateClientsChannel.off(name, listener);
  },

  subscribeToViewingParticipantsChannel(isRecorder = false): void {
    ViewingParticipantsChannel.subscribe({
      participant_token: ConferenceCall.getParticipantToken(),
      role: isRecorder ? 'dvr' : undefined,
    });
  },
  unsubscribeFromViewingParticipantsChannel(): void {
    ViewingParticipantsChannel.unsubscribe();
  },

  // Fetches the list by a plain request instead of over the channel. Errors are caught here, so a
  // caller can't tell from the promise whether a list was received.
  async index({ conference_call_id }: { conference_call_id: number | string | undefined }): Promise<void> {
    // If the count is 3 here and a pushed list makes it 4 during the request, the answer is thrown
    // away; if it is still 3, the answer is used.
    const before = pushedLists;
    try {
      const list = await RequestHelper.getJSON<readonly ReceivedParticipant[]>('/participants', {
        conference_call_id,
      });
      // The channel was quicker: what it has told since then is newer than this answer.
      if (before === pushedLists) await receiveList(list);
    } catch (error) {
      // the meeting ended meanwhile, or the viewer was removed
      if (!isRefusal(error)) sendError('api/Participant#index', error);
    }
  },

  changeMuteMode(mode: ConferenceMode): void {
    const action = MUTE_COMMANDS[mode];
    if (action) command(action);
  },
  updateDevices: (devices: unknown) => send('update_media_devices', { devices }),
  updateName(name: string): void {
    // Marked as starting before the message goes out, so that no reply can overtake the mark.
    // `updateObserver` keeps the same order.
    hear.requestStarting('updateName');
    send('update_name', { name });
  },
  updateFullstorySessionUrl: (fullstorySessionUrl: string) =>
    send('update_fullstory_session_url', { fullstorySessionUrl }),
  updateObserver(observer: boolean): void {
    hear.requestStarting('updateObserver');
    send('update_observer', { observer });
  },
  createOrupdateNameAndContact({
    id,
    name,
    e164_ani,
    contactID,
  }: {
    id: number;
    name: string;
    e164_ani?: string | null;
    /** The contact whom the number belongs to; false for a new one. */
    contactID: number | false;
  }): void {
    command('create_or_update_name_and_contact', { id, name, phoneNumber: e164_ani, contactID });
    // Reported as soon as the command has been handed to the channel. It doesn't tell whether the
    // service has carried it out.
    hear.requestDone('CREATE_OR_SAVE_PARTICIPANT_AND_CONTACT_DONE');
  },
  createOrUpdateRegistrationAnswers: ({
    id,
    registration_answers,
  }: Pick<ReceivedParticipant, 'id' | 'registration_answers'>) =>
    send('create_or_update_registration_answers', { id, registration_answers }),

  mute: about('mute_participant'),
  requestUnmute: about('request_unmute_participant'),
  unmute: about('unmute_participant'),
  switchToVideo: about('switch_to_video', send),
  switchFromPhone: () => send('switch_from_phone'),
  // Digits are a `command`: pressed for a menu that is listening now, they'd be of no use after a
  // long wait.
  sendDigits: (participant_id: number, digits: string) => command('send_digits', { participant_id, digits }),
  raiseHand: () => send('raise_hand'),
  lowerHand: about('lower_hand', send),
  makeModerator: about('add_moderator'),
  makeParticipant: about('remove_moderator'),
  block: about('block_participant'),
  unblock: about('unblock_participant'),
  kick: about('kick_participant'),
  lockConference: () => command('lock'),
  unlockConference: () => command('unlock'),
  enterWaitingRoom: () => send('enter_waiting_room'),
  leaveWaitingRoom: () => send('leave_waiting_room'),
  waitingRoomAllow: about('waiting_room_allow'),
  waitingRoomDeny: about('waiting_room_deny'),
  waitingRoomAllowAll: (screened_only?: boolean, main?: boolean) =>
    command('waiting_room_allow_all', { screened_only, main }),
  sendToWaitingRoom: about('send_to_waiting_room'),
  // Waits for a connection without a limit, as does `cancelDialOut`, unlike most commands about
  // one participant.
  dialOut: (participant_id: number, country_code: string, phone_number: string) =>
    send('dialout_participant', { participant_id, country_code, phone_number }),
  cancelDialOut: about('cancel_dialout', send),

  // Local address, network and candidate type are packed into one string: with `wifi` and `host`,
  // `client` reads as the local address followed by `(wifi/host)`.
  phoneUpdateProtocol: (
    protocol: string,
    local: string,
    remote: string,
    networkType: string,
    candidateType: string,
  ) =>
    send('update_transport_protocol', {
      activity: 'audio',
      protocol,
      client: `${local} (${networkType}/${candidateType})`,
      server: remote,
    }),
  // Has the channel in the brackets where the audio variant has network and candidate type;
  // without a channel it shows `(-)`.
  videoUpdateProtocol: (
    protocol: string,
    local: string,
    server: string,
    { channel }: { channel?: string } = {},
  ) =>
    send('update_transport_protocol', {
      activity: 'video',
      protocol,
      client: `${local} (${channel ?? '-'})`,
      server,
    }),

  // The log entry has no time limit but the command has one. After a long outage the log can
  // therefore show a start that never reached the service as a command.
  startRecording(options: RecordingOptions): void {
    ParticipantEventLog.startRecording(options);
    command('start_recording', options);
  },
  stopRecording(): void {
    ParticipantEventLog.stopRecording();
    command('stop_recording');
  },
  /** What recordings and streams of this meeting show beside the one on the stage. */
  updateRecordingLayout: (layout: RecordingLayout) => command('update_recording_layout', layout),

  joinConference(unifiedMedia: boolean, audio: boolean, muted: boolean): void {
    // Without unified media there is neither a join message nor a ping.
    if (!unifiedMedia) return;
    const isRecordingPage = Features.enabled('FEATURE_FLAG_RECORDER_MODE');
    // The session value counts on a recorder page alone. Such a page joins with the value and
    // `isRecorder` false when it is set, and with `isRecorder` true when it isn't; on other pages
    // the value is ignored.
    const sipgw = (isRecordingPage && Platform.getSessionValue(SessionKeys.RECORDER_AS_SIPGW)) || '';
    const joinToken = Platform.getSessionValue(SessionKeys.JOIN_TOKEN) || undefined;
    send('join_call', {
      unifiedMedia,
      audio,
      muted,
      isRecorder: isRecordingPage && !sipgw,
      sipgw,
      joinToken,
    });
    // Joining twice without leaving would otherwise lose the handle of the first timer, which
    // could then no longer be stopped.
    clearInterval(ping);
    ping = setInterval(() => {
      // `send` waits for a connection without a limit, so unchecked pings would pile up: about
      // three in an outage of 30 seconds, all sent together afterwards.
      if (ParticipantsChannel.isConnected()) send('ping');
    }, PING_MS);
  },
  leaveConference(unifiedMedia: boolean, forced: boolean): void {
    ParticipantsChannel.perform('leave_call', { unifiedMedia, forced }, { closing: true });
    // Stops the ping whatever `unifiedMedia` says; where no timer was started this does nothing.
    clearInterval(ping);
  },
  endConference: () => command('end_call'),

  makeSpeaker: (timestamp: number, participant_id?: number) =>
    SpeakerEventsChannel.perform('set_speaker', { timestamp, participant_id }, { within: SPEAKER_MS }),

  // The phone and the ICE connection both report as audio, so state doesn't tell them apart. These
  // six methods only inform the client's own state and send nothing to the service themselves.
  phoneConnected: () => hear.audioConnected(),
  phoneDisconnected: () => hear.audioDisconnected(),
  iceConnectionConnected: () => hear.audioConnected(),
  iceConnectionDisconnected: () => hear.audioDisconnected(),
  videoWorking: () => hear.videoConnected(),
  videoNotWorking: () => hear.videoDisconnected(),
};
