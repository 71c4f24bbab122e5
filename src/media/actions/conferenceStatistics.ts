import { mergeWith, omit } from 'es-toolkit';
import { MediaChannelType } from '@/core/constants';
import type { BySource, ConferenceStatistics } from '../conferencing';
import type { VideoConnectionStats } from './enginePayloads';

/** Whose endpoint it is, and of which connection. */
export interface EndpointOwner {
  readonly participantId: string;
  readonly channel: MediaChannelType;
}
export type EndpointMap = ReadonlyMap<string, EndpointOwner>;
type StatsById = Record<string, VideoConnectionStats>;

const SOURCE_KEYS = ['resolution', 'framerate', 'codec', 'jitter'] as const;

/** The figures of the connection itself, beside those of the pictures and sounds on it. */
export function connectionFields(report: ConferenceStatistics): VideoConnectionStats {
  const { receiveTime, rtt, serverRegion, quality, bitrate, packetLoss, bandwidth, transport } = report;
  return {
    receiveTime,
    rtt,
    serverRegion,
    quality: quality === undefined ? undefined : Math.round(quality * 100) / 100,
    ...(bitrate && { bitrate: omit(bitrate, ['audio']) }),
    packetLoss,
    bandwidth,
    transport: transport?.[0],
  };
}

/** Sorts what one endpoint reports by participant: cameras apart from the screens of others. */
export function byParticipant(
  report: ConferenceStatistics,
  subjectId: string,
  endpoints: EndpointMap,
): { main: StatsById; content: StatsById } {
  const main: StatsById = { [subjectId]: {} };
  const content: StatsById = {};
  for (const key of SOURCE_KEYS)
    for (const [endpointId, sources] of Object.entries((report[key] ?? {}) as BySource<unknown>)) {
      const owner = endpoints.get(endpointId);
      if (!owner?.participantId) continue;
      const { participantId, channel } = owner;
      const isOtherScreen = channel === MediaChannelType.CONTENT && participantId !== subjectId;
      const entries = isOtherScreen ? content : main;
      for (const value of Object.values(sources))
        entries[participantId] = mergeDeep(entries[participantId], { channel, [key]: value });
    }
  return { main, content };
}

/** A field without a value never overwrites one. */
export const mergeDeep = (held: VideoConnectionStats | undefined, more: object): VideoConnectionStats =>
  mergeWith({ ...held }, more, (target, source) => (source === undefined ? target : undefined));
