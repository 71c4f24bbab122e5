import { Paths } from '@/core/constants';
import { consoleLocale } from '@/locales/consoleLocale';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { Page } from '@/ui/frames/Page';
import { TopBar } from '@/ui/frames/TopBar';
import { ModalHost } from '@/ui/modal';
import { IntlProvider } from '@/ui/translations/IntlProvider';
import { PromoCodesRoutes } from './promo-codes/PromoCodesRoutes';

/** The administration console, with texts of its own. Nothing of it loads before its address is opened. */
export const ConsoleRoot = () => (
  <IntlProvider defaultLocale={consoleLocale}>
    <TopBar full brand={<BrandLogo href={Paths.DASHBOARD} />} />
    <Page kind="full">
      <PromoCodesRoutes />
    </Page>
    <ModalHost />
  </IntlProvider>
);
