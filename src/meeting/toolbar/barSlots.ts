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
import { ParticipantStore } from '@/meeting/state';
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

/** The pen and the telephone's keys come and go: where a host has no room for them besides, the whiteboard makes it. */
const isWhiteboardInTheWay = () =>
  ParticipantStore.isCurrentModerator() && (toggleAnnotation.look() ?? toggleDialpad.look()) !== undefined;

/** Where all of them come together with a choice of cameras, the polls make room, too. */
const arePollsInTheWay = () =>
  [toggleAnnotation, toggleDialpad, chooseVideoSources].every((command) => command.look() !== undefined);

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
  { key: 'annotation', command: toggleAnnotation, until: () => DeviceSize.Tablet },
  { key: 'dialpad', command: toggleDialpad, until: () => DeviceSize.Mobile },
];

/** Right of the middle: who and what stands beside the stage. */
export const rightSlots: readonly BarSlot[] = [
  {
    key: 'videoSources',
    command: chooseVideoSources,
    until: () => DeviceSize.Tablet,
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
