/*
 * Sorts the tracks of the other participants. `add` refuses what must not be shown or played, then
 * passes sound to `addAudio` and video to `#addVideo`; `remove` and `clear` undo this. The ids are
 * written onto the track itself, because `remove` gets nothing but the track and has to find the
 * same map entry and the same place on the screen from it. The selection reads `participantMap` to
 * choose what to ask for, so a video must be in the map before the selection is refreshed.
 */
import { MediaChannelType, VideoType } from '@/core/constants';
import { Logger } from '@/core/errors';
import { VideoServerActions } from '../../actions/VideoServerActions';
import {
  type ConferencingParticipant,
  type ConferencingTrack,
  type RemoteTrack,
  TrackEvents,
} from '../../conferencing';
import { ConferencePropertyKey, MEDIA_BRIDGE } from '../conference/ConferencePropertyKey';
import type { ConferenceStay } from '../conference/ConferenceStay';
import { type EndpointMap, isSipGateway, isTranscriber } from '../conference/EndpointMap';
import type { TelephoneBridge } from '../conference/TelephoneBridge';
import { attachTrackListeners, detachTrackListeners } from '../trackListeners';
import { reportVideoError } from '../VideoHelpers';
import { attachRemoteTrackListeners } from './attachRemoteTrackListeners';
import type { VideoSelection } from './VideoSelection';
import { VideoTrackMonitor } from './VideoTrackMonitor';

const { SOURCE_PARTICIPANT_ID, MEDIA_SHARE, QUENZO_ID } = ConferencePropertyKey;
const { VIDEO, CONTENT } = MediaChannelType;

/** A speaker's level, on the scale of the screens. */
const scaled = (level: number) => Number((level / 2.5).toFixed(2));

/** Tells the screens that a video is gone. */
export function takeOffScreen(track: RemoteTrack): void {
  // A source id marks a shared screen, which is removed from the content channel under its
  // sharer's id. A camera goes by its own id. Both have to match what `#addVideo` used when it
  // showed the track.
  const source = track[SOURCE_PARTICIPANT_ID];
  const channel = source ? CONTENT : VIDEO;
  VideoServerActions.conferenceTrackRemoved(source || (track[QUENZO_ID] ?? ''), track, { channel });
}

function disable(track: RemoteTrack, ...why: unknown[]): void {
  Logger.info('TRACK_ADDED', ...why);
  // Disabling takes effect at once, while `dispose` finishes later and may fail.
  track.mediaTrack.enabled = false;
  track.dispose().catch(() => undefined);
}

interface Owner extends ConferenceStay {
  readonly endpoints: EndpointMap;
  readonly selection: VideoSelection;
  readonly bridge: TelephoneBridge;
}

/** What the others send: each video goes to its participant, each sound to a player. */
export class RemoteTracks {
  readonly #owner: Owner;
  /** What is being played. */
  readonly #sounds = new Set<RemoteTrack>();
  /** The latest video of each endpoint name: "123" a camera, "c123" a screen. */
  readonly participantMap = new Map<string, RemoteTrack>();

  constructor(owner: Owner) {
    this.#owner = owner;
  }

