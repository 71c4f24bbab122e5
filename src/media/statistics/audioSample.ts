/** One look at the viewer's audio, from the reports of a peer connection. */
export interface AudioSample {
  /** The round trip on the way that is in use, in seconds. */
  readonly currentRoundTripTime?: number;
  readonly transport?: AudioTransport;
  /** What the viewer sends, with what the other side says of it. */
  readonly out: Direction & { readonly codec?: { readonly mimeType: string; readonly clockRate: number } };
  /** What comes in, from everybody together. */
  readonly in: Direction;
}

export interface AudioTransport {
  readonly protocol: string;
  readonly local: string;
  readonly remote: string;
  readonly networkType?: string;
  readonly candidateType?: string;
}

interface Direction {
  readonly timestamp?: number;
  readonly bytes?: number;
  readonly packets?: number;
  readonly packetsLost?: number;
  /** In seconds, like all times here. */
  readonly jitter?: number;
  readonly roundTripTime?: number;
  readonly avgJBDelay?: number;
}

// biome-ignore lint/suspicious/noExplicitAny: each browser reports other fields
type Report = Record<string, any>;
const ofNumbers = (values: readonly unknown[]) =>
  values.filter((value) => Number.isFinite(value)) as number[];
const sum = (values: readonly unknown[]) => ofNumbers(values).reduce((total, value) => total + value, 0);
const mean = (values: readonly unknown[]) => {
  const numbers = ofNumbers(values);
  return numbers.length > 0 ? sum(numbers) / numbers.length : undefined;
};

/** The way that is in use. */
const activePair = (reports: readonly Report[]) =>
  reports.find(
    ({ type, nominated, state }) => type === 'candidate-pair' && nominated && state === 'succeeded',
  );

/** Nothing while there is no way yet. */
export function audioTransport(reports: readonly Report[]): AudioTransport | undefined {
  const pair = activePair(reports);
  const find = (id: unknown) => reports.find((report) => id !== undefined && report.id === id);
  const [local, remote] = [find(pair?.localCandidateId), find(pair?.remoteCandidateId)];
  const protocol = local?.relayProtocol ?? local?.protocol;
  if (!protocol) return undefined;
  const addressOf = (candidate: Report | undefined) =>
    [candidate?.address ?? candidate?.ip, candidate?.port].filter(Boolean).join(':');
  return {
    protocol,
    local: addressOf(local),
    remote: addressOf(remote),
    networkType: local?.networkType,
    candidateType: local?.candidateType,
  };
}

/** Nothing while no sound comes in. */
export function audioSample(reports: readonly Report[]): AudioSample | undefined {
  const sounds = reports.filter(({ kind, mediaType }) => (kind ?? mediaType) === 'audio');
  const find = (type: string) => sounds.find((report) => report.type === type);
  const [sent, heard] = [find('outbound-rtp'), find('remote-inbound-rtp')];
  const received = sounds.filter(({ type }) => type === 'inbound-rtp');
  const timestamp = received.find((report) => report.timestamp)?.timestamp;
  if (!timestamp) return undefined;
  const codec = reports.find(({ id }) => sent?.codecId !== undefined && id === sent.codecId);
  return {
    currentRoundTripTime: activePair(reports)?.currentRoundTripTime,
    transport: audioTransport(reports),
    out: {
      ...(codec && { codec: { mimeType: codec.mimeType, clockRate: codec.clockRate } }),
      timestamp: sent?.timestamp,
      bytes: sent?.bytesSent,
      packets: sent?.packetsSent,
      packetsLost: heard?.packetsLost,
      jitter: heard?.jitter,
      roundTripTime: heard?.roundTripTime,
    },
    in: {
      timestamp,
      bytes: sum(received.map(({ bytesReceived }) => bytesReceived)),
      packets: sum(received.map(({ packetsReceived }) => packetsReceived)),
      packetsLost: sum(received.map(({ packetsLost }) => packetsLost)),
      jitter: mean(received.map(({ jitter }) => jitter)),
      avgJBDelay: mean(
        received.map(
          ({ jitterBufferDelay, jitterBufferEmittedCount }) => jitterBufferDelay / jitterBufferEmittedCount,
        ),
      ),
    },
  };
}
