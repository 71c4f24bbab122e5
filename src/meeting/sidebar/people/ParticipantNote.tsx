import { DialOutStatus, OnCallStatus } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import type { Message } from '@/locales';
import { type ParticipantRecord, UniquePasscodeStore } from '@/meeting/state';
import { Text } from '@/ui/text';

type Props = {
  participant: ParticipantRecord;
  /** The viewer leads the meeting. */
  isModerator: boolean;
};

/** Why somebody on the list isn't there. */
function absenceOf(one: ParticipantRecord): Message | undefined {
  const { dialout_status: called, on_call_status: status } = one;
  if (one.blocked) return 'participant_list.blocked';
  if (one.activeHuman || one.isStreaming) return undefined;
  if (called && called !== DialOutStatus.ANSWERED) return `participant_list.dialout_status.${called}`;
  if (status === OnCallStatus.LEFT_CALL || status === OnCallStatus.IN_BREAKOUT)
    return `participant_list.${status}`;
  return one.rsvp ? `rsvp_status.${one.rsvp}` : undefined;
}

/** What should be known of somebody beside their name: where they are, and the passcode that is theirs alone. */
export function ParticipantNote({ participant, isModerator }: Props) {
  const passcode = useStore(
    UniquePasscodeStore,
    () => (isModerator || participant.isCurrent) && UniquePasscodeStore.getUniquePasscode(participant.id),
  );
  const absence = absenceOf(participant);
  if (!absence && !passcode) return null;
  return (
    <span className="people__note small quiet">
      {absence && <Text id={absence} />}
      {passcode && (
        <span>
          <Text id="participants.passcode" />: {passcode}
        </span>
      )}
    </span>
  );
}
