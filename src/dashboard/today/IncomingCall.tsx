import { useLocation } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { useAccount, useHiddenElements, useSession } from '@/ui/contexts';
import { UI_MAP_IDS } from '@/ui/hideable';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import { useIsPaused } from '@/ui/time/useIsPaused';
import { useRingtone } from '@/ui/useRingtone';
import { UpcomingConferencesStore } from '@/upcoming';
import { CallWays } from './CallWays';
import './incoming-call.css';
import './todays-meetings.css';

/** Here today's meetings stand, and the call among them. */
const TODAY = /^\/conf(\/conferences(\/create)?)?\/?$/;

/** Tells people on every page that somebody calls them, and rings. */
export function IncomingCall() {
  const { pathname } = useLocation();
  const call = useStore(UpcomingConferencesStore, () => UpcomingConferencesStore.getIncomingCalls()[0]);
  const { hiddenElements } = useHiddenElements();
  const hasList = TODAY.test(pathname) && !hiddenElements.includes(UI_MAP_IDS.DASHBOARD_MEETING_TABS);
  const isQuiet = useIsPaused(useAccount().notification_paused_until);
  // An administrator who looks through the account isn't the one who is called.
  const isOwner = !useSession().administrator;
  useRingtone(call !== undefined && !isQuiet && isOwner);
  if (!call || hasList) return null;
  return (
    <div className="incoming-call" role="alert">
      <Icon name="phone" />
      <span className="strong fs-exclude">
        <Text id="dashboard.todays_meetings.calling" values={{ name: call.organizer }} />
      </span>
      <CallWays key={call.id} conference={call} look="accent" size="small" />
    </div>
  );
}
