/*
 * Draws the administration console for both resellers and companies. `ConsoleRoot` puts the
 * session, the console's texts and the dialogs around it, and `Console` then picks the menu and
 * the page from the address and the account's role. `ModalHost` sits inside the `IntlProvider`, so
 * that dialogs find the same texts as the pages.
 */
import { type ComponentType, Suspense, useState } from 'react';
import { Navigate, Route, Routes, useLocation, useParams } from 'react-router';
import { ProductsStore } from '@/billing/products';
import { OrganizationSubscriptionsStore } from '@/billing/subscriptions';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { consoleLocale, extraConsoleLocales } from '@/locales/consoleLocale';
import { Account } from '@/session/account';
import { useAccount } from '@/ui/contexts';
import { ErrorBoundary } from '@/ui/error/ErrorBoundary';
import { ErrorScreen } from '@/ui/error/ErrorScreen';
import { ModalHost } from '@/ui/modal';
import { SessionKeepAlive } from '@/ui/storage-access';
import { IntlProvider } from '@/ui/translations/IntlProvider';
import { AdminUrls } from './AdminUrls';
import { CompanyArea } from './company/CompanyArea';
import { useCompanyInView } from './company/companyInView';
import { companyPlaces } from './company/companyPlaces';
import { ChildDomainBanner } from './frame/ChildDomainBanner';
import { ConsoleSidebar } from './frame/ConsoleSidebar';
import { isCompanyArea, isMenuPage } from './frame/isMenuPage';
import { ResellerArea } from './reseller/ResellerArea';
import { resellerAddress } from './reseller/resellerAddress';
import { resellerPlaces } from './reseller/resellerPlaces';
import './frame/console.css';

/**
 * Each field may also be given as undefined, because the account may have no `person` and its
 * values are handed on as they are.
 */
interface SupportChatProps {
  email?: string | undefined;
  name?: string | undefined;
  accountId?: number | undefined;
  planName?: string | undefined;
}

type Props = {
  /** The brand's support chat, which draws itself beside the pages of a company. */
  SupportChat?: ComponentType<SupportChatProps>;
};

/** The administration console, with texts of its own. Nothing of it loads before its address is opened. */
export function ConsoleRoot({ SupportChat }: Props) {
  const { pathname } = useLocation();
  const { id, person } = useAccount();
  // With no company in view the id is 0, so the lookup of plans still gets a number.
  const company = useCompanyInView()?.id ?? 0;
  // Shared by both `useStore` calls below. The first drops its result: it is there so that changes
  // in `ProductsStore` count as well as those in the subscriptions.
  const plans = () => ProductsStore.getSubscribedPlans(company).map(({ display_name }) => display_name);
  useStore(ProductsStore, plans);
  // Two plans named A and B become "A,B"; no plans give an empty string.
  const planName = useStore(OrganizationSubscriptionsStore, plans).join(',');
  // The chat stands outside the `IntlProvider`, so it doesn't get the console's texts from there.
  // Its own `Suspense` keeps the console on screen while the chat loads.
  return (
    <SessionKeepAlive isGuest={false}>
      <IntlProvider defaultLocale={consoleLocale} extraLocales={extraConsoleLocales}>
        <Console />
        <ModalHost />
      </IntlProvider>
      {SupportChat && isCompanyArea(pathname) && (
        <Suspense>
          <SupportChat email={person?.email} name={person?.name} accountId={id} planName={planName} />
        </Suspense>
      )}
    </SessionKeepAlive>
  );
}

/** Podcasts are edited where their hosts do it. */
const ToShowEditor = () => <Navigate replace to={`${Paths.SHOWS}/${useParams().slug}/edit`} />;

function Console() {
  const { pathname } = useLocation();
  const isReseller = useStore(Account, Account.isResellerAdmin);
  const { child_domain_admin: isInChildDomain } = useAccount();
  const company = useCompanyInView();
  // Whoever is no reseller counts as being in a company at any address. At `/admin` they get the
  // company menu at once, while the last route sends them on to `/admin/company`.
  const isCompanyOpen = isCompanyArea(pathname) || !isReseller;
  // Read once: whoever comes back from a company has that one's features for another moment.
  const [beginsWithHosts] = useState(() => Features.enabled('FEATURE_FLAG_HOSTS_REPORT'));
  // The sidebar is outside the `ErrorBoundary`, so the menu stays usable when a page fails. The
  // order of the routes doesn't matter, as the router prefers the more specific path to `*`.
  return (
    <div className="console">
      <ConsoleSidebar
        places={isCompanyOpen ? companyPlaces : resellerPlaces}
        addressOf={isCompanyOpen ? (path) => AdminUrls.buildCompanyUrl(path) : resellerAddress}
        company={company?.name}
        isCompanyOpen={isCompanyOpen}
        isPage={isMenuPage(pathname)}
      />
      <main className="desk main">
        {isInChildDomain && <ChildDomainBanner />}
        <ErrorBoundary place={pathname} errorPage={<ErrorScreen isPart />}>
          <Routes>
            <Route path="company/*" element={<CompanyArea />} />
            <Route path="shows/:slug/edit" element={<ToShowEditor />} />
            <Route
              path="*"
              element={
                isReseller ? (
                  <ResellerArea beginsWithHosts={beginsWithHosts} />
                ) : (
                  <Navigate replace to="/admin/company" />
                )
              }
            />
          </Routes>
        </ErrorBoundary>
      </main>
    </div>
  );
}
