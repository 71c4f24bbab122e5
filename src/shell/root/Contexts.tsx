import { type ReactNode, useMemo } from 'react';
import { isOwnTimeFormat } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { setOwnTimeFormat } from '@/core/formats/ownTimeFormat';
import { Account, type AccountRecord } from '@/session/account';
import { Organization } from '@/session/organization';
import { Session } from '@/session/session';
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
import { UnsupportedBrowserContext } from '@/ui/error/UnsupportedBrowserContext';
import { lazyScreen } from '@/ui/loading/lazyScreen';

const UnsupportedBrowserPage = lazyScreen(
  async () => (await import('../inside')).unsupportedBrowser(),
  'UnsupportedBrowserPage',
);

const NONE = {};
const NO_PARTS: readonly number[] = [];

/** Parts that the brand, the account and an embedding page each may hide, and whether parts show their numbers. */
function useHiddenParts() {
  const site = useStore(Site, Site.getHiddenElements);
  const account = useStore(Account, () => (Account.isLoaded() ? Account.getHiddenElements() : NO_PARTS));
  const embedding = useStore(ThemeStore, ThemeStore.getHiddenElements);
  const showUiMap = useStore(Features, () => Features.enabled('FEATURE_FLAG_SHOW_UI_MAP'));
  return useMemo(
    () => ({ hiddenElements: [...site, ...account, ...embedding], showUiMap }),
    [site, account, embedding, showUiMap],
  );
}

/** Without a time format of their own, people read times as the language on screen writes them, whatever their account's is. */
function withTimesOfLanguage(account: AccountRecord): AccountRecord {
  const { time_format_settings: settings, ...others } = account;
  return !settings || isOwnTimeFormat(settings, account.language) ? account : others;
}

/** Hands down who is here, on which site and company, and how it looks. */
export function Contexts({ children }: { children: ReactNode }) {
  const stored = useStore(Account, () => (Account.isLoaded() ? Account.get() : NONE));
  const account = useMemo(() => withTimesOfLanguage(stored), [stored]);
  // While drawing, and not after it: the screens below write their first times now.
  setOwnTimeFormat(account.time_format_settings);
  const site = useStore(Site, () => Site.get());
  const organization = useStore(Organization, () => (Organization.loaded() ? Organization.get() : NONE));
  const session = useStore(Session, () => (Session.loaded() ? Session.get() : NONE));
  return (
    <ThemeProvider>
      <AccountContext value={account}>
        <SiteContext value={site}>
          <OrganizationContext value={organization}>
            <SessionContext value={session}>
              <HiddenElementsContext value={useHiddenParts()}>
                <UnsupportedBrowserContext value={UnsupportedBrowserPage}>
                  {children}
                </UnsupportedBrowserContext>
              </HiddenElementsContext>
            </SessionContext>
          </OrganizationContext>
        </SiteContext>
      </AccountContext>
    </ThemeProvider>
  );
}
