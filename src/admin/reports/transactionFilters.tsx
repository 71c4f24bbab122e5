/*
 * Offers four column filters for transaction tables, each a ChoiceFilter that gets the table's
 * filter props, a text for "all" and a fixed map of choices. The maps are built once when the
 * module loads, so each render hands over the same object. In three of them byName makes the value
 * and its label the same message id; only the payment method has values of its own.
 */
import { ACCOUNT_TRANSACTION_PAYMENT_TYPES, ACCOUNT_TRANSACTION_TYPES } from '@/core/constants';
import type { MessageEnding, MessageId } from '@/locales';
import { ChoiceFilter } from '@/ui/table/ChoiceFilter';
import type { FilterProps } from '@/ui/table/tableColumns';

type Choices = Readonly<Record<string, MessageId>>;
const byName = (names: readonly MessageId[]): Choices =>
  Object.fromEntries(names.map((name) => [name, name]));

const TYPES = byName(ACCOUNT_TRANSACTION_TYPES);
export const TransactionTypeFilter = (filter: FilterProps) => (
  <ChoiceFilter
    {...filter}
    all="transactions.table.column.header.filter_option.all_transaction_types"
    choices={TYPES}
  />
);

/** Every type has its own usual description. */
const DESCRIPTIONS = byName(
  ACCOUNT_TRANSACTION_TYPES.map((type) => {
    // Only the first occurrence of the prefix is cut, so "account_transaction_types.x" becomes "x"
    // and the id "account_transaction.x.description.default". The cast is needed because replace
    // returns a plain string.
    const name = type.replace(
      'account_transaction_types.',
      '',
    ) as MessageEnding<'account_transaction_types.'>;
    return `account_transaction.${name}.description.default` as const;
  }),
);
export const TransactionDescriptionFilter = (filter: FilterProps) => (
  <ChoiceFilter {...filter} all="description_drop_down.all_description" choices={DESCRIPTIONS} />
);

const PAYMENT_TYPES = byName(ACCOUNT_TRANSACTION_PAYMENT_TYPES);
export const PaymentTypeFilter = (filter: FilterProps) => (
  <ChoiceFilter {...filter} all="invoices.table.column.show_all" choices={PAYMENT_TYPES} />
);

/**
 * Object keys are strings, so the chosen value is the text "true" or "false", not a boolean.
 */
const METHODS: Choices = {
  true: 'invoices.table.column.automatic_credit_card',
  false: 'invoices.table.column.non_credit_card',
};
export const PaymentMethodFilter = (filter: FilterProps) => (
  <ChoiceFilter {...filter} all="invoices.table.column.show_all" choices={METHODS} />
);
