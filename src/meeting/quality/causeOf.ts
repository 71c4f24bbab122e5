import type { FilledMessage } from '@/locales';
import type { ParticipantMediaStats } from './MediaStatsStore';

/** From here on people notice it. */
const LOSS = 3;
const ROUND_TRIP_MS = 400;
const JITTER_MS = 50;
/** A picture this small, in a connection that carries less than this many kbps, is so because of it. */
const SMALL = 270;
const NARROW = 250;

/** What is wrong with somebody's connection, as one would say it: the worst of all. Nothing when it is good. */
export function causeOf(
  { videoStats, audioStats, usualLoss }: ParticipantMediaStats,
  { isCurrent, name = '' }: { readonly isCurrent: boolean; readonly name?: string },
): FilledMessage | undefined {
  const loss = usualLoss ?? audioStats?.packetLoss;
  const [upload, download] = [Math.round(loss?.upload ?? 0), Math.round(loss?.download ?? 0)];
  const roundTrip = videoStats?.rtt ?? (audioStats?.roundTripTime ?? 0) * 1000;
  const jitter = Math.max(audioStats?.jitter.upload ?? 0, audioStats?.jitter.download ?? 0) * 1000;
  const height = videoStats?.sendingResolution?.height ?? SMALL + 1;
  const room = height <= SMALL ? videoStats?.bandwidth?.upload : 0;
  const whose = isCurrent ? 'own' : 'other';
  const causes: { readonly weight: number; readonly said: FilledMessage }[] = [
    {
      weight: upload / LOSS,
      said: { id: `stats.cause.${whose}.loses_sent`, values: { name, loss: upload } },
    },
    {
      weight: download / LOSS,
      said: { id: `stats.cause.${whose}.loses_received`, values: { name, loss: download } },
    },
    {
      weight: roundTrip / ROUND_TRIP_MS,
      said: {
        id: `stats.cause.${whose}.late`,
        // one way
        values: { name, seconds: Math.round(roundTrip / 200) / 10 },
      },
    },
    { weight: jitter / JITTER_MS, said: { id: 'stats.cause.own.uneven' } },
    { weight: room ? NARROW / room : 0, said: { id: 'stats.cause.own.narrow', values: { rate: room } } },
  ];
  const [worst] = causes.sort((a, b) => b.weight - a.weight);
  return worst && worst.weight >= 1 ? worst.said : undefined;
}
