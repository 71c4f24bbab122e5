import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Modal } from './Modal';
import { ModalStore } from './ModalStore';

/** Draws the dialog that `ModalActions.show` was given. Each family of pages mounts it once. */
export function ModalHost() {
  const modal = useStore(ModalStore, () => ModalStore.get());
  // A dialog about a lost connection can't fetch its code any more.
  useEffect(() => void Modal.fetch().catch(() => {}), []);
  return modal ? <div className="modals">{modal}</div> : null;
}
