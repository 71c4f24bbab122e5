/*
 * Builds the functions with which screens open and close the room's dialogs. Each one dispatches
 * an action whose type is the dialog's name, with show telling opening from closing, and
 * InCallModalsStore decides what is seen. Dialogs without data get ready-made functions from two
 * small factories, while those with data have their own that wrap the arguments into the declared
 * shape. Nothing is kept here, so calls may come in any order.
 */
import { SettingsModalTab } from '@/core/constants';
import { type Action, dispatch } from '@/core/dispatcher';
import type { RecordingOptions } from '../participants';
import type { InCallModal, InCallModalData } from './InCallModal';

/**
 * The cast is there because the compiler can't match an object built from a generic type to that
 * type's own action. Since data may be left out, it doesn't complain either when a dialog that
 * needs data is opened without it.
 */
function open<T extends InCallModal>(type: T, data?: InCallModalData[T], showInPopout = false): void {
  dispatch({ type, show: true, data, showInPopout } as unknown as Action<T>);
}
/**
 * The function handed out takes no arguments, so a click handler's event can't end up as the
 * dialog's data.
 */
const show = (type: InCallModal) => () => open(type);
/**
 * The store closes whatever dialog is active, even under another name, unless the name is one of
 * those that come by themselves: these close only themselves.
 */
const hide = (type: InCallModal) => () => dispatch({ type, show: false });

/** Opens and closes the dialogs of the room. */
export const InCallModalActions = {
  showModeratorControls: show('IN_CALL_MODALS_MOD_CONTROLS'),
  hideModeratorControls: hide('IN_CALL_MODALS_MOD_CONTROLS'),
  showConfirmStartRecording: (options: RecordingOptions) =>
    open('IN_CALL_MODALS_CONFIRM_START_RECORDING', { options }),
  hideConfirmStartRecording: hide('IN_CALL_MODALS_CONFIRM_START_RECORDING'),
  showConfirmStopRecording: show('IN_CALL_MODALS_CONFIRM_STOP_RECORDING'),
  hideConfirmStopRecording: hide('IN_CALL_MODALS_CONFIRM_STOP_RECORDING'),
  showUpdateRecordingLayout: show('IN_CALL_MODALS_UPDATE_RECORDING_LAYOUT'),
  hideUpdateRecordingLayout: hide('IN_CALL_MODALS_UPDATE_RECORDING_LAYOUT'),
  showConfirmEndConference: show('IN_CALL_MODALS_CONFIRM_END_CONFERENCE'),
  hideConfirmEndConference: hide('IN_CALL_MODALS_CONFIRM_END_CONFERENCE'),
  showConfirmLeaveCall: show('IN_CALL_MODALS_CONFIRM_LEAVE_CALL'),
  hideConfirmLeaveCall: hide('IN_CALL_MODALS_CONFIRM_LEAVE_CALL'),
  showConferenceDetails: show('IN_CALL_MODALS_CONFERENCE_DETAILS'),
  hideConferenceDetails: hide('IN_CALL_MODALS_CONFERENCE_DETAILS'),
  showVideoFailed: show('IN_CALL_MODALS_VIDEO_FAILED'),
  hideVideoFailed: hide('IN_CALL_MODALS_VIDEO_FAILED'),
  // Without an argument the device tab comes first. It opens under the settings' type but is
  // closed by hideSelectDevices, which works because the store doesn't compare the two names.
  showSettingsModal: (activeTab: SettingsModalTab = SettingsModalTab.SELECT_DEVICE_TAB) =>
    open('IN_CALL_MODALS_SETTINGS', { activeTab }),
  /** Closes the settings. */
  hideSelectDevices: hide('IN_CALL_MODALS_SELECT_DEVICES'),
  showMuteAll: show('IN_CALL_MODALS_MUTE_ALL'),
  hideMuteAll: hide('IN_CALL_MODALS_MUTE_ALL'),
  showUnmuteAll: show('IN_CALL_MODALS_UNMUTE_ALL'),
  hideUnmuteAll: hide('IN_CALL_MODALS_UNMUTE_ALL'),
  showConfirmSignOut: show('IN_CALL_MODALS_CONFIRM_SIGN_OUT'),
  hideConfirmSignOut: hide('IN_CALL_MODALS_CONFIRM_SIGN_OUT'),
  showConfirmSignIn: show('IN_CALL_MODALS_CONFIRM_SIGN_IN'),
  hideConfirmSignIn: hide('IN_CALL_MODALS_CONFIRM_SIGN_IN'),
  // The one dialog here that can be meant for the popped-out stage; the others leave showInPopout
  // at false.
  showConfirmClearWhiteboard: (id: string, inPopout = false) =>
    open('IN_CALL_MODALS_CONFIRM_CLEAR_WHITEBOARD', { id }, inPopout),
  hideConfirmClearWhiteboard: hide('IN_CALL_MODALS_CONFIRM_CLEAR_WHITEBOARD'),
  showBreakoutAdmin: show('IN_CALL_MODALS_BREAKOUT_ADMIN'),
  hideBreakoutAdmin: hide('IN_CALL_MODALS_BREAKOUT_ADMIN'),
  showBreakoutInvitation: (data: InCallModalData['IN_CALL_MODALS_BREAKOUT_INVITATION']) =>
    open('IN_CALL_MODALS_BREAKOUT_INVITATION', data),
  hideBreakoutInvitation: hide('IN_CALL_MODALS_BREAKOUT_INVITATION'),
  showBreakoutHelpRequest: show('IN_CALL_MODALS_BREAKOUT_HELP_REQUEST'),
  hideBreakoutHelpRequest: hide('IN_CALL_MODALS_BREAKOUT_HELP_REQUEST'),
  show2ndCameraToggle: show('IN_CALL_MODALS_2ND_CAMERA'),
  hide2ndCameraToggle: hide('IN_CALL_MODALS_2ND_CAMERA'),
};
