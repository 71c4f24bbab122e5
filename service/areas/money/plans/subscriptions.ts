import type { BillingPeriod } from '../../../../src/billing/products/CatalogProduct';
import {
  isCurrent,
  type OrganizationSubscription,
  type SubscriptionStatus,
} from '../../../../src/billing/subscriptions/OrganizationSubscription';
import { AccountTransactionType } from '../../../../src/core/constants/billing';
import { Extensions } from '../../../ground/Extensions';
import { perService } from '../../../ground/perService';
import type { Service } from '../../../ground/service';
import { admitAccount } from '../../people/accounts/accountToken';
import { sessionAdministers } from '../../people/accounts/rights';
import { allocateAhead } from '../billing/allocations';
import { billedUntil, currencyOf } from '../billing/BillingAccount';
import { taxOn } from '../billing/invoicing';
import { balanceOf, book } from '../billing/Ledger';
import { countSubscription } from '../promoCodes';
import { nextMonth } from './nextMonth';
import { type Minutes, minutesOf } from './productMinutes';
import { findProduct } from './products';

declare module '../../../ground/area' {
  interface Tables {
    subscriptions: Subscription;
  }
}

/** What a company has, or had, of one product. It keeps the terms on which it was given. */
export interface Subscription {
  id: number;
  organization_id: number;
  product_id: number;
  status: SubscriptionStatus;
  expired: boolean;
  host_limit: number;
  /** For one period; for each host where `is_per_user`. */
  price: number;
  is_per_user: boolean;
  billing_period: BillingPeriod;
  promo_code_id: number | null;
  /** What the code took off its price, in percent: the code itself may take off something else by now. */
  promo_percentage?: number | null;
  next_billing_date: string;
  created_at: string;
  ended_at: string | null;
  /** The subscription's own terms for telephone minutes; null: those of the product. */
  billing_groups: Minutes[] | null;
}

type Books = Pick<Service, 'data' | 'tables'>;

/** What a company has now, in the order in which it came. */
export const currentSubscriptions = ({ tables }: Pick<Service, 'tables'>, organization_id: number) =>
  tables.subscriptions.find({ organization_id }).filter(isCurrent);

/** The gigabytes that a company's plans bring for the files of each host; nothing where they say nothing about it. */
export function storageIncluded(books: Books, organization_id: number): number | undefined {
  const included = currentSubscriptions(books, organization_id).flatMap(
    ({ product_id }) => findProduct(books, product_id).storage_included ?? [],
  );
  return included.length ? Math.max(...included) : undefined;
}

/** A billing period of it, all hosts together. */
export const amountOf = ({ price, is_per_user, host_limit }: Subscription) =>
  is_per_user ? price * host_limit : price;

/** The next day on which it is charged. */
function nextPayment({ next_billing_date, billing_period }: Subscription, now = Date.now()): string {
  const date = new Date(next_billing_date);
  while (date.getTime() < now) date.setUTCMonth(date.getUTCMonth() + (billing_period === 'Yearly' ? 12 : 1));
  return date.toISOString();
}

const monthOf = (date: Date) => date.getUTCFullYear() * 12 + date.getUTCMonth();

/** What has been paid of a subscription for months that begin later, with the tax on it; null where nothing is paid. */
function paidAhead({ data }: Pick<Service, 'data'>, held: Subscription, today = new Date()) {
  const price = amountOf(held);
  if (!isCurrent(held) || price === 0 || new Date(held.next_billing_date) > today) return null;
  const isYearly = held.billing_period === 'Yearly';
  const next = new Date(nextPayment(held, today.getTime()));
  const months = isYearly ? monthOf(next) - monthOf(today) - 1 : 0;
  // A month's bills take a while to be made: what stands on none yet isn't paid.
  const lastDue = new Date(next).setUTCMonth(next.getUTCMonth() - (isYearly ? 12 : 1));
  if (lastDue > billedUntil(data, held.organization_id)) return null;
  const paid = price + taxOn(price, currencyOf(data, held.organization_id)).amount;
  return { months, amount: Math.floor((paid * months) / 12) };
}

