import { useState } from 'react';

/** A copy to work on. It follows what is stored when that becomes something else. `first` is a change made already. */
export function useEdited<T>(stored: T, first = stored): [T, (value: T) => void] {
  const [held, setHeld] = useState({ stored, value: first });
  if (held.stored !== stored) setHeld({ stored, value: stored });
  return [held.value, (value) => setHeld({ stored, value })];
}
