/*
 * Puts local work in front of the plain commands: it takes over the methods of `ParticipantAPI`
 * and replaces some by versions that check input, update state or set up the telephone bridge
 * first. On import it also registers with the dispatcher, so that dispatched actions have effects
 * on the viewer's own microphone and camera. A room change hands the viewer's state to the next
 * page through a session value, which `changeRooms` writes and the reactions may still amend until
 * the page is left.
 */
import { ConferenceMode, InviteMethod, MediaChannelType, SessionKeys } from '@/core/constants';
import { type Action, type ActionType, type AnyAction, Dispatcher, dispatch } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import type { Outcome } from '@/core/requests';
import { plainLine } from '@/core/validation';
import { MediaActions, VideoActions } from '@/media';
import { Toasts } from '@/ui/toast';
import { ConferenceCallActions, type DialOutTarget, type GuestInvite } from '../conference';
import '../in-call-view/inCallViewPayloads';
import { captureFrame } from './captureFrame';
import { goWhenOnline } from './goWhenOnline';
import { isDefaultName } from './isDefaultName';
import { isOwn, mediaEvents, mute, unmute } from './muting';
import { ParticipantAPI, type RecordingOptions } from './ParticipantAPI';
import { ParticipantEventLog } from './ParticipantEventLog';
import type { DialOutEntry, ReceivedParticipant } from './ParticipantRecord';
import { ParticipantStore } from './ParticipantStore';
import type { ParticipantId } from './participantPayloads';
import { saveMultiCameraList } from './saveMultiCameraList';

interface ChannelInfo {
  readonly channel?: MediaChannelType;
}

/** The person to call: one who is in the meeting, a contact or guest, or oneself. */
export interface DialOut {
  /**
   * Decides first: with a `participant_id`, `dialOut` looks at neither `to_self` nor `contact_id`.
   * Next comes `to_self`, and only then the contact.
   */
  readonly participant_id?: number;
  readonly contact_id?: number;
  readonly target: DialOutTarget;
  readonly to_self?: boolean;
  readonly guest_invite?: GuestInvite;
}

/**
 * The pause between storing the viewer's state and going to the next room. A camera or microphone
 * switched off in the meantime is still noted by `leaveBehind`.
 */
const ROOM_CHANGE_MS = 500;

async function bridgeToPSTN(errorMessage?: string): Promise<boolean> {
  // Only a plain `true` counts as up. Without an `errorMessage` a failure shows only in the
  // result.
  const isUp = (await VideoActions.createMediaBridge()) === true;
  if (!isUp && errorMessage) Toasts.error(errorMessage);
  return isUp;
}

