/*
 * Ends the wizard with an offer to read more about a number and greeting of one's own. Both
 * buttons finish by calling onClose, so there is no onNext here.
 */
import { RequestHelper } from '@/core/requests';
import { Button } from '@/ui/button/Button';
import { Icon } from '@/ui/icon/Icon';
import { ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';

/** Where one reads about a number and a greeting of one's own. */
export function SetupDialInNumberStep({ url, onClose }: { url: string; onClose: () => void }) {
  // The window is opened directly in the click, since browsers tend to block windows that open
  // without one. The wizard closes behind it.
  const learnMore = () => {
    RequestHelper.openWindow(url, '_blank');
    onClose();
  };
  return (
    <>
      <ModalHeader>
        <ModalTitle>
          <Text id="set_up.custom_greeting.title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody className="stack">
        <p>
          <Text id="set_up.custom_greeting.description" />
        </p>
        <p className="introduction__offer">
          <Icon name="comments" />
          <Button id="requestDialInNumberButton" look="tertiary" onClick={learnMore}>
            <Text id="set_up.custom_greeting.button.learn_more" />
          </Button>
        </p>
      </ModalBody>
      <ModalFooter toolbarStyle="block">
        <Button id="requestDialInNumberDoneButton" onClick={onClose}>
          <Text id="buttons.done" />
        </Button>
      </ModalFooter>
    </>
  );
}
