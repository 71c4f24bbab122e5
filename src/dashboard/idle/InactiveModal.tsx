import { SharedActivity } from '@/session/activity';
import { Modal, ModalBody, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';

/** Any deed takes it away, and so does its close button. It stands over other dialogs and leaves them alone. */
export function InactiveModal() {
  return (
    <Modal size="xsmall" role="alertdialog" onClose={() => SharedActivity.note()}>
      <ModalHeader>
        <ModalTitle>
          <Text id="activity_detector.modal.header" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        <Text id="activity_detector.modal.body" />
      </ModalBody>
    </Modal>
  );
}