/** What screens and the media engine call to act on participants. */
export const ParticipantActions = {
  ...ParticipantAPI,

  // Replaces the method spread in above. Null, an empty name and one of which `plainLine` leaves
  // nothing are all refused as missing, a default name as reserved; in these cases nothing is
  // sent.
  updateName(name: string | null | undefined): void {
    const seen = plainLine(name ?? '');
    if (!name || !seen) dispatch({ type: 'UPDATE_NAME_ERROR', error: 'login_modal.body.no_name' });
    else if (isDefaultName(seen))
      dispatch({ type: 'UPDATE_NAME_ERROR', error: 'login_modal.body.reserved_name' });
    else ParticipantAPI.updateName(name);
  },

  joinConference: (audio: boolean, muted: boolean) => ParticipantAPI.joinConference(true, audio, muted),
  leaveConference: (forced = true) => ParticipantAPI.leaveConference(true, forced),

  /** Goes to another room of the meeting, in the state in which the viewer is here. Leave this one first. */
  changeRooms(
    url: string,
    isOnCall: boolean,
    cameraOn: boolean,
    isMuted: boolean,
    cameras: readonly unknown[] = [],
  ) {
    // With several cameras allowed, the single flag is stored as false even if a camera is on; the
    // cameras are handed over by `saveMultiCameraList` instead.
    const carriesCamera = cameraOn && !Features.enabled('FEATURE_FLAG_MULTI_CAMERA');
    Platform.setSessionValue(
      SessionKeys.ROOM_CHANGE,
      JSON.stringify({ isOnCall, cameraOn: carriesCamera, isMuted }),
    );
    saveMultiCameraList(cameras);
    setTimeout(() => goWhenOnline(url), ROOM_CHANGE_MS);
  },

  mute,
  unmute,
  iAmUnmuted: (hotkey?: boolean) => dispatch({ type: 'I_AM_UNMUTED', hotkey }),
  iAmMuted: () => dispatch({ type: 'I_AM_MUTED' }),

  /** Asks somebody on the phone to come over to video. */
  switchToVideo(id: number): void {
    const waiting = { id, switch_video_result: {}, msg_type: 'partial' } as const;
    // Puts an empty result on the participant before the request goes out. This also runs
    // `repeatMute`, which does nothing here because `muted` is not among the fields.
    dispatch({ type: 'UPDATE_PARTICIPANTS', participants: [waiting] });
    ParticipantAPI.switchToVideo(id);
  },

  pinParticipant(participantId: ParticipantId): void {
    // The pin takes effect through the dispatched action; the service is only sent a log entry
    // about it.
    dispatch({ type: 'PIN_PARTICIPANT', participantId });
    ParticipantEventLog.pinParticipant(participantId);
  },
  unpinParticipant(participantId: ParticipantId): void {
    dispatch({ type: 'UNPIN_PARTICIPANT', participantId });
    ParticipantEventLog.unpinParticipant(participantId);
  },

  microphoneWorking: () => mediaEvents.send(ParticipantEventLog.micWorking),
  microphoneNotWorking: () => mediaEvents.send(ParticipantEventLog.micNotWorking),
  videoWorking({ channel }: ChannelInfo = {}): void {
    // Events of the content channel are neither logged nor passed to state. A call without a
    // channel is treated like one for the main video.
    if (channel === MediaChannelType.CONTENT) return;
    // Only the log entry goes through `mediaEvents`; the state is told directly in the next step.
    mediaEvents.send(ParticipantEventLog.videoConnectionWorking);
    ParticipantAPI.videoWorking();
  },
  videoNotWorking({ channel }: ChannelInfo = {}): void {
    if (channel === MediaChannelType.CONTENT) return;
    mediaEvents.send(ParticipantEventLog.videoConnectionNotWorking);
    ParticipantAPI.videoNotWorking();
  },
  phoneConnected(): void {
    ParticipantEventLog.phoneConnected();
    ParticipantAPI.phoneConnected();
  },
  phoneDisconnected(): void {
    ParticipantEventLog.phoneDisconnected();
    ParticipantAPI.phoneDisconnected();
  },

  captureFrame,
  setSidebarMax: (max = 0) => dispatch({ type: 'SET_SIDEBAR_MAX', max }),
  setGallerySize: (maxTiles = 0) => dispatch({ type: 'SET_GALLERY_SIZE', maxTiles }),
  updateSpeakerView: () => dispatch({ type: 'UPDATE_SPEAKER_VIEW' }),
  incrementLastN: () => dispatch({ type: 'INCREMENT_LAST_N' }),
  decrementLastN: () => dispatch({ type: 'DECREMENT_LAST_N' }),
  gotoPage: (page: number) => dispatch({ type: 'GALLERY_GOTO_PAGE', page }),

  /** Connects the meeting to the telephone network. */
  bridgeToPSTN,

  /** A recording of the sound alone is made in the telephone network, where there is one. */
  async startRecording(options: RecordingOptions, errorMessage?: string): Promise<void> {
    // Only a sound recording in a meeting with telephones waits for the bridge, and it isn't
    // started if the bridge fails. With type `both` the command goes out at once.
    const needsBridge = options.type === 'audio' && VideoActions.hasTelephones();
    if (!needsBridge || (await bridgeToPSTN(errorMessage))) ParticipantAPI.startRecording(options);
  },

  async dialOut({
    participant_id,
    contact_id,
    target,
    to_self = false,
    guest_invite,
  }: DialOut): Promise<Outcome | undefined> {
    const { DIAL_OUT } = InviteMethod;
    // Set only when a contact or guest is invited; for a participant or oneself the caller gets
    // undefined.
    let outcome: Outcome | undefined;
    if (participant_id !== undefined)
      ParticipantAPI.dialOut(participant_id, target.country_code, target.phone_number);
    else if (to_self) void ConferenceCallActions.addParticipants([], target, DIAL_OUT, true, guest_invite);
    else {
      // Contact 7 gives `[7]` and a target under the key `7`. Without a contact the list is empty
      // and the target stands under the key `undefined`.
      const contacts = contact_id === undefined ? [] : [contact_id];
      const targets = { [String(contact_id)]: target };
      outcome = await ConferenceCallActions.addParticipants(contacts, targets, DIAL_OUT, false, guest_invite);
    }
    // Runs after the invitation in each of the three cases. Its result is ignored and no message
    // is shown, so a failed bridge doesn't change the outcome.
    await bridgeToPSTN();
    return outcome;
  },
  updateDialOutParticipant: (id: number, data: Partial<DialOutEntry>) =>
    dispatch({ type: 'UPDATE_DIALOUT_PARTICIPANT', id, data }),
};

