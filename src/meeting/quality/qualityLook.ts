/*
 * Turns what is measured of a participant's connection into an icon, a modifier and usually a
 * label. Stats are read by participant id; without them there is no look at all. A stalled picture
 * or a poor phone line then overrules the measured level, which otherwise picks its entry from a
 * fixed table.
 */
import type { MessageId } from '@/locales';
import type { ParticipantRecord } from '@/meeting/state';
import type { IconName } from '@/ui/icon/Icon';
import { MediaStatsStore } from './MediaStatsStore';

export interface QualityLook {
  readonly icon: IconName;
  readonly modifier: 'very-low' | 'low' | 'mid' | 'high' | 'unknown';
  readonly label?: MessageId;
}

const VERY_LOW: QualityLook = {
  icon: 'signal-slash',
  modifier: 'very-low',
  label: 'stats.connection.very_low_quality',
};
const looks = {
  veryLow: VERY_LOW,
  low: { icon: 'signal-low', modifier: 'low', label: 'stats.connection.low_quality' },
  med: { icon: 'signal-mid', modifier: 'mid', label: 'stats.connection.medium_quality' },
  high: { icon: 'signal-high', modifier: 'high', label: 'stats.connection.high_quality' },
} as const satisfies Record<string, QualityLook>;
const UNKNOWN: QualityLook = { icon: 'signal-high', modifier: 'unknown' };

/** Whether a picture of theirs should come, and doesn't. */
const isBuffering = ({ video }: Pick<ParticipantRecord, 'video'>): boolean =>
  Boolean(video?.camera?.buffering || video?.desktop?.buffering);

/** How somebody's connection is shown. Nothing while there is nothing to say of it. */
export function qualityLookOf(participant: Pick<ParticipantRecord, 'id' | 'video'>): QualityLook | undefined {
  const { videoStats, poorPhoneQuality } = MediaStatsStore.get(participant.id);
  if (!videoStats) return undefined;
  // Comes before the level is read: somebody whose camera buffers gets the very low look even if
  // their level is 'high'.
  if (isBuffering(participant) || poorPhoneQuality) return VERY_LOW;
  const level = MediaStatsStore.getLevel(participant.id);
  // Stats without a level still give a look, but one without a label.
  return level ? looks[level] : UNKNOWN;
}
