/*
 * Asks for a subject and starts a meeting with everybody in the room. Submitting the form hands
 * the text to `useChatMeetingStarter`, whose callbacks then decide how it goes on: a meeting that
 * was created hides the dialog, and a failure opens the alert above the field, so that the subject
 * stays for another try. The dialog can also open with that alert already showing, after a start
 * without it has failed.
 */
import { type FormEvent, useId, useState } from 'react';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { TextField } from '@/ui/form/TextField';
import { Modal, ModalActions, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';
import type { ChatRoom } from '../../rooms/ChatRoom';
import { useChatMeetingStarter } from './useChatMeetingStarter';

/** The longest subject: that of a planned meeting. */
const MAX_SUBJECT = 338;

type Props = {
  room: ChatRoom;
  /** Whether a first try without this question has failed. */
  hasFailed?: boolean;
};

export function StartMeetingModal({ room, hasFailed = false }: Props) {
  // The start button stands in the footer, outside the form; this id ties the two together.
  const form = useId();
  const [subject, setSubject] = useState('');
  // `hasFailed` only sets the beginning; from then on closing the alert or a new try changes it.
  const [isWrong, setWrong] = useState(hasFailed);
  const { isProcessing, createMeeting } = useChatMeetingStarter(ModalActions.hide, () => setWrong(true));
  const start = (event: FormEvent) => {
    event.preventDefault();
    // The old alert goes before the new try, so that one seen afterwards belongs to this try.
    setWrong(false);
    // Blanks at the front are dropped while typing, those at the end only here; an empty subject
    // is passed on as it is.
    createMeeting(room.id, subject.trim());
  };
  return (
    <Modal size="small" onClose={ModalActions.hide}>
      <ModalHeader>
        <ModalTitle>
          <Text id="dashboard.chat.start_conference_modal.title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        <form id={form} className="stack" onSubmit={start}>
          <Alert
            open={isWrong}
            type="error"
            closable
            message={<Text id="dashboard.chat.start_conference_modal.error" />}
            onClosed={() => setWrong(false)}
          />
          <p>
            <Text id="dashboard.chat.start_conference_modal.confirmation" />
          </p>
          <TextField
            label={<Text id="dashboard.chat.start_conference_modal.subject" />}
            maxLength={MAX_SUBJECT}
            value={subject}
            onChange={({ target }) => setSubject(target.value.trimStart())}
          />
        </form>
      </ModalBody>
      <ModalFooter>
        <Button look="tertiary" onClick={ModalActions.hide}>
          <Text id="dashboard.chat.start_conference_modal.cancel" />
        </Button>
        <LoadingButton
          form={form}
          loading={isProcessing}
          text={<Text id="dashboard.chat.start_conference_modal.start_button" />}
        />
      </ModalFooter>
    </Modal>
  );
}
