/*
 * Carries one media channel of a meeting, camera and microphone or a shared screen, from joining
 * to leaving. `join` creates the library's conference, attaches listeners, opens the devices and
 * then waits for an outcome, which arrives through `#joined`, `#failed` or a `leave` in between.
 * `#end` hands out the waiting promise once, so the first of them decides. `leave` releases
 * everything under a mutex. The bridge and the statistics read `conference` from here, so setting
 * and clearing that field also tells them whether there is something to work on.
 */
import { MediaChannelType, MediaKind, SessionKeys } from '@/core/constants';
import { Logger } from '@/core/errors';
import { Features } from '@/core/features';
import { Mutex, Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import type { ChannelInfo } from '../../actions/enginePayloads';
import { VideoServerActions } from '../../actions/VideoServerActions';
import {
  ConferenceErrors,
  ConferenceEvents,
  type ConferenceOptions,
  type ConferencingConference,
  type ConferencingError,
  EndpointMessageTypes,
  LeaveErrors,
  type LocalTrack,
  SignallingEvents,
  STALE_USER,
} from '../../conferencing';
import { Meeting } from '../../MeetingLink';
import { PhoneActions } from '../../phone/PhoneActions';
import type { Engine } from '../Engine';
import type { StartOptions } from '../EngineOptions';
import { EventManager } from '../EventManager';
import { RemoteTracks } from '../receiving/RemoteTracks';
import { VideoSelection } from '../receiving/VideoSelection';
import { Effects } from '../sending/Effects';
import { flagsOf, LocalMedia } from '../sending/LocalMedia';
import { relativeTimes, reportVideoError } from '../VideoHelpers';
import { Captions } from './Captions';
import { ConferencePropertyKey } from './ConferencePropertyKey';
import type { ConferenceStay } from './ConferenceStay';
import { ConnectionMonitor } from './ConnectionMonitor';
import { conferenceListeners } from './conferenceEvents';
import { Encryption } from './Encryption';
import { EndpointMap } from './EndpointMap';
import { StatisticsRelay } from './StatisticsRelay';
import { TelephoneBridge } from './TelephoneBridge';
import type { VideoConnection } from './VideoConnection';

/** What comes in before anybody has said what is on the screen. */
const FIRST_HEIGHT = 180;
/** Errors that come from the way to the service: another attempt may succeed. */
const WORTH_A_RESTART: ReadonlySet<string> = new Set([
  ConferenceErrors.FOCUS_LEFT,
  ConferenceErrors.ICE_FAILED,
  ConferenceErrors.BRIDGE_NOT_AVAILABLE,
  ConferenceErrors.OFFER_ANSWER_FAILED,
]);
/**
 * Texts looked for in the message of a failed leave; a match keeps the error from being reported.
 */
const LEFT_ALL_THE_SAME = Object.values(LeaveErrors);

export interface Joining extends StartOptions {
  readonly tracks?: readonly LocalTrack[];
}

/** One stay in the meeting's media: with camera and microphone, or with a screen. */
export class VideoConference implements ConferenceStay {
  readonly connection: VideoConnection;
  readonly api: Engine;
  /** The library's side of it, for as long as it lasts. */
  conference: ConferencingConference | undefined;
  participantId: number | undefined;
  /** The viewer takes part in the meeting's audio by computer. */
  connectAudio = false;
  isVideoRecorder = false;
  serverRegion = '';
  /**
   * The helpers are built before the constructor body has set `connection`. Their constructors may
   * keep the reference to this object, but must not read the channel type yet.
   */
  readonly endpoints = new EndpointMap(this);
  readonly remote = new RemoteTracks(this);
  readonly local = new LocalMedia(this);
  readonly selection = new VideoSelection(this);
  readonly statistics = new StatisticsRelay(this);
  readonly bridge = new TelephoneBridge(this);
  readonly captions = new Captions(this);
  readonly encryption = new Encryption(this);
  readonly effects = new Effects(this);
  readonly #leaveMutex = new Mutex('leave');
  #listeners: EventManager | undefined;
  /**
   * Set while a join waits for its outcome, undefined otherwise.
   */
  #settle: { resolve(): void; reject(error: unknown): void } | undefined;

  constructor(connection: VideoConnection) {
    this.connection = connection;
    this.api = connection.api;
  }

  get isContentChannel(): boolean {
    return this.connection.channelType === MediaChannelType.CONTENT;
  }
  get channelInfo(): Required<ChannelInfo> {
    return { channel: this.connection.channelType };
  }
  /**
   * An arrow function, so it can be handed on as a callback and keep its `this`.
   */
  isJoined = (): boolean => this.conference?.joined === true;

  /** Ends when the conference is joined, or when there is no point in another attempt. Fails when there is one. */
  async join(
    room: string,
    participantId: number,
    options: ConferenceOptions,
    { autoStartCamera = false, autoStartMic = false, connectAudio = false, since, tracks = [] }: Joining,
  ): Promise<void> {
    const { isContentChannel } = this;
    const choices = { autoStartCamera, autoStartMic, connectAudio };
    Logger.info('joinConference', this.channelInfo, choices);
    if (!isContentChannel) this.#forgetTranscriber();
    Meeting.log.call(isContentChannel ? { channel: 'content' } : { channel: 'main', ...choices });
    this.connectAudio = connectAudio;
    this.participantId = participantId;
    this.isVideoRecorder =
      Features.enabled('FEATURE_FLAG_RECORDER_MODE') &&
      !Platform.getSessionValue(SessionKeys.RECORDER_AS_SIPGW);
    // The participant id and the tracks have to be in place before `#create`, which derives the
    // name, the stereo setting and the share property from them.
    this.local.localAudioTrack = tracks.find(({ kind }) => kind === MediaKind.AUDIO);
    this.local.localVideoTrack = tracks.find(({ kind }) => kind === MediaKind.VIDEO);

    const conference = this.#create(room, options);
    // Set before the devices open, so that a `leave` during that time finds the conference and the
    // comparison further down notices it.
    this.conference = conference;
    if (connectAudio) PhoneActions.phoneCallStarting();
    this.#listeners = new EventManager(conference, conferenceListeners(this));
    // Muted at the start unless the microphone is to start or an audio track was handed in.
    if (!isContentChannel) conference.startAudioMuted = !autoStartMic && !this.local.localAudioTrack;

    try {
      await this.local.prepare(autoStartMic, autoStartCamera, since);
    } catch (error) {
      Logger.warn('joinConference', error);
      // Ends the join without an error, so devices that fail to open do not call for another
      // attempt.
      return this.leave('gum failed');
    }
    // left while the devices opened
    if (this.conference !== conference) return;
    // The outcome listeners are attached before `join()` is called, so even an immediate answer is
    // heard.
    await new Promise<void>((resolve, reject) => {
      this.#settle = { resolve, reject };
      this.#listeners?.addListeners({
        [ConferenceEvents.CONFERENCE_JOINED]: this.#joined,
        [ConferenceEvents.CONFERENCE_FAILED]: this.#failed,
        [ConferenceEvents.CONFERENCE_ERROR]: this.#hadError,
      });
      conference.join();
    });
  }

  /** Leaves and releases everything. A second call finds nothing left to do. */
  leave = (reason: string): Promise<void> =>
    this.#leaveMutex.run(() => {
      Logger.warn('leaveConference', this.channelInfo, reason);
      return this.#cleanup(reason);
    });

  /** The library has left by itself. */
  async forget(): Promise<void> {
    Logger.info('CONFERENCE_LEFT', this.channelInfo);
    this.bridge.monitorSipGateway(false);
    this.encryption.stop();
    // Remembered across the await: if another conference has taken its place meanwhile, that one
    // is kept.
    const { conference } = this;
    await this.local.cleanup();
    if (this.conference === conference) this.conference = undefined;
  }

  /** Tells the participant who shares a screen that it is another person's turn. */
  broadcastFloorStatus(): void {
    const { participantId } = this;
    try {
      this.conference?.sendEndpointMessage({ type: EndpointMessageTypes.FLOOR_STATUS, participantId }, '');
    } catch (error) {
      Logger.debug('broadcastFloorStatus', error);
    }
  }

  /** True when the property had another value. */
  updateLocalProperty(key: ConferencePropertyKey, value: string | boolean): boolean {
    const { conference } = this;
    // A property that was not set counts as false. Writing false to it changes nothing and answers
    // false; writing 'en' sets it and answers true.
    if (!conference || (conference.getLocalProperty(key) ?? false) === value) return false;
    conference.setLocalProperty(key, value);
    return true;
  }

  resetAudioDetectors(): void {
    const { audioAnalyser, localAudioTrack } = this.conference ?? {};
    if (localAudioTrack) audioAnalyser?.trackMuteChanged(localAudioTrack);
  }

  logConnectionState(): void {
    const { conference } = this;
    if (!conference) {
      this.connection.logConnectionState();
      return;
    }
    const times = this.connection.connection?.times ?? {};
    // Each value is read in a function of its own, so a getter that throws leaves its message in
    // that place and the rest is still logged.
    Logger.warn('ConnectionState', new Error('RTC Failure'), {
      state: orMessage(() => conference.connectionState),
      connection: orMessage(() => relativeTimes(times, 'connecting')),
      conference: orMessage(() => relativeTimes(conference.times, 'muc.joined')),
      quality: orMessage(() => conference.connectionQuality),
    });
    Meeting.log.videoRTCError(true);
  }

  #create(room: string, options: ConferenceOptions): ConferencingConference {
    const { isContentChannel, participantId, local } = this;
    // Participant 7 is called '7' on the main channel and 'c7' on the content channel, which keeps
    // the two connections of one person apart.
    const name = `${isContentChannel ? 'c' : ''}${participantId}`;
    const sound = local.localAudioTrack?.mediaTrack.getSettings?.();
    const hearsMutedSpeech =
      !isContentChannel && !this.isVideoRecorder && RequestHelper.getQueryStringValue('vad') !== 'no';
    const { connection } = this.connection;
    // Thrown before a conference or listeners exist; the caller sees it as a rejected join.
    if (!connection) throw new Error('Not connected');
    // A screen without sound starts silent, and stereo is asked for when its audio track reports
    // two channels. Detecting speech while muted is left to the main channel, and there it is off
    // for the recorder or with `vad=no` in the address.
    const conference = connection.createConference(room, {
      ...options,
      startSilent: isContentChannel && !local.localAudioTrack,
      stereo: isContentChannel && sound?.channelCount === 2,
      enableTalkWhileMuted: hearsMutedSpeech,
      statisticsId: name,
    });
    conference.setDefaultReceiveHeight(FIRST_HEIGHT);
    conference.setDisplayName(name);
    const { MEDIA_SHARE, SOURCE_PARTICIPANT_ID } = ConferencePropertyKey;
    if (flagsOf(local.localVideoTrack).audioOnly) conference.setLocalProperty(MEDIA_SHARE, 'audioOnly');
    if (isContentChannel) conference.setLocalProperty(SOURCE_PARTICIPANT_ID, String(participantId));
    else this.selection.hold();
    return conference;
  }

  readonly #joined = (): void => {
    const { conference, isContentChannel, channelInfo } = this;
    Logger.info('CONFERENCE_JOINED', channelInfo);
    const participantId = String(this.participantId);
    // The statistics take the own endpoint in this map as the sign of having joined and emit
    // nothing before.
    this.endpoints.idMap.set(conference?.endpointId ?? '', { participantId, ...channelInfo });
    if (!isContentChannel) {
      this.connection.connection?.signalling.on(SignallingEvents.CALL_ENDED, this.#ended);
      VideoServerActions.e2eeSupported(participantId, conference?.e2eeSupported === true, channelInfo);
      this.captions.resume();
    }
    this.statistics.startUpload();
    // Resolved last, so whoever awaited the join finds the endpoint registered and the upload
    // started.
    this.#end()?.resolve();
  };

  readonly #failed = (error: ConferencingError): void => {
    const { channel } = this.channelInfo;
    if (this.connectAudio) PhoneActions.phoneCallCancelled();
    reportVideoError(['CONFERENCE_FAILED', channel], error);
    // Taken before `leave`, whose cleanup resolves a join that still waits. Otherwise the join
    // would end as if it needed no new attempt, and the rejection would come too late.
    const settle = this.#end();
    if (WORTH_A_RESTART.has(error.name)) {
      // The rejection follows the cleanup, so a new attempt does not start while this one still
      // holds devices.
      void this.leave('unrecoverable error').then(() => settle?.reject(error));
      return;
    }
    VideoServerActions.conferenceJoinFailed(error, this.channelInfo);
    settle?.resolve();
  };

  readonly #hadError = (error: ConferencingError): void => {
    if (this.connectAudio) PhoneActions.phoneCallCancelled();
    // The waiting join is not settled here; an error of this kind is reported and the conference
    // goes on.
    reportVideoError(['CONFERENCE_ERROR', this.channelInfo.channel], error);
    VideoServerActions.conferenceError(error, this.channelInfo);
  };

  /** The join has its outcome. */
  #end() {
    // The error listener stays attached, since errors can also come after the join.
    this.#listeners?.removeListeners([
      ConferenceEvents.CONFERENCE_JOINED,
      ConferenceEvents.CONFERENCE_FAILED,
    ]);
    const settle = this.#settle;
    this.#settle = undefined;
    return settle;
  }

  /** The service has ended the viewer's media. */
  readonly #ended = (_session: string, _condition: string, reason: string): void => {
    const rejoined = reason === STALE_USER;
    Meeting.log.videoSessionTerminated(rejoined);
    // The stop is finished before the return is announced, so the old media is out of the way by
    // then.
    void this.api.stop(true).then(() => {
      if (rejoined) Meeting.actions.currentParticipantJoinedAgain();
    });
  };

  #forgetTranscriber(): void {
    VideoServerActions.setTranscriberId(null);
    VideoServerActions.setTranscriberLanguage('');
  }

  async #cleanup(reason: string): Promise<void> {
    // Kept in a local variable because the field is cleared before the library is told to leave.
    const { conference, isContentChannel, local } = this;
    this.bridge.monitorSipGateway(false);
    this.encryption.stop();
    this.selection.cancel();
    if (!isContentChannel) {
      this.#forgetTranscriber();
      local.cancelAnnouncement();
    }
    if (local.localVideoTrack) VideoServerActions.localVideoTrackStopped(this.channelInfo);
    if (this.connectAudio) PhoneActions.phoneCallTerminated();
    // Reset so that a second cleanup does not report the end of the call again.
    this.connectAudio = false;
    ConnectionMonitor.clearConnectionInterruptedTimer(this);
    this.connection.connection?.signalling.off(SignallingEvents.CALL_ENDED, this.#ended);
    this.#listeners?.cleanup();
    // Has to come before `conference` is cleared: the last upload reads its figures from the
    // active peer connection and would find none.
    this.statistics.stopUpload();
    // Cleared before the first await. A `join` that is still opening devices sees the difference
    // and gives up, and a second cleanup skips the library.
    this.conference = undefined;
    // the devices first: their lights go out at once, whatever the way out takes
    await local.cleanup();
    if (conference) await this.#leaveLibrary(conference, reason);
    this.remote.clear();
    this.endpoints.clear();
    this.statistics.clear();
    // A join still waiting when the conference is left ends here and does not hang.
    this.#end()?.resolve();
  }

  async #leaveLibrary(conference: ConferencingConference, reason: string): Promise<void> {
    try {
      await conference.leave(reason);
    } catch (error) {
      const { message } = error as Error;
      if (!LEFT_ALL_THE_SAME.some((expected) => message.includes(expected)))
        reportVideoError('stop.conference', error);
    }
    // A separate try, so the media is destroyed even when leaving has failed.
    try {
      conference.destroyMedia();
    } catch (error) {
      Logger.debug('destroyMedia', error);
    }
  }
}

/** One value that fails must not hide the others. */
function orMessage(read: () => unknown): unknown {
  // If reading the state throws an error with the message 'closed', the log shows 'closed' for
  // that entry.
  try {
    return read();
  } catch (error) {
    return (error as Error).message;
  }
}
