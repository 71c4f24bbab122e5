import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Account } from '@/session/account';
import { Organization } from '@/session/organization';
import { Session, UserPresencePinger } from '@/session/session';
import { Site } from '@/session/site';
import { ThemeStore } from '@/session/theme';
import {
  AccountContext,
  HiddenElementsContext,
  OrganizationContext,
  SessionContext,
  SiteContext,
} from '@/ui/contexts';
import { ThemeProvider } from '@/ui/contexts/ThemeProvider';
import { ErrorScreen } from '@/ui/error/ErrorScreen';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { AppRoutes } from '../routes/AppRoutes';
import { AppRouter } from './AppRouter';
import { isInitialDataLoaded, requestInitialData } from './initialData';

/** Waits for what the client can't start without, then shows the screen of the address. */
export function Root({ error = false }: { error?: boolean }) {
  useStore(Features, isInitialDataLoaded);
  useStore(Account, isInitialDataLoaded);
  useStore(Session, isInitialDataLoaded);
  useStore(Organization, isInitialDataLoaded);
  const isLoaded = useStore(Site, isInitialDataLoaded);
  useEffect(requestInitialData, []);
  if (error) return <ErrorScreen />;
  if (!isLoaded) return <LoadingScreen />;
  return <Client />;
}

function Client() {
  const account = useStore(Account, () => Account.get());
  const site = useStore(Site, () => Site.get());
  const organization = useStore(Organization, () => Organization.get());
  const session = useStore(Session, () => Session.get());
  const showUiMap = useStore(Features, () => Features.enabled('FEATURE_FLAG_SHOW_UI_MAP'));
  const hiddenElements = [
    ...Site.getHiddenElements(),
    ...Account.getHiddenElements(),
    ...ThemeStore.getHiddenElements(),
  ];
  return (
    <ThemeProvider>
      <AccountContext value={account}>
        <UserPresencePinger />
        <SiteContext value={site}>
          <OrganizationContext value={organization}>
            <SessionContext value={session}>
              <HiddenElementsContext value={{ hiddenElements, showUiMap }}>
                <AppRouter>
                  <AppRoutes />
                </AppRouter>
              </HiddenElementsContext>
            </SessionContext>
          </OrganizationContext>
        </SiteContext>
      </AccountContext>
    </ThemeProvider>
  );
}
