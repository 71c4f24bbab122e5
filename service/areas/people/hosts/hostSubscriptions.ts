import { Extensions } from '../../../ground/Extensions';
import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Account } from '../accounts/Account';
import type { Company } from '../organizations/Company';

/** What a company can give its hosts: a plan, or something added to it. */
export interface HostSubscription {
  readonly id: number;
  readonly plan: boolean;
  readonly product_name: string;
  /** How many hosts may have it; null is no limit. */
  readonly host_limit: number | null;
  /** Lets more of them have it, when an administrator has agreed to what that costs. */
  raise(limit: number): void;
}

/** The area that keeps a company's subscriptions says here which are current. */
export const hostSubscriptions = new Extensions<(company: Company) => readonly HostSubscription[]>();

export const subscriptionsOf = (service: Service, company: Company): readonly HostSubscription[] =>
  [...hostSubscriptions.of(service)].flatMap((list) => list(company));

/** How many hosts have each subscription. */
export function holders({ data }: Pick<Service, 'data'>, organizationId: number): Map<number, number> {
  const counts = new Map<number, number>();
  for (const { organization_id, deleted_at, subscription_ids = [] } of data.accounts)
    if (organization_id === organizationId && !deleted_at)
      for (const id of subscription_ids) counts.set(id, (counts.get(id) ?? 0) + 1);
  return counts;
}

/** What a new host gets where nobody says: the plan, if there is one only, and what was added, as far as there is room. */
export function usualSubscriptions(service: Service, company: Company): number[] {
  const offered = subscriptionsOf(service, company);
  if (!offered.length) return [];
  const plans = offered.filter(({ plan }) => plan);
  const counts = holders(service, company.id);
  const hasRoom = ({ id, host_limit }: HostSubscription) =>
    host_limit === null || (counts.get(id) ?? 0) < host_limit;
  const [plan] = plans;
  if (!plan || plans.length > 1 || !hasRoom(plan)) return [];
  return offered.filter((one) => one === plan || (!one.plan && hasRoom(one))).map(({ id }) => id);
}

/** How many hosts have this one. */
export const holdersOf = ({ data }: Pick<Service, 'data'>, id: number): number =>
  data.accounts.filter((account) => !account.deleted_at && account.subscription_ids?.includes(id)).length;

/** Takes a subscription that has ended from all its hosts. */
export function dropSubscription({ data, save }: Pick<Service, 'data' | 'save'>, id: number): void {
  for (const account of data.accounts)
    if (account.subscription_ids?.includes(id))
      touch(account).subscription_ids = account.subscription_ids.filter((one) => one !== id);
  save();
}

/**
 * Looks whether somebody can have these, beside what they have already, and gives back what makes room for them where
 * all places are taken. That raises the bill, so it takes an administrator who was asked.
 */
export function makeRoom(
  service: Service,
  company: Company,
  wanted: readonly number[],
  held: Account['subscription_ids'] = [],
  isAgreed = false,
): () => void {
  if (!wanted.length) return () => {};
  const offered = subscriptionsOf(service, company);
  const chosen = wanted.map((id) => offered.find((one) => one.id === id));
  if (!chosen.every((one) => one !== undefined))
    throw new Refusal(422, { subscription_ids: ['The company does not have this subscription.'] });
  if (chosen.filter(({ plan }) => plan).length > 1)
    throw new Refusal(422, { subscription_ids: ['A host can have one plan only.'] });
  const counts = holders(service, company.id);
  const full = chosen.filter(
    ({ id, host_limit }) => host_limit !== null && !held.includes(id) && (counts.get(id) ?? 0) >= host_limit,
  );
  const [first] = full;
  if (first && !isAgreed)
    throw new Refusal(422, {
      subscription_ids: [`All ${first.host_limit} places of ${first.product_name} are taken.`],
    });
  return () => {
    for (const { id, raise } of full) raise((counts.get(id) ?? 0) + 1);
  };
}
