import { Logger } from '@/core/errors';
import { Meeting } from '../MeetingLink';
import { Phone } from '../phone/Phone';
import { PhoneActions } from '../phone/PhoneActions';
import type { AudioConnectionStats } from '../phone/phonePayloads';
import { type AudioSample, type AudioTransport, audioSample, audioTransport } from './audioSample';

/** More is heard as gaps, in per cent. */
const POOR_LOSS = 20;

type Figures = AudioSample['in'];

const since = (key: 'bytes' | 'packets' | 'packetsLost' | 'timestamp', now: Figures, before: Figures) =>
  (now[key] ?? 0) - (before[key] ?? 0);

/** In kilobits a second. */
function bitrate(now: Figures, before: Figures): number {
  const ms = since('timestamp', now, before);
  return ms > 0 ? Math.round((8 * since('bytes', now, before)) / ms) : 0;
}

/** In per cent. What was sent counts the lost packets in; what came in doesn't. */
function loss(now: Figures, before: Figures, countsLost: boolean): number {
  const lost = since('packetsLost', now, before);
  const all = since('packets', now, before) + (countsLost ? 0 : lost);
  return all > 0 ? Math.max(0, Math.round((100 * lost) / all)) : 0;
}

export function compareAudio(
  now: AudioSample,
  before: AudioSample,
  serverRegion: string | undefined,
): AudioConnectionStats {
  return {
    roundTripTime: Math.max(now.out.roundTripTime ?? 0, now.currentRoundTripTime ?? 0),
    jitter: { upload: now.out.jitter ?? 0, download: now.in.jitter ?? 0 },
    packetLoss: { upload: loss(now.out, before.out, true), download: loss(now.in, before.in, false) },
    bitrate: { upload: bitrate(now.out, before.out), download: bitrate(now.in, before.in) },
    avgJBDelay: now.in.avgJBDelay,
    transport: { ...now.transport },
    codec: now.out.codec,
    ...(serverRegion && { serverRegion }),
  };
}

/** Follows how well the viewer is heard and hears, for one stay in a conference. */
export class AudioStats {
  #last: AudioSample | undefined;

  async getStats(
    connection: Pick<RTCPeerConnection, 'getStats'>,
    serverRegion: string | undefined,
  ): Promise<void> {
    try {
      const reports = [...(await connection.getStats()).values()];
      // known as soon as the connection stands, also while nobody else is heard
      const transport = audioTransport(reports);
      if (transport) this.#followTransport(transport);
      const sample = audioSample(reports);
      const before = this.#last;
      this.#last = sample;
      const stats = sample && before && compareAudio(sample, before, serverRegion);
      if (stats) PhoneActions.receiveConnectionStats(stats);
      const isGood = !stats || stats.packetLoss.download <= POOR_LOSS;
      if (Phone.isGoodQuality() === isGood) return;
      if (isGood) PhoneActions.connectionGoodQuality();
      else PhoneActions.connectionPoorQuality();
    } catch (error) {
      // the connection was closed meanwhile
      Logger.debug('AudioStats', error);
    }
  }

  #followTransport(transport: AudioTransport): void {
    const { protocol, local, remote, networkType = '', candidateType = '' } = transport;
    if (Phone.getConnectionProtocol() === protocol) return;
    Meeting.actions.phoneUpdateProtocol(protocol, local, remote, networkType, candidateType);
    PhoneActions.connectionProtocol(protocol);
  }
}
