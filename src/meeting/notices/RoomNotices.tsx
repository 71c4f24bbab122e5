import { useStore } from '@/core/dispatcher';
import { BreakoutBanner, BreakoutNews } from '@/meeting/breakout';
import { PollNews } from '@/meeting/polls/live';
import { WaitingParticipantToast } from '@/meeting/sidebar';
import { StatusMessageBar } from '@/meeting/status';
import { Account } from '@/session/account';
import { late } from '@/ui/loading/late';
import { CustomerNotificationBar } from '@/ui/notices/CustomerNotificationBar';
import { AloneNotice } from './AloneNotice';
import { CalledIn } from './CalledIn';
import { FeatureBanner } from './FeatureBanner';
import { OthersVoice } from './OthersVoice';
import { OwnShareNotice } from './OwnShareNotice';
import { RingingNotice } from './RingingNotice';
import { TalkWhileMutedNotice } from './TalkWhileMutedNotice';
import { useModeNotices, useRoleNotices, useScreenNotices } from './useModeNotices';
import './room-notices.css';

// news of telephones, which no meeting begins with
const DialOutToasts = late(async () => (await import('./DialOutToasts')).DialOutToasts, { failed: null });
const SwitchToVideoResults = late(async () => (await import('./SwitchToVideoResults')).SwitchToVideoResults, {
  failed: null,
});
const OtherCall = late(async () => (await import('./OtherCall')).OtherCall);

/**
 * What the room says by itself. What lasts or asks for an answer stands in its first line, the most urgent alone;
 * what is only news is a toast.
 */
export function RoomNotices() {
  useModeNotices();
  useRoleNotices();
  useScreenNotices();
  const hasAccount = useStore(Account, () => !Account.isGuest());
  return (
    <>
      {/* what arrives already filled is read aloud only where a place has waited for it */}
      <div className="room-notices" aria-live="polite">
        <StatusMessageBar />
        <div className="room-notices__one">
          <TalkWhileMutedNotice />
          <WaitingParticipantToast />
          <BreakoutNews />
          {hasAccount && <OtherCall />}
          <RingingNotice />
          <CalledIn />
          <CustomerNotificationBar />
          <FeatureBanner />
          <OwnShareNotice />
          <AloneNotice />
        </div>
        <BreakoutBanner />
      </div>
      <OthersVoice />
      <PollNews />
      <DialOutToasts />
      <SwitchToVideoResults />
    </>
  );
}
