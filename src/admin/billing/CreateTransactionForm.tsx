/*
 * Books an entry into a ledger by hand, for the company in view or, without one, as a payment
 * nobody is assigned to yet. The chosen type decides which fields appear, and the account, if one
 * is found, decides the currency. Saving is given a question that sums the entry up and a book
 * step that sends it with an intent key. After success the typed values are emptied, while the
 * type, payment type, product and currency stay for the next entry. The parts of a payment live in
 * the same values and are edited through AllocationsTable.
 */
import { useState } from 'react';
import { BillingAccountStore } from '@/billing/accounts';
import { AccountTransactionActions, useIntent } from '@/billing/ledger';
import { type CatalogProduct, ProductsStore } from '@/billing/products';
import {
  ACCOUNT_TRANSACTION_PAYMENT_TYPES,
  ACCOUNT_TRANSACTION_TYPES,
  AccountTransactionType,
  CURRENCIES,
} from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { askFirst } from '@/ui/form/askFirst';
import { Field } from '@/ui/form/Field';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { CurrencyAmountInput } from '@/ui/money/CurrencyAmountInput';
import { Text, useMessage } from '@/ui/text';
import { useCompanyInView } from '../company/companyInView';
import { AllocationsTable, type PaymentPart } from './AllocationsTable';
import '../frame/console-form.css';
import './billing.css';

type Props = {
  /** What can be booked; the first one is chosen. */
  CREATE_ACCOUNT_TRANSACTION_AVAILABLE_TYPES: readonly AccountTransactionType[];
  /** For payments of which nobody knows yet whose they are. */
  noOrganizationAssignedPayment?: boolean;
  /**
   * Has an effect only while the chosen type is a payment.
   */
  showPaymentAllocationsTable?: boolean;
};

/**
 * Both the starting values and what the form goes back to after booking. What isn't listed here
 * survives a booking.
 */
const EMPTY = {
  amount: 0,
  note: '',
  cheque_transaction_id: '',
  account_deposited: '',
  payment_allocations: [] as readonly PaymentPart[],
};
const { PAYMENT, ONE_TIME_CHARGE } = AccountTransactionType;

