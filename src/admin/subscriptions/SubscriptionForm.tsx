/*
 * Offers the products that a company may take and gathers the terms for the chosen one: hosts,
 * billing period, promo code and billing groups. Whether `held` is given decides between changing
 * a subscription and creating one. The choices live in state, and price, total and notices are
 * worked out from them on each render. Saving turns the same choices into a wish for
 * `Subscription`, after which the form leads on to a setup page or back to the list. The catalogue
 * in `ProductsStore` is shared: trying a code reloads it, so the form puts back the one it began
 * with when it closes.
 */
import { useEffect, useRef, useState } from 'react';
import { SubscriptionBillingGroupsStore } from '@/billing/billing-groups';
import { type HeldProduct, ProductActions, ProductsStore, priceOf } from '@/billing/products';
import { type OrganizationSubscription, OrganizationSubscriptionsStore } from '@/billing/subscriptions';
import { dispatch, useStore } from '@/core/dispatcher';
import { changesIn } from '@/core/records';
import { RequestHelper } from '@/core/requests';
import { Site } from '@/session/site';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { askFirst } from '@/ui/form/askFirst';
import { Radio } from '@/ui/form/Radio';
import { SavingForm } from '@/ui/form/SavingForm';
import { Segments } from '@/ui/form/Segments';
import { TextField } from '@/ui/form/TextField';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { rememberPlace } from '@/ui/navigation/rememberPlace';
import { Text, useMessage } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { ProductPrice } from '../products/ProductPrice';
import { OrganizationUsersStore } from '../users/data';
import { BillingGroupsPricingForm } from './BillingGroupsPricingForm';
import { HostLimitForm } from './HostLimitForm';
import { PaidAhead } from './PaidAhead';
import { ProductCard } from './ProductCard';
import { type GroupTerms, Subscription } from './Subscription';

/** What the company can get: all that it hasn't yet, and instead of a plan another plan. */
function offersFor(
  products: readonly HeldProduct[],
  taken: readonly number[],
  held: OrganizationSubscription | undefined,
) {
  // The held product passes whatever else is true of it, so it can stay chosen although it is
  // among the taken ones. With a held add-on nothing else passes, since a change of product is
  // offered from plan to plan. `filter` makes a new array, so sorting leaves the store's list
  // alone; plans come first, and equals keep the order of the catalogue.
  return products
    .filter(
      ({ id, plan, one_time_charge }) =>
        id === held?.product_id ||
        (!one_time_charge && !taken.includes(id) && (!held || (held.plan && plan))),
    )
    .sort((a, b) => Number(b.plan) - Number(a.plan));
}

type Props = { orgID: number; held?: OrganizationSubscription };

