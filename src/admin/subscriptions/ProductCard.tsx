/*
 * Draws one product as a card, which shows either what a company pays for it or what it would
 * cost. With a subscription, the price comes from that subscription or from a change under way,
 * followed by hosts, next billing date and terms. Without one, it comes from the list price, less
 * the yearly discount and the promo code. The card passes its props on whole to these parts and
 * decides itself who sees prices and whether the card serves as a choice.
 */
import type { ReactNode } from 'react';
import type { To } from 'react-router';
import type { SubscriptionBillingGroup } from '@/billing/billing-groups';
import { type HeldProduct, shareOf } from '@/billing/products';
import type { OrganizationSubscription } from '@/billing/subscriptions';
import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { Site } from '@/session/site';
import { buttonClasses } from '@/ui/button/Button';
import { classes } from '@/ui/classes';
import { HtmlContent } from '@/ui/html/HtmlContent';
import { Link } from '@/ui/link/Link';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { ProgressBar } from '@/ui/progress/ProgressBar';
import { Text, useMessage } from '@/ui/text';
import { BillingPeriod } from '../products/BillingPeriod';
import { productAddress } from '../products/productAddress';
import { BillingGroupTerms } from './BillingGroupTerms';
import { SubscriptionState } from './SubscriptionState';
import './offers.css';

const DAY_FORMAT = 'MMM D YYYY';

/**
 * One set of props serves the card and its parts. The offer reads initialAmount and billingPeriod,
 * while amount, perUserPricing and hostLimit matter only with a subscription.
 */
type Props = {
  product: HeldProduct;
  /** What the company has of it. */
  subscription?: OrganizationSubscription | undefined;
  isResellerAdmin?: boolean;
  customerBilling?: boolean;
  /** Marks a product that the company has as taken. */
  disableSubscribed?: boolean;
  /** Leaves out what its minutes cost. */
  hideSubscribedExtra?: boolean;
  /** A change under way: the price of each host, and how many. */
  amount?: number;
  perUserPricing?: boolean;
  hostLimit?: number;
  currency?: string;
  /** In place of the product's own list price and period. */
  initialAmount?: number;
  billingPeriod?: string;
  billingGroups?: readonly SubscriptionBillingGroup[];
  subscriptionChargesUsage?: boolean;
  /** Hosts who have it. */
  hostsInUse?: number;
  onChangeLink?: To | undefined;
  /** A control before the name, to choose the product. */
  choice?: ReactNode;
};

/** What a product costs now, and what it would cost without a promo code. */
function useOffer({ product, initialAmount, billingPeriod }: Props) {
  // A fraction, not a percentage: 0.2 leaves a share of 0.8 of the yearly price. Without the
  // setting nothing is taken off.
  const discount = useStore(Site, () => Site.get('yearly_subscription_discount')) ?? 0;
  // An initialAmount takes the place of the list price before any reduction, so the discount and
  // the promo code apply to it as well.
  const base = shareOf(
    initialAmount ?? product.initial_amount,
    billingPeriod === 'yearly' ? 1 - discount : 1,
  );
  // A percentage, unlike the yearly discount: 25 leaves a share of (100 - 25) / 100 = 0.75.
  const percentage = product.promo_code?.percentage_discount;
  // The promo code works on the base that is already discounted. With 0.2 off for the year and a
  // code of 25, the shares are 0.8 and then 0.75 of that, or 0.6 of the list price. Without a code
  // both prices are the same.
  return { base, price: percentage === undefined ? base : shareOf(base, (100 - percentage) / 100) };
}

/**
 * With a promo code two sentences appear, the price to pay and below it the base price struck
 * through.
 */
function OfferedPrice(props: Props) {
  const { product, billingPeriod, currency = product.currency } = props;
  const { base, price } = useOffer(props);
  // The plain form is for the price struck through, which must not stand out beside the real one.
  const line = (amount: number, isPlain = false) => {
    const text = <CurrencyAmount value={amount} code={currency} />;
    const isFree = product.price_message === 'product.price_message.free';
    const sentence = (
      <Text
        id={product.price_message}
        values={{
          amount: isPlain ? text : <b>{text}</b>,
          period: <BillingPeriod of={billingPeriod ?? product.billing_period} />,
        }}
      />
    );
    // For a free product the whole sentence is bold, not just the amount inside it.
    return isFree && !isPlain ? <b>{sentence}</b> : sentence;
  };
  return (
    <>
      <p className="offer__price">{line(price)}</p>
      {product.promo_code && <s className="quiet">{line(base, true)}</s>}
    </>
  );
}

/**
 * What a company pays for a product it has, or would pay after the change being edited.
 */
