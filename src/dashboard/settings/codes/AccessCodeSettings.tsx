/*
 * Joins the account's access code to the shared CodeForm. A feature flag decides the way of
 * changing it: with the flag the code can be typed, and is checked for length before it can be
 * saved; without it the form only offers to draw a new one after a question. The code shown comes
 * from the Account store.
 */
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Account, AccountActions } from '@/session/account';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';
import { CodeForm } from './CodeForm';

const TEXTS = {
  label: 'settings.access_code.title',
  renew: 'settings.access_code.get_new_code',
  title: 'settings.access_code.confirm_modal.title',
  question: 'settings.access_code.confirm_modal.message',
} as const;

/**
 * Both ends count: 2 digits are too few, 3 and 19 pass, 20 are too many. CodeForm strips
 * everything but digits before it asks.
 */
const hasGoodLength = (digits: string) => digits.length >= 3 && digits.length <= 19;

/** The code that leads into this person's meeting room, by telephone and as the end of its address. */
export function AccessCodeSettings() {
  // Passing onChoose or leaving it undefined is what switches CodeForm between its text field and
  // its drawn code.
  const isFree = useStore(Features, () => Features.enabled('FEATURE_FLAG_CUSTOM_PINS'));
  // Without a code the form gets an empty string, as it strips non-digits from the text at once.
  const code = useStore(Account, Account.getAccessCode) ?? '';
  const saving = useSaving(
    'settings.access_code.change_success',
    // A typed code can be wrong in several ways: the service says in which.
    isFree ? undefined : 'settings.access_code.change_failure',
  );
  return (
    <>
      <div className="stack stack--tight quiet">
        <p>
          <Text id="settings.access_code.description" />
        </p>
        <p>
          <em>
            <Text id="settings.access_code.description_note" />
          </em>
        </p>
        {isFree && (
          <>
            <p>
              <Text id="settings.access_code.custom_pins_uniqueness_note" />
            </p>
            <p>
              <Text id="settings.access_code.custom_pins_recommendation" />
            </p>
          </>
        )}
      </div>
      <CodeForm
        code={code}
        saving={saving}
        onChoose={isFree ? (number) => AccountActions.update({ pin: { number } }) : undefined}
        check={(digits) =>
          hasGoodLength(digits) ? undefined : 'settings.access_code.invalid_custom_pin_length'
        }
        onRenew={AccountActions.getNewAccessCode}
        texts={TEXTS}
        fieldId="access_code_input"
      />
    </>
  );
}