export function subscriptionDocument(books: Books, held: Subscription): OrganizationSubscription {
  const product = findProduct(books, held.product_id);
  const promo = books.data.promoCodes.find(({ id }) => id === held.promo_code_id);
  return {
    id: held.id,
    organization_id: held.organization_id,
    product_id: held.product_id,
    product_name: product.display_name,
    plan: product.plan,
    status: held.status,
    expired: held.expired,
    free: held.price === 0 && !product.has_usage_charge,
    billing_amount: amountOf(held),
    per_user_amount: held.is_per_user ? held.price : null,
    host_limit: held.host_limit,
    billing_period: held.billing_period,
    next_billing_date: nextPayment(held),
    storage_included: product.storage_included,
    paid_ahead: paidAhead(books, held),
    // said in any case: whoever holds the subscription lays this over it
    promo_code: promo ? { code: promo.code, percentage_discount: promo.percentage_discount } : null,
  };
}

/** What its minutes by telephone cost. */
export const groupsOf = (service: Pick<Service, 'cable'>, held: Subscription): readonly Minutes[] =>
  held.billing_groups ?? minutesOf(service, held.product_id);

/** Listeners for a subscription that was added, changed or ended: bills, hosts. */
export const subscriptionChanges = new Extensions<(now: Subscription, before?: Subscription) => void>();

/** The pages on which a company's administrators, or the reseller's, look at its subscriptions. */
export const openSubscriptionsChannel = perService((service: Pick<Service, 'cable' | 'data' | 'tokens'>) => {
  const admit = admitAccount(service);
  return service.cable.channel('SubscriptionsChannel', {
    // One company's, for those who administer it.
    admit: (params, session) => {
      const company = Number(params.organization_id);
      const isOwn = admit(params, session) !== undefined;
      return isOwn && sessionAdministers(service.data, session, company) ? company : undefined;
    },
  });
});

/** To everybody who looks at a company. */
export const tellCompany = (
  service: Pick<Service, 'cable' | 'data' | 'tokens'>,
  organization_id: number,
  message: object,
) =>
  openSubscriptionsChannel(service).push(
    { ...message, organization_id },
    (company, { session }) =>
      // The reader may have been an administrator only until a minute ago.
      company === organization_id && sessionAdministers(service.data, session, company),
  );

/** What is credited when a subscription ends, or costs something else from here on: the months that were paid ahead. */
function givenBack(service: Pick<Service, 'data'>, now: Subscription, before: Subscription): number {
  const isOther =
    !isCurrent(now) || amountOf(now) !== amountOf(before) || now.billing_period !== before.billing_period;
  return isOther ? (paidAhead(service, before)?.amount ?? 0) : 0;
}

/** Keeps a new subscription, or the new state of one, and tells everybody whom it concerns. */
export function keepSubscription(service: Service, wanted: Subscription): Subscription {
  const before = service.tables.subscriptions.get(wanted.id);
  const credit = before ? givenBack(service, wanted, before) : 0;
  const now = credit > 0 ? { ...wanted, next_billing_date: nextMonth() } : wanted;
  service.tables.subscriptions.put(now);
  if (before && credit > 0)
    book(service, {
      organization_id: now.organization_id,
      transaction_type: AccountTransactionType.CREDIT,
      amount: -credit,
      currency: currencyOf(service.data, now.organization_id),
      item: findProduct(service, before.product_id).display_name,
    });
  const [had, has] = [before, now].map((one) => (one && isCurrent(one) ? one.promo_code_id : null));
  if (had !== has) {
    countSubscription(service.data, had ?? null, -1);
    countSubscription(service.data, has ?? null, 1);
  }
  for (const hear of subscriptionChanges.of(service)) hear(now, before);
  tellCompany(service, now.organization_id, { event: 'UPDATE', data: subscriptionDocument(service, now) });
  if (credit === 0) return now;
  settleUp(service, now.organization_id);
  return service.tables.subscriptions.get(now.id)!;
}

/** Ends one at once: nothing more is charged for it. */
export const endSubscription = (service: Service, held: Subscription): Subscription =>
  keepSubscription(service, {
    ...held,
    status: 'Cancelled',
    expired: false,
    ended_at: new Date().toISOString(),
  });

/** For the area that collects payments: "Grace Period" while one is due, then "Suspended", once paid "Active". */
export function setPaymentStatus(
  service: Service,
  organization_id: number,
  status: Exclude<SubscriptionStatus, 'Cancelled'>,
) {
  for (const held of currentSubscriptions(service, organization_id))
    if (held.status !== status && held.status !== 'Cancelled') keepSubscription(service, { ...held, status });
}

/**
 * To be called whenever something was paid, credited or given back: what lies there pays the oldest open invoices, and a
 * company that owes nothing any more is in order again.
 */
export function settleUp(service: Service, organization_id: number): void {
  allocateAhead(service, organization_id);
  if (balanceOf(service, organization_id) <= 0) setPaymentStatus(service, organization_id, 'Active');
}
