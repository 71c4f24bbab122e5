/*
 * Translates the library's conference events into engine calls, server actions and meeting
 * actions. `conferenceListeners` builds one map of handlers for a stay in a conference; they share
 * the parts of `owner` as closures. Two tables inside it, one for participant properties and one
 * for endpoint messages, are looked up by the key or type that an event carries. The content
 * channel gets the common handlers, while the main channel also gets those for people, speakers
 * and remote statistics.
 */
import { Logger } from '@/core/errors';
import type { Transcription } from '../../actions/enginePayloads';
import { VideoServerActions } from '../../actions/VideoServerActions';
import {
  type ConferenceEventMap,
  ConferenceEvents,
  type ConferencingParticipant,
  type EndpointMessage,
  EndpointMessageTypes,
  type ParticipantProperty,
} from '../../conferencing';
import { Meeting } from '../../MeetingLink';
import type { Listeners } from '../EventManager';
import { ConferencePropertyKey } from './ConferencePropertyKey';
import { ConnectionMonitor } from './ConnectionMonitor';
import { isSipGateway, isTranscriber } from './EndpointMap';
import { tellCrowded } from './tellCrowded';
import type { VideoConference } from './VideoConference';

/**
 * Ties the arguments of a handler to its event, so that a wrong signature fails to compile. The
 * cast at the end of `conferenceListeners` gives this up for the general type.
 */
type ConferenceListeners = {
  readonly [E in keyof ConferenceEventMap]?: (...args: ConferenceEventMap[E]) => void;
};

/** How long after the start what the microphone hears doesn't count yet. */
const WARM_UP_MS = 5_000;
const Key = ConferencePropertyKey;

/**
 * Makes a handler that does nothing but log the event with whatever arguments came with it.
 */
const note =
  (name: string) =>
  (...details: unknown[]): void =>
    Logger.info(name, ...details);

/**
 * The payload of a transcription message as the handler below reads it. `transcript` is a list of
 * readings, of which the first is used.
 */
interface TranscriptionResult {
  readonly timestamp: string;
  readonly message_id: string;
  readonly participant: { readonly name: string };
  readonly language: string;
  readonly transcript: readonly { readonly text: string; readonly confidence?: number }[];
  readonly is_interim?: boolean;
  readonly stability?: number;
}

