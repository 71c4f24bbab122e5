/*
 * Lets the user put together the list of dial-in numbers, adding from a searchable select and
 * removing in a table. Numbers and billing groups are requested first, and the form waits behind
 * the fetcher for the events of both stores. Edits stay in local state, with refusals shown as
 * notices of the form, until the save sends the ids in list order.
 */
import { BillingGroupActions, SubscriptionBillingGroupsStore } from '@/billing/billing-groups';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { DialInNumberActions, DialInNumbersStore, PhoneNumberLink } from '@/dial-in-numbers';
import { Account, AccountActions, type PrimaryDialInNumber } from '@/session/account';
import { IconButton } from '@/ui/button/IconButton';
import { DataFetcher } from '@/ui/data/DataFetcher';
import { SavingForm } from '@/ui/form/SavingForm';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { Select } from '@/ui/select/Select';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { Text, useMessage } from '@/ui/text';

/**
 * The rate is optional because an entry added here is built without one; its cell then shows the
 * number alone.
 */
type Entry = Pick<PrimaryDialInNumber, 'id' | 'international_format' | 'formatted_location_and_country'> &
  Partial<Pick<PrimaryDialInNumber, 'third_party_rate'>>;

/**
 * One constant array, so that an account without numbers gives the same reference at each render
 * instead of a new [] that would look like a change.
 */
const NONE: readonly Entry[] = [];

const NumberCell = ({ row }: { row: Entry }) => (
  <>
    <PhoneNumberLink number={row.international_format} />{' '}
    <span className="quiet">{row.third_party_rate}</span>
  </>
);

function NumbersForm() {
  const say = useMessage();
  const saving = useSaving('settings.primary_dialins.save_success');
  const [entries, setEntries] = useEdited<readonly Entry[]>(
    useStore(Account, Account.getPrimaryDialInNumbers) ?? NONE,
  );
  // The length is read through `useStore` so that the form renders again when the numbers change;
  // the options are then taken from the store directly.
  const options = useStore(DialInNumbersStore, () => DialInNumbersStore.all()).length
    ? DialInNumbersStore.getSelectFormat()
    : [];

  // Two ids are in play: the select passes the one the store finds a number by, while entries
  // carry its `feature_id`. An option 7 with `feature_id` 52 is thus compared and stored as 52. A
  // new entry goes to the end, so the first number stays first. An id that isn't found changes
  // nothing.
  const add = (id: number | string) => {
    const number = DialInNumbersStore.find(id);
    if (!number) return;
    if (entries.some((entry) => entry.id === number.feature_id))
      return saving.setNotice({ content: 'settings.primary_dialins.number_already_added' });
    const { feature_id, formatted_location_and_country, international_format } = number;
    saving.setNotice(undefined);
    setEntries([...entries, { id: feature_id, formatted_location_and_country, international_format }]);
  };
  // The list can't be emptied: with two entries one may go, with one left a notice appears
  // instead. A removal that succeeds also clears an earlier notice, such as the one about a
  // duplicate.
  const remove = (id: Entry['id']) => {
    if (entries.length <= 1) return saving.setNotice({ content: 'settings.primary_dialins.need_one_number' });
    saving.setNotice(undefined);
    setEntries(entries.filter((entry) => entry.id !== id));
  };
  // The ids of the first two columns are fields of Entry; 'remove' is none, and its cell draws the
  // button from the whole row.
  const columns: Column<Entry>[] = [
    {
      id: 'formatted_location_and_country',
      Header: say('settings.primary_dialins.location'),
      place: 'lead',
    },
    {
      id: 'international_format',
      Header: say('settings.primary_dialins.number'),
      Cell: NumberCell,
    },
    {
      id: 'remove',
      place: 'end',
      label: say('buttons.remove'),
      // biome-ignore lint/correctness/noComponentHookFactories: a function that draws, no component
      Cell: ({ row }) => (
        <IconButton
          icon="remove"
          size="small"
          label={say('buttons.remove_named', { name: row.international_format })}
          onClick={() => remove(row.id)}
        />
      ),
    },
  ];
  // Entries without an id are left out of the save and the order is kept: ids 5, undefined, 9 are
  // sent as [5, 9]. The select's value is always null, so it works as a picker that adds to the
  // table and never shows a choice of its own.
  return (
    <SavingForm
      saving={saving}
      onSave={() =>
        AccountActions.changePrimaryDialInNumbers(entries.flatMap(({ id }) => (id === undefined ? [] : id)))
      }
    >
      <Select
        name="dialinAutocomplete"
        aria-label={say('settings.primary_dialins.search_placeholder')}
        placeholder={say('settings.primary_dialins.search_placeholder')}
        autoFocus={Platform.isAutoFocusAllowed()}
        options={options}
        filterOption={({ value }, typed) => DialInNumbersStore.isFoundBy(typed, value)}
        value={null}
        onChange={(option) => option && add(option.value)}
      />
      <DataTable
        aria-label={say('settings.primary_dialins.title')}
        data={entries}
        columns={columns}
        sortable={false}
        showPagination={false}
      />
    </SavingForm>
  );
}

/** The numbers that invitations and instructions name, the first one first. */
export const PrimaryDialInNumbersSettings = () => (
  <>
    <p className="quiet">
      <Text id="settings.primary_dialins.description" />
    </p>
    <DataFetcher
      fetchAction={() => {
        // Both requests start at once and neither is awaited here; the events named below tell the
        // fetcher about their arrival.
        void DialInNumberActions.getAccountNumbers();
        void BillingGroupActions.getAll();
      }}
      waitForEvents={[
        { store: DialInNumbersStore, event: 'INDEX' },
        { store: SubscriptionBillingGroupsStore, event: 'CHANGE' },
      ]}
    >
      <NumbersForm />
    </DataFetcher>
  </>
);
