/*
 * Checks the arithmetic and filtering behind the call statistics on hand-made reports. A builder
 * lays out the reports of one connection, audioSample condenses them, and compareAudio turns two
 * samples into rates and percentages; flattenStatistics gets gathered series of its own. The
 * IndexedDB import comes first because it installs globals as it loads, before the modules after
 * it are evaluated.
 */
import 'fake-indexeddb/auto';
import { expect, test } from 'vitest';
import { compareAudio } from './AudioStats';
import { audioSample, audioTransport } from './audioSample';
import { flattenStatistics } from './flattenStatistics';

/**
 * The spreads come last, so a test can add or replace fields. The local candidate carries two
 * protocols to show that the relay's 'tls' wins over 'udp'.
 */
const reports = (more: { sent: object; heard?: object; received: object }) => [
  {
    id: 'pair',
    type: 'candidate-pair',
    nominated: true,
    state: 'succeeded',
    currentRoundTripTime: 0.08,
    localCandidateId: 'l',
    remoteCandidateId: 'r',
  },
  {
    id: 'l',
    protocol: 'udp',
    relayProtocol: 'tls',
    address: '10.0.0.1',
    port: 1,
    networkType: 'wifi',
    candidateType: 'relay',
  },
  { id: 'r', protocol: 'udp', address: '10.0.0.2', port: 2 },
  { id: 'codec', mimeType: 'audio/opus', clockRate: 48_000 },
  { id: 'out', type: 'outbound-rtp', kind: 'audio', codecId: 'codec', ...more.sent },
  { id: 'far', type: 'remote-inbound-rtp', kind: 'audio', roundTripTime: 0.12, ...more.heard },
  { id: 'in', type: 'inbound-rtp', kind: 'audio', jitter: 0.01, ...more.received },
];

test('tells how well the viewer is heard and hears', () => {
  const before = audioSample(
    reports({
      sent: { timestamp: 1_000, bytesSent: 0, packetsSent: 1_000 },
      heard: { packetsLost: 10 },
      received: { timestamp: 1_000, bytesReceived: 0, packetsReceived: 100, packetsLost: 0 },
    }),
  )!;
  const now = audioSample(
    reports({
      sent: { timestamp: 2_000, bytesSent: 16_000, packetsSent: 1_100 },
      heard: { packetsLost: 13 },
      received: { timestamp: 2_000, bytesReceived: 8_000, packetsReceived: 175, packetsLost: 25 },
    }),
  )!;
  // In one second 16,000 bytes go out: 8 × 16,000 / 1,000 ms = 128. Upload loss is 3 of 100
  // packets sent, download loss 25 of 75 received plus 25 lost. The delay is undefined because its
  // counters are absent and the resulting NaN is left out of the mean.
  expect(compareAudio(now, before, 'ny')).toEqual({
    roundTripTime: 0.12,
    jitter: { upload: 0, download: 0.01 },
    packetLoss: { upload: 3, download: 25 },
    bitrate: { upload: 128, download: 64 },
    avgJBDelay: undefined,
    transport: {
      protocol: 'tls',
      local: '10.0.0.1:1',
      remote: '10.0.0.2:2',
      networkType: 'wifi',
      candidateType: 'relay',
    },
    codec: { mimeType: 'audio/opus', clockRate: 48_000 },
    serverRegion: 'ny',
  });
});

test('knows the way of the connection also while nobody else is heard', () => {
  // The inbound report exists but has no timestamp, and that alone means no sample.
  const alone = reports({ sent: { timestamp: 1_000 }, received: {} });
  expect([audioSample(alone), audioTransport(alone)?.protocol]).toEqual([undefined, 'tls']);
});

test('makes one row of each figure, without what names the client', () => {
  const report = (timestamp: number, bytesSent: number) => ({
    id: 'A',
    type: 'outbound-rtp',
    timestamp,
    bytesSent,
  });
  // A key ending in a dash holds whole reports, split by field; 'R-bytesSent' is a single figure
  // whose times become 'R-timestamp'.
  expect(
    flattenStatistics({
      'A-': { times: [1, 2], values: [report(1, 10), report(2, 30)] },
      'C-': { times: [1], values: [{ id: 'C', type: 'certificate', fingerprint: 'f' }] },
      'R-bytesSent': { times: [100, 200], values: [5, 7] },
      'googCertificate_1-x': { times: [1], values: [1] },
      'empty-': { times: [], values: [] },
    }),
  ).toEqual({
    'A-type': ['outbound-rtp', 'outbound-rtp'],
    'A-timestamp': [1, 2],
    'A-bytesSent': [10, 30],
    'R-bytesSent': [5, 7],
    'R-timestamp': [100, 200],
  });
  expect(flattenStatistics({})).toBeUndefined();
});
