/*
 * Translates what the media engine reports into actions for the stores. Remote tracks pass through
 * one batcher, outages wait in timers before they are announced, and statistics are sorted by
 * participant before they go out. The batcher and the timers belong to the module, so all callers
 * share them. Many reports can come from the main connection or from the one that carries shared
 * content, and much of the code here keeps the second from changing the state of the first.
 */
import { type E2eeDisableReason, MediaChannelType, type VideoType } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import {
  ConferenceErrors,
  type ConferenceStatistics,
  type ConferencingError,
  type LocalTrack,
  type RemoteTrack,
} from '../conferencing';
import { Meeting } from '../MeetingLink';
import { VideoStore } from '../players/VideoStore';
import { byParticipant, connectionFields, type EndpointMap, mergeDeep } from './conferenceStatistics';
import type { ChannelInfo, Transcription, VideoConnectionStats } from './enginePayloads';
import { TrackActionBatcher } from './TrackActionBatcher';

/** An outage that is over by then never was one. */
const OUTAGE_MS = 1_000;

/**
 * One batcher takes additions, removals and type changes alike. That keeps their order: a video
 * change of another type first sends off those that wait.
 */
const batcher = new TrackActionBatcher();
/**
 * The pending announcement of a lost connection. An established main connection or a deliberate
 * disconnect cancels it.
 */
let connectionError: ReturnType<typeof setTimeout> | undefined;
/**
 * The pending announcement of a closed data channel, cancelled when the main channel opens or the
 * main connection is established.
 */
let channelClosed: ReturnType<typeof setTimeout> | undefined;

/**
 * Missing information counts as the main connection.
 */
const isContentChannelInfo = (info?: ChannelInfo): boolean => info?.channel === MediaChannelType.CONTENT;

/** What only the main connection has a say in. */
const ofMain =
  <A extends readonly unknown[]>(act: (...args: A) => void) =>
  (...args: [...A, info?: ChannelInfo]): void => {
    // The channel information is expected right behind the parameters that `act` declares: for two
    // parameters it is `args[2]`. `act` must therefore declare no default or rest parameters, as
    // `length` leaves those out and the wrong argument would be looked at.
    if (!isContentChannelInfo(args[act.length] as ChannelInfo | undefined)) act(...(args as unknown as A));
  };

/**
 * Serves both failure and disconnection, so the two share one timer and one outage isn't announced
 * twice.
 */
const expectConnectionError = ofMain((): void => {
  // A repeated report starts the wait anew: reports at 0 and 600 ms lead to one action at 1600 ms.
  clearTimeout(connectionError);
  connectionError = setTimeout(() => dispatch({ type: 'VIDEO_CONNECTION_ERROR' }), OUTAGE_MS);
});
/**
 * False as well for a participant whom the meeting doesn't know.
 */
const hasVideo = (participantId: number | string) => Boolean(Meeting.participants.get(participantId)?.video);

/**
 * Builds the handlers for both directions. A participant without video is passed over, and
 * `participantId` comes after the spread so that nothing in `options` can replace it. The video
 * type is there just to keep the third argument in its place.
 */
function changeMuted(type: 'VIDEO_MEDIA_TRACK_MUTED' | 'VIDEO_MEDIA_TRACK_UNMUTED') {
  return (participantId: string, _videoType: VideoType | undefined, options: ChannelInfo = {}): void => {
    if (hasVideo(participantId)) dispatch({ type, ...options, participantId });
  };
}
/**
 * Kept by name because a lost track is reported in the same way as a muted one.
 */
const mediaTrackMuted = changeMuted('VIDEO_MEDIA_TRACK_MUTED');

