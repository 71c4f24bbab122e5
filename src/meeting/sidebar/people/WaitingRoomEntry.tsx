/*
 * Draws one waiting person with the commands that answer them: write, meet alone, let in or turn
 * away. Each command gets the person's id as its subject, and the name is read again whenever
 * PhoneNumberDisplay changes.
 */
import { useStore } from '@/core/dispatcher';
import { PhoneNumberDisplay } from '@/core/phone/PhoneNumberDisplay';
import { meetOneOnOne } from '@/meeting/breakout/meetOneOnOne';
import { letIn, turnAway, useCommand, writeToParticipant } from '@/meeting/commands';
import type { ParticipantRecord } from '@/meeting/state';
import { Person } from '@/ui/avatar';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';
import { CommandIcon } from './CommandIcon';
import { CommandLink } from './CommandLink';

/** A person at the door, with the answers that they can get. */
export function WaitingRoomEntry({ participant }: { participant: ParticipantRecord }) {
  const { id, picture_url, e164_ani } = participant;
  // The true stands for a viewer who is a moderator, which holds here because the panel draws the
  // waiting room for moderators only.
  const name = useStore(PhoneNumberDisplay, () =>
    PhoneNumberDisplay.displayCallerIdByRole(participant, true),
  );
  // This may be undefined when the command isn't offered; the button is then disabled, just as
  // when it is offered but not possible.
  const allow = useCommand(letIn, id);
  return (
    <>
      <Person className="fs-exclude" name={name} src={picture_url} e164_ani={e164_ani} strong>
        <CommandIcon command={writeToParticipant} subject={id} />
        <CommandIcon command={meetOneOnOne} subject={id} />
      </Person>
      <div className="person__do">
        <Button look="tertiary" disabled={!allow?.isPossible} onClick={() => letIn.press(id)}>
          <Text id="participant_list.allow_entry" />
        </Button>
        <CommandLink command={turnAway} subject={id} />
      </div>
    </>
  );
}
