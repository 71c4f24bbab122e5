/*
 * Takes a card payment for the company in view. The account and the card come from stores; `ask`
 * names the sum and the card in a question, and `pay` sends the transaction only after a yes.
 * Afterwards the account is read again, and the new balance flows back into the heading and the
 * amount field. Amounts are whole numbers in the currency's smallest unit, so 5000 in dollars is
 * $50.00. Changing the card replaces the whole page until that form is done.
 */
import { useEffect, useState } from 'react';
import {
  BillingAccountActions,
  BillingAccountStore,
  CreditCardActions,
  CreditCardStore,
} from '@/billing/accounts';
import { CreditCardForm, CreditCardSummary } from '@/billing/cards';
import { AccountTransactionActions, useIntent } from '@/billing/ledger';
import { AccountTransactionType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { askFirst } from '@/ui/form/askFirst';
import { Field } from '@/ui/form/Field';
import { SavingForm } from '@/ui/form/SavingForm';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Link } from '@/ui/link/Link';
import { formatAmount } from '@/ui/money/amounts';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { CurrencyAmountInput } from '@/ui/money/CurrencyAmountInput';
import { Text, useIntl } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { useCompanyInView } from '../company/companyInView';
import { UnpaidSubscription } from '../subscriptions/SubscriptionState';
import '../frame/console-form.css';

/** Pays what is due, or a part of it, with the card on file. */
export function MakePaymentPage() {
  const { locale } = useIntl();
  const organization_id = useCompanyInView()?.id;
  const account = useStore(BillingAccountStore, () =>
    BillingAccountStore.findByAttribute('organization_id', organization_id),
  );
  const canChangeCard = useStore(Account, () => Account.canUpdateCreditCard());
  const saving = useSaving('make_payment.success');
  const intent = useIntent();
  // Dollars and a balance of 0 stand in until the account has arrived.
  const code = account?.currency ?? 'usd';
  // A balance may be below zero. The heading shows it as it is, while the amount to pay then
  // begins at 0: -500 due gives 0 in the field.
  const due = account?.current_balance ?? 0;
  // All that is due, to begin with, and after a payment what is left of it.
  const [amount, setAmount] = useEdited(Math.max(due, 0));
  const [isChangingCard, setChangingCard] = useState(false);
  useEffect(() => void BillingAccountActions.index({ organization_id }), [organization_id]);

  /** Nobody pays a sum that they haven't read. The service says what is wrong with none. */
  const ask = async () => {
    if (amount === 0) return true;
    // The store hands out a list, and its first entry counts as the card on file. Without one
    // there is nothing to charge, so the question isn't asked.
    const [card] = CreditCardStore.getCreditCard();
    if (!card) {
      saving.setNotice({ content: 'credit_card.credit_card_details.no_card' });
      return false;
    }
    const values = { amount: formatAmount(amount, { locale, code }) };
    return askFirst({
      title: <Text id="make_payment.question" values={values} />,
      children: <Text id="make_payment.question.card" values={{ last4: card.last4 }} />,
      confirm: <Text id="make_payment.pay" values={values} />,
      cancel: <Text id="buttons.cancel" />,
    });
  };
  // Runs after `ask` has agreed. What it returns decides between the success notice and an error
  // text.
  const pay = async () => {
    const payment = {
      type: AccountTransactionType.PAYMENT,
      amount,
      organization_id,
      credit_card_payment: true,
    };
    // The key is taken from `payment` alone; the card's digits are sent beside it and have no part
    // in it.
    const { data, error } = await AccountTransactionActions.create({
      ...payment,
      intent_key: intent.keyFor(payment),
      // the one that the question has named
      card_last4: CreditCardStore.getCreditCard()[0]?.last4,
    });
    // Any booked answer ends the intent, a declined one too, so the next try gets a key of its
    // own. Without an answer the intent stays open, and the same payment is sent again under the
    // same key.
    if (data) intent.done();
    // The account is read again also after an error: the payment may have been made though its answer got lost.
    await BillingAccountActions.index({ organization_id });
    // Somebody else may have changed it.
    if (!data) await CreditCardActions.getCreditCard(organization_id);
    if (!data) return { error: error === 'errors.generic_error' ? 'make_payment.error' : error };
    // An answer without an error isn't yet a payment: a declined card comes back as a transaction
    // of another type, and only the type tells them apart.
    const isPaid = data.transaction_type === AccountTransactionType.PAYMENT;
    return isPaid ? { data } : { error: 'make_payment.credit_card_declined' };
  };

  // This return stands below all the hooks, as React needs the same hooks on each render. The
  // amount is kept in this component and not in the form, so it is still there after the card was
  // changed.
  if (isChangingCard)
    return (
      <div className="page__form">
        <PageHead title={<Text id="credit_card.title" />} />
        <CreditCardForm organizationId={organization_id} onDone={() => setChangingCard(false)} />
      </div>
    );
  return (
    <div className="console-form">
      <PageHead
        title={<Text id="make_payment.amount_due.description" />}
        figure={<CurrencyAmount value={due} code={code} />}
      />
      <UnpaidSubscription orgID={organization_id} />
      <SavingForm
        saving={saving}
        confirm={ask}
        onSave={pay}
        saveText="buttons.confirm"
        actions={
          <Link to={AdminUrls.buildCompanyUrl('/billing/subscriptions')}>
            <Text id="buttons.cancel" />
          </Link>
        }
      >
        <Field id="amount" label={<Text id="make_payment.amount" />}>
          {(control) => <CurrencyAmountInput {...control} value={amount} code={code} onChange={setAmount} />}
        </Field>
        <div className="field">
          <span className="field__label">
            <Text id="make_payment.payment_method.description" />
          </span>
          <CreditCardSummary onChange={canChangeCard && (() => setChangingCard(true))} />
        </div>
      </SavingForm>
    </div>
  );
}
