/*
 * Describes the pages of the site-wide console as data: groups of places, each with a path, a
 * label, conditions and a screen. ResellerArea passes the list to ConsoleArea together with
 * resellerAddress, which makes "/companies" into "/admin/companies". Other pages write such
 * addresses out in full, so a path that changes here has to change there too. Each screen written
 * here sits behind a dynamic import inside a function, so its code is loaded only when that
 * function is called. Places with never as isListed are reached by other ways, as "/add-company"
 * is from the list of companies.
 */
import { Account } from '@/session/account';
import { Site } from '@/session/site';
import { latePanel } from '@/ui/frames/places';
import { hasCompanies, never } from '../conditions';
import type { ConsolePlaces } from '../frame/ConsolePlace';
import { resellerReports } from '../reportPlaces';

/**
 * The exact opposite of hasCompanies, so of "/hosts_list" and "/hosts" one is listed and the other
 * is not, whatever the site. Like the other conditions it is handed over uncalled: the list is
 * built when the module loads, while the answer depends on the session at the time of asking. For
 * child domains three things must hold together: the site has companies, its count of child
 * domains is neither missing nor 0, and the account isn't a child_domain_admin.
 */
const hasHostsOnly = () => !hasCompanies();
/** Brands below this one; whoever has come from above looks after this one alone. */
const hasChildDomains = () =>
  hasCompanies() && Boolean(Site.get('child_domain_count')) && !Account.get('child_domain_admin');

/** The screens about the whole site and all its companies. A new one is a line here. */
export const resellerPlaces: ConsolePlaces = [
  [
    {
      path: '/domains',
      label: 'sidebar.domains',
      isThere: hasChildDomains,
      Screen: latePanel(async () => (await import('./domains/DomainsPage')).DomainsPage),
    },
    {
      path: '/companies',
      label: 'sidebar.companies',
      isStart: true,
      isListed: hasCompanies,
      Screen: latePanel(async () => (await import('./companies/CompaniesPage')).CompaniesPage),
    },
    {
      path: '/add-company',
      label: 'sidebar.add_company',
      isListed: never,
      Screen: latePanel(async () => (await import('./companies/AddCompanyPage')).AddCompanyPage),
    },
    {
      path: '/hosts_list',
      label: 'sidebar.hosts_list',
      isListed: hasCompanies,
      Screen: latePanel(async () => (await import('./hosts/HostsList')).HostsList),
    },
    {
      path: '/hosts',
      label: 'sidebar.hosts',
      isListed: hasHostsOnly,
      Screen: latePanel(async () => (await import('./hosts/ResellerHosts')).ResellerHosts),
    },
  ],
  [
    {
      path: '/general',
      label: 'sidebar.general',
      Screen: latePanel(async () => (await import('./site/SiteSettingsForm')).SiteSettingsForm),
    },
    {
      path: '/developers',
      label: 'sidebar.developers',
      isListed: hasCompanies,
      Screen: latePanel(
        async () => (await import('../developers/ResellerDevelopersPage')).ResellerDevelopersPage,
      ),
    },
    {
      path: '/billing',
      label: 'sidebar.reseller_billing',
      isListed: hasCompanies,
      Screen: latePanel(
        async () => (await import('../billing/ResellerBillingSettings')).ResellerBillingSettings,
      ),
    },
  ],
  [{ ...resellerReports, isListed: hasCompanies }],
  [
    {
      path: '/dial-in-numbers',
      label: 'sidebar.dialin_numbers',
      Screen: latePanel(
        async () => (await import('../dial-in-numbers/DialInNumbersRoutes')).DialInNumbersRoutes,
      ),
    },
    {
      path: '/products',
      label: 'sidebar.products',
      Screen: latePanel(async () => (await import('../products/ProductsRoutes')).ProductsRoutes),
    },
    {
      path: '/promo-codes',
      label: 'sidebar.promo_codes',
      isListed: hasCompanies,
      Screen: latePanel(async () => (await import('../promo-codes/PromoCodesRoutes')).PromoCodesRoutes),
    },
  ],
  [
    {
      path: '/reseller-account-management',
      label: 'sidebar.reseller_account_management',
      isListed: hasCompanies,
      parts: [
        {
          path: '/reseller-account-management/billing-address',
          label: 'reseller_account_management.list.billing_address',
          Screen: latePanel(
            async () => (await import('../billing/BillingAddressForm')).ResellerBillingAddress,
          ),
        },
      ],
    },
  ],
  [
    {
      path: '/invoice',
      label: 'reports.list.invoices',
      isListed: never,
      Screen: latePanel(async () => (await import('../billing/InvoiceViewer')).InvoiceViewer),
    },
    {
      path: '/shows/:slug/edit',
      label: 'edit_show.heading',
      isListed: never,
      Screen: latePanel(async () => (await import('@/podcasts')).ShowEditPage),
    },
  ],
];
