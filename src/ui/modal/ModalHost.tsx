import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { useFetchSoon } from '../loading/useFetchSoon';
import { Modal } from './Modal';
import { ModalActions } from './ModalActions';
import { ModalStore } from './ModalStore';

const close = () => void (ModalStore.exists() && ModalActions.hide());

/** A dialog is about the page below it: "Back", and whatever else takes that page away, takes the dialog along. */
function useEndWithPage(): void {
  useEffect(() => {
    let { pathname } = RequestHelper.history.location;
    const stop = RequestHelper.listen(({ location, action }) => {
      if (action === 'POP' && location.pathname !== pathname) close();
      pathname = location.pathname;
    });
    return () => {
      stop();
      close();
    };
  }, []);
}

/** Draws the dialog that `ModalActions.show` was given. Each family of pages mounts it once. `isCovered`: another one goes first. */
export function ModalHost({ isCovered = false }: { isCovered?: boolean }) {
  const modal = useStore(ModalStore, () => ModalStore.get());
  // A dialog about a lost connection can't fetch its code any more.
  useFetchSoon(Modal.fetch);
  useEndWithPage();
  return modal && !isCovered ? <div className="modals">{modal}</div> : null;
}
