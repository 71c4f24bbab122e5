import { InCallViewType, SESSION_FLAG_VALUES, SessionKeys } from '@/core/constants';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { QueryString, RequestHelper } from '@/core/requests';
import { MediaDeviceActions } from '@/media';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import type { JoinChoice } from './JoinChoice';
import { joinDefaults } from './joinDefaults';
import { type Presence, presenceBeforeReload } from './presence';

const KEYS = ['joinViewOnly', 'joinScreenShare', 'computerAudio'] as const;
const { TRUE } = SESSION_FLAG_VALUES;

/** What the viewer brings along. */
export interface Arrival {
  readonly joinViewOnly: boolean;
  readonly joinScreenShare: boolean;
  readonly computerAudio: boolean;
  /** How they were in the room that they come from. */
  readonly roomChange: Presence | undefined;
  /** How they were in this room before its page was loaded anew. */
  readonly beforeReload: Presence | undefined;
  /** A recorder that takes part for a telephone system. */
  readonly isGateway: boolean;
}

function readRoomChange(): Presence | undefined {
  const text = Platform.getSessionValue(SessionKeys.ROOM_CHANGE);
  if (!text) return undefined;
  try {
    return JSON.parse(text) ?? {};
  } catch {
    return {};
  }
}

export function readArrival(): Arrival {
  const { joinViewOnly, joinScreenShare, computerAudio } = QueryString.parseAndRemove(
    RequestHelper.history.location,
    KEYS,
    null,
    true,
  );
  return {
    joinViewOnly: joinViewOnly === TRUE,
    joinScreenShare: joinScreenShare === TRUE,
    computerAudio: computerAudio === TRUE,
    roomChange: readRoomChange(),
    beforeReload: presenceBeforeReload(),
    isGateway: Boolean(Platform.getSessionValue(SessionKeys.RECORDER_AS_SIPGW)),
  };
}

/** Forgets how the viewer arrived: it counts once, not for those who get the address, nor after the next reload. */
export function forgetArrival(): void {
  const { history } = RequestHelper;
  QueryString.parseAndRemove(history.location, KEYS, history);
  Platform.clearSessionValue(SessionKeys.ROOM_CHANGE);
}

/** What the choice of those who are asked nothing follows from. */
const defaultsOf = ({ roomChange, beforeReload }: Arrival) =>
  joinDefaults({
    isModerator: ParticipantStore.isCurrentModerator(),
    prevCallNoVideo: roomChange?.cameraOn === false,
    before: roomChange ?? beforeReload,
  });

export const skipsJoinPages = () =>
  ConferenceCall.getSkippedJoin() && !Features.enabled('FEATURE_FLAG_FORCE_JOIN_UX');

/** The choice of those who come in at once: by their address, by an earlier choice, from another room. */
export function instantChoice(arrival: Arrival): JoinChoice | undefined {
  const { joinViewOnly, joinScreenShare, computerAudio, roomChange, beforeReload, isGateway } = arrival;
  // Computer audio alone says how, not that: nobody is heard while they still look at the join page.
  if (joinViewOnly || joinScreenShare || (computerAudio && skipsJoinPages()))
    return { connectAudio: computerAudio, joinWithCamera: false };
  if (Features.enabled('FEATURE_FLAG_RECORDER_MODE'))
    return { connectAudio: true, joinWithCamera: isGateway };
  if (skipsJoinPages() || roomChange)
    return {
      connectAudio: (roomChange ?? beforeReload)?.isOnCall !== false,
      joinWithCamera: defaultsOf(arrival).joinWithCamera,
    };
  return undefined;
}

/** Whether the microphone is open for those who come in at once. */
export function applyMicrophone(arrival: Arrival): void {
  const { roomChange, isGateway } = arrival;
  if (Features.enabled('FEATURE_FLAG_RECORDER_MODE')) {
    if (!isGateway) MediaDeviceActions.setJoinWithMic(false);
  } else if (skipsJoinPages()) MediaDeviceActions.setJoinWithMic(defaultsOf(arrival).joinWithMic);
  else if (typeof roomChange?.isMuted === 'boolean') MediaDeviceActions.setJoinWithMic(!roomChange.isMuted);
}

const views: Readonly<Record<string, InCallViewType>> = {
  gallery: InCallViewType.GALLERY,
  left_side_speaker: InCallViewType.TILES_LEFT,
  bottom_speaker: InCallViewType.TILES_BOTTOM,
};
/** The layout that the address asks for. */
export const askedView = (): InCallViewType | undefined =>
  views[RequestHelper.getQueryStringValue('view') ?? ''];
