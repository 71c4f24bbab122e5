import { type ComponentType, useEffect } from 'react';
import { useLocation } from 'react-router';
import { Paths } from '@/core/constants';
import { useAccount } from '@/ui/contexts';
import { setViewportFit } from '@/ui/layout/setViewportFit';
import { useUpcomingNews } from '@/upcoming';
import { isAt } from '../header/dashboardPlaces';
import { DashboardFrame } from './DashboardFrame';
import { DashboardRoutes } from './DashboardRoutes';
import { useIntroduction } from './useIntroduction';

interface SupportChatProps {
  email?: string | undefined;
  name?: string | undefined;
  accountId?: number | undefined;
}

/** The support team's chat has no room beside a meeting's summary or another chat. */
const QUIET_PLACES = [Paths.DASHBOARD_SUMMARY, Paths.SUMMARY, Paths.CHAT];

type Props = {
  /** The brand's support chat, which draws itself. */
  SupportChat?: ComponentType<SupportChatProps>;
};

/** Everything below "/conf", for those who are signed in and for guests. */
export function DashboardApp({ SupportChat }: Props) {
  const { pathname } = useLocation();
  const { id, person } = useAccount();
  useUpcomingNews();
  useIntroduction();
  useEffect(() => {
    setViewportFit('cover');
    return () => setViewportFit('auto');
  }, []);
  const isQuiet = QUIET_PLACES.some((path) => isAt(pathname, path));
  return (
    <DashboardFrame
      companions={
        SupportChat && !isQuiet && <SupportChat email={person?.email} name={person?.name} accountId={id} />
      }
    >
      <DashboardRoutes />
    </DashboardFrame>
  );
}
