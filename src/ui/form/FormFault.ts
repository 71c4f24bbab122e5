import { createContext, type ReactNode, useContext } from 'react';

/** The one thing that is wrong in a form, and the id of the field that it is about. */
export interface FormFault {
  readonly at: string;
  readonly text: ReactNode;
}

export const FormFaultContext = createContext<FormFault | undefined>(undefined);

/** What the form around a field says about it. */
export function useFaultAt(id: string | undefined): ReactNode {
  const fault = useContext(FormFaultContext);
  return fault && fault.at === id ? fault.text : undefined;
}
