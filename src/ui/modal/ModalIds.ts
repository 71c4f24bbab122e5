import { createContext, useContext } from 'react';

/** What names and describes the dialog around here: two open dialogs must not share an id. */
export const ModalIds = createContext<{
  title: string;
  body: string;
  /** Called once the dialog's body is there. */
  onBody?: () => void;
}>({ title: 'dialog-title', body: 'dialog-body' });
export const useModalIds = () => useContext(ModalIds);
