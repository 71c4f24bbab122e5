/*
 * Lets an administrator change a number of hosts, either the limit of one subscription under edit
 * or that of a whole company. The stores give the saved limit and the hosts in use, and the typed
 * limit is compared with both to find the lowest value allowed, the change in price and the
 * warning. For a company the new limit is first spread over its plans, because each plan may have
 * a price and a period of its own. The same field stands alone inside another form or gets a form
 * with a save button and a confirmation.
 */
import { sumBy } from 'es-toolkit';
import { Fragment } from 'react';
import { BillingAccountActions, BillingAccountStore } from '@/billing/accounts';
import {
  type OrganizationSubscription,
  OrganizationSubscriptionsStore,
  spreadHosts,
} from '@/billing/subscriptions';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { Site } from '@/session/site';
import { Alert } from '@/ui/alert/Alert';
import { askFirst } from '@/ui/form/askFirst';
import { Checkbox } from '@/ui/form/Checkbox';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { Text } from '@/ui/text';
import { companyIdInView } from '../company/companyInView';
import { OrganizationUsersStore } from '../users/data';
import { PaidAhead } from './PaidAhead';
import { Subscription } from './Subscription';

type Props = {
  /** The company in view, unless another one is named. */
  orgID?: number;
  /** The limit of a subscription that is being edited; without it the form is about all hosts of the company. */
  subscriptionHostLimit?: number;
  /** What one more host adds to a month's payment. */
  pricePerHost?: number;
  /**
   * Called at each change of the field, before any check against the lowest value; an emptied
   * field gives NaN.
   */
  onChange?: (limit: number) => void;
  hideAlert?: boolean;
  /**
   * Returns the field alone, without heading, form or lock checkbox, so that the owner does the
   * saving.
   */
  hideSave?: boolean;
};

/** The service's own page, where the site names none. */
const HELP = '/support';

/** What a host adds to a month's payment. */
const pricePerHostOf = ({ per_user_amount, billing_period }: OrganizationSubscription) =>
  (per_user_amount ?? 0) / (billing_period === 'Yearly' ? 12 : 1);

