/*
 * Shows how companies are billed and lets administrators change it. What is shown comes from two
 * places: currency and automatic billing from the billing account, the limit on hosts and its lock
 * from the company itself, with the balance worked out from the ledger. A change passes its checks
 * on rights, currency and hosts first, and is then written back to the place it came from.
 */
import { z } from 'zod';
import type { BillingAccount } from '../../../../src/billing/accounts/BillingAccount';
import { BILLING_CURRENCIES } from '../../../../src/core/constants/billing';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { companyAdministrator, isResellerAdmin } from '../../people/accounts/rights';
import { administration } from '../../people/console/administration';
import { type Company, findCompany } from '../../people/organizations/Company';
import { setHostLimit } from '../plans/hostLimit';
import { currentSubscriptions } from '../plans/subscriptions';
import { billingAccountOf } from './BillingAccount';
import { balanceOf } from './Ledger';

/**
 * A field that is left out stays out of the parsed result, which is how the code below tells "not
 * sent" from a value. The limit may also be null.
 */
const Changes = z
  .object({
    currency: z.enum(BILLING_CURRENCIES),
    automatic_billing: z.boolean(),
    organizer_limit_locked: z.boolean(),
    organizer_limit: z.number().int().min(0).max(1_000_000).nullable(),
  })
  .partial();

type ById = { Params: { id: string } };

/** What each company owes, and how it is billed. */
export function serveBillingAccounts(service: Service): void {
  const { http, data, tables } = service;

  // One product with a price is enough. The list of currencies in the answer also keeps the
  // account's present one, even when no product is priced in it any more.
  const hasProducts = (code: string) => data.products.some(({ currency }) => currency === code);
  const documentOf = (company: Company): BillingAccount => {
    // The card is taken out here so that its token doesn't go out with the answer.
    const { card: _, ...account } = billingAccountOf(service, company.id);
    const { organizer_limit, organizer_limit_locked } = company;
    return {
      ...account,
      organizer_limit,
      organizer_limit_locked,
      current_balance: balanceOf(service, company.id),
      currencies: BILLING_CURRENCIES.filter((code) => code === account.currency || hasProducts(code)),
    };
  };

  http.get('/billing_account', (request) => {
    const { company } = administration(service, request);
    // The answer is a list in both cases, with one element where the request is about a single
    // company.
    return (company ? [company] : data.organizations).map(documentOf);
  });
  http.put<ById>('/billing_account/:id', ({ params, body, session }) => {
    const isReseller = isResellerAdmin(companyAdministrator(data, session, params.id));
    const company = findCompany(service, params.id);
    const account = billingAccountOf(service, company.id);
    const { organizer_limit, organizer_limit_locked, ...changes } = Changes.parse(body);
    // A company's own administrator may send the limit and nothing else, and only while it isn't
    // locked. A body with just organizer_limit leaves changes empty and passes; with
    // automatic_billing beside it, the whole request is refused.
    const isOwn = organizer_limit_locked === undefined && Object.keys(changes).length === 0;
    if (!isReseller && (!isOwn || company.organizer_limit_locked))
      throw new Refusal(403, 'Only a reseller administrator can do that.');
    // Calls that wait for their invoice have a price too.
    const isBilled =
      tables.transactions.count({ organization_id: company.id }) > 0 ||
      tables.charges.count({ organization_id: company.id, cost: { above: 0 } }) > 0;
    // Sending the present currency again is no change, so a company that has been billed can still
    // save its other fields.
    if (changes.currency && changes.currency !== account.currency && isBilled)
      throw new Refusal(422, 'payment_method.change_currency_not_allowed');
    if (changes.currency && changes.currency !== account.currency) {
      if (!hasProducts(changes.currency))
        throw new Refusal(422, { currency: ['No product has a price in this currency.'] });
      if (currentSubscriptions(service, company.id).length > 0)
        throw new Refusal(422, {
          currency: [`Its subscriptions are priced in ${account.currency.toUpperCase()}. End them first.`],
        });
    }
    // Deleted accounts take up no place. With 12 hosts left, a limit of 12 passes and 11 is
    // refused; null skips the comparison.
    const hosts = data.accounts.filter((one) => one.organization_id === company.id && !one.deleted_at);
    if (typeof organizer_limit === 'number' && organizer_limit < hosts.length)
      throw new Refusal(422, { organizer_limit: [`This company has ${hosts.length} hosts.`] });
    // Writing starts only here, after the refusals above, so a request they turn down changes
    // neither account nor company. At most currency and automatic_billing are left in changes.
    Object.assign(account, changes);
    // Null is stored like a number, but isn't handed on to setHostLimit.
    if (organizer_limit !== undefined) company.organizer_limit = organizer_limit;
    // What the page says is what is paid.
    if (typeof organizer_limit === 'number') setHostLimit(service, company.id, organizer_limit);
    if (organizer_limit_locked !== undefined) company.organizer_limit_locked = organizer_limit_locked;
    return documentOf(company);
  });
}
