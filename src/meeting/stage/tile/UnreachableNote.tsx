import type { ParticipantRecord } from '@/meeting/state';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import './participant-tile.css';

/** Says why somebody is neither heard nor seen: silence alone looks as if they were muted. */
export const UnreachableNote = ({
  participant: { isUnreachable, name },
}: {
  participant: ParticipantRecord;
}) =>
  isUnreachable && (
    <p className="tile__note">
      <Icon name="warning" size="small" />
      <Text id="participants.unreachable" values={{ name }} />
    </p>
  );
