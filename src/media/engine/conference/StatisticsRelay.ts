import { VideoServerActions } from '../../actions/VideoServerActions';
import type { ConferenceStatistics } from '../../conferencing';
import { AudioStats } from '../../statistics/AudioStats';
import { StatsWorkerClient } from '../../statistics/StatsWorkerClient';
import { ConferencePropertyKey } from './ConferencePropertyKey';
import type { ConferenceStay } from './ConferenceStay';
import type { EndpointMap } from './EndpointMap';

interface Owner extends ConferenceStay {
  readonly endpoints: EndpointMap;
  readonly serverRegion: string;
}

/** Hands the figures of the call on, those of the others only while they are on the screen. */
export class StatisticsRelay {
  readonly #owner: Owner;
  /** Participants on the screen, with a camera or without. */
  #shown: ReadonlySet<string> = new Set();
  /** The latest figures of everybody else, by endpoint. */
  readonly #queued = new Map<string, ConferenceStatistics>();

  readonly #audio = new AudioStats();
  #upload: ReturnType<typeof setInterval> | undefined;

  constructor(owner: Owner) {
    this.#owner = owner;
  }

  /** The viewer's own connection. */
  takeLocal(report: ConferenceStatistics): void {
    const { conference, serverRegion } = this.#owner;
    if (!conference || !report.transport?.length) return;
    const { peerConnection } = conference.activePeerConnection ?? {};
    // a shared screen hears nobody: it would call every line a good one
    if (peerConnection && !this.#owner.isContentChannel)
      void this.#audio.getStats(peerConnection, serverRegion);
    const mediaShare = conference.getLocalProperty(ConferencePropertyKey.MEDIA_SHARE);
    this.#emit(report, String(this.#owner.participantId), mediaShare === 'audioOnly');
  }

  takeRemote(endpointId: string, report: ConferenceStatistics): void {
    const [name, participantId] = this.#owner.endpoints.getParticipantIds(endpointId);
    // a shared screen has a connection of its own: its figures say nothing about how its owner is heard and seen
    if (!participantId || name !== participantId || participantId === String(this.#owner.participantId))
      return;
    if (this.#shown.has(participantId)) this.#emit(report, participantId);
    else this.#queued.set(endpointId, { ...structuredClone(report), receiveTime: new Date() });
  }

  /** Takes the participants who are on the screen now. */
  show(participantIds: readonly number[]): void {
    this.#shown = new Set(participantIds.map(String));
    if (!this.#hasJoined) return;
    const { idMap } = this.#owner.endpoints;
    for (const [endpointId, held] of this.#queued) {
      const participantId = idMap.get(endpointId)?.participantId;
      if (!participantId || !this.#shown.has(participantId)) continue;
      this.#queued.delete(endpointId);
      VideoServerActions.receiveConferenceStats(held, participantId, idMap);
    }
  }

  /** The endpoint has left. */
  forget(endpointId: string): void {
    this.#queued.delete(endpointId);
  }

  /** Lets the service have all figures now and then. */
  startUpload(): void {
    this.#upload = setInterval(() => this.#send(), StatsWorkerClient.SEND_INTERVAL_MS);
  }
  /** What was counted last counts too. */
  stopUpload(): void {
    if (this.#upload) this.#send();
    clearInterval(this.#upload);
    this.#upload = undefined;
  }

  clear(): void {
    this.#shown = new Set();
    this.#queued.clear();
  }

  #send(): void {
    const connection = this.#owner.conference?.activePeerConnection;
    if (!connection || Object.keys(connection.stats).length === 0) return;
    const { stats } = connection;
    connection.stats = {};
    StatsWorkerClient.sendStats(this.#owner.isContentChannel ? 'content' : 'main', stats);
  }

  /** The conference knows its own endpoint from then on. */
  get #hasJoined(): boolean {
    const { conference, endpoints } = this.#owner;
    return endpoints.idMap.has(conference?.endpointId ?? '');
  }

  #emit(report: ConferenceStatistics, participantId: string, audioOnlyShare = false): void {
    if (!this.#hasJoined) return;
    VideoServerActions.receiveConferenceStats(
      { ...report, receiveTime: new Date() },
      participantId,
      this.#owner.endpoints.idMap,
      audioOnlyShare,
    );
  }
}
