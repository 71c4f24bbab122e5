/*
 * Draws a small dialog for as long as `OverlayStore` lists its overlay type. The store puts it
 * there by itself, a second or more after media were requested without an answer. Closing it sends
 * HIDE_OVERLAY, which also cancels a wait still running.
 */
import { useStore } from '@/core/dispatcher';
import { Modal, ModalBody, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';
import { OverlayActions } from './OverlayActions';
import { BROWSER_PERMISSIONS_OVERLAY, OverlayStore } from './OverlayStore';

/** Says what the browser's question is about. It goes with the answer, or before it. */
export function BrowserPermissionsOverlay() {
  const isVisible = useStore(OverlayStore, OverlayStore.isBrowserPermissionsOverlayVisible);
  if (!isVisible) return null;
  return (
    <Modal size="xsmall" onClose={() => OverlayActions.hide(BROWSER_PERMISSIONS_OVERLAY)}>
      <ModalHeader>
        <ModalTitle>
          <Text id="call_permissions.browser_title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        <Text id="call_permissions.browser_description" />
      </ModalBody>
    </Modal>
  );
}
