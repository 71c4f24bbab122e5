/*
 * Starts the host's own meeting from a split button whose main part takes the usual way in and
 * whose menu offers others. The type decides the usual way, the icon, the label and which setting
 * the menu shows. Most paths lead straight to goToMeeting with the account's access code; only a
 * video start can stop at a dialog first.
 */
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { SplitButton } from '@/ui/button/SplitButton';
import { ModalActions } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { UpcomingConferencesStore } from '@/upcoming';
import { MeetingOptionsPopover } from './MeetingOptionsPopover';
import { StartOptionsModal } from './StartOptionsModal';
import { goToMeeting, joinByAudioDashboard } from './startOptions';
import { useJoinSettings } from './useJoinSettings';

type Props = { type: 'video' | 'audio'; isPormielStudio?: boolean };

/** Opens the host's own meeting room, in the way that the dashboard is made for. */
export function StartMeetingOptions({ type, isPormielStudio = false }: Props) {
  const say = useMessage();
  const { joinWithCamera, connectAudio } = useJoinSettings();
  const accessCode = useStore(Account, Account.getAccessCode);
  const isAudio = type === 'audio';

  // The store is asked at the moment of the click, so a meeting that has begun since the last
  // render still counts.
  const start = () => {
    // The audio start goes by the setting: with computer audio on it enters with that audio, and
    // with it off it enters as a view-only observer. It doesn't ask about other active meetings.
    if (isAudio) goToMeeting(accessCode, joinByAudioDashboard(connectAudio));
    else if (UpcomingConferencesStore.hasActiveUniqueConference())
      ModalActions.show(<StartOptionsModal accessCode={accessCode} />);
    else goToMeeting(accessCode, { skipJoin: true });
  };
  // The const assertion keeps the two possible message ids as the type, where a plain string would
  // lose them.
  const audioLabel = `dashboard.start_meeting.computer_audio.${connectAudio ? 'on' : 'off'}` as const;
  return (
    <SplitButton
      size="large"
      icon={isAudio ? 'laptop' : joinWithCamera ? 'video-camera' : 'video-camera-slash'}
      label={say('aria-label.start_conference_options')}
      onClick={start}
      menu={
        <MeetingOptionsPopover
          type="start"
          isDashboardVideo={!isAudio}
          isDashboardAudio={isAudio}
          {...(!isPormielStudio && {
            // A studio gets none of these callbacks, which leaves its menu with the join setting
            // alone. Otherwise each dashboard offers what its main button doesn't: video on the
            // audio one, view-only on the video one.
            onScreenShare: () => goToMeeting(accessCode, { joinScreenShare: true }),
            ...(isAudio
              ? { onStartVideo: () => goToMeeting(accessCode, { skipJoin: true }) }
              : { onModerate: () => goToMeeting(accessCode, { joinViewOnly: true }) }),
          })}
        />
      }
    >
      <Text id={isAudio ? audioLabel : 'dashboard.start_meeting.start_button'} />
    </SplitButton>
  );
}
