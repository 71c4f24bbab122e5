/*
 * Shows one warning at most for a person: troubleOf returns the first trouble it finds, and the
 * icon turns that message into its title or draws nothing.
 */
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { MediaStatsStore } from '@/meeting/quality';
import type { ParticipantRecord } from '@/meeting/state';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

/** What hinders somebody from being heard or seen, first things first. */
function troubleOf(one: ParticipantRecord): MessageId | undefined {
  const whose = one.isCurrent ? 'errors.current_participant' : 'errors.participants';
  // Only an explicit false counts, so a microphone of which nothing is known raises no warning,
  // nor does one that is muted or off the call.
  if (one.isOnCall && !one.isMuted && one.mic_working === false) return `${whose}.mic_not_working`;
  if (MediaStatsStore.get(one.id).poorPhoneQuality) return 'errors.current_participant.phone_poor_quality';
  if (MediaStatsStore.getLevel(one.id) === 'veryLow') return `${whose}.video_very_low_quality`;
  // One stuck stream is enough. A paused one may buffer without being a trouble, and without video
  // the list is empty.
  const isStuck = Object.values(one.video ?? {}).some(({ buffering, paused }) => buffering && !paused);
  return isStuck ? `${whose}.video_buffering` : undefined;
}

/** Something is wrong with how somebody takes part. */
export function ParticipantStatusIcon({ participant }: { participant: ParticipantRecord }) {
  const say = useMessage();
  const trouble = useStore(MediaStatsStore, () => troubleOf(participant));
  return trouble ? <Icon name="warning" size="small" color="warning" title={say(trouble)} /> : null;
}