/** What the engine does about everything that the library tells of a conference. */
export function conferenceListeners(owner: VideoConference): Listeners {
  // Taken once, when the listeners are made. What handlers read through `owner` instead, such as
  // `owner.connectAudio`, is as it stands when the event comes.
  const { api, endpoints, bridge, captions, encryption, isContentChannel, channelInfo } = owner;
  const { conference } = owner;
  // The handlers use `conference` without further checks, so without one there is nothing to
  // listen to.
  if (!conference) return {};

  // Who comes and goes

  const userJoined = (endpointId: string, participant: ConferencingParticipant) => {
    Logger.info('USER_JOINED', endpointId, participant.displayName);
    // A transcriber is no person: it returns before `endpoints.add`. Encryption is switched off
    // for it, and captions are turned on here just when this viewer has asked for them.
    if (isTranscriber(participant)) {
      if (conference.e2eeEnabled) Meeting.actions.disableE2EE({ reason: 'transcription' });
      VideoServerActions.setTranscriberId(endpointId);
      if (captions.transcriptionRequested) captions.transcriptionStatusChanged(true);
      return;
    }
    if (isSipGateway(participant)) {
      if (conference.e2eeEnabled) Meeting.actions.disableE2EE({ reason: 'unsupported' });
      return;
    }
    // Added before the lookup of the id, which goes through the same `endpoints`.
    endpoints.add(endpointId);
    // what held for their last stay, or the viewer's: they may have another device now, and the meeting no encryption
    const id = endpoints.getQuenzoParticipantId(endpointId);
    // Without an earlier entry nothing is sent. Somebody stored with `multiCamera: true` who
    // returns without that property is reported with false, since no property event would come to
    // correct the old value.
    const before = Meeting.participants.get(id);
    if (before?.e2ee_supported && !participant.getProperty(Key.E2EE_SUPPORTED))
      VideoServerActions.e2eeSupported(id, false, channelInfo);
    if (before?.e2ee_enabled && !conference.e2eeEnabled)
      VideoServerActions.e2eeEnabled(id, false, channelInfo);
    if (before?.multiCamera && !participant.getProperty(Key.MULTI_CAMERA))
      VideoServerActions.receiveMultiCamera(id, false);
  };

  const userLeft = (endpointId: string, participant: ConferencingParticipant) => {
    Logger.info('USER_LEFT', endpointId, participant.displayName);
    // There is no early return here, unlike in `userJoined`: the removal below also runs for a
    // transcriber, which was not added.
    if (isTranscriber(participant)) {
      captions.lose();
      VideoServerActions.setTranscriberId(null);
    }
    endpoints.remove(endpointId);
    owner.statistics.forget(endpointId);
  };

  // What participants say about themselves

  const properties: Record<string, (one: ConferencingParticipant, value: ParticipantProperty) => void> = {
    // The property can arrive after the gateway has joined as an ordinary participant. So its
    // endpoint is taken out again, and its first audio track is handed to `remote` under an empty
    // id.
    [Key.SIP_GATEWAY]: (participant, value) => {
      if (value !== true || isTranscriber(participant)) return;
      endpoints.remove(participant.endpointId);
      const [sound] = participant.getTracks('audio');
      if (sound) owner.remote.addAudio(sound, '', true, false);
    },
    // The comparison is strict: a text 'true' would count as no.
    [Key.MULTI_CAMERA]: ({ endpointId }, value) =>
      VideoServerActions.receiveMultiCamera(endpoints.getQuenzoParticipantId(endpointId), value === true),
    [Key.E2EE_SUPPORTED]: ({ endpointId }, value) =>
      VideoServerActions.e2eeSupported(
        endpoints.getQuenzoParticipantId(endpointId),
        value === true,
        channelInfo,
      ),
    [Key.E2EE_ENABLED]: ({ endpointId }, value) => {
      // This value is compared as text, unlike the two above: 'true' means on, and a boolean true
      // would be read as off.
      const enabled = value === 'true';
      // Somebody encrypts although this client's conference can't, so the meeting is asked to
      // switch encryption off.
      if (enabled && !conference.e2eeSupported) Meeting.actions.disableE2EE();
      const id = endpoints.getQuenzoParticipantId(endpointId);
      // The action is sent on a change alone, with a missing entry counting as off; `toggleE2EE`
      // below runs either way.
      if (enabled !== Boolean(Meeting.participants.get(id)?.e2ee_enabled))
        VideoServerActions.e2eeEnabled(id, enabled, channelInfo);
      encryption.toggleE2EE(enabled);
    },
    [Key.SOURCE_PARTICIPANT_ID]: ({ endpointId }, value) => {
      // An empty value is passed over, so it doesn't undo an earlier mark.
      if (value) endpoints.markScreen(endpointId, String(value));
    },
    // everybody has this property: what they wish for. Only the transcriber's own is what it understands.
    [Key.TRANSCRIPTION_LANGUAGE]: (participant, value) => {
      if (isTranscriber(participant)) captions.follow(String(value ?? ''));
    },
  };

  // What clients and services send each other

  const messages: Record<string, (payload: EndpointMessage) => void> = {
    [EndpointMessageTypes.START_MEDIA_BRIDGE]: () => void bridge.createMediaBridge(false),
    // somebody else shares a screen now: one at a time
    [EndpointMessageTypes.FLOOR_STATUS]: ({ participantId }) => {
      // The sender's id is made a number before it is compared: our own '7' equals 7 and must not
      // end our own sharing.
      if (!isContentChannel || Number(participantId) === owner.participantId) return;
      void api.stopScreenSharing();
      Meeting.room.shareReplaced(Number(participantId));
    },
    [EndpointMessageTypes.TRANSCRIPTION_RESULT]: (payload) => {
      if (isContentChannel || !captions.transcriptionRequested) return;
      const result = payload as unknown as TranscriptionResult;
      // An empty list gives undefined here, and then no caption is sent.
      const [said] = result.transcript;
      if (!said) return;
      const { message_id, language, is_interim, stability } = result;
      const caption: Transcription = {
        ...said,
        timestamp: Date.parse(result.timestamp),
        message_id,
        language,
        is_interim,
        stability,
      };
      VideoServerActions.receiveTranscription(
        result.participant.name,
        captions.transcriptionLanguage,
        caption,
      );
    },
  };

  const sourcesChanged = (leaving: string[], entering: string[]) => {
    Logger.info('FORWARDED_SOURCES_CHANGED', { leaving, entering });
    const videosOf = (sources: string[]) =>
      sources.flatMap((source) => {
        // What follows the last dash is cut off, and earlier dashes stay: 'ab-12-v0' gives the
        // endpoint 'ab-12'.
        const [name, id] = endpoints.getParticipantIds(source.slice(0, source.lastIndexOf('-')));
        // A name that starts with 'c', such as 'c7', is a screen and becomes 'desktop'; '7'
        // becomes 'camera'. A source without a known id yields an empty list, which `flatMap`
        // drops.
        return id ? { id, videoType: name.startsWith('c') ? ('desktop' as const) : ('camera' as const) } : [];
      });
    VideoServerActions.receiveLastNParticipantIDs(videosOf(leaving), videosOf(entering));
  };

  const speakerChanged = (endpointId: string, _previous: string[], _silence: boolean, time: number) => {
    Logger.info('DOMINANT_SPEAKER_CHANGED', endpointId);
    // An ordinary client reports nobody but itself, with the time from the event. A recorder
    // reports whoever speaks, by its own clock, and skips endpoints that it can't match to a
    // participant.
    if (!owner.isVideoRecorder) {
      if (endpointId === conference.endpointId) Meeting.actions.makeSpeaker(time);
      return;
    }
    const participantId = endpoints.idMap.get(endpointId)?.participantId;
    if (participantId) Meeting.actions.makeSpeaker(Date.now(), Number(participantId));
  };

  const talkWhileMuted = () => {
    Logger.info('TALK_WHILE_MUTED');
    // The warm-up counts from the opening of the data channel. Opened at 10,000, a sound at 13,000
    // resets the detectors, because 3,000 is below 5,000; at 15,000 the viewer is told.
    const opened = conference.times['data.channel.opened'];
    if (opened === undefined) Logger.info('DataChannel not ready');
    else if (performance.now() - opened < WARM_UP_MS) owner.resetAudioDetectors();
    else VideoServerActions.talkingWhileMuted();
  };

  const startedMuted = () => {
    // A kind that isn't muted leaves false in the list, which the filter removes: with video alone
    // muted the log says 'video'.
    const muted = [conference.startAudioMuted && 'audio', conference.startVideoMuted && 'video'];
    Logger.info(`Start muted: ${muted.filter(Boolean).join(',')}`);
    if (conference.startAudioMuted) void api.stopMicrophone();
    if (conference.startVideoMuted) void api.stopCamera();
  };

  // Handlers that both channels need; where they differ, the handler asks `isContentChannel`
  // itself.
  const ofEveryChannel: ConferenceListeners = {
    [ConferenceEvents.TRACK_ADDED]: owner.remote.add,
    [ConferenceEvents.TRACK_REMOVED]: owner.remote.remove,
    [ConferenceEvents.ENDPOINT_MESSAGE_RECEIVED]: ({ endpointId }, payload) => {
      // The type is chosen by the sender. With a plain lookup, a type like 'toString' would find
      // an inherited function; own keys alone count, and unknown types are dropped.
      const handler = Object.hasOwn(messages, payload.type) ? messages[payload.type] : undefined;
      if (!handler) return;
      // Words spoken in the call stay out of the log; other messages with a handler are logged
      // whole.
      if (payload.type !== EndpointMessageTypes.TRANSCRIPTION_RESULT)
        Logger.info('ENDPOINT_MESSAGE_RECEIVED', endpointId, JSON.stringify(payload));
      handler(payload);
    },
    [ConferenceEvents.PARTICIPANT_PROPERTY_CHANGED]: (participant, key, before, value) => {
      Logger.info('PARTICIPANT_PROPERTY_CHANGED', participant.endpointId, key, `${before} => ${value}`);
      // The same own-key check as for messages: properties without a handler are logged and
      // otherwise ignored.
      if (Object.hasOwn(properties, key)) properties[key]?.(participant, value);
    },
    [ConferenceEvents.ENCRYPTION_CHANGED]: (enabled, reason) => encryption.encryptionChanged(enabled, reason),
    // Told from the main channel alone, so that a viewer who also shares a screen isn't told by
    // both.
    [ConferenceEvents.CROWDED]: () => isContentChannel || tellCrowded(),
    [ConferenceEvents.SUBJECT_CHANGED]: (subject) => {
      Logger.info('SUBJECT_CHANGED', subject);
      bridge.subject = subject;
    },
    [ConferenceEvents.CONFERENCE_UNIQUE_ID_SET]: note('CONFERENCE_UNIQUE_ID_SET'),
    [ConferenceEvents.CONFERENCE_LEFT]: () => void owner.forget(),
    [ConferenceEvents.USER_ROLE_CHANGED]: (endpointId, role) => {
      Logger.info('USER_ROLE_CHANGED', endpointId, role);
      // The event may concern somebody else's role, so the bridge gets this client's current
      // `moderator` value and not the role from the event.
      if (!isContentChannel) bridge.monitorSipGateway(conference.moderator);
    },
    [ConferenceEvents.CONNECTION_INTERRUPTED]: () => ConnectionMonitor.onConnectionInterrupted(owner),
    [ConferenceEvents.CONNECTION_RESTORED]: () => {
      owner.selection.release();
      ConnectionMonitor.onConnectionRestored(owner);
    },
    [ConferenceEvents.KICKED]: note('KICKED'),
    [ConferenceEvents.STARTED_MUTED]: startedMuted,
    [ConferenceEvents.LOCAL_STATS_UPDATED]: (report) => owner.statistics.takeLocal(report),
    [ConferenceEvents.SERVER_REGION_CHANGED]: (region) => {
      Logger.info('SERVER_REGION_CHANGED', region);
      owner.serverRegion = region;
    },
    [ConferenceEvents.DATA_CHANNEL_OPENED]: () => {
      Logger.info('DATA_CHANNEL_OPENED', channelInfo);
      ConnectionMonitor.verifyIceConnectionState(owner);
      VideoServerActions.conferenceDataChannelOpened(owner.connectAudio, channelInfo);
    },
    [ConferenceEvents.DATA_CHANNEL_CLOSED]: (event) => {
      Logger.info('DATA_CHANNEL_CLOSED', event);
      VideoServerActions.conferenceDataChannelClosed(event, channelInfo);
    },
    [ConferenceEvents.TALK_WHILE_MUTED]: talkWhileMuted,
  };
  // The content channel goes without these: it keeps no list of who is there and reports no
  // speaker.
  const ofMainChannel: ConferenceListeners = {
    [ConferenceEvents.DOMINANT_SPEAKER_CHANGED]: speakerChanged,
    [ConferenceEvents.USER_JOINED]: userJoined,
    [ConferenceEvents.USER_LEFT]: userLeft,
    [ConferenceEvents.FORWARDED_SOURCES_CHANGED]: sourcesChanged,
    [ConferenceEvents.REACHABILITY_CHANGED]: (endpointId, isReachable) => {
      const id = endpoints.getQuenzoParticipantId(endpointId);
      Logger.warn('REACHABILITY_CHANGED', id, isReachable);
      // a screen has its owner's name before it: their tile speaks for both
      if (Number(id)) VideoServerActions.participantReachable(id, isReachable);
    },
    [ConferenceEvents.REMOTE_STATS_UPDATED]: (endpointId, report) =>
      owner.statistics.takeRemote(endpointId, report),
  };
  // Spreading false adds nothing, which leaves the content channel with the common handlers. No
  // event is in both maps, so the order of the two spreads doesn't matter.
  return { ...ofEveryChannel, ...(!isContentChannel && ofMainChannel) } as Listeners;
}
