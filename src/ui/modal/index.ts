export { CloseModalButton } from './CloseModalButton';
export { Modal, type ModalProps, type ModalSize } from './Modal';
export { ModalBody, ModalFooter, ModalHeader, ModalTitle, type ToolbarStyle } from './ModalParts';