/** How many hosts a company may have, and pays for. */
export function HostLimitForm({
  orgID = companyIdInView() ?? 0,
  subscriptionHostLimit,
  pricePerHost = 0,
  onChange,
  hideAlert,
  hideSave,
}: Props) {
  const saving = useSaving('user_limit.update_success');
  const account = useStore(BillingAccountStore, () =>
    BillingAccountStore.findByAttribute('organization_id', orgID),
  );
  const hosts =
    useStore(OrganizationUsersStore, () => OrganizationUsersStore.getOrganizationUserCount(orgID)) ?? 0;
  const isReseller = useStore(Account, () => Account.isResellerAdmin());
  const support = useStore(
    Site,
    () => Site.getInfo('admin_support_url') || Site.getInfo('customer_support_url'),
  );
  // Only undefined means the whole company; a subscription limit of 0 still counts as one.
  const ofSubscription = subscriptionHostLimit !== undefined;
  // Subscriptions without a plan, such as add-ons, neither add to the company's limit nor get a
  // share of a new one.
  const plans = useStore(OrganizationSubscriptionsStore, () =>
    OrganizationSubscriptionsStore.getCurrentSubscriptions(orgID).filter(({ plan }) => plan),
  );
  // A company has as many as its plans pay for. Without a plan, a limit of its own may hold.
  const ofCompany = sumBy(plans, ({ host_limit }) => host_limit) || (account?.organizer_limit ?? hosts);
  const saved = subscriptionHostLimit ?? ofCompany;
  const [limit, setLimit] = useEdited(saved);
  // The lock belongs to the company's account and doesn't hold back the edit of a single
  // subscription.
  const isLocked = !ofSubscription && account?.organizer_limit_locked === true;
  // A company can't go below the hosts it already has, while a subscription only needs one.
  const lowest = ofSubscription ? 1 : hosts;
  // Keeps just the plans whose limit would differ. An emptied field is NaN and is spread as 0, so
  // that the sums stay numbers.
  const changed = ofSubscription
    ? []
    : spreadHosts(plans, limit || 0, ({ id }) =>
        OrganizationUsersStore.getUserCountForSubscription(orgID, id),
      ).filter(({ host_limit, before }) => host_limit !== before);
  // The change in a month's payment. For a subscription, going from 10 to 12 hosts at 1500 each
  // gives 3000. For a company, a yearly plan at 12000 a host counts as 1000 a month, so going from
  // 10 to 13 hosts gives 3000 too. Fewer hosts give a negative number.
  const change = Math.round(
    ofSubscription
      ? (limit - saved) * pricePerHost
      : sumBy(changed, (plan) => (plan.host_limit - plan.before) * pricePerHostOf(plan)),
  );
  // A company reads the new limit and, if the payment changes, the price as well. A subscription
  // reads one of the two: the price if it changes, else the limit. The sign of the change picks
  // the message, so the amount itself is shown without it.
  const warning = (
    <>
      {(!change || !ofSubscription) && (
        <Text id="user_limit.new_value_warning" values={{ userLimit: limit }} />
      )}{' '}
      {change !== 0 && (
        <Text
          id={BillingAccountStore.getUserLimitWarningMessage(change)}
          values={{ amount: <CurrencyAmount value={Math.abs(change)} code={account?.currency ?? 'usd'} /> }}
        />
      )}
      {changed
        .filter(({ per_user_amount }) => per_user_amount)
        .map((plan) => (
          <Fragment key={plan.id}>
            {' '}
            <PaidAhead subscription={plan} />
          </Fragment>
        ))}
    </>
  );

  // Repeats the warning shown above the field, so both places tell the same limit and price.
  const confirm = () =>
    askFirst({
      title: <Text id="user_limit_confirm_modal.title" />,
      children: (
        <>
          <p>{warning}</p>
          <p>
            <Text id="user_limit_confirm_modal.description" />
          </p>
        </>
      ),
      confirm: <Text id="buttons.save" />,
      cancel: <Text id="buttons.cancel" />,
    });
  // Without a loaded account there is no id to save to, so an error is returned and nothing is
  // sent.
  const save = async () => {
    if (!account) return { error: 'user_limit.errors.save' };
    const answer = await BillingAccountActions.update(account.id, { organizer_limit: limit });
    // The saved limit is summed from the plans in the store, so these are read again after a
    // success. The answer doesn't wait for that.
    if (!answer.error) void Subscription.getAll(orgID);
    return answer;
  };
  // NaN fails the first comparison, so an emptied field can't be saved. A subscription may be
  // confirmed with its limit unchanged, a company's limit may not.
  const canSave = limit >= lowest && (ofSubscription || limit !== saved);

  // A lock takes the number field away from everybody. A reseller's administrator still gets the
  // checkbox to lift it, and others get a link to support instead. The checkbox saves at once,
  // apart from the form's button.
  const field = (
    <>
      {!hideAlert && limit !== saved && limit >= lowest && <Alert open type="info" message={warning} />}
      {isReseller && !hideSave && account && (
        <Checkbox
          checked={account.organizer_limit_locked}
          onChange={({ target }) =>
            void saving.save(() =>
              BillingAccountActions.update(account.id, { organizer_limit_locked: target.checked }),
            )
          }
        >
          <Text id="user_limit.organizer_limit_locked" />
        </Checkbox>
      )}
      {isLocked && !isReseller && (
        <>
          <p>
            <Text id="billing.subscription_locked.alert" />
          </p>
          <p>
            <ExternalLink href={support || HELP} target="_blank">
              <Text id="link.support_center.text" />
            </ExternalLink>
          </p>
        </>
      )}
      {!isLocked && (
        <TextField
          id="host_limit"
          type="number"
          min={lowest}
          label={<Text id="user_limit.number_of_users" />}
          value={Number.isNaN(limit) ? '' : limit}
          error={
            !ofSubscription &&
            limit !== saved &&
            limit < hosts && <Text id="user_limit.errors.too_low" values={{ userCount: hosts }} />
          }
          onChange={({ target }) => {
            // Reads the leading whole number, so "12.7" becomes 12 and an empty text NaN, which
            // the field shows as empty.
            const next = Number.parseInt(target.value, 10);
            setLimit(next);
            onChange?.(next);
          }}
        />
      )}
    </>
  );
  // Stands after all the hooks, which have to run in the same order whether or not the form is
  // shown.
  if (hideSave) return field;
  return (
    <section className="stack">
      <header>
        <h2 className="title">
          <Text id="user_limit.title" />
        </h2>
        <p className="quiet">
          <Text id="user_limit.description" />
        </p>
      </header>
      <SavingForm
        saving={saving}
        saveText="user_limit.save"
        canSave={canSave}
        confirm={confirm}
        onSave={isLocked ? undefined : save}
      >
        {field}
      </SavingForm>
    </section>
  );
}
