/*
 * Frames the list of phone commands with a title and a footer whose buttons appear only for the
 * callbacks given. It holds no state: who sees which commands is settled in `PhoneControlsList`.
 */
import type { ReactNode } from 'react';
import type { MessageId } from '@/locales';
import { ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';
import { BackAndClose } from './BackAndClose';
import { PhoneControlsList } from './PhoneControlsList';

type Props = {
  onClose?: () => void;
  onGoBack?: () => void;
  closeText?: MessageId;
  /** The caller's tabs stand above. */
  showDialOut?: boolean;
  /**
   * Called only while `showDialOut` is true; passing it alone shows nothing.
   */
  addTabs?: () => ReactNode;
  /**
   * Left out, the list goes by whether the viewer moderates the current meeting; true shows the
   * moderator's commands regardless.
   */
  dashboardControl?: boolean;
};

/** The keypad's commands as the content of a `Modal`, which brings the close button. */
export function ConferenceControlsModal({
  onClose,
  onGoBack,
  closeText = 'buttons.close',
  showDialOut = false,
  addTabs,
  dashboardControl,
}: Props) {
  return (
    <>
      <ModalHeader>
        <ModalTitle>
          <Text id="conference_controls_modal.header.title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        {showDialOut && addTabs?.()}
        <PhoneControlsList dashboardControl={dashboardControl} />
      </ModalBody>
      <ModalFooter>
        <BackAndClose onGoBack={onGoBack} onClose={onClose} closeText={closeText} />
      </ModalFooter>
    </>
  );
}
