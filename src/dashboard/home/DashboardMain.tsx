import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { Account } from '@/session/account';
import { Page } from '@/ui/frames/Page';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { late } from '@/ui/loading/late';
import { WebSocketsUnsupportedAlert } from '../audio/WebSocketsUnsupportedAlert';
import { JoinConferenceButton, StartMeetingOptions } from '../join';
import { AccountDetails } from './AccountDetails';
import { DashboardSubheader } from './DashboardSubheader';
import { MeetingAgendaTabs } from './MeetingAgendaTabs';
import { RedirectBackButton } from './RedirectBackButton';
import { ScheduleMeetingButton } from './ScheduleMeetingButton';
import { StudioSessionsTabs } from './StudioSessionsTabs';
import './dashboard-main.css';

/** Few hosts have meetings by phone alone. */
const AudioDashboardMeetingDetails = late(
  async () => (await import('../audio/AudioDashboardMeetingDetails')).AudioDashboardMeetingDetails,
);

type Props = {
  /** For the hosts of podcasts. */
  isPormielStudio?: boolean;
  /** What the address says of the meetings to show. */
  tab?: string;
};

/** Where people come back to every day: their room, the ways into meetings, and the day. */
export function DashboardMain({ isPormielStudio = false, tab }: Props) {
  const returnUrl = Platform.getExternalReturnUrl();
  // A studio is for cameras, however its host meets otherwise.
  const type = useStore(Account, Account.isDashboardAudio) && !isPormielStudio ? 'audio' : 'video';
  return (
    <Page className="dashboard-main">
      <DashboardSubheader isPormielStudio={isPormielStudio} returnUrl={returnUrl} />
      {returnUrl && (
        <div className="page__wide on-desk dashboard-main__back">
          <RedirectBackButton url={returnUrl} />
        </div>
      )}
      <WebSocketsUnsupportedAlert />
      {type === 'audio' ? (
        <AudioDashboardMeetingDetails />
      ) : (
        <AccountDetails isPormielStudio={isPormielStudio} />
      )}
      <UiMapElement id={UI_MAP_IDS.DASHBOARD_JOIN_BUTTONS}>
        <section className="start">
          <StartMeetingOptions type={type} isPormielStudio={isPormielStudio} />
          <div className="pair on-desk">
            <ScheduleMeetingButton isPormielStudio={isPormielStudio} />
            <JoinConferenceButton />
          </div>
        </section>
      </UiMapElement>
      {isPormielStudio ? <StudioSessionsTabs /> : <MeetingAgendaTabs type={type} displayTab={tab} />}
    </Page>
  );
}
