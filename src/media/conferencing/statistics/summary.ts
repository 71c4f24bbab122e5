/*
 * Adds up what each connection measured and files the streams under endpoint and source name.
 * Totals come first, because loss and round trip decide the quality; then the streams are entered
 * one by one into the maps of the same record. What this endpoint sends appears once per
 * connection, so those entries meet under one name and are merged.
 */
import { sourceName } from '../tracks/RemoteMediaTrack';
import type { ConferenceStatistics, MediaKind, UpDown } from '../types';
import type { ConnectionFigures, StreamFigures, Streams } from './ConnectionFigures';
import { connectionQuality } from './quality';

/** The figures of all connections as one record, as this endpoint sees the call. */
export function summarize(
  me: string,
  region: string | undefined,
  connections: ReadonlyMap<string, ConnectionFigures>,
): ConferenceStatistics {
  const all = [...connections.values()];
  const sum = (read: (figures: ConnectionFigures) => number | undefined) =>
    all.reduce((total, figures) => total + (read(figures) ?? 0), 0);
  // Rounds after adding, so that fractions of single connections don't pile up. A missing figure
  // counts as 0.
  const sums = (read: (figures: ConnectionFigures) => Partial<UpDown>): UpDown => ({
    upload: Math.round(sum((figures) => read(figures).upload)),
    download: Math.round(sum((figures) => read(figures).download)),
  });

  const audio = sums(({ bitrate }) => bitrate.audio);
  const video = sums(({ bitrate }) => bitrate.video);
  const lost = sums((figures) => figures.lost);
  const carried = sums((figures) => figures.carried);
  // The two sides need different totals: packets sent already include those that got lost on the
  // way, while packets received don't.
  const packetLoss = {
    upload: percent(lost.upload, carried.upload),
    download: percent(lost.download, carried.download + lost.download),
  };
  const trips = all.flatMap(({ rtt }) => rtt ?? []);
  // Connections without a round trip are left out of the mean. The length check also guards
  // reduce, which throws on an empty array without a start value.
  const rtt = trips.length ? Math.round(trips.reduce((a, b) => a + b) / trips.length) : undefined;
  // Without any round trip 0 stands in for it, so the loss alone decides the quality.
  const statistics: ConferenceStatistics = {
    resolution: {},
    framerate: {},
    codec: {},
    jitter: {},
    rtt,
    serverRegion: region,
    quality: connectionQuality({ loss: Math.max(packetLoss.upload, packetLoss.download), rtt: rtt ?? 0 }),
    bitrate: {
      upload: audio.upload + video.upload,
      download: audio.download + video.download,
      audio,
      video,
    },
    packetLoss,
    bandwidth: sums(({ bandwidth }) => bandwidth),
    transport: all.flatMap(({ transport }) => transport ?? []),
  };
  for (const [endpointId, { sent, received, others = [] }] of connections) {
    addStreams(statistics, me, sent);
    addStreams(statistics, endpointId, received);
    for (const [owner, streams] of others) addStreams(statistics, owner, streams);
  }
  return statistics;
}

/**
 * No packets at all means no loss rather than a division by zero. The cap holds where more are
 * reported lost than carried: 3 of 2 gives 100.
 */
const percent = (part: number, whole: number) =>
  whole ? Math.min(100, Math.round((100 * part) / whole)) : 0;

function addStreams(statistics: ConferenceStatistics, endpointId: string, streams: Streams): void {
  for (const [kind, { size, frameRate, codec, jitter }] of Object.entries(streams) as [
    MediaKind,
    StreamFigures,
  ][]) {
    const source = sourceName(endpointId, kind);
    // An undefined value leaves an earlier entry alone, and other sources of the endpoint are
    // kept.
    const put = <T>(map: Record<string, Record<string, T>> | undefined, value: T | undefined) => {
      if (map && value !== undefined) map[endpointId] = { ...map[endpointId], [source]: value };
    };
    // what goes to several receivers in several sizes counts in its largest
    const shown = statistics.resolution?.[endpointId]?.[source];
    // Size and frame rate change together, so the rate shown belongs to the picture shown. After
    // 360 lines, 180 are skipped, while an equal height replaces the entry.
    if (!size || !shown || size.height >= shown.height) {
      put(statistics.resolution, size);
      put(statistics.framerate, frameRate === undefined ? undefined : Math.round(frameRate));
    }
    put(statistics.codec, codec ? { [kind]: codec } : undefined);
    put(statistics.jitter, jitter === undefined ? undefined : { jitter });
  }
}
