/*
 * Asks for confirmation before the viewer leaves, with texts for a plain call, a breakout room or
 * a watch party. The exit button is the same in each case; the other button goes back to the main
 * room from a breakout room, and elsewhere just closes the modal.
 */
import { useStore } from '@/core/dispatcher';
import { ConferenceCall, ConferenceCallActions, goToRoom, InCallModalActions } from '@/meeting/state';
import { Organization } from '@/session/organization';
import { Button } from '@/ui/button/Button';
import { Modal, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';

const { hideConfirmLeaveCall: hide } = InCallModalActions;

const call = {
  title: 'confirm_leave_call_modal.header.call',
  body: 'confirm_leave_call_modal.body.call',
  exit: 'confirm_leave_call_modal.exit',
} as const;
/**
 * A breakout room differs from a call only in its body; title and exit text are shared.
 */
const texts = {
  call,
  breakout: { ...call, body: 'confirm_leave_call_modal.body.breakout' },
  watchParty: {
    title: 'confirm_leave_watchparty_modal.header',
    body: 'confirm_leave_watchparty_modal.body',
    exit: 'confirm_leave_watchparty_modal.exit',
  },
} as const;

/** Asks before the viewer goes: out of a breakout room also back to the others. */
export function ConfirmLeaveCallModal() {
  // Undefined outside a breakout room, and also in one without a primary path: with nowhere to go
  // back to, the dialog is the ordinary one with "cancel".
  const mainRoom = useStore(ConferenceCall, () =>
    ConferenceCall.get('is_breakout') ? ConferenceCall.get('primary_path') : undefined,
  );
  // The breakout room is checked first, so it wins over the watch party when both apply.
  const { title, body, exit } =
    texts[mainRoom ? 'breakout' : Organization.isWatchParty() ? 'watchParty' : 'call'];
  return (
    <Modal size="xsmall" role="alertdialog" onClose={hide}>
      <ModalHeader>
        <ModalTitle>
          <Text id={title} />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        <Text id={body} />
      </ModalBody>
      <ModalFooter>
        {mainRoom ? (
          <Button look="tertiary" onClick={() => goToRoom(mainRoom)}>
            <Text id="confirm_leave_call_modal.exit.breakout" />
          </Button>
        ) : (
          <Button look="tertiary" onClick={hide}>
            <Text id="buttons.cancel" />
          </Button>
        )}
        <Button look="error" autoFocus onClick={ConferenceCallActions.exit}>
          <Text id={exit} />
        </Button>
      </ModalFooter>
    </Modal>
  );
}
