import { BillingAccountActions, CreditCardActions } from '@/billing/accounts';
import { BillingGroupActions } from '@/billing/billing-groups';
import { ProductActions } from '@/billing/products';
import { FeatureActions } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { AccountActions } from '@/session/account';
import { OrganizationsActions } from '@/session/organization';
import { SiteActions } from '@/session/site';
import type { AreaSource } from '../frame/AreaStart';
import { Subscription } from '../subscriptions/Subscription';
import { UserActions } from '../users/data';

/** What the screens about one company find in their stores: a line for each list. */
export const companySources: readonly AreaSource<number>[] = [
  { load: (id) => OrganizationsActions.show(id) },
  {
    load: (organization_id) =>
      ProductActions.getAll({ organization_id, code: RequestHelper.getQueryStringValue('code') }),
  },
  { load: (organization_id) => Subscription.getAll(organization_id) },
  { load: (organization_id) => BillingGroupActions.index({ organization_id }) },
  { load: (organization_id) => FeatureActions.index({ organization_id }).then(() => undefined) },
  // Limits and duplicates are looked at before anything is sent, on the first screen already.
  { load: (organization_id) => UserActions.getAll({ organization_id, per_page: 1 }), mayFail: true },
  { load: (organization_id) => BillingAccountActions.index({ organization_id }) },
  { load: (id) => CreditCardActions.getCreditCard(id) },
  { load: () => AccountActions.get() },
  { load: () => SiteActions.get() },
];
