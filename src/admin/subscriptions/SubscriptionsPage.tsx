/*
 * Shows a company's plans and add-ons as cards, with their monthly total, a button for adding more
 * and the host limit, depending on who looks. Subscriptions and products come from separate
 * stores, and the page listens to both before it joins them. Resellers' administrators get the
 * button; the total and the host limit need the right to see prices.
 */
import { sumBy } from 'es-toolkit';
import { BillingAccountStore } from '@/billing/accounts';
import { ProductsStore } from '@/billing/products';
import { OrganizationSubscriptionsStore } from '@/billing/subscriptions';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { Button } from '@/ui/button/Button';
import { PageHead } from '@/ui/frames/Page';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { Text } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { companyIdInView } from '../company/companyInView';
import { isResellerOrBills } from '../conditions';
import { useConditions } from '../frame/useConditions';
import { BillingPeriod } from '../products/BillingPeriod';
import { useCompanyCurrency } from '../users/companySubscriptions';
import { HostLimitForm } from './HostLimitForm';
import { ProductCardList } from './ProductCardList';
import '../frame/console-form.css';

/** What the company's subscriptions come to in a month; those of a year count with a twelfth. */
function MonthlyTotal({ orgID }: { orgID: number }) {
  // A yearly amount of 12,000 adds 1000 to the sum, a monthly one its full amount.
  const total = useStore(OrganizationSubscriptionsStore, () =>
    sumBy(
      [...OrganizationSubscriptionsStore.getCurrentSubscriptions(orgID)],
      ({ billing_amount, billing_period }) =>
        billing_period === 'Yearly' ? billing_amount / 12 : billing_amount,
    ),
  );
  const currency = useCompanyCurrency();
  // Rounded once, after adding: two yearly amounts of 1000 make 166.67 and show as 167, while
  // rounding each first would give 166.
  return (
    <Text
      id="product.price_message.flat_pricing"
      values={{
        amount: <CurrencyAmount value={Math.round(total)} code={currency} />,
        period: <BillingPeriod of="Monthly" />,
      }}
    />
  );
}

/** The plans and add-ons that a company has. */
export function SubscriptionsPage() {
  // 0 stands for no company in view, so the stores below are still asked with a number.
  const orgID = companyIdInView() ?? 0;
  const isReseller = useStore(Account, () => Account.isResellerAdmin());
  const seesPrices = useConditions(isResellerOrBills);
  // Which products are subscribed to stands in one store, what they are in the other.
  useStore(OrganizationSubscriptionsStore, () => OrganizationSubscriptionsStore.allForOrganization(orgID));
  // The result isn't used. The call makes the page render again when products arrive, which the
  // plain reads in the next line wouldn't do by themselves.
  useStore(ProductsStore, () => ProductsStore.all());
  const [plans, addOns] = [ProductsStore.getSubscribedPlans(orgID), ProductsStore.getSubscribedAddOns(orgID)];
  // Gives a boolean, as the page needs to know that there is an account and not what is in it.
  const hasAccount = useStore(
    BillingAccountStore,
    () => BillingAccountStore.findByAttribute('organization_id', orgID) !== undefined,
  );
  // The total stays away while there is nothing to add up, and the add-ons lose their heading when
  // there are none. The plans' list is rendered even when empty, because it carries the message
  // that there is no plan. Here `HostLimitForm` stands on its own, without the `hideSave` that it
  // gets inside `SubscriptionForm`.
  return (
    <>
      <PageHead
        title={<Text id="subscriptions.title" />}
        figure={seesPrices && plans.length + addOns.length > 0 ? <MonthlyTotal orgID={orgID} /> : undefined}
        note={<Text id="subscriptions.current_subscriptions.description" />}
      >
        {isReseller && (
          <Button onClick={() => RequestHelper.navigate(AdminUrls.buildRecordUrl('/billing/subscriptions'))}>
            <Text id="subscriptions.add" />
          </Button>
        )}
      </PageHead>
      <ProductCardList
        orgID={orgID}
        products={plans}
        noProductsMessage="subscriptions.current_subscriptions.no_plan"
        isResellerAdmin={isReseller}
      />
      {addOns.length > 0 && (
        <section>
          <h2 className="title offers__title">
            <Text id="available_products.add_ons.title" />
          </h2>
          <ProductCardList orgID={orgID} products={addOns} isResellerAdmin={isReseller} />
        </section>
      )}
      {seesPrices && hasAccount && (
        <div className="console-form">
          <HostLimitForm orgID={orgID} />
        </div>
      )}
    </>
  );
}
