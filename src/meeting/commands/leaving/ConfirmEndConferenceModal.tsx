/*
 * Lets a moderator end the meeting for everybody or leave it alone. Ending sends a request and
 * shows its button as loading for a while; leaving exits directly, and closing the modal does
 * neither.
 */
import { ConferenceCallActions, InCallModalActions, ParticipantActions } from '@/meeting/state';
import { Button, buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { Modal, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';
import { useTimedFlag } from '@/ui/useTimedFlag';
import './end-for-all.css';

/** How long an answer may take before it can be tried again. */
const ANSWER_MS = 5_000;

/** Asks moderators whether they go alone, or everybody does. */
export function ConfirmEndConferenceModal() {
  const [isEnding, begin] = useTimedFlag(ANSWER_MS);
  const end = () => {
    // Nothing here closes the modal after the request. If the meeting goes on, the button is free
    // again after 5,000 ms and the moderator can retry.
    begin();
    ParticipantActions.endConference();
  };
  // Focus starts on leaving alone, so that a hasty Enter doesn't end the meeting for all.
  return (
    <Modal size="xsmall" role="alertdialog" onClose={InCallModalActions.hideConfirmEndConference}>
      <ModalHeader>
        <ModalTitle>
          <Text id="confirm_end_conference_modal.header.call" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        <Text id="confirm_end_conference_modal.body.call" />
      </ModalBody>
      <ModalFooter>
        <LoadingButton
          type="button"
          className={`${buttonClasses({ look: 'tertiary' })} end-for-all`}
          text={<Text id="confirm_end_conference_modal.confirm" />}
          loadingText={<Text id="confirm_end_conference_modal.confirm_loading" />}
          loading={isEnding}
          onClick={end}
        />
        <Button autoFocus onClick={ConferenceCallActions.exit}>
          <Text id="confirm_end_conference_modal.exit" />
        </Button>
      </ModalFooter>
    </Modal>
  );
}
