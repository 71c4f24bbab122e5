import { useStore } from '@/core/dispatcher';
import { type ParticipantRecord, UniquePasscodeStore } from '@/meeting/state';
import { Colon, Text } from '@/ui/text';

type Props = {
  participant: ParticipantRecord;
  /** The viewer leads the meeting. */
  isModerator: boolean;
};

/** The passcode that lets this person in: told to moderators, and to themselves. */
export function ParticipantPasscodeLabel({ participant: { id, isCurrent }, isModerator }: Props) {
  const passcode = useStore(UniquePasscodeStore, () => UniquePasscodeStore.getUniquePasscode(id));
  if (!passcode || !(isCurrent || isModerator)) return null;
  return (
    <span>
      <Text id="participants.passcode" />
      <Colon />
      {passcode}
    </span>
  );
}
