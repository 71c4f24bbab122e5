import { ACCOUNT_TRANSACTION_PAYMENT_TYPES, ACCOUNT_TRANSACTION_TYPES } from '@/core/constants';
import type { MessageId } from '@/locales';
import { Icon } from '@/ui/icon/Icon';
import type { FilterProps } from '@/ui/table/tableColumns';
import { useMessage } from '@/ui/text';

type Choice = readonly [value: string, text: MessageId];

/** A column's filter with a few values to choose from; the first one is none. */
export function ChoiceFilter({
  value,
  onChange,
  label,
  choices,
}: FilterProps & { choices: readonly Choice[] }) {
  const say = useMessage();
  return (
    <span className="table__filter">
      <select
        aria-label={label}
        value={typeof value === 'string' ? value : choices[0]?.[0]}
        onChange={(event) =>
          onChange(event.target.value === choices[0]?.[0] ? undefined : event.target.value)
        }
      >
        {choices.map(([choice, text]) => (
          <option key={choice} value={choice}>
            {say(text)}
          </option>
        ))}
      </select>
      <Icon name="chevron-down" size="small" />
    </span>
  );
}

const TYPES: readonly Choice[] = [
  ['all', 'transactions.table.column.header.filter_option.all_transaction_types'],
  ...ACCOUNT_TRANSACTION_TYPES.map((type): Choice => [type, type]),
];
export const TransactionTypeFilter = (props: FilterProps) => <ChoiceFilter {...props} choices={TYPES} />;

/** Every type has its own usual description. */
const DESCRIPTIONS: readonly Choice[] = [
  ['', 'description_drop_down.all_description'],
  ...ACCOUNT_TRANSACTION_TYPES.map((type): Choice => {
    const id = `account_transaction.${type.replace('account_transaction_types.', '')}.description.default`;
    return [id, id as MessageId];
  }),
];
export const TransactionDescriptionFilter = (props: FilterProps) => (
  <ChoiceFilter {...props} choices={DESCRIPTIONS} />
);

const PAYMENT_TYPES: readonly Choice[] = [
  ['', 'invoices.table.column.show_all'],
  ...ACCOUNT_TRANSACTION_PAYMENT_TYPES.map((type): Choice => [type, type]),
];
export const PaymentTypeFilter = (props: FilterProps) => <ChoiceFilter {...props} choices={PAYMENT_TYPES} />;

const METHODS: readonly Choice[] = [
  ['', 'invoices.table.column.show_all'],
  ['true', 'invoices.table.column.automatic_credit_card'],
  ['false', 'invoices.table.column.non_credit_card'],
];
export const PaymentMethodFilter = (props: FilterProps) => (
  <ChoiceFilter
    {...props}
    label={useMessage()('invoices.table.column.header.payment_method')}
    choices={METHODS}
  />
);
