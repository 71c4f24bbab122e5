/*
 * Explains encryption and offers one button that flips it, or only a way to close where it can't
 * be turned on. The state to flip is a prop from whoever opens the modal, while the test whether
 * it is possible follows the participants as long as the modal stands open. The switch goes out
 * through VideoActions, and the modal hides right after.
 */
import { HelpLinks } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { VideoActions } from '@/media';
import { TranscriptionStore } from '@/meeting/captions';
import { ParticipantStore } from '@/meeting/state';
import { Button } from '@/ui/button/Button';
import { Icon } from '@/ui/icon/Icon';
import { Modal, ModalActions, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';

/**
 * With noopener the article's page gets no window.opener, so it can't reach back into the
 * meeting's window.
 */
const openArticle = () =>
  void RequestHelper.openWindow(HelpLinks.END_TO_END_ENCRYPTION, '_blank', 'noopener');

/** Everybody here has said that they can, and nothing has to understand what is spoken. */
const canEncrypt = () =>
  ParticipantStore.getActiveParticipants().every(({ e2ee_supported }) => e2ee_supported) &&
  TranscriptionStore.getTranscriberId() === null;

/** Explains end-to-end encryption, and switches it. Off is always possible. */
export function E2eeModal({ isE2eeEnabled }: { isE2eeEnabled: boolean }) {
  // Turning on needs canEncrypt, turning off doesn't. If one of three participants lacks support,
  // canEncrypt is false, yet with isE2eeEnabled true the result is true and the button to disable
  // remains.
  const isPossible = useStore(ParticipantStore, canEncrypt) || isE2eeEnabled;
  // Goes into the texts as a value, so each translation places the sign where its sentence needs
  // it.
  const emoji = <Icon name="warning" size="small" inline space="after" />;
  // Sends the opposite of the state the modal was given: false sends true.
  const turn = () => {
    VideoActions.toggleE2EE(!isE2eeEnabled);
    ModalActions.hide();
  };
  return (
    <Modal size="small" onClose={ModalActions.hide}>
      <ModalHeader>
        <ModalTitle>
          <Text
            id={isPossible ? 'enable_e2ee.modal.title' : 'enable_e2ee.modal.title.unavailable'}
            values={{ emoji }}
          />
        </ModalTitle>
      </ModalHeader>
      <ModalBody className="prose">
        <Text
          id={isPossible ? 'enable_e2ee.modal.description' : 'enable_e2ee.modal.description.unavailable'}
          values={{ emoji }}
        />
      </ModalBody>
      <ModalFooter>
        <Button look="tertiary" onClick={openArticle}>
          <Text id="buttons.learn_more" />
        </Button>
        {isPossible ? (
          <Button onClick={turn}>
            <Text id={isE2eeEnabled ? 'enable_e2ee.modal.disable' : 'enable_e2ee.modal.enable'} />
          </Button>
        ) : (
          <Button onClick={ModalActions.hide}>
            <Text id="buttons.close" />
          </Button>
        )}
      </ModalFooter>
    </Modal>
  );
}
