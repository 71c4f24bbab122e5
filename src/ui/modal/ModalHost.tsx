import { useStore } from '@/core/dispatcher';
import { ModalStore } from './ModalStore';

/** Draws the dialog that `ModalActions.show` was given. Each family of pages mounts it once. */
export function ModalHost() {
  const modal = useStore(ModalStore, () => ModalStore.get());
  return modal ? <div className="modals">{modal}</div> : null;
}
