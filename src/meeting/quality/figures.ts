/*
 * Turns raw connection stats into lines of text that a table can show as they are. The two
 * exported builders, one for sound and one for pictures, pick the fields, bring them to the unit
 * shown and leave out lines without content; the small helpers write numbers, sizes, regions and
 * transports. Nothing is stored here: the language comes from dayjs and the words from the say
 * function passed in.
 */
import { dayjs } from '@/core/formats';
import { type MessageId, messageFor, serverText } from '@/locales';
import type { AudioConnectionStats, VideoConnectionStats } from '@/media';
import type { Say } from '@/ui/text';

/** One line of figures: what goes out and what comes in, or one value for both. */
export interface Figure {
  readonly title: MessageId;
  /**
   * The length carries the meaning: a single value is drawn across both columns, so a figure known
   * in one direction needs the placeholder in the other.
   */
  readonly values: readonly [both: string] | readonly [sending: string, receiving: string];
  /** For those who look into trouble. */
  readonly isExtra?: boolean;
}
type UpAndDown = { readonly upload?: number | undefined; readonly download?: number | undefined };

/**
 * Stands for a value that was not measured, which is different from a measured 0.
 */
const NONE = '--';

const write = (
  value: number | undefined,
  unit: string,
  { factor = 1, decimals = 0 }: { readonly factor?: number; readonly decimals?: number } = {},
) => {
  // Catches undefined, NaN and infinity alike, while 0 passes and is written out. This check is
  // also what makes the assertion below hold.
  if (!Number.isFinite(value)) return NONE;
  // Equal minimum and maximum keep the decimals steady while figures change: 0.0123 with factor
  // 1000 and two decimals reads "12.30 ms" in English.
  const form = { useGrouping: false, minimumFractionDigits: decimals, maximumFractionDigits: decimals };
  return `${(value! * factor).toLocaleString(dayjs.locale(), form)} ${unit}`;
};

/**
 * Each direction is checked by itself, so one may show a number and the other the placeholder.
 */
const both = (
  { upload, download }: UpAndDown,
  unit: string,
  form?: Parameters<typeof write>[2],
): [string, string] => [write(upload, unit, form), write(download, unit, form)];

/** Who runs the service names its places: a name that the tables don't know is said as it is. */
const regionOf = (region: string | undefined, say: Say) =>
  region ? say(messageFor('stats.region.', region.slice(0, 2), serverText(region))) : NONE;

/**
 * A width or height of 0 counts as no picture.
 */
const sizeOf = (size: { readonly width: number; readonly height: number } | undefined) =>
  size?.width && size.height ? `${size.width} x ${size.height}` : NONE;

/** How large the picture is that the viewer sends, or that arrives of somebody else. */
export function pictureSize({ sendingResolution, resolution }: VideoConnectionStats, say: Say) {
  // What is sent goes first and is told by its height alone, such as 360 with the suffix; a
  // received picture gives both sides, "640 x 360".
  if (sendingResolution?.height) return `${sendingResolution.height}${say('stats.video.suffix')}`;
  return resolution?.width && resolution.height ? sizeOf(resolution) : undefined;
}

/** "video/VP8" is "VP8". */
const codecOf = (text: string | undefined) => text?.replace(/^.*\//, '') || NONE;

/**
 * Accepts differently shaped reports by trying one field name after another. For example, protocol
 * "udp", localCandidateType "relay" and networkType "wifi" give "wifi (udp relay)"; without
 * networkType it is "udp relay".
 */
function transportOf(transport: object | undefined): string | undefined {
  const { networkType, protocol, type, candidateType, localCandidateType } = (transport ?? {}) as Partial<
    Record<string, string>
  >;
  const way = protocol ?? type;
  const kind = [way, candidateType ?? localCandidateType].filter(Boolean).join(' ');
  // With neither protocol nor type there is no line at all, even if the candidate type is known.
  return way && (networkType ? `${networkType} (${kind})` : kind);
}

/** The lines that there is something to say in. */
const known = (figures: readonly (Figure | false | undefined)[]) =>
  figures.filter((figure): figure is Figure => Boolean(figure));

/**
 * Times arrive in seconds here, hence the factor 1000 on each of them. The first four lines are
 * listed even when unmeasured, with placeholders.
 */
export function audioFigures(stats: AudioConnectionStats, say: Say): Figure[] {
  const { serverRegion, roundTripTime, jitter, avgJBDelay, packetLoss, bitrate, codec } = stats;
  const ms = say('stats.ms');
  const transport = transportOf(stats.transport);
  return known([
    { title: 'stats.rtt', values: [write(roundTripTime, ms, { factor: 1000 })] },
    { title: 'stats.jitter', values: both(jitter, ms, { factor: 1000, decimals: 2 }) },
    { title: 'stats.packet_loss', values: both(packetLoss, '%') },
    { title: 'stats.bitrate', values: both(bitrate, say('stats.kbps')) },
    { title: 'stats.avg_jb_delay', values: [NONE, write(avgJBDelay, ms, { factor: 1000 })], isExtra: true },
    serverRegion && { title: 'stats.audio.region', values: [regionOf(serverRegion, say)], isExtra: true },
    codec && {
      title: 'stats.codec',
      values: [`${codecOf(codec.mimeType)} @ ${codec.clockRate} Hz`],
      isExtra: true,
    },
    transport && { title: 'stats.transport', values: [transport], isExtra: true },
  ] as (Figure | undefined)[]);
}

/**
 * Unlike for sound, the round trip is in milliseconds already and gets no factor, whereas jitter
 * is still in seconds. Most lines vanish when their field is absent; resolution and frame rate
 * stay, with placeholders. There is one frame rate for both directions, and it is written only in
 * a column whose picture size is known.
 */
export function videoFigures(stats: VideoConnectionStats, say: Say): Figure[] {
  const { rtt, jitter, packetLoss, sendingResolution, resolution, framerate, bitrate, bandwidth, codec } =
    stats;
  const [fps, kbps, ms] = [say('stats.framerate.suffix'), say('stats.kbps'), say('stats.ms')];
  const transport = transportOf(stats.transport);
  return known([
    rtt !== undefined && { title: 'stats.rtt', values: [write(rtt, ms)] },
    jitter && { title: 'stats.jitter', values: [write(jitter.jitter, ms, { factor: 1000, decimals: 2 })] },
    packetLoss && { title: 'stats.packet_loss', values: both(packetLoss, '%') },
    { title: 'stats.resolution', values: [sizeOf(sendingResolution), sizeOf(resolution)] },
    {
      title: 'stats.framerate',
      values: [write(sendingResolution && framerate, fps), write(resolution && framerate, fps)],
    },
    bitrate?.video && { title: 'stats.bitrate', values: both(bitrate.video, kbps) },
    bandwidth && {
      title: 'stats.bandwidth', // browsers that don't estimate it say 0
      values: both(
        { upload: bandwidth.upload || undefined, download: bandwidth.download || undefined },
        kbps,
      ),
      isExtra: true,
    },
    stats.serverRegion && {
      title: 'stats.video.region',
      values: [regionOf(stats.serverRegion, say)],
      isExtra: true,
    },
    codec?.video && { title: 'stats.codec', values: [codecOf(codec.video)], isExtra: true },
    transport && { title: 'stats.transport', values: [transport], isExtra: true },
  ] as (Figure | undefined)[]);
}
