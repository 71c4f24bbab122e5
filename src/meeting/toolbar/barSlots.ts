import { manageRooms } from '@/meeting/breakout';
import { toggleCaptions } from '@/meeting/captions';
import {
  type Command,
  openBackgrounds,
  openModeratorControls,
  openSettings,
  showDetails,
  toggleChat,
  toggleIncomingVideo,
  toggleInvite,
  toggleParticipants,
  togglePolls,
} from '@/meeting/commands';
import { toggleDialpad } from '@/meeting/dialpad';
import { encryptMeeting } from '@/meeting/encryption';
import { toggleStreamCard } from '@/meeting/live-stream';
import { showConnection } from '@/meeting/quality';
import { changeRecordingLayout, toggleRecording } from '@/meeting/recording';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { chooseVideoSources } from '@/meeting/video-sources';
import { toggleAnnotation, toggleWhiteboard } from '@/meeting/whiteboard';
import { UI_MAP_IDS, type UiMapId } from '@/ui/hideable';
import { DeviceSize, useDeviceSize } from './DeviceSize';

export interface BarSlot {
  readonly key: string;
  readonly command: Command;
  /** The narrowest class of windows in which it stands in the bar; in narrower ones it is in the menu. */
  until?(): DeviceSize;
  /** The number by which a site takes it away. */
  readonly id?: UiMapId;
}

/** Whether a button is there now. Pen, telephone keys and a choice of cameras come and go; others make room for them. */
const isThere = (command: Command) => command.look() !== undefined;

/** The whiteboard makes room for the pen or the keys, where a host has more buttons than a guest. */
const isWhiteboardInTheWay = () =>
  ParticipantStore.isCurrentModerator() && [toggleAnnotation, toggleDialpad].some(isThere);

/** The polls make room, too, where all three come together. */
const arePollsInTheWay = () => [toggleAnnotation, toggleDialpad, chooseVideoSources].every(isThere);

/** Left of the middle: what the meeting does. */
export const leftSlots: readonly BarSlot[] = [
  {
    key: 'stream',
    command: toggleStreamCard,
    until: () => DeviceSize.Larger,
    id: UI_MAP_IDS.SETTINGS_BAR_STREAM_MODE,
  },
  {
    key: 'record',
    command: toggleRecording,
    until: () => DeviceSize.Laptop,
    id: UI_MAP_IDS.HEADER_SECTION__CONTROL_SECTION__CONTROLS_BAR__RECORDING,
  },
  {
    key: 'breakout',
    command: manageRooms,
    until: () => DeviceSize.Larger,
    id: UI_MAP_IDS.HEADER_SECTION__CONTROL_SECTION__CONTROLS_BAR__BREAKOUT,
  },
  {
    key: 'whiteboard',
    command: toggleWhiteboard,
    until: () => (isWhiteboardInTheWay() ? DeviceSize.Larger : DeviceSize.Laptop),
    id: UI_MAP_IDS.HEADER_SECTION__CONTROL_SECTION__CONTROLS_BAR__WHITEBOARD,
  },
  {
    key: 'annotation',
    command: toggleAnnotation,
    // a tablet has room for one of the three: the keys, then the cameras
    until: () => ([toggleDialpad, chooseVideoSources].some(isThere) ? DeviceSize.Laptop : DeviceSize.Tablet),
  },
  {
    key: 'dialpad',
    command: toggleDialpad,
    // a phone has room for it in a call of two, which lacks other buttons
    until: () => (ConferenceCall.get('is_p2p_out') ? DeviceSize.Mobile : DeviceSize.Moblet),
  },
];

/** Right of the middle: who and what stands beside the stage. */
export const rightSlots: readonly BarSlot[] = [
  {
    key: 'videoSources',
    command: chooseVideoSources,
    until: () => (isThere(toggleDialpad) ? DeviceSize.Laptop : DeviceSize.Tablet),
    id: UI_MAP_IDS.SETTINGS_BAR_VIDEO_SOURCE_CONTROL,
  },
  {
    key: 'invite',
    command: toggleInvite,
    until: () => DeviceSize.Moblet,
    id: UI_MAP_IDS.SIDEBAR__PARTICIPANT_LIST__HEADER__INVITE,
  },
  {
    key: 'participants',
    command: toggleParticipants,
    until: () => DeviceSize.Tablet,
    id: UI_MAP_IDS.SETTINGS_BAR_PARTICIPANTS,
  },
  {
    key: 'chat',
    command: toggleChat,
    until: () => (ParticipantStore.isCurrentModerator() ? DeviceSize.Tablet : DeviceSize.Moblet),
    id: UI_MAP_IDS.SETTINGS_BAR_CHAT,
  },
  {
    key: 'poll',
    command: togglePolls,
    until: () => (arePollsInTheWay() ? DeviceSize.Larger : DeviceSize.Laptop),
    id: UI_MAP_IDS.SETTINGS_BAR_CHAT,
  },
];

/** Always in the menu. */
export const menuSlots: readonly BarSlot[] = [
  { key: 'moderator', command: openModeratorControls },
  { key: 'info', command: showDetails, id: UI_MAP_IDS.SETTINGS_BAR_CONFERENCE_DETAILS },
  { key: 'settings', command: openSettings, id: UI_MAP_IDS.SETTINGS_BAR_SETTINGS },
  { key: 'background', command: openBackgrounds, id: UI_MAP_IDS.SETTINGS_BAR_BACKGROUND },
  { key: 'incomingVideo', command: toggleIncomingVideo, id: UI_MAP_IDS.SETTINGS_BAR_INCOMING_VIDEO },
  { key: 'callCaption', command: toggleCaptions },
  {
    key: 'recordingLayout',
    command: changeRecordingLayout,
    id: UI_MAP_IDS.SETTINGS_BAR_RECORDING_LAYOUT,
  },
  { key: 'e2ee', command: encryptMeeting },
  { key: 'connection', command: showConnection, id: UI_MAP_IDS.SETTINGS_BAR_MEDIA_STATS_ICON },
];

/** Whether the button for the list of people has had to go into the menu. */
export const useParticipantsInMenu = (): boolean => useDeviceSize() > DeviceSize.Tablet;
