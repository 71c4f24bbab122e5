import { useState } from 'react';

/** A copy to work on. It follows what is stored when that becomes something else. */
export function useEdited<T>(stored: T): [T, (value: T) => void] {
  const [held, setHeld] = useState({ stored, value: stored });
  if (held.stored !== stored) setHeld({ stored, value: stored });
  return [held.value, (value) => setHeld({ stored, value })];
}
