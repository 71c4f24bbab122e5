/*
 * Follows figures from raw browser reports through FigureReader and summarize to the finished
 * record, then checks the quality scale and the reading of foreign figures by themselves. The
 * reports hold running totals, so a reader needs one earlier read before its differences mean
 * anything.
 */
import { expect, test } from 'vitest';
import { FigureReader, type Report } from './ConnectionFigures';
import { connectionQuality } from './quality';
import { readFigures } from './readFigures';
import { summarize } from './summary';

/** Two seconds of a call, as the browser reports it. */
const reports = (seconds: number, lost = 0) =>
  new Map(
    (
      [
        { id: 'c', type: 'codec', mimeType: 'video/VP8' },
        {
          id: 'o',
          type: 'outbound-rtp',
          kind: 'video',
          codecId: 'c',
          bytesSent: 50_000 * seconds,
          packetsSent: 50 * seconds,
          frameWidth: 640,
          frameHeight: 360,
          framesPerSecond: 30,
        },
        {
          id: 'i',
          type: 'inbound-rtp',
          kind: 'video',
          codecId: 'c',
          bytesReceived: 25_000 * seconds,
          packetsReceived: 25 * seconds,
          packetsLost: lost,
          jitter: 0.004,
          frameWidth: 320,
          frameHeight: 180,
          framesPerSecond: 15,
        },
        { id: 'r', type: 'remote-inbound-rtp', kind: 'video', packetsLost: 5 * seconds, jitter: 0.002 },
        {
          id: 'l',
          type: 'local-candidate',
          address: '10.0.0.1',
          port: 1000,
          protocol: 'udp',
          relayProtocol: 'tls',
          networkType: 'wifi',
          candidateType: 'relay',
        },
        { id: 'm', type: 'remote-candidate', address: '10.0.0.2', port: 2000, candidateType: 'host' },
        {
          id: 'p',
          type: 'candidate-pair',
          nominated: true,
          state: 'succeeded',
          currentRoundTripTime: 0.04,
          availableOutgoingBitrate: 900_000,
          localCandidateId: 'l',
          remoteCandidateId: 'm',
        },
      ] satisfies Omit<Report, 'timestamp'>[]
    ).map((report) => [report.id, { timestamp: seconds * 1000, ...report }]),
  );

test('the figures of two connections become one record', () => {
  const [one, two] = [new FigureReader(), new FigureReader()];
  // The first read only sets the starting point: with nothing to compare against, every difference
  // is 0. The second, at 12 seconds, then covers exactly two seconds.
  one.read(reports(10));
  two.read(reports(10));
  const small = two.read(reports(12));
  // Makes the second connection send a smaller picture than the first. The record must still show
  // 640 by 360 for this endpoint.
  small.sent.video!.size = { width: 320, height: 180 };
  const record = summarize(
    'me',
    'ny',
    new Map([
      ['x', one.read(reports(12, 10))],
      ['y', small],
    ]),
  );
  // Each connection sends 100,000 bytes in two seconds, which is 400 kbps, so both give 800.
  // Upload loss is 20 of 200 packets sent, 10 per cent. Download loss is 10 of 110, the 100 that
  // arrived plus the 10 that did not, rounded to 9. The worse loss of 10 sets the quality to 60,
  // as a round trip of 40 ms alone would give 100.
  expect(record).toEqual({
    // of what is sent in several sizes, the largest counts
    resolution: {
      me: { 'me-v0': { width: 640, height: 360 } },
      x: { 'x-v0': { width: 320, height: 180 } },
      y: { 'y-v0': { width: 320, height: 180 } },
    },
    framerate: { me: { 'me-v0': 30 }, x: { 'x-v0': 15 }, y: { 'y-v0': 15 } },
    codec: {
      me: { 'me-v0': { video: 'VP8' } },
      x: { 'x-v0': { video: 'VP8' } },
      y: { 'y-v0': { video: 'VP8' } },
    },
    jitter: {
      me: { 'me-v0': { jitter: 0.002 } },
      x: { 'x-v0': { jitter: 0.004 } },
      y: { 'y-v0': { jitter: 0.004 } },
    },
    rtt: 40,
    serverRegion: 'ny',
    quality: 60,
    bitrate: {
      upload: 800,
      download: 400,
      audio: { upload: 0, download: 0 },
      video: { upload: 800, download: 400 },
    },
    packetLoss: { upload: 10, download: 9 },
    bandwidth: { upload: 1800, download: 0 },
    transport: Array(2).fill({
      type: 'tls',
      localip: '10.0.0.1:1000',
      ip: '10.0.0.2:2000',
      networkType: 'wifi',
      localCandidateType: 'relay',
      remoteCandidateType: 'host',
    }),
  });
});

// Values between two points are interpolated: 6 per cent lies halfway from 2 to 10, so the quality
// is halfway from 90 to 60, which is 75. Beyond the last point its quality stays, as with 80 per
// cent and 9,000 ms.
test.each([
  [0, 20, 100],
  [1, 20, 95],
  [6, 20, 75],
  [0, 550, 75],
  [80, 20, 0],
  [0, 9_000, 10],
])('%i %% loss and %i ms are a quality of %i', (loss, rtt, expected) =>
  expect(connectionQuality({ loss, rtt })).toBe(expected),
);

/**
 * Neither member can be called, so turning this object into text or a number throws. The check has
 * to refuse it without converting it.
 */
const hostile = { toString: 1, valueOf: 1 };
test.each([
  [{ rtt: 20, quality: 90, serverRegion: 'eu', packetLoss: { upload: 0, download: 1 } }, true],
  [{ bandwidth: {}, bitrate: { upload: 1, download: 1, audio: { upload: 1 }, video: { upload: 1 } } }, true],
  [{ serverRegion: hostile }, false],
  [{ rtt: hostile }, false],
  [{ bitrate: { upload: 1, download: 1, video: { upload: hostile } } }, false],
  [{ packetLoss: null }, false],
])('figures that another page sends are figures: %j, %s', (said, areFigures) => {
  // The extra transport field is not among those that readFigures copies, so it must be gone from
  // the result and must not cause a refusal.
  const read = () => readFigures({ ...said, transport: [{ networkType: hostile }] } as never);
  if (areFigures) expect(read()).toEqual(said);
  else expect(read).toThrow(TypeError);
});
