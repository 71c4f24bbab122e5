import { type ReactNode, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { Account, AccountActions } from '@/session/account';
import { useSession } from '@/ui/contexts';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { CustomerNotificationBar } from '@/ui/notices/CustomerNotificationBar';
import { ConsentModal } from '../consent/ConsentModal';
import { CallFeedback } from '../feedback/CallFeedback';
import { DashboardHeader } from '../header/DashboardHeader';
import { InactiveModal } from '../idle/InactiveModal';
import { useIdleSignOut } from '../idle/useIdleSignOut';
import { IncomingCall } from '../today';
import { ContentContainer } from './ContentContainer';
import { DashboardFooter } from './DashboardFooter';
import './dashboard-frame.css';

type Props = {
  children: ReactNode;
  /** What belongs to the signed-in person and draws nothing, or outside the page. */
  companions?: ReactNode;
};

const storeConsent = (date: Date) => AccountActions.update({ gdpr_consent_date: date });

/** Header, page and footer of everything below "/conf". Inside another site's page only the page itself is drawn. */
export function DashboardFrame({ children, companions }: Props) {
  const [isEmbedded] = useState(() => Platform.isSdkEnabled());
  const [isGuest, isAdmin, isConsented, isWatched, isNew] = useStore(Account, () => [
    Account.isGuest(),
    Account.isAdmin(),
    Account.isConsented(),
    Boolean(Account.logoutOnInactive()),
    Account.isDashboardVideo() || Account.isDashboardAudio(),
  ]);
  // Whoever looks through the account can't consent in its owner's name.
  const asksForConsent = !useSession().administrator && !isGuest && !isConsented;
  const idle = useIdleSignOut(isWatched && !isGuest && !isEmbedded);

  // The next person at this device must not see the last one's meetings.
  if (idle === 'over') return <LoadingScreen />;
  return (
    <div className="dashboard" tabIndex={-1}>
      {!isEmbedded && <DashboardHeader isGuest={isGuest} isAdmin={isAdmin} isNewDashboard={isNew} />}
      {!isGuest && !isEmbedded && <IncomingCall />}
      <CustomerNotificationBar />
      <CallFeedback />
      <ContentContainer>{children}</ContentContainer>
      {!isEmbedded && companions}
      <DashboardFooter />
      {asksForConsent && <ConsentModal submitConsent={storeConsent} />}
      {idle === 'warning' && <InactiveModal />}
    </div>
  );
}