  readonly add = (track: ConferencingTrack): void => {
    if (track.local) return;
    const { conference, endpoints } = this.#owner;
    const participant = conference?.getParticipant(track.endpointId);
    const source = participant?.getProperty(SOURCE_PARTICIPANT_ID);
    const ownerId = source ? String(source) : undefined;
    const refusal = this.#refuse(track, participant, ownerId);
    if (refusal) disable(track, refusal, track.getSourceName());
    // `#refuse` gives a reason for a missing participant too, so the second half merely narrows
    // the type for what follows.
    if (refusal || !participant) return;

    // A camera has an id like "123" and a screen one like "c123". `Number('c123')` is NaN, so the
    // comparison with the viewer's own id below catches cameras; the viewer's own screen has been
    // refused by its owner id before.
    const id = endpoints.getQuenzoParticipantId(track.endpointId);
    if (track.kind === 'audio') {
      const fromGateway = isSipGateway(participant);
      // The bridge hears of the gateway before its sound is added. That sound plays under
      // `MEDIA_BRIDGE`, so it needs no participant id.
      if (fromGateway) this.#owner.bridge.gatewayArrived(track.endpointId);
      if (!this.addAudio(track, id, fromGateway, Boolean(ownerId))) disable(track, 'Skip audio track');
    } else if (!id) disable(track, 'No ID, skip video track');
    else if (Number(id) === this.#owner.participantId)
      reportVideoError('TRACK_ADDED', new Error(`Invalid participant ${track.endpointId}`));
    else {
      track.videoType ??= VideoType.CAMERA;
      const mediaShare = participant.getProperty(MEDIA_SHARE);
      // Has to happen before `#addVideo`, which may take a track off the screen by these
      // properties, as `remove` does later.
      Object.assign(track, {
        [QUENZO_ID]: id,
        [MEDIA_SHARE]: mediaShare,
        [SOURCE_PARTICIPANT_ID]: ownerId,
      });
      this.#addVideo(track, id, ownerId);
    }
  };

  readonly remove = (track: ConferencingTrack | undefined): void => {
    if (!track || track.local) return;
    if (this.#owner.isContentChannel) {
      Logger.info('TRACK_REMOVED', 'Skip Content Channel');
      return;
    }
    detachTrackListeners(track);
    if (track.kind === 'audio') {
      this.#silence(track);
      return;
    }
    const id = track[QUENZO_ID] ?? '';
    const source = track[SOURCE_PARTICIPANT_ID];
    const ownerId = source || id;
    if (!ownerId) return void Logger.info('TRACK_REMOVED', 'Skip no participant');
    const held = this.participantMap.get(id);
    // they came back with a new endpoint before the old one was gone
    if (held && held.endpointId !== track.endpointId)
      return void Logger.info('TRACK_REMOVED', 'Skip mismatch');
    // A video that isn't in the map also gets here, for instance after `clear`, and is still taken
    // off the screen below.
    this.participantMap.delete(id);
    Logger.info('TRACK_REMOVED', `ID: ${track.endpointId}/${id}`);
    if (Number(ownerId) === this.#owner.participantId)
      return void Logger.info('TRACK_REMOVED', 'Skip loopback');
    takeOffScreen(track);
  };

  /** Plays a participant's sound. False when there is nobody whose sound it could be. */
  addAudio(track: RemoteTrack, id: string, fromGateway: boolean, ofScreen: boolean): boolean {
    if (this.#owner.isContentChannel) {
      disable(track, 'Skip Content Channel');
      return false;
    }
    const playerId = fromGateway ? MEDIA_BRIDGE : id;
    if (!playerId) return false;
    if (!fromGateway && !ofScreen)
      attachTrackListeners(track, {
        // Level 0.5 becomes 0.2 and level 1 becomes 0.4, rounded to two decimals. Sound from a
        // gateway or a shared screen isn't followed, as it is no single speaker's camera tile.
        [TrackEvents.TRACK_AUDIO_LEVEL_CHANGED]: (level: number) =>
          VideoServerActions.audioLevelChanged(Number(id), scaled(level)),
      });
    track[QUENZO_ID] = playerId;
    track.mediaTrack.enabled = true;
    Object.assign(track.mediaTrack, { playerId });
    this.#sounds.add(track);
    VideoServerActions.conferenceTrackAdded(track.endpointId, track);
    return true;
  }

  /** The conference is over: nobody is heard any more. The last pictures stay until the call is back. */
  clear(): void {
    for (const sound of this.#sounds) {
      detachTrackListeners(sound);
      this.#silence(sound);
    }
    // Copied before the map is emptied, because `keep` receives these videos at the end. The
    // screens are told of no removal here, unlike with the sounds.
    const videos = [...this.participantMap.values()];
    this.participantMap.clear();
    for (const video of videos) detachTrackListeners(video);
    this.#owner.api.keep(videos);
  }

  #silence(track: RemoteTrack): void {
    this.#sounds.delete(track);
    const speaker = Number(track[QUENZO_ID]);
    // Sets the level back, or the last one reported would stay. An id that is no number gives NaN
    // and is passed over.
    if (speaker) VideoServerActions.audioLevelChanged(speaker, 0);
    VideoServerActions.conferenceTrackRemoved(track.endpointId, track);
  }

  /** Why a track isn't shown or played, if so. */
  #refuse(
    track: RemoteTrack,
    participant: ConferencingParticipant | undefined,
    ownerId: string | undefined,
  ): string | undefined {
    if (!participant) return 'Skip: missing participant';
    if (this.#owner.isContentChannel) return 'Skip Content Channel';
    // the viewer's own screen comes back from the service
    if (ownerId && Number(ownerId) === this.#owner.participantId) return 'Skip loopback';
    return track.kind === 'audio' && isTranscriber(participant) ? 'Skip transcriber track' : undefined;
  }

  #addVideo(track: RemoteTrack, id: string, ownerId: string | undefined): void {
    // The earlier video under this id leaves the screen before the new one enters. One that is
    // disposed already is just replaced in the map.
    const before = this.participantMap.get(id);
    if (before && !before.disposed) {
      detachTrackListeners(before);
      takeOffScreen(before);
    }
    this.participantMap.set(id, track);
    Logger.info('TRACK_ADDED', `ID: ${track.endpointId}/${id}`, track.kind, track.usageLabel);
    attachRemoteTrackListeners(id, ownerId, track);
    // A muted video stays off the screen until its mute listener, attached above, reports it
    // unmuted.
    if (!track.muted)
      VideoServerActions.conferenceTrackAdded(ownerId || id, track, { channel: ownerId ? CONTENT : VIDEO });
    // `release` does nothing unless the selection was on hold, so `refresh` is needed for later
    // videos. Both look up tracks in the map and would miss this one if they ran before it was
    // set.
    this.#owner.selection.release();
    this.#owner.selection.refresh();
    VideoTrackMonitor.check(id, track, ownerId || id);
  }
}
