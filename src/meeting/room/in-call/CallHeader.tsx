/*
 * Draws the line above the pictures: logo, subject, number of people, meeting details, and on the
 * far side the gallery pager, view mode and full screen. The facts come from the conference and
 * participant stores, while the count and full screen buttons act through commands, which also
 * decide whether they can be used. Whether the viewer is a moderator affects both the count and
 * the view mode control.
 */
import { useStore } from '@/core/dispatcher';
import { toggleFullScreen, toggleParticipants, useCommand } from '@/meeting/commands';
import { GalleryPager, useHoverLock, ViewModeControl } from '@/meeting/stage';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { MeetingDetailsButton } from '@/meeting/toolbar';
import { BrandMark } from '@/ui/brand/BrandMark';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

/** How many are here; a press shows who. */
function ParticipantCount({ count }: { count: number }) {
  const say = useMessage();
  // Without a look the button is disabled but still drawn, because the number on it is worth
  // reading even when the list can't be opened.
  const list = useCommand(toggleParticipants);
  // The label replaces the bare number for screen readers, who would otherwise hear only a figure
  // without what it counts.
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

/** A line of facts above the pictures, and how they are arranged. */
export function CallHeader({ isGalleryMode }: { isGalleryMode: boolean }) {
  const say = useMessage();
  const subject = useStore(ConferenceCall, () => ConferenceCall.get('subject'));
  const count = useStore(ParticipantStore, () => ParticipantStore.getActiveParticipantCount());
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  // In presentation mode only moderators see the count; otherwise everybody does, provided it is
  // above zero. The hook has to stay on the left of the "or": on the right it would be skipped for
  // moderators, and React needs the same hooks on every render.
  const showsCount = useStore(ConferenceCall, () => !ConferenceCall.isPresentationMode()) || isModerator;
  const fullScreen = useCommand(toggleFullScreen);
  // useHoverLock is a hook too, though it is called inside the markup, so no early return may be
  // put above this one.
  return (
    <header className="room__head" {...useHoverLock()}>
      <UiMapElement id={UI_MAP_IDS.HEADER_SECTION__LOGO}>
        <BrandMark />
      </UiMapElement>
      <h1 className="call-page__subject fs-exclude">{subject}</h1>
      {showsCount && count > 0 && <ParticipantCount count={count} />}
      <UiMapElement id={UI_MAP_IDS.SETTINGS_BAR_CONFERENCE_DETAILS}>
        <MeetingDetailsButton />
      </UiMapElement>
      <span className="room__end" />
      {isGalleryMode && <GalleryPager />}
      <UiMapElement id={UI_MAP_IDS.SETTINGS_BAR_GALLERY_MODE}>
        <ViewModeControl isModerator={isModerator} />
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
    </header>
  );
}