/** Everything that the media engine tells the rest of the client. */
export const VideoServerActions = {
  receiveConfigError: (message: string) => dispatch({ type: 'VIDEO_RECEIVE_CONFIG_ERROR', message }),
  libraryInitError: () => dispatch({ type: 'VIDEO_LIBRARY_INIT_ERROR' }),

  connectionFailed: expectConnectionError,
  connectionDisconnected: expectConnectionError,
  connectionEstablished: ofMain((): void => {
    // Both waits end here, before the news goes out: a failure at 0 ms and a connection at 900 ms
    // leave no trace of an outage.
    clearTimeout(connectionError);
    clearTimeout(channelClosed);
    dispatch({ type: 'VIDEO_CONNECTION_ESTABLISHED' });
    Meeting.room.hideVideoFailed();
  }),
  /** The client ends the connection itself: that is no failure. True for the main one. */
  disconnect(info?: ChannelInfo): boolean {
    // The end of the content connection must leave the timer alone, since it may stand for a real
    // outage of the main one.
    if (isContentChannelInfo(info)) return false;
    clearTimeout(connectionError);
    return true;
  },

  conferenceDataChannelOpened(connectAudio: boolean, { channel }: ChannelInfo = {}): void {
    // A call without a channel is treated as the main connection.
    const isMain = channel !== MediaChannelType.CONTENT;
    if (isMain) clearTimeout(channelClosed);
    // Both connections announce their success, and `channel` tells them apart. The sound of the
    // others is switched on by the main one alone, and just when audio was asked for.
    dispatch({ type: 'VIDEO_JOIN_CONFERENCE_SUCCESS', channel });
    if (connectAudio && isMain) dispatch({ type: 'REMOTE_AUDIO_ENABLED' });
  },
  conferenceDataChannelClosed(
    { code, reason }: { code: number; reason: string },
    { channel }: ChannelInfo = {},
  ): void {
    // a screen that isn't shared any more leaves the call as it is
    if (channel === MediaChannelType.CONTENT) return;
    // The last reason wins: codes 1 and 2 in quick succession give one action with code 2, a
    // second after the latter.
    clearTimeout(channelClosed);
    channelClosed = setTimeout(
      () => dispatch({ type: 'VIDEO_DATA_CHANNEL_CLOSED', code, reason, channel }),
      OUTAGE_MS,
    );
  },
  conferenceJoinFailed(error: ConferencingError, { channel }: ChannelInfo = {}): void {
    // A refused reservation gets an action of its own. Neither outcome carries the error itself,
    // unlike `conferenceError` below.
    const isRefused = error.name === ConferenceErrors.RESERVATION_ERROR;
    dispatch({ type: isRefused ? 'VIDEO_RESERVATION_ERROR' : 'VIDEO_CONFERENCE_ERROR', channel });
  },
  conferenceError: (error: ConferencingError, { channel }: ChannelInfo = {}) =>
    dispatch({ type: 'VIDEO_CONFERENCE_ERROR', error, channel }),
  receiveLastNParticipantIDs: (leaving: readonly VideoOf[], entering: readonly VideoOf[]) =>
    dispatch({ type: 'VIDEO_RECEIVE_LAST_N', leaving, entering }),
  bufferVideoFeeds: () => dispatch({ type: 'BUFFER_VIDEO_FEEDS' }),
  userMediaRequestStarted: () => dispatch({ type: 'WEBRTC_USER_MEDIA_REQUEST' }),
  userMediaRequestDone: () => dispatch({ type: 'WEBRTC_USER_MEDIA_REQUEST_DONE' }),

  // Remote tracks

  conferenceTrackAdded(participantId: string, track: RemoteTrack, options: ChannelInfo = {}): void {
    // Video is taken from both connections, sound from the main one only. The channel travels
    // along in `options`, so that receivers can tell a shared screen from a camera.
    if (track.kind === 'video')
      batcher.dispatch({ type: 'RECEIVE_REMOTE_VIDEO_TRACK', participantId, track, ...options });
    else if (!isContentChannelInfo(options))
      batcher.dispatch({ type: 'RECEIVE_REMOTE_AUDIO_TRACK', participantId, track, ...options });
  },
  // Removals take the same way as additions. Dispatched directly, a removal could overtake the
  // addition still waiting in the batcher, and the stores would keep a video that has gone.
  conferenceTrackRemoved(participantId: string, track: RemoteTrack, options: ChannelInfo = {}): void {
    if (track.kind === 'video')
      batcher.dispatch({ type: 'REMOTE_VIDEO_TRACK_STOPPED', participantId, track, ...options });
    else if (!isContentChannelInfo(options))
      batcher.dispatch({ type: 'REMOTE_AUDIO_TRACK_STOPPED', participantId, track, ...options });
  },
  trackVideoTypeChanged(participantId: string, track: RemoteTrack, options: ChannelInfo = {}): void {
    // Changes of type matter on the main connection alone; they too wait in the batcher, behind
    // the additions they may refer to.
    if (!isContentChannelInfo(options))
      batcher.dispatch({ type: 'TRACK_VIDEOTYPE_CHANGED', participantId, track, ...options });
  },
  mediaTrackMuted,
  mediaTrackUnmuted: changeMuted('VIDEO_MEDIA_TRACK_UNMUTED'),
  mediaTrackLost: mediaTrackMuted,
  /** Whether media can go between the viewer and this participant. */
  participantReachable: (participantId: string, isReachable: boolean) =>
    dispatch({ type: 'PARTICIPANT_REACHABILITY', participantId, isReachable }),
  audioLevelChanged: (participantId: number, audioLevel: number) =>
    dispatch({ type: 'AUDIO_LEVEL_CHANGED', participantId, audioLevel }),
  receiveMultiCamera: (participantId: number | string, isMultiCamera: boolean) =>
    dispatch({ type: 'RECEIVE_MULTI_CAMERA', participantId, isMultiCamera }),
  talkingWhileMuted: () => dispatch({ type: 'AUDIO_TALK_WHILE_MUTED' }),

  // Local media

  receivedLocalVideoTrack(track: LocalTrack, info: ChannelInfo = {}): void {
    // Read at the moment the track arrives; undefined as long as the meeting has no number for the
    // viewer.
    const participantId = Meeting.conference.getParticipantId();
    // An exception thrown while the action is handled is reported here and doesn't reach the
    // engine that delivered the track.
    try {
      dispatch({ type: 'RECEIVE_LOCAL_VIDEO_TRACK', ...info, track, participantId });
    } catch (error) {
      sendError('receivedLocalVideoTrack', error);
    }
  },
  cameraWanted: (isWanted: boolean) => dispatch({ type: 'CAMERA_WANTED', isWanted }),
  remoteAudioEnabled: () => dispatch({ type: 'REMOTE_AUDIO_ENABLED' }),
  /** With a microphone of their own the viewer also hears the others. */
  receivedLocalAudioTrack: ofMain((_track: LocalTrack): void => dispatch({ type: 'REMOTE_AUDIO_ENABLED' })),
  localVideoTrackStopped: ({ channel }: ChannelInfo = {}) =>
    dispatch({ type: 'LOCAL_VIDEO_TRACK_STOPPED', channel }),
  clearScreenSharingErrors: () => dispatch({ type: 'CLEAR_SCREEN_SHARING_ERRORS' }),
  desktopShellScreenSharingError: () => dispatch({ type: 'DESKTOP_SHELL_SCREEN_SHARING_ERROR' }),

  // Encryption between participants

  e2eeSupported: ofMain((participantId: string, supported: boolean): void =>
    dispatch({ type: 'PARTICIPANT_E2EE_SUPPORTED', participantId, supported }),
  ),
  e2eeEnabled: ofMain((participantId: string, enabled: boolean): void => {
    // The stores learn about the participant, while the log gets just the state, without saying
    // whose it is.
    dispatch({ type: 'PARTICIPANT_E2EE_ENABLED', participantId, enabled });
    Meeting.log.setE2eeState({ active: enabled });
  }),
  e2eeEnded: ofMain((reason: E2eeDisableReason): void =>
    dispatch({ type: 'RECEIVE_DISABLE_E2EE', data: reason }),
  ),
  // Goes to the log alone: no action tells the stores, and the channel isn't looked at.
  e2eeFailed: (_participantId: string) => Meeting.log.setE2eeState({ failed: true }),
  e2eeConferenceSecurityLevel: ofMain((e2eeEnabled: boolean): void =>
    dispatch({ type: 'VIDEO_CONFERENCE_E2EE_ENABLED', e2eeEnabled }),
  ),

  // Captions

  setTranscriberLanguage: (language: string) => dispatch({ type: 'SET_TRANSCRIBER_LANGUAGE', language }),
  setTranscriberId: (userId: string | null) => dispatch({ type: 'UPDATE_TRANSCRIBER_ID', userId }),
  // Called without an argument, it means that transcription is off.
  transcriptionStatusChange: (enabled = false) => dispatch({ type: 'UPDATE_TRANSCRIPTION_STATUS', enabled }),
  /** What is said in another language than the one asked for is left out. */
  receiveTranscription(participantId: string, requestedLanguage: string, result: Transcription): void {
    // A request may name a region while the result names the language alone: `en-US` accepts a
    // result in `en` and drops one in `fr`.
    if (requestedLanguage.startsWith(result.language))
      dispatch({ type: 'RECEIVE_TRANSCRIPTION', ...result, participantId });
  },

  // Figures

  receiveConferenceStats(
    report: ConferenceStatistics,
    subjectId: string,
    endpoints: EndpointMap,
    audioOnlyShare = false,
  ): void {
    // Identifiers arrive as text, hence the conversion. A report about somebody the meeting
    // doesn't know is dropped whole.
    if (!Meeting.participants.get(Number(subjectId))) return;
    // `main` has an entry for the subject even if the report names none of their sources, so the
    // connection's figures find a place.
    const { main, content } = byParticipant(report, subjectId, endpoints);
    const connection = connectionFields(report);
    // Round trip, bitrate and transport describe the subject's connection, so no other participant
    // in `main` receives them.
    main[subjectId] = mergeDeep(main[subjectId], connection);

    // The records are keyed by text, so the viewer's number has to be converted before the lookup.
    const ownId = String(Meeting.conference.getParticipantId());
    const own = main[ownId];
    if (own) {
      const sent = describeOwn(own, audioOnlyShare);
      main[ownId] = sent;
      // The viewer's own shared screen is sorted into `main`, marked with the content channel.
      // Such a report is passed on as screen sharing figures and ends here, so that it doesn't
      // replace the figures of the cameras.
      if (isContentChannelInfo(own)) {
        // Because of `this`, `receiveConferenceStats` must be called on the object; taken out of
        // it, the function would fail here.
        this.receiveScreenSharingStats(sent, subjectId);
        return;
      }
    }
    // Screens of others hold just picture and sound figures so far, so each gets those of the
    // connection added. The second argument is the participant who reports, not the one who
    // shares.
    for (const [participantId, stats] of Object.entries(content))
      if (participantId !== ownId) this.receiveScreenSharingStats(mergeDeep(stats, connection), subjectId);
    // Comes last, when the viewer's entry has been replaced by its rewritten form.
    this.receiveStats(main, subjectId);
  },
  // `current` and `active` describe the subject of the report, not the participants listed in
  // `stats`.
  receiveStats: (stats: Readonly<Record<string, VideoConnectionStats>>, subjectId: string) =>
    dispatch({
      type: 'RECEIVE_VIDEO_CONNECTION_STATS',
      stats,
      current: Meeting.participants.get(subjectId)?.isCurrent === true,
      active: hasVideo(subjectId),
    }),
  receiveScreenSharingStats: (stats: VideoConnectionStats, participantID: string) =>
    dispatch({ type: 'RECEIVE_SCREEN_SHARING_STATS', stats, participantID }),

  // What others say about the viewer's videos

  canSeeVideoFeed: (participantId: number) => dispatch({ type: 'CAN_SEE_VIDEO_FEED', participantId }),
  cannotSeeVideoFeed: (participantId: number) => dispatch({ type: 'CANNOT_SEE_VIDEO_FEED', participantId }),
  cannotSeeContentFeed: (participantId: number) =>
    dispatch({ type: 'CANNOT_SEE_CONTENT_FEED', participantId }),
};

