/*
 * A dialog that asks how much of one payment to give back and hands the amount to `onAnswer`; it
 * sends nothing itself. The confirm button belongs to the modal and the fields to a form inside
 * it, and the two are joined by the form's id. The answer may come twice, once on submit and once
 * on unmount, so the caller must heed the first only.
 */
import { useId, useState } from 'react';
import type { AccountTransaction } from '@/billing/ledger';
import { DATE_ZONE_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import { Field } from '@/ui/form/Field';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { AlertModal, ModalActions } from '@/ui/modal';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { CurrencyAmountInput } from '@/ui/money/CurrencyAmountInput';
import { Text } from '@/ui/text';
import './billing.css';

type Props = {
  transaction: AccountTransaction;
  /** The amount to give back; nothing when the dialog is closed in any other way. */
  onAnswer: (amount: number | undefined) => void;
};

/** Where the money goes: to the card that paid, or to nobody by itself. */
function wayBack({ gateway_txn_id, card_last4 }: AccountTransaction) {
  // Without a gateway transaction there is no card to send the money back to. With one, the card
  // is named by its digits if they are known, and in general words if not.
  if (!gateway_txn_id) return 'issue_refund.modal.by_hand';
  return card_last4 ? 'issue_refund.modal.to_card' : 'issue_refund.modal.to_paying_card';
}

export function RefundTransactionModal({ transaction, onAnswer }: Props) {
  const { id, created_at, currency, card_last4 } = transaction;
  // The sign is dropped, so the dialog works with a positive sum whichever way the ledger keeps
  // it.
  const paid = Math.abs(transaction.amount);
  // The confirm button finds the form by this id. It calls `requestSubmit`, which fires the submit
  // event as a real button would; `submit` would pass by the form's checks and its handler.
  const form = useId();
  // Begins with the whole payment, so confirming at once is a full refund.
  const [amount, setAmount] = useState(paid);
  const [notice, setNotice] = useState<FormNotice>();
  return (
    <AlertModal
      style="info"
      title={<Text id="issue_refund.modal.title" />}
      cancel={<Text id="buttons.cancel" />}
      onCancel={() => ModalActions.hide()}
      confirm={<Text id="issue_refund.modal.confirm" />}
      onConfirm={() => (document.getElementById(form) as HTMLFormElement).requestSubmit()}
      onUnmount={() => onAnswer(undefined)}
    >
      <dl className="money-facts">
        <dt>
          <Text id="issue_refund.modal.id" />
        </dt>
        <dd>{id}</dd>
        <dt>
          <Text id="issue_refund.modal.created_at" />
        </dt>
        <dd>{getTime(created_at, DATE_ZONE_FORMAT, 'GMT')}</dd>
        <dt>
          <Text id="issue_refund.modal.amount" />
        </dt>
        <dd>
          <CurrencyAmount value={paid} code={currency} />
        </dd>
      </dl>
      <GuidedForm
        id={form}
        notice={notice}
        onNotice={setNotice}
        onSubmit={() => {
          // The amount has to be answered before the dialog is hidden, because unmounting answers
          // undefined. The other way round, that undefined could come first and the refund would
          // be taken for cancelled.
          onAnswer(amount);
          ModalActions.hide();
        }}
      >
        <Field label={<Text id="issue_refund.modal.amount_to_refund" />}>
          {(control) => (
            <CurrencyAmountInput {...control} value={amount} code={currency} onChange={setAmount} />
          )}
        </Field>
        {/* Follows what is typed: nobody gives back a sum that they haven't read. */}
        <p className="way-back">
          <Text
            id={wayBack(transaction)}
            values={{
              amount: (
                <b>
                  <CurrencyAmount value={amount} code={currency} />
                </b>
              ),
              last4: card_last4,
            }}
          />
        </p>
      </GuidedForm>
    </AlertModal>
  );
}
