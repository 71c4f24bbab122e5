// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen, waitFor, within } from '@testing-library/react';
import type { ReactNode } from 'react';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import type { BillingAccount } from '@/billing/accounts';
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { mergeTables } from '@/locales';
import { consoleLocale } from '@/locales/consoleLocale';
import { OrganizationsServerActions } from '@/session/organization/OrganizationsServerActions';
import { InLanguage } from '@/ui/text/InEnglish';
import { ResellerBillingAddress } from './billing/BillingAddressForm';
import { PaymentMethodPage } from './billing/PaymentMethodPage';
import { ResellerBillingSettings } from './billing/ResellerBillingSettings';
import { DesignPage } from './design/DesignPage';
import { PromoCodePage } from './promo-codes/PromoCodePage';
import { SiteSettingsForm } from './reseller/site/SiteSettingsForm';

/**
 * Filled once before the cases run, then shared by all of them.
 */
let messages: Record<string, string>;
/** What is changed of a page, and where. */
const type = (name: string, value: string) => () => {
  // The lookup runs only when the returned function is called, after the page is rendered. It
  // throws while the field is missing, which lets waitFor try again.
  const field = screen.getByLabelText(name);
  fireEvent.change(field, { target: { value } });
  return field;
};
/**
 * The element is looked up again after the click, so the caller gets the one that is in the
 * document by then.
 */
const press = (found: () => HTMLElement) => () => {
  fireEvent.click(found());
  return found();
};

beforeAll(async () => {
  applyDefaultFeatureFlags();
  const { common, app } = await consoleLocale.rest();
  messages = mergeTables(consoleLocale.first.common, common, app) as Record<string, string>;
  // The signed-in administrator belongs to company 3, while the cases work on company 5.
  dispatch({ type: 'RECEIVE_ACCOUNT', account: { id: 1, admin_role: 'reseller_admin', organization_id: 3 } });
});
// Unmounts each page, or the next case would find the fields of earlier ones too.
afterEach(cleanup);

// Another administrator may have changed the other fields since the page was opened.
test.each<[string, ReactNode, () => HTMLElement, object]>([
  [
    'a site’s addresses',
    <SiteSettingsForm key="" />,
    type('Pricing URL', 'https://x.example/prices'),
    { site_info: { pricing_url: 'https://x.example/prices' } },
  ],
  [
    // a yearly discount of 15.5 percent is shown as 16
    'how a site bills',
    <ResellerBillingSettings key="" />,
    press(() => document.querySelector('[name="billing_contact_invoicing"]')!),
    { billing_contact_invoicing: true },
  ],
  ['a company’s look', <DesignPage key="" />, type('Primary color', '#aa0000'), { primary_color: '#aa0000' }],
  [
    'where invoices go',
    <ResellerBillingAddress key="" />,
    type('City', 'Oslo'),
    { id: 9, city: 'Oslo', organization_id: null, site_domain_id: 1 },
  ],
  [
    'who gets them too',
    <ResellerBillingAddress key="" />,
    type('Email Address(es)', 'ada@x.example, bo@x.example'),
    {
      site_info: {
        billing_contacts: ['ada@x.example', 'bo@x.example'],
        known_billing_contacts: ['ada@x.example'],
      },
    },
  ],
  [
    'a promo code',
    <PromoCodePage key="" />,
    type('Percentage Discount', '30'),
    { percentage_discount: '30' },
  ],
  [
    'how a company pays',
    <PaymentMethodPage key="" />,
    press(() => screen.getByLabelText('Send invoice')),
    { automatic_billing: false },
  ],
])('sends of %s only what was changed', async (_, page, change, sent) => {
  // Spying again on the same method gives back the existing spy together with its calls. Without
  // the clearing, the wait below could be met by the request of an earlier case.
  const put = vi.spyOn(RequestHelper, 'putJSON').mockResolvedValue({});
  put.mockClear();
  // The name and city are stored, yet the invoice case expects only the new city beside the ids
  // that say which address is meant.
  const address = { id: 9, name: 'Velmora', city: 'Halifax', organization_id: null, site_domain_id: 1 };
  const code = { id: 5, code: 'SPRING', percentage_discount: 25 };
  // Answers by path: the address, the promo code, or an empty list for whatever else a page loads.
  vi.spyOn(RequestHelper, 'getJSON').mockImplementation(async (path) => {
    if (String(path).includes('billing_address')) return [address];
    return String(path).includes('promo_codes') ? [code] : [];
  });
  // Both parameters are 5, which matches the company, its billing account and the promo code set
  // up in this test.
  RequestHelper.navigate('/admin/company/general?company=5&id=5');
  // There is one billing contact at first. The case that types a second expects the new list and
  // also, as known_billing_contacts, the one that was there when the page opened.
  const info = {
    privacy_url: 'https://x.example/privacy',
    pricing_url: 'https://x.example',
    billing_contacts: ['ada@x.example'],
  };
  // The discount is one that its field can't show exactly: sent back untouched as 16 percent, it
  // would turn 0.155 into 0.16.
  dispatch({ type: 'RECEIVE_SITE', site: { id: 1, theme_id: 2, yearly_subscription_discount: 0.155, info } });
  const look = { theme_id: 3, primary_color: '#112233', accent_color: '#445566' };
  OrganizationsServerActions.showSuccess({ id: 5, name: 'Harbour', ...look });
  // Automatic billing is on, so that choosing the invoice is a real change.
  const account = { id: 5, organization_id: 5, currency: 'cad', automatic_billing: true };
  dispatch({ type: 'BILLING_ACCOUNT_INDEX_SUCCESS', result: [account as BillingAccount] });
  render(
    <InLanguage messages={messages}>
      <MemoryRouter>{page}</MemoryRouter>
    </InLanguage>,
  );
  // The form is found from the changed field, so on a page with several forms the right Save is
  // pressed. Retrying is harmless, because a change that can't find its field throws before it has
  // done anything.
  const form = (await waitFor(change)).closest('form')!;
  fireEvent.click(within(form).getByRole('button', { name: /^Save/ }));
  await waitFor(() => expect(put).toHaveBeenCalled());
  // The second argument is the body. toEqual fails on any additional field that has a value, and
  // that is what proves that unchanged ones stay out.
  expect(put.mock.lastCall?.[1]).toEqual(sent);
});