interface VideoOf {
  readonly id: string;
  readonly videoType: VideoType;
}

/** Announces what the viewer's own figures show, and turns what they "receive" into what they send. */
function describeOwn(own: VideoConnectionStats, audioOnlyShare: boolean): VideoConnectionStats {
  // `resolution` is taken out of the rest so that it doesn't come back under its old name in the
  // result.
  const { resolution, transport, channel, ...rest } = own;
  // Reports keep coming, so the protocol is announced only when it differs from the one the store
  // holds.
  if (transport && transport.type !== VideoStore.getConnectionProtocol()) {
    const { type, localip, ip } = transport;
    Meeting.actions.videoUpdateProtocol(type, localip, ip, { channel });
    dispatch({ type: 'VIDEO_PROTOCOL', protocol: type, channel });
  }
  // a camera that gives no picture sends two dots by two
  const isEmpty = !audioOnlyShare && resolution?.width === 2 && resolution.height === 2;
  // One of the two goes out with every call. A missing resolution counts as not empty, and so does
  // a share of sound alone, which has no picture to judge.
  dispatch({ type: isEmpty ? 'LOCAL_VIDEO_TRACK_2x2_FEED' : 'LOCAL_VIDEO_TRACK_NON_2x2_FEED', channel });
  // Without a resolution the spread adds nothing, so the result has no `sendingResolution` key at
  // all.
  return { ...rest, channel, transport, ...(resolution && { sendingResolution: resolution }) };
}
