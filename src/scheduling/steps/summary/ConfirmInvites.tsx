/*
 * Asks whether everybody or only the guests who were added or removed get an e-mail. The answer
 * lives in the scheduling form and not in the dialog around it.
 */
import { Radio } from '@/ui/form/Radio';
import { Text } from '@/ui/text';
import { SchedulingDetailsActions, useSchedulingForm } from '../../details';

/** Nothing but the list of guests is different: do the others have to know? */
export function ConfirmInvites() {
  const isForAll = useSchedulingForm().get('emailUpdatesToAll');
  const choice = (value: boolean) => ({
    name: 'email_updates_to_all',
    checked: isForAll === value,
    // The choice is stored at once, since the dialog itself reports only yes or no. Going back
    // doesn't undo it.
    onChange: () => SchedulingDetailsActions.setEmailUpdatesToAll(value),
  });
  return (
    <fieldset className="stack stack--tight">
      <legend>
        <Text id="schedule.confirm_invites_modal.description" />
      </legend>
      <Radio {...choice(false)}>
        <Text id="schedule.confirm_invites_modal.invite_added_removed_only" />
      </Radio>
      <Radio {...choice(true)}>
        <Text id="schedule.confirm_invites_modal.inivte_all" />
      </Radio>
    </fieldset>
  );
}
