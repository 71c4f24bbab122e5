import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { useTheme } from '@/ui/contexts';
import { TopBar } from '@/ui/frames/TopBar';
import { getDashboardUrl } from '@/ui/navigation';
import { useMessage } from '@/ui/text';
import { AccountMenuAnchor } from './AccountMenuAnchor';
import { DashboardNav } from './DashboardNav';
import { TodaysConferencesRefresher } from './TodaysConferencesRefresher';

type Props = {
  isGuest: boolean;
  isAdmin: boolean;
  /** The account uses the video or the audio dashboard. */
  isNewDashboard: boolean;
};

/** The line at the top of every signed-in page: the brand, the places, whose account it is. */
export function DashboardHeader(who: Props) {
  const say = useMessage();
  const { navbarColor } = useTheme();
  const home = useStore(Features, () =>
    Features.enabled('FEATURE_FLAG_EMBEDDED_PUBLIC_SITE') ? '/' : getDashboardUrl(),
  );
  return (
    <>
      <TopBar
        className="dashboard__header"
        inverted={navbarColor}
        brand={<BrandLogo href={who.isGuest ? undefined : home} />}
        label={say('dashboard.navbar.menu.title')}
        places={<DashboardNav isGuest={who.isGuest} />}
        end={<AccountMenuAnchor {...who} />}
      />
      {!who.isGuest && <TodaysConferencesRefresher />}
    </>
  );
}
