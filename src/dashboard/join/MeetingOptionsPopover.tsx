/*
 * Builds a menu from what its caller passes in: each way into a meeting appears only if its
 * callback is given, and one join setting can follow below a line. Choosing a way merely runs the
 * callback, so the caller decides where it leads. The setting is read through useJoinSettings and
 * written through MediaDeviceActions, so it isn't held here.
 */
import { Platform } from '@/core/platform';
import { MediaDeviceActions } from '@/media/devices';
import { Menu, MenuItem, MenuLine, MenuSection } from '@/ui/menu';
import { Text, useMessage } from '@/ui/text';
import { useJoinSettings } from './useJoinSettings';

type Props = {
  /** Begins the ids of its items. */
  type: 'start' | 'join';
  /** The setting that is offered for the next meetings; without either, none is. */
  isDashboardVideo?: boolean;
  /**
   * Takes precedence over isDashboardVideo when both are set, as only one setting is shown.
   */
  isDashboardAudio?: boolean;
  /** No meeting has been named yet. */
  disabled?: boolean;
  /**
   * A callback isn't enough for this item: the platform must also be able to share a screen. It is
   * also the only item that heeds the disabled flag.
   */
  onScreenShare?: () => void;
  onModerate?: () => void;
  onStartVideo?: () => void;
};

/** The other ways into a meeting, and how one likes to come in. */
export function MeetingOptionsPopover({
  type,
  isDashboardVideo = false,
  isDashboardAudio = false,
  disabled = false,
  onScreenShare,
  onModerate,
  onStartVideo,
}: Props) {
  const say = useMessage();
  const { joinWithCamera, connectAudio } = useJoinSettings();
  // Has to repeat the conditions of the items below, or the dividing line could stand with nothing
  // above it.
  const hasWays = (onScreenShare && Platform.canShareScreen()) || onModerate || onStartVideo;
  const hasSettings = isDashboardAudio || isDashboardVideo;
  // Keeps the item's id, its current value and its label together, so that they can't come from
  // different settings. The video entry is also the default, but stays unseen when hasSettings is
  // false.
  const [name, isOn, label] = isDashboardAudio
    ? (['joinWithAudio', connectAudio, 'dashboard.meeting_popover.computer_audio'] as const)
    : (['joinWithCamera', joinWithCamera, 'dashboard.meeting_popover.join_with_video'] as const);
  // The section allows several choices but holds a single item, so the length of the list works as
  // a switch: ['joinWithCamera'] turns the setting on and [] turns it off. The item leaves the
  // menu open, so the change can be seen.
  const change = (chosen: readonly string[]) =>
    isDashboardAudio
      ? MediaDeviceActions.setConnectAudio(chosen.length > 0)
      : MediaDeviceActions.setJoinWithCamera(chosen.length > 0, true);
  return (
    <Menu>
      {onScreenShare && Platform.canShareScreen() && (
        <MenuItem
          id={`${type}_screenShare`}
          icon="video-arrow-solid"
          disabled={disabled}
          onAction={onScreenShare}
        >
          {say('dashboard.meeting_popover.share')}
        </MenuItem>
      )}
      {onModerate && (
        <MenuItem id={`${type}_viewOnly`} icon="volume-mute" onAction={onModerate}>
          {say('dashboard.meeting_popover.moderate')}
        </MenuItem>
      )}
      {onStartVideo && (
        <MenuItem id={`${type}_videoMeeting`} icon="video-camera" onAction={onStartVideo}>
          {say('dashboard.meeting_popover.video')}
        </MenuItem>
      )}
      {hasWays && hasSettings && <MenuLine />}
      {hasSettings && (
        <MenuSection
          title={<Text id="dashboard.meeting_popover.join_settings" />}
          choose="multiple"
          chosen={isOn ? [name] : []}
          onChoose={change}
        >
          <MenuItem id={name} closeOnSelect={false}>
            {say(label)}
          </MenuItem>
        </MenuSection>
      )}
    </Menu>
  );
}
