/*
 * Lets a person choose, change or remove their call-me number. CallMeNumberSettings fetches the
 * personal numbers and puts NumberForm inside the fetcher; the form reads them from
 * PersonalNumbersStore and the saved choice from Account. Saving and deleting both end in
 * setCallMeNumber.
 */
import { DialInNumberType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { PersonalNumberActions, PersonalNumbersStore } from '@/dial-in-numbers';
import { Account, AccountActions } from '@/session/account';
import { Button } from '@/ui/button/Button';
import { DataFetcher } from '@/ui/data/DataFetcher';
import { SavingForm } from '@/ui/form/SavingForm';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { Select } from '@/ui/select/Select';
import { Text, useMessage } from '@/ui/text';

function NumberForm() {
  const say = useMessage();
  const saving = useSaving('settings.account_settings.save_success');
  const numbers = useStore(PersonalNumbersStore, () => PersonalNumbersStore.all());
  // A missing number becomes null, the one value that stands for "none" in the select, in
  // setCallMeNumber and in the test for the delete button.
  const saved = useStore(Account, () => Account.getCallMeNumber() ?? null);
  const [chosen, setChosen] = useEdited(saved);

  // With no numbers in the store the select gets an empty list, and getSelectFormat isn't called.
  const options = numbers.length ? PersonalNumbersStore.getSelectFormat() : [];
  // The form passes what is chosen, the delete button passes null. Deleting therefore takes effect
  // at once, whatever is selected and without a press on "Save", but runs through the same saving
  // object, which disables the button meanwhile.
  const keep = (number: number | null) => AccountActions.setCallMeNumber(number);
  return (
    <SavingForm
      saving={saving}
      onSave={() => keep(chosen)}
      actions={
        saved !== null && (
          <Button
            look="tertiary"
            disabled={saving.isSaving}
            onClick={() => void saving.save(() => keep(null))}
          >
            <Text id="buttons.delete" />
          </Button>
        )
      }
    >
      <Select
        name="dialinAutocomplete"
        aria-label={say('settings.call_me.title')}
        placeholder={say('settings.call_me.search_placeholder')}
        autoFocus={Platform.isAutoFocusAllowed()}
        isClearable
        options={options}
        filterOption={({ value }, typed) => PersonalNumbersStore.isFoundBy(typed, value)}
        value={chosen}
        onChange={(option) => setChosen(option ? Number(option.value) : null)}
      />
    </SavingForm>
  );
}

/** The number under which anyone can call this person. */
export const CallMeNumberSettings = () => (
  <>
    <p className="quiet">
      <Text id="settings.call_me.description" />
    </p>
    <DataFetcher
      params={{ number_type: DialInNumberType.PERSONAL }}
      fetchAction={(params) => PersonalNumberActions.index(params)}
      waitForEvents={[{ store: PersonalNumbersStore, event: 'INDEX' }]}
    >
      <NumberForm />
    </DataFetcher>
  </>
);
