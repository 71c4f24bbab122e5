import type { CallConnection, MediaKind, TransportStats, UpDown } from '../types';

/** The fields of the browser's reports that are read here. */
export interface Report {
  id: string;
  type: string;
  timestamp: number;
  kind?: MediaKind;
  mid?: string;
  codecId?: string;
  mimeType?: string;
  jitter?: number;
  bytesSent?: number;
  bytesReceived?: number;
  packetsSent?: number;
  packetsReceived?: number;
  packetsLost?: number;
  frameWidth?: number;
  frameHeight?: number;
  framesPerSecond?: number;
  nominated?: boolean;
  state?: string;
  currentRoundTripTime?: number;
  availableOutgoingBitrate?: number;
  availableIncomingBitrate?: number;
  localCandidateId?: string;
  remoteCandidateId?: string;
  address?: string;
  port?: number;
  protocol?: string;
  relayProtocol?: string;
  networkType?: string;
  candidateType?: string;
}

export interface StreamFigures {
  size?: { width: number; height: number };
  frameRate?: number;
  codec?: string;
  jitter?: number;
}

/** What one peer connection did since it was last asked. */
export interface ConnectionFigures {
  /** In kbps. */
  bitrate: Record<MediaKind, UpDown>;
  /** In packets. */
  lost: UpDown;
  carried: UpDown;
  /** In ms. */
  rtt?: number;
  /** In kbps. */
  bandwidth: Partial<UpDown>;
  transport?: TransportStats;
  sent: Streams;
  received: Streams;
  /** What comes in by endpoint, where a connection carries the media of many. */
  others?: Map<string, Streams>;
}
export type Streams = Partial<Record<MediaKind, StreamFigures>>;

/** One of the connections that a call has. */
export interface MeasuredConnection {
  /** The endpoint that it leads to. */
  readonly endpointId: string;
  readonly connection: CallConnection;
  readonly connected: boolean;
  /** The other side's video comes in. */
  readonly forwarded: boolean;
  /** Fits what it sends to what is captured now. */
  refresh(): void;
  /** The endpoint whose media come over a line, where the connection carries those of many. */
  ownerOf?(mid: string): string | undefined;
}

/** Reads a peer connection's reports, each time against the last. */
export class FigureReader {
  #last: ReadonlyMap<string, Report> = new Map();

  read(all: ReadonlyMap<string, Report>, ownerOf?: MeasuredConnection['ownerOf']): ConnectionFigures {
    const figures: ConnectionFigures = {
      bitrate: { audio: { upload: 0, download: 0 }, video: { upload: 0, download: 0 } },
      lost: { upload: 0, download: 0 },
      carried: { upload: 0, download: 0 },
      bandwidth: {},
      sent: {},
      received: {},
      ...(ownerOf && { others: new Map() }),
    };
    for (const report of all.values()) {
      const since = (key: keyof Report) =>
        Math.max(0, Number(report[key] ?? 0) - Number(this.#last.get(report.id)?.[key] ?? report[key] ?? 0));
      const seconds = since('timestamp') / 1000;
      const { kind } = report;
      if (report.type === 'outbound-rtp' && kind) {
        if (seconds) figures.bitrate[kind].upload += (since('bytesSent') * 8) / 1000 / seconds;
        figures.carried.upload += since('packetsSent');
        // a picture may go in several sizes at once: the largest counts
        const sent = stream(report, all);
        const height = figures.sent[kind]?.size?.height ?? 0;
        if ((sent.size?.height ?? 0) >= height) figures.sent[kind] = { ...figures.sent[kind], ...sent };
      } else if (report.type === 'inbound-rtp' && kind) {
        if (seconds) figures.bitrate[kind].download += (since('bytesReceived') * 8) / 1000 / seconds;
        figures.carried.download += since('packetsReceived');
        figures.lost.download += since('packetsLost');
        const owner = ownerOf?.(report.mid ?? '');
        const streams = ownerOf ? (figures.others!.get(owner ?? '') ?? {}) : figures.received;
        streams[kind] = { ...stream(report, all), jitter: report.jitter };
        if (owner) figures.others!.set(owner, streams);
      } else if (report.type === 'remote-inbound-rtp' && kind) {
        figures.lost.upload += since('packetsLost');
        figures.sent[kind] = { ...figures.sent[kind], jitter: report.jitter };
      } else if (report.type === 'candidate-pair' && report.nominated && report.state === 'succeeded')
        Object.assign(figures, way(report, all));
    }
    this.#last = all;
    return figures;
  }
}

function stream(report: Report, all: ReadonlyMap<string, Report>): StreamFigures {
  const { frameWidth: width, frameHeight: height, framesPerSecond: frameRate } = report;
  const codec = all.get(report.codecId ?? '')?.mimeType?.split('/')[1];
  return { codec, frameRate, size: width && height ? { width, height } : undefined };
}

function way(pair: Report, all: ReadonlyMap<string, Report>): Partial<ConnectionFigures> {
  const local = all.get(pair.localCandidateId ?? '');
  const remote = all.get(pair.remoteCandidateId ?? '');
  const address = (candidate?: Report) => `${candidate?.address ?? ''}:${candidate?.port ?? ''}`;
  const kbps = (rate?: number) => (rate === undefined ? undefined : Math.round(rate / 1000));
  return {
    rtt: pair.currentRoundTripTime === undefined ? undefined : pair.currentRoundTripTime * 1000,
    bandwidth: {
      upload: kbps(pair.availableOutgoingBitrate),
      download: kbps(pair.availableIncomingBitrate),
    },
    transport: {
      type: local?.relayProtocol ?? local?.protocol ?? '',
      localip: address(local),
      ip: address(remote),
      networkType: local?.networkType,
      localCandidateType: local?.candidateType,
      remoteCandidateType: remote?.candidateType,
    },
  };
}
