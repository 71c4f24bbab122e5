import { setTimeout as wait } from 'node:timers/promises';
import {
  AccountTransactionPaymentType,
  AccountTransactionType as T,
} from '../../../../src/core/constants/billing';
import { formatAmount } from '../../../../src/ui/money/amounts';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Language } from '../../../mails';
import { findCompany } from '../../people/organizations/Company';
import { currentSubscriptions, setPaymentStatus, settleUp } from '../plans/subscriptions';
import { takeBack, total } from './allocations';
import { billingAccountOf } from './BillingAccount';
import { type Answer, type CardCompany, cardAnswers, cardCompany } from './cardCompany';
import { balanceOf, book, type Invoice, type LedgerEntry, nextId } from './Ledger';
import { tellOfUnpaid } from './tellOfUnpaid';

declare module '../../../ground/area' {
  interface Tables {
    paymentIntents: Intent;
  }
}

/** An intent to move money: it is carried out once, however often it is asked for. */
interface Intent {
  id: number;
  key: string;
  organization_id: number | null;
  kind: 'charge' | 'refund' | 'entry';
  /** What was asked for: the same key with other words is another's. */
  content: string;
  amount: number;
  /** The payment that is given back. */
  refunded_transaction_id: number | null;
  card_token: string | null;
  /** What it has led to. Until then it counts as if it had worked. */
  transaction_id: number | null;
}

/** How long people wait for the card company's answer. */
const PATIENCE_MS = 8000;

/** The key of the payment that an invoice brings with it, where the company's card pays by itself. */
export const automaticKey = ({ id }: Pick<Invoice, 'id'>) => `invoice ${id}`;
const isAutomatic = (key: string) => key.startsWith('invoice ');

/** A month's bill that the card didn't pay: after the first one the company has a month's time, and is told so. */
function beginGrace(service: Service, organization_id: number) {
  const isSecond = currentSubscriptions(service, organization_id).some(({ status }) => status !== 'Active');
  const status = isSecond ? 'Suspended' : 'Grace Period';
  setPaymentStatus(service, organization_id, status);
  tellOfUnpaid(service, organization_id, status);
}

const say = (amount: number, code: string, locale = 'en') => formatAmount(amount, { locale, code });

/** Moves money by card, in both directions, and books it once. */
export class Payments {
  readonly cards: CardCompany;
  private readonly service: Service;
  /** Payments that were under way when the service ended. */
  readonly #cutOff: readonly { id: number; key: string }[];

  constructor(service: Service) {
    this.service = service;
    this.cards = cardCompany(service);
    cardAnswers.of(service).add((answer) => this.settle(answer));
    this.#cutOff = service.tables.paymentIntents.find({ transaction_id: null });
  }

  /** Asks the card company what became of payments that the service's end has cut off. */
  resume(): void {
    for (const { id, key } of this.#cutOff) {
      const answer = this.cards.askAgain(key);
      // What never reached the card company has failed, and people were told so.
      if (!answer) this.service.tables.paymentIntents.remove({ id });
      else
        answer
          .then((given) => this.settle(given))
          .catch((error) => console.error('A payment that was cut off:', error));
    }
  }

  /**
   * Pays what is due, or a part of it, with the card on file: the one that ends in `card_last4`, where somebody was told
   * so. Amounts in a refusal are written in `language`.
   */
  async pay(
    organization_id: number,
    amount: number,
    key: string,
    { language, card_last4 }: { language?: Language; card_last4?: string | undefined } = {},
  ): Promise<LedgerEntry> {
    const { tables } = this.service;
    const { card, currency } = billingAccountOf(this.service, organization_id);
    const intent = this.begin({ key, kind: 'charge', organization_id, amount }, () => {
      if (!card) throw new Refusal(422, 'There is no card on file.');
      if (card_last4 !== undefined && card_last4 !== card.last4)
        throw new Refusal(409, 'The card on file has changed. Look at the new one, then confirm again.');
      if (amount <= 0) throw new Refusal(422, { amount: ['Enter the amount to pay.'] });
      const waiting = tables.paymentIntents.find({ organization_id, kind: 'charge', transaction_id: null });
      const due = balanceOf(this.service, organization_id) - total(waiting);
      if (amount > due)
        throw new Refusal(422, {
          amount: [`No more than ${say(Math.max(due, 0), currency, language)} is due.`],
        });
      return { card_token: card.token };
    });
    return this.outcome(intent, currency);
  }

  /** Gives a payment back, or a part of it: never more than it was. */
  async refund(
    organization_id: number,
    payment_id: number,
    amount: number,
    key: string,
    language?: Language,
  ) {
    const { tables } = this.service;
    const payment = tables.transactions.get(payment_id);
    if (payment?.organization_id !== organization_id || payment.transaction_type !== T.PAYMENT)
      throw new Refusal(404, 'There is no such payment.');
    const wish = {
      key,
      kind: 'refund',
      organization_id,
      amount,
      refunded_transaction_id: payment_id,
    } as const;
    const intent = this.begin(wish, () => {
      const refunds = tables.paymentIntents.find({
        refunded_transaction_id: payment_id,
        transaction_id: null,
      });
      const left =
        -payment.amount -
        total(tables.transactions.find({ refunded_transaction_id: payment_id })) -
        total(refunds);
      if (left <= 0) throw new Refusal(422, 'This payment has been refunded already.');
      if (amount <= 0 || amount > left)
        throw new Refusal(422, {
          amount_to_refund: [
            `Up to ${say(left, payment.currency, language)} of this payment can be refunded.`,
          ],
        });
      const [charge] = tables.paymentIntents.find({ organization_id, transaction_id: payment_id });
      return { card_token: charge?.card_token ?? null };
    });
    // Cheques and transfers are paid back by hand; the ledger only keeps that they were.
    if (!payment.gateway_txn_id) return this.settle({ key, state: 'done', reference: '' })!;
    return this.outcome(intent, payment.currency);
  }

