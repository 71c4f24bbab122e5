/*
 * Maps the type of the active dialog, as the store names it, to a component and draws that with
 * the store's data as its props. It can be mounted once in the main window and once in a popout:
 * both read the same store, and the popout flag there decides which of them draws. Small dialogs
 * are imported with this module, while the large ones are wrapped so that their code is fetched on
 * demand, with a shared fallback for a failed load. The main window also holds the host for the
 * page's dialogs, which is told when a room dialog covers it.
 */
import type { ComponentType } from 'react';
import { useStore } from '@/core/dispatcher';
import { ConfirmSignInModal } from '@/meeting/access/ConfirmSignInModal';
import { ConfirmSignOutModal } from '@/meeting/access/ConfirmSignOutModal';
import { BreakoutHelpRequestModal, BreakoutInvitationModal } from '@/meeting/breakout';
import { ConfirmEndConferenceModal } from '@/meeting/commands/leaving/ConfirmEndConferenceModal';
import { ConfirmLeaveCallModal } from '@/meeting/commands/leaving/ConfirmLeaveCallModal';
import { ModeratorControlsModal } from '@/meeting/moderation/ModeratorControlsModal';
import { MuteAllModal } from '@/meeting/moderation/MuteAllModal';
import { UnmuteAllModal } from '@/meeting/moderation/UnmuteAllModal';
import { VideoFailedModal } from '@/meeting/quality/VideoFailedModal';
import { ConfirmStartRecordingModal } from '@/meeting/recording/ConfirmStartRecordingModal';
import { ConfirmStopRecordingModal } from '@/meeting/recording/ConfirmStopRecordingModal';
import { type InCallModal, type InCallModalData, InCallModalsStore } from '@/meeting/state';
import { ConfirmClearWhiteboardModal } from '@/meeting/whiteboard';
import { late } from '@/ui/loading/late';
import { ModalHost } from '@/ui/modal';
import { FailedDialog } from './FailedDialog';
import { useWritingPause } from './useWritingPause';

// The large ones come when they are opened.
const failed = <FailedDialog />;
/**
 * The import stands inside the function, so the bundler can split the dialog off; a static import
 * of the same module here would undo that.
 */
const ConferenceDetailsModal = late(
  async () => (await import('@/meeting/access/ConferenceDetailsModal')).ConferenceDetailsModal,
  { failed },
);
const SettingsModal = late(async () => (await import('./SettingsModal')).SettingsModal, { failed });
const SecondCameraModal = late(
  async () => (await import('@/meeting/video-sources/SecondCameraModal')).SecondCameraModal,
  {
    failed,
  },
);

const RecordingLayoutModal = late(
  async () => (await import('@/meeting/recording/RecordingLayoutModal')).RecordingLayoutModal,
  { failed },
);

const BreakoutAdminModal = late(
  async () => (await import('@/meeting/breakout/BreakoutAdminModal')).BreakoutAdminModal,
  { failed },
);

/**
 * A dialog whose data is an object must accept it as props; for one without data this falls back
 * to a plain object, so its component may not require props.
 */
type Given<T extends InCallModal> = InCallModalData[T] extends object ? InCallModalData[T] : object;

/** The room's dialogs by type. Every new one is added here. */
const dialogs: { readonly [T in InCallModal]?: ComponentType<Given<T>> } = {
  IN_CALL_MODALS_MOD_CONTROLS: ModeratorControlsModal,
  IN_CALL_MODALS_CONFIRM_START_RECORDING: ConfirmStartRecordingModal,
  IN_CALL_MODALS_CONFIRM_STOP_RECORDING: ConfirmStopRecordingModal,
  IN_CALL_MODALS_UPDATE_RECORDING_LAYOUT: RecordingLayoutModal,
  IN_CALL_MODALS_CONFIRM_END_CONFERENCE: ConfirmEndConferenceModal,
  IN_CALL_MODALS_CONFIRM_LEAVE_CALL: ConfirmLeaveCallModal,
  IN_CALL_MODALS_CONFERENCE_DETAILS: ConferenceDetailsModal,
  IN_CALL_MODALS_VIDEO_FAILED: VideoFailedModal,
  IN_CALL_MODALS_SETTINGS: SettingsModal,
  IN_CALL_MODALS_MUTE_ALL: MuteAllModal,
  IN_CALL_MODALS_UNMUTE_ALL: UnmuteAllModal,
  IN_CALL_MODALS_CONFIRM_SIGN_OUT: ConfirmSignOutModal,
  IN_CALL_MODALS_CONFIRM_SIGN_IN: ConfirmSignInModal,
  IN_CALL_MODALS_BREAKOUT_ADMIN: BreakoutAdminModal,
  IN_CALL_MODALS_BREAKOUT_INVITATION: BreakoutInvitationModal,
  IN_CALL_MODALS_BREAKOUT_HELP_REQUEST: BreakoutHelpRequestModal,
  IN_CALL_MODALS_2ND_CAMERA: SecondCameraModal,
  IN_CALL_MODALS_CONFIRM_CLEAR_WHITEBOARD: ConfirmClearWhiteboardModal,
};

/**
 * Draws the dialog that the room shows, in the window that it belongs to; while there is none, the main window has
 * room for the dialogs of the page.
 */
export function InCallModalsContainer({ isInPopout = false }: { isInPopout?: boolean }) {
  useWritingPause();
  const [active, data, showInPopout] = useStore(InCallModalsStore, () => [
    InCallModalsStore.getActive(),
    InCallModalsStore.getData(),
    InCallModalsStore.showInPopout(),
  ]);
  // The flags must agree: with a dialog meant for the popout, the main window compares true with
  // false and draws none, while the popout draws it. A type that is missing from the table gives
  // undefined and draws nothing. The cast gives up the check that the data fits the component, so
  // the store has to keep type and data in step.
  const Dialog =
    active && showInPopout === isInPopout && (dialogs[active] as ComponentType<object> | undefined);
  // The key mounts a fresh dialog when the type changes, so no state passes from one to the next;
  // new data for the same type only updates the props. The host counts as covered even when the
  // dialog is in the popout.
  return (
    <>
      {Dialog && <Dialog key={active} {...data} />}
      {!isInPopout && <ModalHost isCovered={showInPopout || Boolean(Dialog)} />}
    </>
  );
}
