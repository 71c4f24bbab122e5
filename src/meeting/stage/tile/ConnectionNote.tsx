import type { ParticipantRecord } from '@/meeting/state';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import './participant-tile.css';

/** What fails between the viewer and somebody else: from silence alone both would think that the other is muted. */
export function ConnectionNote({
  participant: { isCurrent, isUnreachable, canSeeOurVideo, name },
}: {
  participant: ParticipantRecord;
}) {
  const isUnseen = canSeeOurVideo === false && !isCurrent;
  if (!isUnreachable && !isUnseen) return null;
  return (
    <p className="tile__note">
      <Icon name="warning" size="small" />
      <Text id={isUnreachable ? 'participants.unreachable' : 'participants.unseen'} values={{ name }} />
    </p>
  );
}
