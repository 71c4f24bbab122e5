import { useState } from 'react';
import type { AccountTransaction } from '@/billing/ledger';
import { DATE_ZONE_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import { Field } from '@/ui/form/Field';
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

export function RefundTransactionModal({ transaction, onAnswer }: Props) {
  const { id, created_at, currency } = transaction;
  const paid = Math.abs(transaction.amount);
  const [amount, setAmount] = useState(paid);
  return (
    <AlertModal
      style="info"
      title={<Text id="issue_refund.modal.title" />}
      cancel={<Text id="buttons.cancel" />}
      onCancel={() => ModalActions.hide()}
      confirm={<Text id="issue_refund.modal.confirm" />}
      onConfirm={() => {
        onAnswer(amount);
        ModalActions.hide();
      }}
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
      <Field label={<Text id="issue_refund.modal.amount_to_refund" />}>
        {(control) => (
          <CurrencyAmountInput {...control} value={amount} code={currency} onChange={setAmount} />
        )}
      </Field>
    </AlertModal>
  );
}
