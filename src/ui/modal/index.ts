export { AlertModal } from './AlertModal';
export { CloseModalButton } from './CloseModalButton';
export { ConfirmModal } from './ConfirmModal';
export { Modal, type ModalProps, type ModalSize } from './Modal';
export { ModalActions } from './ModalActions';
export { ModalHost } from './ModalHost';
export { ModalBody, ModalFooter, ModalHeader, ModalTitle, type ToolbarStyle } from './ModalParts';
export { ModalStore } from './ModalStore';