/** Puts something into a company's ledger by hand; without a company, payments that the reseller has received. */
export function CreateTransactionForm({
  CREATE_ACCOUNT_TRANSACTION_AVAILABLE_TYPES: types,
  noOrganizationAssignedPayment = false,
  showPaymentAllocationsTable = false,
}: Props) {
  const say = useMessage();
  const inView = useCompanyInView()?.id;
  // An unassigned payment ignores the company in view, so neither its account nor its id gets into
  // the entry.
  const organization_id = noOrganizationAssignedPayment ? undefined : inView;
  // Undefined without a company, and also when the company's account isn't in the store. Both
  // cases show the reseller's wording and let the currency be chosen.
  const account = useStore(BillingAccountStore, () =>
    organization_id === undefined
      ? undefined
      : BillingAccountStore.findByAttribute('organization_id', organization_id),
  );
  const products = useStore(ProductsStore, () => ProductsStore.getOneTimeChargeProducts());
  const saving = useSaving('create_transaction.success');
  const intent = useIntent();
  // Starts with the first type as the caller ordered them; an empty list falls back to a payment.
  const [type, setType] = useState<AccountTransactionType>(types[0] ?? PAYMENT);
  // A position in ACCOUNT_TRANSACTION_PAYMENT_TYPES, and sent as that number. Reordering that list
  // would change what a sent number refers to.
  const [payment_type, setPaymentType] = useState(0);
  // Stays undefined until someone picks a product; the fallback below then supplies the first one.
  const [productId, setProductId] = useState<number>();
  const [chosenCurrency, setCurrency] = useState<string>(CURRENCIES[0].label);
  const [values, setValues] = useState(EMPTY);
  // The account's currency wins over the chosen one: with an account in eur, a choice of usd has
  // no effect.
  const currency = account?.currency ?? chosenCurrency;
  // Falls back to the first product if none is chosen or the chosen one is no longer in the list.
  // With no products at all it is undefined, and the product field and its line in the question
  // are left out.
  const product: CatalogProduct | undefined = products.find(({ id }) => id === productId) ?? products[0];
  const isPayment = type === PAYMENT;
  // Merges into the values of the current render. Two calls in a row would both start from the
  // same values and the second would undo the first, so changes that belong together go into one
  // call.
  const set = (changes: Partial<typeof EMPTY>) => setValues({ ...values, ...changes });

  // Shows the same amount, currency and product that book sends. The product appears only for a
  // one-time charge, the note only if there is one.
  const question = () =>
    askFirst({
      title: <Text id="confirm_transaction_modal.title" />,
      confirm: <Text id="confirm_transaction_modal.confirm" />,
      cancel: <Text id="buttons.cancel" />,
      children: (
        <>
          <p>
            <Text id="confirm_transaction_modal.message" />
          </p>
          <dl className="money-facts">
            <dt>
              <Text id="confirm_transaction_modal.label.transactionType" />
            </dt>
            <dd>
              <Text id={ACCOUNT_TRANSACTION_TYPES[type]} />
            </dd>
            <dt>
              <Text id="confirm_transaction_modal.label.amount" />
            </dt>
            <dd>
              <CurrencyAmount value={values.amount} code={currency} />
            </dd>
            {type === ONE_TIME_CHARGE && product && (
              <>
                <dt>
                  <Text id="confirm_transaction_modal.label.oneTimeChargeProduct" />
                </dt>
                <dd>{product.name}</dd>
              </>
            )}
            {values.note && (
              <>
                <dt>
                  <Text id="confirm_transaction_modal.label.note" />
                </dt>
                <dd>{values.note}</dd>
              </>
            )}
          </dl>
        </>
      ),
    });

  const book = async () => {
    // Built once and used twice: the intent key is asked for with exactly the fields that are
    // sent. Without a company, organization_id is undefined.
    const entry = {
      type,
      ...values,
      organization_id,
      payment_type,
      one_time_charge_product: product?.id,
      currency,
      no_organization_assigned_payment: noOrganizationAssignedPayment,
    };
    // The key is added to a copy, so it isn't part of the entry it is made for.
    const outcome = await AccountTransactionActions.create({ ...entry, intent_key: intent.keyFor(entry) });
    // The intent is closed only when data came back. After a failure it stays open, so trying
    // again still belongs to the same intent.
    if (outcome.data) intent.done();
    // Replaces only the generic error, with a text about transactions. Other errors and successes
    // pass through unchanged.
    return outcome.error === 'errors.generic_error' ? { error: 'create_transaction.error' } : outcome;
  };

  // An unassigned payment gets a second-level heading in place of the page head.
  const Heading = noOrganizationAssignedPayment ? 'h2' : undefined;
  const title = <Text id={account ? 'create_transaction.title' : 'create_transaction.reseller.title'} />;
  // The types are sorted as a copy, because sort reorders an array in place and this one belongs
  // to the caller. Sorting changes only the list on display: given 3 and 1, the options read 1, 3
  // while 3 is the one chosen at first. The allocations table is keyed by company, so another
  // company mounts a new one.
  return (
    <>
      {Heading ? <Heading className="title">{title}</Heading> : <PageHead title={title} />}
      {!account && (
        <p className="quiet">
          <Text id="create_transaction.reseller.note" />
        </p>
      )}
      <div className="console-form">
        <SavingForm
          saving={saving}
          confirm={question}
          onSave={book}
          onSaved={() => setValues(EMPTY)}
          saveText="buttons.create"
        >
          <div className="stack">
            <Field label={<Text id="create_transaction.transaction_type" />}>
              {(control) => (
                <NativeSelect
                  {...control}
                  value={type}
                  onChange={({ target }) => {
                    // A select hands over its value as text, while the comparisons with the types
                    // are strict and need a number.
                    const next = Number(target.value) as AccountTransactionType;
                    setType(next);
                    // The inputs for these two disappear with the payment type, but their values
                    // would still be sent. Both are emptied in one call, as set requires.
                    if (next !== PAYMENT) set({ cheque_transaction_id: '', account_deposited: '' });
                  }}
                >
                  {[...types]
                    .sort((a, b) => a - b)
                    .map((one) => (
                      <option key={one} value={one}>
                        {say(ACCOUNT_TRANSACTION_TYPES[one])}
                      </option>
                    ))}
                </NativeSelect>
              )}
            </Field>
            {type === ONE_TIME_CHARGE && product && (
              <Field label={<Text id="create_transaction.one_time_charge_product" />}>
                {(control) => (
                  <NativeSelect
                    {...control}
                    value={product.id}
                    onChange={({ target }) => setProductId(Number(target.value))}
                  >
                    {products.map(({ id, name }) => (
                      <option key={id} value={id}>
                        {name}
                      </option>
                    ))}
                  </NativeSelect>
                )}
              </Field>
            )}
            {isPayment && (
              <Field label={<Text id="create_transaction.payment_type" />}>
                {(control) => (
                  <NativeSelect
                    {...control}
                    value={payment_type}
                    onChange={({ target }) => setPaymentType(Number(target.value))}
                  >
                    {ACCOUNT_TRANSACTION_PAYMENT_TYPES.map((text, index) => (
                      <option key={text} value={index}>
                        {say(text)}
                      </option>
                    ))}
                  </NativeSelect>
                )}
              </Field>
            )}
            <Field id="amount" label={<Text id="create_transaction.amount" />}>
              {(control) => (
                <CurrencyAmountInput
                  {...control}
                  value={values.amount}
                  code={currency}
                  onChange={(amount) => set({ amount })}
                />
              )}
            </Field>
            {!account && (
              <Field id="currency" label={<Text id="create_transaction.currency" />}>
                {(control) => (
                  <NativeSelect
                    {...control}
                    value={chosenCurrency}
                    onChange={({ target }) => setCurrency(target.value)}
                  >
                    {CURRENCIES.map(({ label }) => (
                      <option key={label} value={label}>
                        {label.toUpperCase()}
                      </option>
                    ))}
                  </NativeSelect>
                )}
              </Field>
            )}
            {isPayment && (
              <>
                <TextField
                  label={<Text id="create_transaction.cheque_transaction_id" />}
                  value={values.cheque_transaction_id}
                  onChange={({ target }) => set({ cheque_transaction_id: target.value })}
                  autoComplete="off"
                />
                <TextField
                  label={<Text id="create_transaction.account_deposited" />}
                  value={values.account_deposited}
                  onChange={({ target }) => set({ account_deposited: target.value })}
                  autoComplete="off"
                />
              </>
            )}
            <Field label={<Text id="create_transaction.note" />}>
              {(control) => (
                <textarea
                  {...control}
                  className="field__input field__input--long"
                  rows={2}
                  maxLength={1000}
                  value={values.note}
                  onChange={({ target }) => set({ note: target.value })}
                />
              )}
            </Field>
          </div>
          {isPayment && showPaymentAllocationsTable && (
            <AllocationsTable
              key={organization_id}
              currency={currency}
              parts={values.payment_allocations}
              onChange={(payment_allocations) => set({ payment_allocations })}
            />
          )}
        </SavingForm>
      </div>
    </>
  );
}
