/*
 * Puts the verdict of causeOf about one participant into a sentence. It reads MediaStatsStore
 * without subscribing, so newer figures show when the parent is drawn again.
 */
import type { ParticipantRecord } from '@/meeting/state';
import { Text } from '@/ui/text';
import { causeOf } from './causeOf';
import { MediaStatsStore } from './MediaStatsStore';

/** What is wrong, in one sentence; or that nothing is. */
export function ConnectionCause({ participant }: { participant: ParticipantRecord }) {
  const cause = causeOf(MediaStatsStore.get(participant.id), participant);
  const isKnown = MediaStatsStore.getLevel(participant.id) !== undefined;
  // A cause may be found before there is a level; with neither, "nothing is wrong" would be
  // unfounded.
  if (!cause && !isKnown) return null;
  return (
    <p className="media-stats__cause fs-exclude">
      <Text id={cause ?? 'stats.cause.none'} />
    </p>
  );
}
