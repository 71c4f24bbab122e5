/*
 * Joins the person's moderator PIN to the shared CodeForm, along with the texts that explain it.
 * One feature flag decides whether the PIN can be typed or only drawn anew, another which
 * description stands above it. A typed PIN is saved through the account's update, nested under the
 * person; a drawn one comes from its own action.
 */
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Account, AccountActions } from '@/session/account';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';
import { CodeForm } from './CodeForm';

const TEXTS = {
  label: 'settings.moderator_pin.pormiel.title',
  renew: 'settings.moderator_pin.get_new_pin',
  title: 'settings.moderator_pin.confirm_modal.title',
  question: 'settings.moderator_pin.confirm_modal.message',
} as const;

/** The PIN by which this person is known as the host where nobody sees them: on the telephone. */
export function ModeratorPinSettings() {
  // The two flags are independent. The first gives CodeForm its onChoose and so its text field;
  // the second changes nothing but the description.
  const [isFree, isAccountPin] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_CUSTOM_PINS'),
    Features.enabled('FEATURE_FLAG_ACCOUNT_PIN'),
  ]);
  // An absent PIN becomes an empty string, because CodeForm runs a text replacement on it.
  const pin = useStore(Account, Account.getPersonModeratorPin) ?? '';
  // The second message is given only for a drawn PIN; with typing allowed it is left undefined.
  const saving = useSaving(
    'settings.moderator_pin.change_success',
    // A typed PIN can be wrong in several ways: the service says in which.
    isFree ? undefined : 'settings.moderator_pin.change_failure',
  );
  return (
    <>
      <div className="stack stack--tight quiet">
        {isAccountPin ? (
          <>
            <p>
              <Text id="settings.moderator_pin.pormiel.description_pin" />
            </p>
            <p>
              <Text id="settings.moderator_pin.pormiel.description_features" />
            </p>
          </>
        ) : (
          <Text id="settings.moderator_pin.description" />
        )}
        <p>
          <em>
            <Text id="settings.moderator_pin.description_note" />
          </em>
        </p>
      </div>
      <CodeForm
        code={pin}
        saving={saving}
        onChoose={isFree ? (number) => AccountActions.update({ person: { pin: { number } } }) : undefined}
        onRenew={AccountActions.getNewModeratorPin}
        texts={TEXTS}
        fieldId="mod_pin_input"
      />
    </>
  );
}
