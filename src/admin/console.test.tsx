// @vitest-environment jsdom
import { cleanup, render, renderHook, screen, waitFor } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeAll, describe, expect, test, vi } from 'vitest';
import { InLanguage } from '@/ui/text/InEnglish';

// Hoisted above the imports, because a module that asks for matchMedia while it loads would fail
// in jsdom, which has none.
vi.hoisted(() => {
  window.matchMedia ??= () =>
    ({ matches: true, addEventListener() {}, removeEventListener() {} }) as unknown as MediaQueryList;
});

import type { BillingAccount } from '@/billing/accounts';
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import frame from '@/locales/en/console/frame.json';
import reports from '@/locales/en/console/reports.json';
import { OrganizationsStore } from '@/session/organization';
import { OrganizationsServerActions } from '@/session/organization/OrganizationsServerActions';
import type { WebhookEndpoint } from '@/session/site';
import { AdminUrls } from './AdminUrls';
import { companyIdInView } from './company/companyInView';
import { companyPlaces } from './company/companyPlaces';
import { useSameLimits } from './company/useSameLimits';
import { ConsoleMenu } from './frame/ConsoleMenu';
import type { ConsolePlaces } from './frame/ConsolePlace';
import { isMenuPage } from './frame/isMenuPage';
import { resellerPlaces } from './reseller/resellerPlaces';

// Runs before the first test, so that places which depend on a feature flag are decided from the
// defaults.
beforeAll(applyDefaultFeatureFlags);
afterEach(cleanup);

type Role = 'reseller_admin' | 'organization_admin';
/**
 * Fills the account and site stores that the conditions of the places read. Fields in `site` are
 * spread last and so win over the defaults: `{ customer_billing: false }` turns billing off and
 * keeps the companies. The own company is 5, which the tests of the company in view count on.
 */
function signIn(admin_role: Role, site: object = {}) {
  dispatch({ type: 'RECEIVE_ACCOUNT', account: { id: 1, admin_role, organization_id: 5 } });
  dispatch({
    type: 'RECEIVE_SITE',
    site: { id: 1, has_organizations: true, customer_billing: true, ...site },
  });
}

/**
 * Gives the texts of the links in document order, with a star after the current one. It looks
 * through the whole document, so a menu drawn earlier in the same test has to be cleaned up first,
 * or its links would be counted too.
 */
function menuAt(address: string, places: ConsolePlaces) {
  render(
    <InLanguage messages={{ ...frame, ...reports }}>
      <MemoryRouter initialEntries={[address]}>
        <ConsoleMenu label="Menu" places={places} addressOf={(path) => path} />
      </MemoryRouter>
    </InLanguage>,
  );
  return screen.getAllByRole('link').map((link) => `${link.textContent}${link.ariaCurrent ? '*' : ''}`);
}

