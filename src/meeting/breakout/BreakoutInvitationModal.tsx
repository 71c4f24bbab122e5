/*
 * Asks a participant in the main meeting whether to go to the room they are invited to, and shows
 * nothing to moderators or to people who are in a breakout room already.
 */
import { useStore } from '@/core/dispatcher';
import {
  ConferenceCall,
  goToRoom,
  InCallModalActions,
  type InCallModalData,
  ParticipantStore,
} from '@/meeting/state';
import { ConfirmModal } from '@/ui/modal';
import { Text } from '@/ui/text';
import { roomPath } from './roomPath';

const { hideBreakoutInvitation: hide } = InCallModalActions;

/** Asks the viewer into the room that the host has chosen for them. */
export function BreakoutInvitationModal({
  current,
  invitation,
}: InCallModalData['IN_CALL_MODALS_BREAKOUT_INVITATION']) {
  const isRoom = useStore(ConferenceCall, () => ConferenceCall.get('is_breakout'));
  // The name comes from the viewer's own participant record, not from the invitation, and can be
  // missing; the text then gets an empty string.
  const name = useStore(ParticipantStore, () => ParticipantStore.getCurrent()?.breakout_invitation_name);
  if (current.isModerator || isRoom) return null;
  const join = () => {
    // Both answers hide the dialog, and only this one goes on to the room.
    hide();
    goToRoom(roomPath(invitation));
  };
  return (
    <ConfirmModal
      size="xsmall"
      title={<Text id="breakout.invitation_modal.title" />}
      cancel={<Text id="breakout.invitation_modal.cancel" />}
      onCancel={hide}
      confirm={<Text id="breakout.invitation_modal.confirm" />}
      onConfirm={join}
    >
      <p className="fs-exclude">
        <Text id="breakout.invitation_modal.description" values={{ name: name ?? '' }} />
      </p>
    </ConfirmModal>
  );
}
