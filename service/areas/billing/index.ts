/*
 * Gives each organization a new billing account at seeding, with currency and way of paying taken
 * from its demo plan.
 */
import { defineArea } from '../../ground/area';
import { type KeptBillingAccount, newBillingAccount } from './BillingAccount';
import { demoPlan } from './demoPlans';

export default defineArea({
  name: 'billingAccounts',
  seed: ({ organizations }) =>
    organizations.map((company): KeptBillingAccount => {
      const { currency, automatic_billing } = demoPlan(company);
      // The plan's two values come last and so replace the account's own.
      return { ...newBillingAccount(company.id), currency, automatic_billing };
    }),
  start() {},
});