describe('the menu', () => {
  test('shows a company’s administrator their places, and what lies below the one that is open', () => {
    // An administrator who isn't a reseller's doesn't get the greetings listed, which is why they
    // are missing from `rest`.
    signIn('organization_admin', { customer_billing: false });
    const places = ['General', 'Developers', 'Account Management', 'Reports'];
    const rest = ['Hosts', 'Departments', 'Dial-in numbers', 'Company directory', 'Design'];
    expect(menuAt('/admin/company/general', companyPlaces)).toEqual([
      'General*',
      ...places.slice(1),
      ...rest,
    ]);
    cleanup();
    // The parts of the reports appear only now that one of them is open; at the general page
    // above, the same entry stood alone.
    expect(menuAt('/admin/company/reports/cdrs', companyPlaces)).toEqual([
      ...places,
      'Meeting summaries',
      'Call Detail Records*',
      'Data & Storage',
      'Billing for Storage',
      'Exported CSVs',
      ...rest,
    ]);
    cleanup();
    // The address also begins with that of the hosts, yet the star has to be on the departments.
    expect(menuAt('/admin/company/users/departments', companyPlaces)).toContain('Departments*');
    cleanup();
    // Where the menu is the page, a phone has no other way to what lies below.
    expect(menuAt('/admin/company/', companyPlaces)).toContain('Subscriptions');
  });

  test('has the domains below a site, but for those who came from above', () => {
    signIn('reseller_admin', { child_domain_count: 2 });
    expect(menuAt('/admin/companies', resellerPlaces).slice(0, 2)).toEqual(['Domains', 'Companies*']);
    cleanup();
    // Only the account is sent again. The site still has its two domains, so it is the account's
    // flag alone that takes the entry away.
    dispatch({
      type: 'RECEIVE_ACCOUNT',
      account: { id: 1, admin_role: 'reseller_admin', child_domain_admin: true },
    });
    expect(menuAt('/admin/companies', resellerPlaces)[0]).toBe('Companies*');
  });

  // Without companies the hosts take the first place, and the entry for companies is gone.
  test('is short on a site without companies', () => {
    signIn('reseller_admin', { has_organizations: false });
    expect(menuAt('/admin/general', resellerPlaces)).toEqual([
      'Hosts',
      'General*',
      'Dial-in numbers',
      'Plans & add-ons',
    ]);
  });
});

test('the company in view stays in every link, and is an administrator’s own', () => {
  // Goes to an address and gives the company in view there, with the link to the hosts that is
  // built from it. The navigation must come first, as both are read from the current address.
  const at = (address: string) => {
    RequestHelper.navigate(address);
    const { pathname, search } = AdminUrls.buildCompanyUrl('/users');
    return [companyIdInView(), pathname + search];
  };
  signIn('reseller_admin');
  // This page is about all companies and names none, so there is no id, and the link stays outside
  // the company area.
  expect(at('/admin/companies')).toEqual([undefined, '/admin/users']);
  expect(at('/admin/company/general?company=42')).toEqual([42, '/admin/company/users?company=42']);
  expect(AdminUrls.buildCompanyUrl('/users', { company: 7 }).search).toBe('?company=7');
  // Inside the company area an address without a company falls back to the reseller's own, 5.
  expect(at('/admin/company')[0]).toBe(5);
  signIn('organization_admin');
  // The 42 in the address counts only for a reseller's administrator; here the id stays 5 and the
  // link carries no company.
  expect(at('/admin/company/general?company=42')).toEqual([5, '/admin/company/users']);
});

test('a company’s lock that one page has changed is known to the others, and so are its programs’ endpoints', async () => {
  const endpoint = { id: 1, url: 'https://a.example' } as WebhookEndpoint;
  OrganizationsServerActions.showSuccess({ id: 5, webhook_endpoints: [endpoint] });
  const account = { id: 9, organization_id: 5, organizer_limit_locked: false } as BillingAccount;
  dispatch({ type: 'BILLING_ACCOUNT_INDEX_SUCCESS', result: [account] });
  // The answer has the new lock but no endpoints, so the endpoints found at the end can only be
  // those stored before.
  const get = vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue({ id: 5, organizer_limit_locked: true });
  renderHook(() => useSameLimits(5));
  // The change of the bills makes the hook read the company again, and that answer brings the lock
  // into its record.
  dispatch({ type: 'BILLING_ACCOUNT_UPDATE_SUCCESS', result: { ...account, organizer_limit_locked: true } });
  await waitFor(() => expect(OrganizationsStore.find(5)?.organizer_limit_locked).toBe(true));
  expect(OrganizationsStore.find(5)?.webhook_endpoints).toEqual([endpoint]);
  // One request in all: if the record just read counted as an update too, the hook's two listeners
  // would keep setting each other off.
  expect(get).toHaveBeenCalledOnce();
});

test.each([
  ['/admin', true],
  ['/admin/', true],
  ['/super-admin', true],
  ['/admin/company/', true],
  ['/admin/companies', false],
  ['/admin/company/general', false],
])('%s is the menu page: %s', (address, expected) => expect(isMenuPage(address)).toBe(expected));