/** Says again that the viewer is muted, where a lost connection has taken that along. */
function repeatMute({ participants }: { participants: readonly ReceivedParticipant[] }): void {
  const own = participants.find(({ id }) => isOwn(id));
  // Compares with 0 exactly, because a partial update may lack `muted` and then says nothing about
  // it. The command is sent directly, without going through `mute` again.
  if (own?.muted === 0 && ParticipantStore.isMuteUnheard()) ParticipantAPI.mute(own.id);
}

/** Whoever switches something off while the next room's page still loads comes there without it. */
function leaveBehind(off: { readonly cameraOn: false } | { readonly isMuted: true }): void {
  // Without a stored room change there is nothing to amend. Otherwise only the given field is
  // replaced: `isMuted: false` becomes true while `isOnCall` and `cameraOn` stay. The parameter's
  // type allows switching off only, so nothing can be turned on this way.
  const kept = Platform.getSessionValue(SessionKeys.ROOM_CHANGE);
  if (kept)
    Platform.setSessionValue(SessionKeys.ROOM_CHANGE, JSON.stringify({ ...JSON.parse(kept), ...off }));
}

/** What follows for the viewer's own devices, mostly from the service's word. */
const reactions: { readonly [T in ActionType]?: (action: Action<T>) => void } = {
  RECEIVE_PARTICIPANTS: repeatMute,
  UPDATE_PARTICIPANTS: repeatMute,
  RESET_CONFERENCE_CALL_STORES: () => mediaEvents.drop(),
  DISABLE_CAMERA: () => leaveBehind({ cameraOn: false }),
  UPDATE_LOCAL_PARTICIPANT: ({ data }) => {
    // Unmuting is not carried along: someone who mutes and unmutes during the pause arrives muted.
    if (data.muted === 1) leaveBehind({ isMuted: true });
  },
  RECEIVE_UNMUTE_PERMISSION: ({ participant_id, permission }) => {
    // A refused permission has no effect on the microphone here.
    if (permission) void unmute(participant_id, true, true);
  },
  UPDATE_PARTICIPANTS_ON_CONFERENCE_MODE_CHANGE: ({ mode }) => {
    const own = ParticipantStore.getCurrent();
    // Moderators keep their devices and their view when the mode changes, and nothing happens
    // before the viewer's own record exists.
    if (!own || own.isModerator) return;
    if (mode === ConferenceMode.PRESENTATION_MODE) {
      MediaActions.disableCamera();
      void mute(own.id);
    }
    // Also reached in presentation mode, after camera and microphone have been dealt with; only
    // focus mode leaves the view as it is.
    if (mode !== ConferenceMode.FOCUS_MODE) dispatch({ type: 'RESET_INCALL_VIEW' });
  },
};
// Registered once when the module loads. It sees every dispatched action, and the optional call
// skips the types that have no reaction.
Dispatcher.register((action: AnyAction) =>
  (reactions[action.type as ActionType] as ((action: AnyAction) => void) | undefined)?.(action),
);
