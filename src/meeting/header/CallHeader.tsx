/*
 * Draws the line above the pictures: subject, time, recording, head count, the meeting's rules and
 * the viewer's own controls. CallHeader finds out the role, the view and whether facts are wanted,
 * and passes on what its parts need; the time and the count read their own stores besides and draw
 * nothing where they aren't wanted. The marks for recording and observers don't depend on those
 * flags, so they remain in a bare room.
 */
import { InCallViewType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { toggleFullScreen, toggleParticipants, useCommand } from '@/meeting/commands';
import { useHoverLock } from '@/meeting/main-area';
import { GalleryPager, useSeenView, ViewModeControl } from '@/meeting/stage';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { MeetingDetailsButton, useParticipantsInMenu } from '@/meeting/toolbar';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';
import { RecordingMark, RunningTime } from './CallInfoTimer';
import { useStartTime } from './CallTimer';
import { CompactCallLogo } from './CompactCallLogo';
import { DoorMark, ModeMark, NoVideosMark, ObserversMark } from './MeetingMarks';
import { SpeakerToggle } from './SpeakerToggle';
import { ThemeToggle } from './ThemeToggle';
import './call-header.css';

/** How many are here; a press shows who. In wider windows the bar's button says so. */
function ParticipantCount({ isModerator }: { isModerator: boolean }) {
  const say = useMessage();
  // Falsy where the viewer isn't offered the list of participants.
  const list = useCommand(toggleParticipants);
  const isInMenu = useParticipantsInMenu();
  // In presentation mode only moderators learn how many are here.
  const isSecret = useStore(ConferenceCall, ConferenceCall.isPresentationMode) && !isModerator;
  const isWanted = useStore(Features, () => Features.enabled('FEATURE_FLAG_SHOW_PARTICIPANT_COUNT'));
  // People in the call and attendees of the stream count together: 4 and 20 show as 24. A sum of 0
  // draws nothing.
  const count = useStore(
    ParticipantStore,
    () => ParticipantStore.getActiveParticipantCount() + ParticipantStore.getStreamingAttendeesCount(),
  );
  // who has no list reads the number here alone
  if (isSecret || !isWanted || count === 0 || (list && !isInMenu)) return null;
  // From here on the list is either in the menu or not offered at all. In the second case the
  // button is drawn disabled and merely shows the number.
  const label = say('button_bar.participants_tooltip', { count });
  return (
    <button
      type="button"
      className="room__fact"
      title={label}
      aria-label={label}
      disabled={!list?.isPossible}
      onClick={() => toggleParticipants.press()}
    >
      <Icon name="users" size="small" />
      {count}
    </button>
  );
}

/** How long the meeting runs; of a webinar, how long it is broadcast. */
function MeetingTime() {
  const say = useMessage();
  // The flag hides only the drawn time. The hook below still gets the meeting's id and state.
  const isWanted = useStore(Features, () => Features.enabled('FEATURE_FLAG_SHOW_TIMER'));
  const [id, isWebinar, isOnAir] = useStore(ConferenceCall, () => [
    ConferenceCall.get('id'),
    Boolean(ConferenceCall.get('is_webinar')),
    ConferenceCall.isRecording() || ConferenceCall.isStreaming(),
  ]);
  // An ordinary meeting counts as running throughout, a webinar only while it is recorded or
  // streamed. A webinar that is neither gives false, and no time is drawn.
  const isRunning = !isWebinar || isOnAir;
  // Has to stay above the early return, because React needs the same hooks in the same order at
  // each render.
  useStartTime(id, isWebinar, isRunning);
  if (!isWanted || !isRunning) return null;
  const label = say('aria-label.timer');
  return (
    <UiMapElement id={UI_MAP_IDS.BUTTON_BAR_TIMER}>
      <span className="room__fact call-header__time" title={label}>
        <span className="unseen">{label}</span>
        <RunningTime />
      </span>
    </UiMapElement>
  );
}

/** What everybody sees of the meeting's rules. */
const MeetingRules = ({ isModerator }: { isModerator: boolean }) => (
  <>
    <NoVideosMark />
    <DoorMark />
    <ModeMark isModerator={isModerator} />
    <UiMapElement id={UI_MAP_IDS.SETTINGS_BAR_CONFERENCE_DETAILS}>
      <MeetingDetailsButton />
    </UiMapElement>
  </>
);

/** How the viewer has the room: its light, its arrangement, its size, and where it is heard. */
function OwnView({ view, isModerator }: { view: InCallViewType; isModerator: boolean }) {
  const say = useMessage();
  // Falsy where full screen isn't offered, and then the button is left out. Icon and label come
  // from the command, so the button shows what a press would do according to it.
  const fullScreen = useCommand(toggleFullScreen);
  return (
    <>
      <UiMapElement id={UI_MAP_IDS.SETTINGS_BAR_USER_THEME}>
        <ThemeToggle />
      </UiMapElement>
      <UiMapElement id={UI_MAP_IDS.SETTINGS_BAR_GALLERY_MODE}>
        <ViewModeControl view={view} isModerator={isModerator} />
      </UiMapElement>
      {fullScreen && (
        <UiMapElement id={UI_MAP_IDS.SETTINGS_BAR_FULL_SCREEN}>
          <button
            type="button"
            className="room__fact"
            title={say(fullScreen.label)}
            aria-label={say(fullScreen.label)}
            onClick={() => toggleFullScreen.press()}
          >
            <Icon name={fullScreen.icon} size="small" />
          </button>
        </UiMapElement>
      )}
      <SpeakerToggle />
    </>
  );
}

/**
 * A line of facts above the pictures, and how they are arranged. A site that wants neither the time nor the number of
 * people wants a bare room: only that it is recorded, or that somebody listens unseen, is always said.
 */
export function CallHeader({ isGalleryMode }: { isGalleryMode: boolean }) {
  const subject = useStore(ConferenceCall, () => ConferenceCall.get('subject'));
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  // Feeds both the pager, which is drawn only for the gallery, and the control that changes the
  // view, so the two agree.
  const view = useSeenView(isGalleryMode);
  // One of the flags is enough. With the timer off and the count on, the logo, the rules and the
  // viewer's controls are all there. With both off, what can remain is the subject, the marks for
  // recording and observers and, in the gallery, the pager.
  const hasFacts = useStore(
    Features,
    () =>
      Features.enabled('FEATURE_FLAG_SHOW_TIMER') || Features.enabled('FEATURE_FLAG_SHOW_PARTICIPANT_COUNT'),
  );
  // The id for the call's info wraps two separate groups, one on each side of the spacer. The
  // observers' mark and the pager stand between them, so whatever is set for that id doesn't reach
  // them.
  return (
    <header className="room__head" {...useHoverLock()}>
      <UiMapElement id={UI_MAP_IDS.HEADER_SECTION__CONTROL_SECTION__CALL_INFO}>
        {hasFacts && (
          <UiMapElement id={UI_MAP_IDS.HEADER_SECTION__LOGO}>
            <CompactCallLogo />
          </UiMapElement>
        )}
        <h1 className="call-page__subject fs-exclude">{subject}</h1>
        <MeetingTime />
        <RecordingMark isModerator={isModerator} />
        <ParticipantCount isModerator={isModerator} />
        {hasFacts && <MeetingRules isModerator={isModerator} />}
      </UiMapElement>
      <ObserversMark />
      <span className="room__end" />
      {view === InCallViewType.GALLERY && <GalleryPager />}
      <UiMapElement id={UI_MAP_IDS.HEADER_SECTION__CONTROL_SECTION__CALL_INFO}>
        {hasFacts && <OwnView view={view} isModerator={isModerator} />}
      </UiMapElement>
    </header>
  );
}