/** A reseller's administrator gives a company a plan or an add-on, changes its terms, or ends it. */
export function SubscriptionForm({ orgID, held }: Props) {
  const say = useMessage();
  const saving = useSaving();
  const products = useStore(ProductsStore, () => ProductsStore.all());
  /** The values that the form began with: unchanged ones aren't sent, since others may have changed them. */
  const [first] = useState(held);
  // Read once: a subscription that reaches the store while this form is being saved doesn't pull
  // its product out of the offers.
  const [taken] = useState(() => OrganizationSubscriptionsStore.getSubscribedPlanIDs(orgID));
  const offers = offersFor(products, taken, held);
  const yearlyDiscount = useStore(Site, () => Site.get('yearly_subscription_discount')) ?? 0;

  const [productId, setProductId] = useState(held?.product_id);
  // All hosts of the company, to begin with.
  const [firstHosts] = useState(
    () => held?.host_limit ?? Math.max(OrganizationUsersStore.getOrganizationUserCount(orgID) ?? 0, 1),
  );
  // Starts with the held limit, otherwise with the number of users but at least 1, the lowest that
  // `validateSubscription` lets pass.
  const [hosts, setHosts] = useState(firstHosts);
  const [period, setPeriod] = useState(held?.billing_period ?? 'Monthly');
  // The address may name a code for whatever comes new.
  const [promoCode, setPromoCode] = useState(
    () => (held ? held.promo_code : products.find(({ promo_code }) => promo_code)?.promo_code)?.code ?? '',
  );
  const [isUnknown, setUnknown] = useState(false);
  // For the product already held this receives the changed groups, for a newly chosen one all of
  // them.
  const [minutes, setMinutes] = useState<GroupTerms>({});

  const product = products.find(({ id }) => id === productId);
  const isSame = held !== undefined && productId === held.product_id;
  const isYearly = period === 'Yearly';
  const code = promoCode.trim();
  // Two empty codes count as the same, so a held subscription without a code keeps its price. For
  // a new subscription this is false.
  const hasOldCode = held !== undefined && code === (held.promo_code?.code ?? '');
  // An untouched code keeps the discount stored with the subscription, even if the catalogue no
  // longer names one. Any other code counts with what the catalogue says for the chosen product.
  const promo = hasOldCode ? held.promo_code : product?.promo_code;
  const percentage = code ? (promo?.percentage_discount ?? 0) : 0;
  // Product, period and code must all be unchanged. The number of hosts isn't asked for: more
  // hosts come at the old price per host.
  const hasOldPrice = isSame && period === held.billing_period && hasOldCode;
  // Whoever has it keeps the price of its day.
  const today = product ? priceOf(product, { isYearly, yearlyDiscount, percentage }) : 0;
  const price = hasOldPrice ? (held.per_user_amount ?? held.billing_amount) : today;
  // An emptied host field gives no number, which counts as 0 here so that the title never shows
  // NaN.
  const total = product?.per_user_pricing ? price * (hosts || 0) : price;
  // Matters when the change touches what was paid ahead. With 3600 per host and 10 hosts the total
  // is 36,000, equal to the held `billing_amount`, and nothing is said; 12 hosts make 43,200 and
  // the notice opens.
  const isPaidAhead =
    Boolean(held?.paid_ahead?.months) && (total !== held?.billing_amount || period !== held.billing_period);
  const monthlyPerHost = isYearly ? price / 12 : price;
  // The held product shows the subscription's own groups, which may differ from the catalogue's;
  // another product starts with those of the catalogue.
  const groups = isSame
    ? SubscriptionBillingGroupsStore.where({ subscription_id: held.id })
    : (product?.billing_groups ?? []);

  // The catalogue as it was before any code was tried here, kept for the cleanup below.
  const [untried] = useState(products);
  // A ref, since the cleanup has to see the latest value and nothing on the screen depends on it.
  const hasTriedCode = useRef(false);
  /** The catalogue says what the code takes off each price. */
  const readPromoCode = async () => {
    // Set before the request, so that leaving while the answer is on its way still restores the
    // catalogue.
    if (code) hasTriedCode.current = true;
    const { data } = await ProductActions.getAll({ organization_id: orgID, ...(code && { code }) });
    // The code is unknown when no product in the answer carries a promo code. Without an answer
    // `data?.every` is undefined and the field shows no error.
    setUnknown(Boolean(code && data?.every(({ promo_code }) => !promo_code)));
  };
  // A code that was tried here is no offer for the next one, also where its answer is still on its way.
  useEffect(
    () => () => {
      if (!hasTriedCode.current) return;
      // the next form may be open before the service has answered
      dispatch({ type: 'RECEIVE_PRODUCTS', products: untried });
      // The snapshot is as old as the form, so the catalogue is asked for anew, with the code from
      // the address instead of the tried one. Nobody waits for it.
      void ProductActions.getAll({
        organization_id: orgID,
        code: RequestHelper.getQueryStringValue('code'),
      });
    },
    [orgID, untried],
  );
  const leave = () => RequestHelper.navigate(AdminUrls.buildCompanyUrl('/billing/subscriptions'));
  /** Some products have to be set up next. */
  const goOn = () => {
    // A change of a held subscription skips the setup page, even when it moves to another product.
    const next = held ? undefined : product?.post_subscribe_url;
    if (next) RequestHelper.goToUrl(next);
    else leave();
  };
  const send = () => {
    // The keys are those of the subscription record, so that `changesIn` can compare the two.
    const terms = {
      ...(productId !== undefined && { product_id: productId }),
      host_limit: hosts,
      billing_period: period,
    };
    // For a held subscription with 10 hosts raised to 12, `host_limit: 12` goes out without
    // product and period. A limit that nobody touched is left out, and `validateSubscription`
    // doesn't judge a missing one. A new subscription sends all terms, but no empty code.
    const wish = {
      organization_id: orgID,
      ...(first ? changesIn<typeof terms>(first, terms) : terms),
      // An emptied field takes the discount away; one that nobody touched leaves it.
      ...((held ? !hasOldCode : code) && { promo_code: code }),
      billing_groups: minutes,
    };
    return held ? Subscription.update({ id: held.id, ...wish }) : Subscription.create(wish);
  };
  const end = async () => {
    if (!held) return;
    // Taken before the question and the request, because the administrator may have gone elsewhere
    // by the time both are answered.
    const isStillHere = rememberPlace();
    const isSure = await askFirst({
      title: <Text id="subscriptions.end.title" values={{ product: held.product_name }} />,
      children: (
        <>
          <Text id="subscriptions.end.description" /> <PaidAhead subscription={held} isEnding />
        </>
      ),
      confirm: <Text id="subscriptions.end" />,
      confirmType: 'error',
      cancel: <Text id="buttons.cancel" />,
    });
    // The order counts: nothing is ended without a yes, and a failed ending stays on the form.
    // Whoever has moved on meanwhile isn't pulled back to the list.
    if (isSure && (await saving.save(() => Subscription.destroy(orgID, held.id))) && isStillHere()) leave();
  };

  const head = product ? (
    <PageHead
      title={product.display_name}
      figure={<SumPrice product={product} total={total} period={period} />}
    />
  ) : (
    <PageHead title={<Text id="subscriptions.add.title" />} />
  );
  // Stands below all hooks, since React needs the same hooks in the same order on each render.
  if (!offers.length)
    return (
      <>
        {head}
        <p>
          <Text id="subscriptions.add.nothing_left" />
        </p>
      </>
    );
  // The choice is left out when the held product is the sole offer. Cards show a year as twelve
  // months, 800 becoming 9600. `HostLimitForm` gets the first number of hosts, not the current
  // one, and reports changes through `setHosts`. The key on the billing groups builds that form
  // anew for another product, so entries for one don't show up under the next.
  return (
    <>
      {head}
      <SavingForm
        saving={saving}
        isLong
        canSave={product !== undefined}
        onSave={send}
        onSaved={goOn}
        back={leave}
        actions={
          held && (
            <Button look="clear" icon="trash" onClick={() => void end()}>
              <Text id="subscriptions.end" />
            </Button>
          )
        }
      >
        {offers.length > 1 || !held ? (
          <fieldset className="offers" aria-label={say('subscriptions.choose')}>
            {offers.map((offer) => (
              <ProductCard
                key={offer.id}
                product={offer}
                isResellerAdmin
                {...(isYearly && { initialAmount: offer.initial_amount * 12, billingPeriod: 'yearly' })}
                choice={
                  <Radio
                    name="product"
                    aria-label={offer.display_name}
                    checked={offer.id === productId}
                    onChange={() => setProductId(offer.id)}
                  />
                }
              />
            ))}
          </fieldset>
        ) : null}
        {product && (
          <div className="page__form stack stack--wide">
            <HostLimitForm
              orgID={orgID}
              subscriptionHostLimit={firstHosts}
              pricePerHost={held && product.per_user_pricing ? monthlyPerHost : 0}
              onChange={setHosts}
              hideAlert={!held}
              hideSave
            />
            <div className="field">
              <span className="field__label">
                <Text id="subscriptions.billing_period" />
              </span>
              <Segments
                label={say('subscriptions.billing_period')}
                value={period}
                onChange={setPeriod}
                options={[
                  { value: 'Monthly', label: <Text id="subscriptions.period.monthly" /> },
                  { value: 'Yearly', label: <Text id="subscriptions.period.yearly" /> },
                ]}
              />
            </div>
            {held && <Alert open={isPaidAhead} type="info" message={<PaidAhead subscription={held} />} />}
            {/* The field stays also where a code takes off everything: it has to be seen, and can be taken back. */}
            {product.initial_amount > 0 && (
              <TextField
                id="promo_code"
                label={<Text id="subscriptions.promo_code" />}
                note={<Text id="subscriptions.promo_code.note" />}
                value={promoCode}
                error={isUnknown ? <Text id="subscriptions.promo_code.unknown" /> : undefined}
                onChange={({ target }) => setPromoCode(target.value)}
                onBlur={() => void readPromoCode()}
                autoComplete="off"
                maxLength={64}
              />
            )}
            {groups.length > 0 && (
              <BillingGroupsPricingForm
                key={productId}
                billingGroups={groups}
                currency={product.currency}
                onChange={(all, changed) => setMinutes(isSame ? changed : all)}
              />
            )}
          </div>
        )}
      </SavingForm>
    </>
  );
}

/** All hosts together: "$810.00 / month + usage". */
const SumPrice = ({ product, total, period }: { product: HeldProduct; total: number; period: string }) => (
  <ProductPrice
    product={{
      ...product,
      price_message:
        total || product.has_usage_charge
          ? `product.price_message.flat_pricing${product.has_usage_charge ? '.plus_usage' : ''}`
          : 'product.price_message.free',
    }}
    amount={total}
    period={period}
  />
);
