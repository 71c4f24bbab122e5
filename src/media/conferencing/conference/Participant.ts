import type { Peer } from '../peers/Peer';
import type { RemoteTracks } from '../peers/RemoteTracks';
import type { EndpointRecord } from '../signalling/protocol';
import type {
  ConferencingParticipant,
  MediaKind,
  ParticipantProperty,
  ParticipantRole,
  RemoteTrack,
} from '../types';

/** Another endpoint of the room. */
export class Participant implements ConferencingParticipant {
  readonly endpointId: string;
  readonly displayName: string;
  role: ParticipantRole;
  readonly properties: Record<string, ParticipantProperty>;
  /** What this page does to come to a connection with it; nothing where no media goes between the two. */
  side: 'offers' | 'answers' | undefined;
  peer: Peer | undefined;
  /** What comes in of it, whichever way. */
  remote: RemoteTracks | undefined;
  /** The number of the present connection. */
  connection = 0;

  constructor({ id, name, role, properties }: EndpointRecord) {
    this.endpointId = id;
    this.displayName = name;
    this.role = role;
    this.properties = { ...properties };
  }

  getProperty(key: string): ParticipantProperty {
    return this.properties[key];
  }

  getTracks(kind?: MediaKind): RemoteTrack[] {
    const tracks = [...(this.remote?.tracks.values() ?? [])];
    return kind ? tracks.filter((track) => track.kind === kind) : tracks;
  }
}

/** Whose screen an endpoint of this name carries. */
export const screenOwner = (name: string | undefined): string | undefined => /^c(\d+)$/.exec(name ?? '')?.[1];

/** Screens only send, and never back to whoever shares them. */
export function exchangeMedia(one: string, other: string): boolean {
  const [a, b] = [screenOwner(one), screenOwner(other)];
  return !(a && b) && a !== other && b !== one;
}