  /** What is written into the ledger by hand: a second click writes nothing. */
  once(organization_id: number | null, key: string, wish: object, write: () => LedgerEntry): LedgerEntry {
    const { tables, transaction } = this.service;
    return transaction(() => {
      const intent = this.begin({ key, kind: 'entry', organization_id, amount: 0 }, () => ({}), wish);
      if (intent.transaction_id !== null) return tables.transactions.get(intent.transaction_id)!;
      const booked = write();
      if (organization_id !== null) settleUp(this.service, organization_id);
      tables.paymentIntents.put({ ...intent, transaction_id: booked.id });
      return tables.transactions.get(booked.id)!;
    });
  }

  /** Gives a payment its company. Invoices that stand already don't change: it counts from now on. */
  assign(payment: LedgerEntry, organization_id: number): LedgerEntry {
    const { tables, transaction } = this.service;
    return transaction(() => {
      // No invoice looks further back than to the day on which the company came.
      const isLate =
        payment.created_at < findCompany(this.service, organization_id).created_at ||
        tables.invoices.count({ organization_id, billing_date: { above: payment.created_at } }) > 0;
      const created_at = isLate ? new Date().toISOString() : payment.created_at;
      tables.transactions.put({ ...payment, organization_id, created_at });
      settleUp(this.service, organization_id);
      return tables.transactions.get(payment.id)!;
    });
  }

  private begin(
    wish: Pick<Intent, 'key' | 'kind' | 'organization_id' | 'amount'> & Partial<Intent>,
    check: () => Partial<Intent>,
    content: object = wish,
  ): Intent {
    const { tables, transaction } = this.service;
    return transaction(() => {
      const held = tables.paymentIntents.last({ key: wish.key });
      const text = JSON.stringify(content);
      if (held && (held.content !== text || held.organization_id !== wish.organization_id))
        throw new Refusal(409, 'This belongs to another payment. Reload the page.');
      return (
        held ??
        tables.paymentIntents.put({
          refunded_transaction_id: null,
          card_token: null,
          ...wish,
          ...check(),
          id: nextId(tables.paymentIntents),
          content: text,
          transaction_id: null,
        })
      );
    });
  }

  private async outcome(intent: Intent, currency: string): Promise<LedgerEntry> {
    const { tables } = this.service;
    const { key, amount, kind, organization_id, transaction_id } = intent;
    if (transaction_id !== null) return tables.transactions.get(transaction_id)!;
    const token = intent.card_token ?? billingAccountOf(this.service, organization_id!).card?.token ?? '';
    const patience = new AbortController();
    const order = this.cards.order({ key, kind: kind as 'charge' | 'refund', token, amount, currency });
    const answer = await Promise.race([
      order,
      wait(PATIENCE_MS, undefined, { signal: patience.signal }).catch(() => undefined),
    ]);
    patience.abort();
    if (!answer)
      throw new Refusal(
        409,
        "The bank hasn't answered yet. The payment appears in your transactions as soon as it does. It is made only once, even if you confirm it again.",
      );
    return this.settle(answer)!;
  }

  /** The card company's answer, which comes twice: the first one is booked. */
  private settle({ key, state, reference }: Answer): LedgerEntry | undefined {
    const { tables, transaction } = this.service;
    return transaction(() => {
      const intent = tables.paymentIntents.last({ key });
      if (!intent) return undefined;
      if (intent.transaction_id !== null) return tables.transactions.get(intent.transaction_id);
      const booked =
        intent.kind === 'charge'
          ? this.bookPayment(intent, state, reference)
          : this.bookRefund(intent, reference);
      tables.paymentIntents.put({ ...intent, transaction_id: booked.id });
      return booked;
    });
  }

  private bookPayment(intent: Intent, state: Answer['state'], reference: string) {
    const { key, organization_id, amount, card_token } = intent;
    const isPaid = state === 'done';
    const card = this.cards.cardOf(card_token ?? '');
    const payment = book(this.service, {
      organization_id,
      transaction_type: isPaid ? T.PAYMENT : T.FAILED_PAYMENT,
      amount: -amount,
      currency: billingAccountOf(this.service, organization_id!).currency,
      payment_type: AccountTransactionPaymentType.CC,
      gateway_txn_id: reference,
      ...(card && { card_last4: card.last4 }),
    });
    // Only the service's own attempt at a month's bill leaves one unpaid; people just try again.
    if (!isPaid && isAutomatic(key)) beginGrace(this.service, organization_id!);
    if (isPaid) settleUp(this.service, organization_id!);
    return this.service.tables.transactions.get(payment.id)!;
  }

  private bookRefund({ organization_id, amount, refunded_transaction_id }: Intent, reference: string) {
    const payment = this.service.tables.transactions.get(refunded_transaction_id!)!;
    const { currency, payment_type, billing_account_invoice_id, billing_account_invoice_number } = payment;
    const refund = book(this.service, {
      organization_id,
      transaction_type: T.REFUND,
      amount,
      currency,
      payment_type,
      billing_account_invoice_id,
      billing_account_invoice_number,
      gateway_txn_id: reference || null,
      refunded_transaction_id,
    });
    takeBack(this.service, payment, refund);
    settleUp(this.service, organization_id!);
    return refund;
  }
}