function Charges({ subscription, ...props }: Props & { subscription: OrganizationSubscription }) {
  // The progress bar's aria-label needs a plain string, which the Text element can't give.
  const say = useMessage();
  // With hostsInUse at 0 the count and the bar still appear; only undefined leaves them out.
  const { product, amount = 0, perUserPricing, subscriptionChargesUsage, hostsInUse } = props;
  // A limit being edited goes before the saved one, even when it is 0.
  const hosts = props.hostLimit ?? subscription.host_limit;
  // With pricing by host, 4 hosts at 1500 give 6000, following each edit of either number.
  // Otherwise the amount billed for the subscription is taken as it is.
  const total = perUserPricing ? amount * hosts : subscription.billing_amount;
  return (
    <>
      <p className="offer__price">
        <Text
          id={
            subscriptionChargesUsage
              ? 'product.subscription_total_price.usage_extra'
              : 'product.subscription_total_price'
          }
          values={{
            amount: (
              <b>
                <CurrencyAmount value={total} code={props.currency ?? product.currency} />
              </b>
            ),
            period: <BillingPeriod of={subscription.billing_period} />,
          }}
        />
      </p>
      <div className="offer__hosts">
        <Text id="product.host_limit" values={{ hosts }} />
        {hostsInUse !== undefined && (
          <>
            <span className="quiet">
              <Text id="product.hosts_in_use" values={{ hosts: hostsInUse }} />
            </span>
            <ProgressBar
              amount={hostsInUse}
              total={hosts}
              aria-label={say('product.hosts_in_use', { hosts: hostsInUse })}
            />
          </>
        )}
      </div>
      {subscription.billing_period === 'Yearly' && (
        <p className="quiet">
          <Text
            id="product.subscription_next_billing_date"
            values={{ nextBillingDate: getTime(subscription.next_billing_date, DAY_FORMAT, 'UTC') }}
          />
        </p>
      )}
    </>
  );
}

/**
 * Lists the price terms as saved in the subscription; a change under way shows in the charges
 * above, not here.
 */
function Terms({ subscription, ...props }: Props & { subscription: OrganizationSubscription }) {
  const { product, billingGroups = [], currency = product.currency } = props;
  const { per_user_amount, billing_amount, billing_period } = subscription;
  // A price per host that is 0 or missing means a flat price, so the whole billing amount is
  // shown. The same test picks the message and leaves out the billing groups.
  const amount = <CurrencyAmount value={per_user_amount || billing_amount} code={currency} />;
  return (
    <ul className="offer__terms">
      <li>
        {/* How many hosts there are stands above. */}
        <Text
          id={
            per_user_amount ? 'product.price_message.per_user_pricing' : 'product.price_message.flat_pricing'
          }
          values={{ amount, period: <BillingPeriod of={billing_period} /> }}
        />
      </li>
      {Boolean(per_user_amount) &&
        billingGroups.map((group) => (
          <li key={group.id}>
            <BillingGroupTerms group={group} currency={currency} />
          </li>
        ))}
    </ul>
  );
}

/** A product that a company has or could have: what it costs, for how many hosts, and what its minutes cost. */
export function ProductCard(props: Props) {
  const { product, subscription, isResellerAdmin, customerBilling, onChangeLink, choice } = props;
  // Needs both the subscription and the flag, so a product the company doesn't have is never
  // marked as taken.
  const isTaken = Boolean(subscription && props.disableSubscribed);
  // Others still see the name, the description and the state of the subscription, but no amounts.
  const seesPrices = customerBilling || isResellerAdmin;
  // As a label, the whole card passes a click on to the control inside it. The name is then plain
  // text, since a link there would lead away instead of choosing.
  const Frame = choice ? 'label' : 'article';
  return (
    <Frame className={classes('offer', isTaken && 'offer--disabled')}>
      <h2 className="title">
        {choice}
        {isResellerAdmin && !choice ? (
          <Link to={productAddress(product.slug)}>{product.display_name}</Link>
        ) : (
          product.display_name
        )}
        {!product.plan && (
          <span className="quiet">
            (<Text id="product.add_on" />)
          </span>
        )}
        {isTaken && (
          <span className="quiet">
            - <Text id="product.subscribed" />
          </span>
        )}
      </h2>
      {subscription && <SubscriptionState subscription={subscription} canPay={customerBilling} />}
      {seesPrices &&
        (subscription ? <Charges {...props} subscription={subscription} /> : <OfferedPrice {...props} />)}
      <HtmlContent className="quiet" html={product.display_description} />
      {onChangeLink && (
        <div>
          <Link to={onChangeLink} className={buttonClasses({ look: 'secondary', size: 'small' })}>
            <Text id="buttons.change" /> <span className="unseen">{product.display_name}</span>
          </Link>
        </div>
      )}
      {seesPrices && subscription && !props.hideSubscribedExtra && (
        <Terms {...props} subscription={subscription} />
      )}
    </Frame>
  );
}
