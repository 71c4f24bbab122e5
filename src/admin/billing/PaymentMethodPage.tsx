/*
 * Lets the way of paying be changed for the company in view. A reseller's administrator gets the
 * full form with automatic billing, card and currency; anybody else sees just the card. Edits
 * start from the stored account, and `save` sends only what differs from it. The card has its own
 * form, which takes the place of the page while it is open, and its own notice.
 */
import { useState } from 'react';
import { BillingAccountActions, BillingAccountStore } from '@/billing/accounts';
import { CreditCardForm, CreditCardSummary } from '@/billing/cards';
import { ProductActions } from '@/billing/products';
import { BILLING_CURRENCIES } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { changesIn } from '@/core/records';
import { Account } from '@/session/account';
import { Field } from '@/ui/form/Field';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { Radio } from '@/ui/form/Radio';
import { SavingForm } from '@/ui/form/SavingForm';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { symbolOf } from '@/ui/money/amounts';
import { Text } from '@/ui/text';
import { useCompanyInView } from '../company/companyInView';
import { ChoiceGroup } from '../frame/ChoiceGroup';
import { UnpaidSubscription } from '../subscriptions/SubscriptionState';
import '../frame/console-form.css';

/** How a company pays: by the card on file, or by invoice, and in which currency. */
export function PaymentMethodPage() {
  const organization_id = useCompanyInView()?.id;
  const account = useStore(BillingAccountStore, () =>
    BillingAccountStore.findByAttribute('organization_id', organization_id),
  );
  const [isReseller, canChangeCard] = useStore(Account, () => [
    Account.isResellerAdmin(),
    Account.canUpdateCreditCard(),
  ]);
  const saving = useSaving('payment_method.update_success');
  const savingCard = useSaving();
  // Until the account is there, the form stands on invoice and dollars; saving is closed for that
  // time by `canSave`.
  const [isAutomatic, setAutomatic] = useEdited(account?.automatic_billing ?? false);
  const [currency, setCurrency] = useEdited(account?.currency ?? 'usd');
  // Set by a choice in the list and not by comparison, so Save is open after any choice of
  // currency, even one that leads back to the stored one.
  const [isCurrencyChanged, setCurrencyChanged] = useState(false);
  const [isChangingCard, setChangingCard] = useState(false);

  // The flag is cleared before the request, so after the answer the button is open again only if
  // the way of billing still differs or a currency is chosen anew.
  const save = async () => {
    setCurrencyChanged(false);
    const changes = changesIn<object>(account ?? {}, { currency, automatic_billing: isAutomatic });
    // `account` stays the one of the render in which Save was pressed, even when the store has the
    // new one by the time the answer comes. That is why its currency can still be compared below:
    // from usd to eur, `account.currency` is usd, and the prices are read again.
    const outcome = await BillingAccountActions.update(account?.id ?? '', changes);
    // A refused currency goes back to the stored one. The choice between card and invoice is left
    // as the reader made it.
    if (outcome.error) setCurrency(account?.currency ?? 'usd');
    // The company's prices are told in its currency.
    else if (account && currency !== account.currency)
      void ProductActions.getAll({ organization_id: account.organization_id });
    return outcome;
  };

  if (isChangingCard)
    return (
      <div className="page__form">
        <PageHead title={<Text id="credit_card.title" />} />
        <CreditCardForm
          organizationId={organization_id}
          onDone={(isSaved) => {
            // The page comes back in either case, but only a saved card earns the notice.
            setChangingCard(false);
            if (isSaved) savingCard.setNotice({ type: 'success', content: 'credit_card.create_success' });
          }}
        />
      </div>
    );
  // Made once and used in both forms below. Without the right to change the card, `onChange` is
  // false and no handler is passed on.
  const card = (
    <div className="field">
      <span className="field__label">
        <Text id="credit_card.form.card" />
      </span>
      <CreditCardSummary onChange={canChangeCard && (() => setChangingCard(true))} />
    </div>
  );
  return (
    <div className="console-form">
      <PageHead title={<Text id="payment_method.title" />} />
      <UnpaidSubscription orgID={organization_id} canPay />
      {isReseller ? (
        <SavingForm
          saving={saving}
          onSave={save}
          saveText="payment_method.save"
          canSave={Boolean(account) && (isCurrencyChanged || isAutomatic !== account?.automatic_billing)}
        >
          <ChoiceGroup title="payment_method.title">
            <Radio
              id="automatic"
              name="automatic_billing"
              checked={isAutomatic}
              onChange={() => setAutomatic(true)}
            >
              <Text id="payment_method.automatic_billing" />
            </Radio>
            <Radio
              id="send_invoice"
              name="automatic_billing"
              checked={!isAutomatic}
              onChange={() => setAutomatic(false)}
            >
              <Text id="payment_method.send_invoice" />
            </Radio>
          </ChoiceGroup>
          {card}
          <Field id="billing-currency" label={<Text id="payment_method.currency" />}>
            {(control) => (
              <NativeSelect
                {...control}
                value={currency}
                onChange={({ target }) => {
                  // Both are set together: the value for the list, and the flag that opens Save.
                  setCurrency(target.value);
                  setCurrencyChanged(true);
                }}
              >
                {(account?.currencies ?? BILLING_CURRENCIES).map((code) => (
                  <option key={code} value={code}>
                    {symbolOf(code)} {code.toUpperCase()}
                  </option>
                ))}
              </NativeSelect>
            )}
          </Field>
        </SavingForm>
      ) : (
        <SavingForm saving={savingCard}>{card}</SavingForm>
      )}
    </div>
  );
}
