/*
 * Maps each dialog's action type to the data it opens with, and derives everything else from that
 * one list. The keys become the union of dialog names, and a mapped type turns each entry into an
 * action payload that is merged into the dispatcher's own. A new entry is therefore enough to make
 * its action known to the dispatcher's types.
 */
import type { SettingsModalTab } from '@/core/constants';
import type { ParticipantRecord, RecordingOptions } from '../participants';

/** Every dialog of the room, with what it is given to begin with. */
export interface InCallModalData {
  IN_CALL_MODALS_ADD_PARTICIPANTS: undefined;
  IN_CALL_MODALS_MOD_CONTROLS: undefined;
  IN_CALL_MODALS_CONFIRM_START_RECORDING: { readonly options: RecordingOptions };
  IN_CALL_MODALS_CONFIRM_STOP_RECORDING: undefined;
  IN_CALL_MODALS_UPDATE_RECORDING_LAYOUT: undefined;
  IN_CALL_MODALS_CONFIRM_END_CONFERENCE: undefined;
  IN_CALL_MODALS_CONFIRM_LEAVE_CALL: undefined;
  IN_CALL_MODALS_CONFERENCE_DETAILS: undefined;
  IN_CALL_MODALS_VIDEO_FAILED: undefined;
  IN_CALL_MODALS_SETTINGS: { readonly activeTab: SettingsModalTab };
  IN_CALL_MODALS_SELECT_DEVICES: undefined;
  IN_CALL_MODALS_MUTE_ALL: undefined;
  IN_CALL_MODALS_UNMUTE_ALL: undefined;
  IN_CALL_MODALS_CONFIRM_SIGN_OUT: undefined;
  IN_CALL_MODALS_CONFIRM_SIGN_IN: undefined;
  IN_CALL_MODALS_CONFIRM_CLEAR_WHITEBOARD: { readonly id: string };
  IN_CALL_MODALS_BREAKOUT_ADMIN: undefined;
  IN_CALL_MODALS_BREAKOUT_INVITATION: {
    readonly current: ParticipantRecord;
    readonly invitation: number;
    readonly cameraOn: boolean;
    readonly isOnCall: boolean;
    readonly isMuted: boolean;
  };
  IN_CALL_MODALS_BREAKOUT_HELP_REQUEST: undefined;
  IN_CALL_MODALS_2ND_CAMERA: undefined;
}

export type InCallModal = keyof InCallModalData;

/**
 * The data is optional because one payload type serves opening and closing, and an action that
 * closes carries none.
 */
type Payloads = {
  [T in InCallModal]: {
    readonly show: boolean;
    readonly data?: InCallModalData[T];
    /** Whether it belongs to the window that the stage was moved to. */
    readonly showInPopout?: boolean;
  };
};

/** An action for each dialog. */
declare module '@/core/dispatcher' {
  // Declaration merging adds these entries to those that other modules declare. An interface can
  // extend the mapped type because its keys are known at compile time.
  interface ActionPayloads extends Payloads {}
}
