import { useStore } from '@/core/dispatcher';
import { useInvites } from '@/meeting/stage/alone/useInvites';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Notice } from '@/ui/notices/Notice';
import { Text } from '@/ui/text';
import { useTimedFlag } from '@/ui/useTimedFlag';

/** How long it takes at most to hear who is here. */
const ARRIVING_MS = 3_000;

const isAlone = () => ParticipantStore.getActiveParticipantCount() === 1 && ParticipantStore.isCurrentAlone();

/** Whoever came first, or stayed when the others had left, is told so. Hosts who see how to invite people see that instead. */
export function AloneNotice() {
  const [isArriving] = useTimedFlag(ARRIVING_MS, true);
  const invites = useInvites();
  const isHere = useStore(
    ParticipantStore,
    () => isAlone() && !(invites && ParticipantStore.isCurrentModerator()),
  );
  // In a breakout room the line with the way back counts for more, and hosts send people there one by one.
  const isElsewhere = useStore(ConferenceCall, () =>
    Boolean(ConferenceCall.get('is_webinar') || ConferenceCall.get('is_breakout')),
  );
  // they come back: whoever takes them for gone may leave too
  const hasRooms = useStore(ParticipantStore, ParticipantStore.isAnybodyInBreakout);
  if (isArriving || !isHere || isElsewhere) return null;
  return (
    <Notice icon={hasRooms ? 'breakout' : 'users'}>
      <Text id={hasRooms ? 'meeting_information_card.in_breakouts' : 'room.alone'} />
    </Notice>
  );
}
