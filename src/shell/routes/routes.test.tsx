// @vitest-environment jsdom
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { RequestHelper } from '@/core/requests';
import { AccountContext, OrganizationContext, SessionContext, SiteContext } from '@/ui/contexts';
import { InEnglish } from '@/ui/text/InEnglish';
import { AppRouter } from '../root/AppRouter';
import { AppRoutes } from './AppRoutes';

vi.mock('../login', () => ({
  LoginRoutes: ({ otpRequired }: { otpRequired: boolean }) => (otpRequired ? 'Code form' : 'Login'),
}));
vi.mock('../landing/LandingPage', () => ({ LandingPage: () => 'Landing' }));
vi.mock('../company-chooser/CompanyChooser', () => ({ CompanyChooser: () => 'Companies' }));
vi.mock('@/live-stream', () => ({ LiveStreamPage: () => 'Webinar' }));
vi.mock('@/podcasts/public', () => ({ PublicEpisodePage: () => 'Episode' }));
vi.mock('../inside/dashboardRoutes', async () => ({ dashboardRoutes: await route('/conf/*', 'Dashboard') }));
vi.mock('../inside/meetingRoutes', async () => ({
  meetingRoutes: await route('/conf/call/:pin/*', 'Meeting'),
}));

/**
 * Vitest lifts the `vi.mock` calls above the imports, so a helper that their factories use has to
 * be lifted with them. For the same reason React and the router are imported inside it.
 */
const route = vi.hoisted(() => async (path: string, element: string) => {
  const [{ createElement }, { Route }] = await Promise.all([import('react'), import('react-router')]);
  return createElement(Route, { path, element });
});

/**
 * No subdomain here: a site with companies where none is chosen yet, which is what leads to the
 * landing page.
 */
const COMPANIES = { site: { has_organizations: true } };
const HERE = { ...COMPANIES, organization: { subdomain: 'harbour' } };
const ANA = { account: { id: 1 } };
/**
 * The account isn't empty, yet `useVisitor` doesn't count it as signed in while the code is owed.
 */
const OWES = { account: { id: 1, otp_required: true } };

/**
 * Navigates before rendering, so the first match is already made at the wanted address. What `who`
 * leaves out becomes an empty object, and an empty account means nobody is signed in.
 */
function open(address: string, who: Record<string, object>) {
  const { account = {}, site = {}, organization = {}, session = {} } = who;
  RequestHelper.navigate(address);
  render(
    <InEnglish>
      <AccountContext value={account}>
        <SiteContext value={site}>
          <OrganizationContext value={organization}>
            <SessionContext value={session}>
              <AppRouter>
                <AppRoutes />
              </AppRouter>
            </SessionContext>
          </OrganizationContext>
        </SiteContext>
      </AccountContext>
    </InEnglish>,
  );
}

afterEach(cleanup);
// `usePageViews` scrolls to the top at each new path, which jsdom can't do.
beforeEach(() => void vi.spyOn(window, 'scrollTo').mockReturnValue());

// Goes through two routes: `/` redirects to the login form and keeps the query, then the login
// route finds an account without an OAuth session and leaves for the authorization page.
it('takes whoever is signed in on to the application that asked', () => {
  const leave = vi.spyOn(RequestHelper, 'goToUrl').mockReturnValue();
  open('/?oauth=1&client=7', ANA);
  expect(leave).toHaveBeenCalledWith('/oauth/authorize?oauth=1&client=7');
});

// Each row gives the address, who is there, the text to expect and the address at the end. For
// example, account 1 at `/login/create/1` has accepted its own invitation and goes on to `/conf`,
// while `/login/create/2` is meant for another account and stays open.
it.each([
  ['/', {}, 'Login', '/login'],
  ['/', COMPANIES, 'Landing', '/'],
  ['/', HERE, 'Login', '/login'],
  ['/', { ...COMPANIES, ...ANA }, 'Dashboard', '/conf'],
  ['/', OWES, 'Code form', '/login'],
  ['/?oauth=1&client=7', { ...ANA, session: { oauth: true } }, 'Login', '/login/login?oauth=1&client=7'],
  ['/login', COMPANIES, 'Landing', '/login'],
  ['/login/login', COMPANIES, 'Login', '/login/login'],
  ['/login?oauth=1', COMPANIES, 'Login', '/login?oauth=1'],
  ['/login', ANA, 'Dashboard', '/conf'],
  ['/login/create/1?token=a', ANA, 'Dashboard', '/conf'],
  ['/login/create/2?token=a', ANA, 'Login', '/login/create/2?token=a'],
  ['/login/create/2?token=a', COMPANIES, 'Login', '/login/create/2?token=a'],
  ['/login', { ...ANA, session: { oauth: true } }, 'Login', '/login'],
  ['/url', COMPANIES, 'Companies', '/url'],
  ['/url', {}, 'Not found', '/url'],
  ['/conf/call/123456', {}, 'Meeting', '/conf/call/123456'],
  ['/conf/settings', ANA, 'Dashboard', '/conf/settings'],
  ['/admin', ANA, 'This page is for administrators.', '/admin'],
  ['/mobile_auth', {}, 'Not found', '/mobile_auth'],
  ['/webinar/123456?participant_key=a', {}, 'Webinar', '/webinar/123456?participant_key=a'],
  ['/episode/7', {}, 'Episode', '/episode/7'],
])('%s for %j: %s', async (address, who, shown, place) => {
  open(address, who);
  // Waits for the screen first: redirects and lazy screens have to settle before the address can
  // be compared. The query counts as well, which shows where a redirect keeps or drops it.
  expect(await screen.findByText(shown)).toBeDefined();
  expect(location.pathname + location.search).toBe(place);
});
