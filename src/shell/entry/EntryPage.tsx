import type { ReactNode } from 'react';
import { Paths } from '@/core/constants';
import type { MessageId } from '@/locales';
import { Site } from '@/session/site';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { useSite } from '@/ui/contexts';
import { Door } from '@/ui/frames/Door';
import { useMessage } from '@/ui/text';
import { LoginFooter } from './LoginFooter';
import { useChosenCompany } from './useChosenCompany';
import './entry-page.css';

type Props = {
  /** What is done here: the window's name says it before the brand's. */
  title: MessageId;
  /** "site": whatever the company, this page isn't about it. */
  brand?: 'company' | 'site';
  /** The page's own path, where the footer must not lead to it. */
  route?: string;
  /** In place of the usual links. */
  foot?: ReactNode;
  children: ReactNode;
};

/** The page of everybody who is not signed in. */
export function EntryPage({ title, brand = 'company', route, foot, children }: Props) {
  const say = useMessage();
  const { display_name } = useSite();
  const company = useChosenCompany();
  const own = (brand === 'site' || !company) && {
    name: display_name,
    logo: Site.getLogo2x() ?? Site.getLogo(),
    logoSet: Site.getLogoSet(),
  };
  return (
    <Door
      beside="people"
      brand={<BrandLogo href={Paths.START} {...own} />}
      foot={foot ?? <LoginFooter route={route} />}
    >
      <title>{`${say(title)} · ${(!own && company?.name) || display_name}`}</title>
      <div className="entry-page">{children}</div>
    </Door>
  );
}
