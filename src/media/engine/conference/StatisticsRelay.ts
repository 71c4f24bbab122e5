import { VideoServerActions } from '../../actions/VideoServerActions';
import type { ConferenceStatistics } from '../../conferencing';
import { AudioStats } from '../../statistics/AudioStats';
import { StatsWorkerClient } from '../../statistics/StatsWorkerClient';
import { ConferencePropertyKey } from './ConferencePropertyKey';
import type { VideoConference } from './VideoConference';

/** Hands the figures of the call on, those of the others only while they are on the screen. */
export class StatisticsRelay {
  readonly #owner: VideoConference;
  /** Endpoints on the screen. */
  allVisible: ReadonlySet<string> = new Set();
  /** The latest figures of everybody else. */
  readonly queuedRemoteStats = new Map<string, ConferenceStatistics>();

  readonly #audio = new AudioStats();
  #upload: ReturnType<typeof setInterval> | undefined;

  constructor(owner: VideoConference) {
    this.#owner = owner;
  }

  /** The viewer's own connection. */
  takeLocal(report: ConferenceStatistics): void {
    const { conference, serverRegion } = this.#owner;
    if (!conference || !report.transport?.length) return;
    const { peerConnection } = conference.activePeerConnection ?? {};
    if (peerConnection) void this.#audio.getStats(peerConnection, serverRegion);
    const mediaShare = conference.getLocalProperty(ConferencePropertyKey.MEDIA_SHARE);
    this.#emit(report, String(this.#owner.participantId), mediaShare === 'audioOnly');
  }

  takeRemote(endpointId: string, report: ConferenceStatistics): void {
    const [, participantId] = this.#owner.endpoints.getParticipantIds(endpointId);
    if (!participantId || participantId === String(this.#owner.participantId)) return;
    if (this.allVisible.has(endpointId)) this.#emit(report, participantId);
    else this.queuedRemoteStats.set(endpointId, { ...structuredClone(report), receiveTime: new Date() });
  }

  /** These participants are on the screen now. */
  show(participantIds: readonly number[]): void {
    const { conference, endpoints } = this.#owner;
    if (!this.#hasJoined || !conference) return;
    const before = this.allVisible;
    const visible = participantIds
      .map((id) => endpoints.quenzoMap.get(String(id)))
      .filter((id) => id !== undefined && Boolean(conference.getParticipant(id)?.getTracks().length));
    this.allVisible = new Set(visible as string[]);
    for (const endpointId of this.allVisible) {
      const held = this.queuedRemoteStats.get(endpointId);
      if (before.has(endpointId) || !held) continue;
      this.queuedRemoteStats.delete(endpointId);
      const participantId = endpoints.idMap.get(endpointId)?.participantId;
      if (participantId) VideoServerActions.receiveConferenceStats(held, participantId, endpoints.idMap);
    }
  }

  /** The endpoint has left. */
  forget(endpointId: string): void {
    this.queuedRemoteStats.delete(endpointId);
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
    this.allVisible = new Set();
    this.queuedRemoteStats.clear();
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
