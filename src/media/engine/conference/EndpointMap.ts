import { MediaChannelType } from '@/core/constants';
import { Logger } from '@/core/errors';
import type { EndpointOwner } from '../../actions/conferenceStatistics';
import type { ConferencingParticipant } from '../../conferencing';
import { ConferencePropertyKey } from './ConferencePropertyKey';
import type { ConferenceStay } from './ConferenceStay';

/** Every client calls its main endpoint by its participant's id, and the one that carries its screen "c" and the id. */
const DISPLAY_NAME = /^c?(\d+)$/;
const TRANSCRIBER = 'Transcriber';

export const isTranscriber = ({ displayName }: ConferencingParticipant) => displayName === TRANSCRIBER;
export const isSipGateway = (participant: ConferencingParticipant) =>
  Boolean(participant.getProperty(ConferencePropertyKey.SIP_GATEWAY));

/** The endpoints of the conferencing service, and the participants of the meeting that they are. */
export class EndpointMap {
  readonly #owner: ConferenceStay;
  /** Participants by endpoint id. */
  readonly idMap = new Map<string, EndpointOwner>();
  /** From a participant's id to their main endpoint. */
  readonly quenzoMap = new Map<string, string>();

  constructor(owner: ConferenceStay) {
    this.#owner = owner;
  }

  /** The id in an endpoint's name ("123", "c123"), and the participant's own ("123"). */
  getParticipantIds(endpointId: string | undefined): [displayNameId: string, participantId?: string] {
    const { conference, participantId, isContentChannel } = this.#owner;
    if (!endpointId || !conference) return [''];
    if (endpointId === conference.endpointId)
      return isContentChannel ? [`c${participantId}`, String(participantId)] : [String(participantId)];
    const participant = conference.getParticipant(endpointId);
    if (participant && (isSipGateway(participant) || isTranscriber(participant))) return [''];
    const [displayName, id] = DISPLAY_NAME.exec(participant?.displayName ?? '') ?? [];
    if (displayName && id) return [displayName, id];
    Logger.warn('getParticipantIds', 'Invalid ID', endpointId);
    return [''];
  }

  getQuenzoParticipantId = (endpointId: string | undefined): string => this.getParticipantIds(endpointId)[0];

  /** Whether another person shares a screen. */
  hasOtherScreen(): boolean {
    const { conference, participantId } = this.#owner;
    return (conference?.getParticipants() ?? []).some(
      ({ displayName }) => /^c\d+$/.test(displayName) && displayName !== `c${participantId}`,
    );
  }

  add(endpointId: string): void {
    const participantId = this.getQuenzoParticipantId(endpointId);
    if (!participantId) return;
    this.idMap.set(endpointId, { participantId, channel: MediaChannelType.VIDEO });
    this.quenzoMap.set(participantId, endpointId);
  }

  /** The endpoint turns out to carry somebody's screen. */
  markScreen(endpointId: string, ownerId: string): void {
    this.quenzoMap.delete(`c${ownerId}`);
    // the viewer's own screen comes back as one more endpoint
    if (ownerId === String(this.#owner.participantId)) this.idMap.delete(endpointId);
    else this.idMap.set(endpointId, { participantId: ownerId, channel: MediaChannelType.CONTENT });
  }

  remove(endpointId: string): void {
    const held = this.idMap.get(endpointId);
    this.idMap.delete(endpointId);
    // who came back meanwhile has another endpoint by now
    if (held?.channel === MediaChannelType.VIDEO && this.quenzoMap.get(held.participantId) === endpointId)
      this.quenzoMap.delete(held.participantId);
  }

  clear(): void {
    this.idMap.clear();
    this.quenzoMap.clear();
  }
}
