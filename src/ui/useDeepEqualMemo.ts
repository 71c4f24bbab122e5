import { isEqual } from 'es-toolkit/predicate';
import { useState } from 'react';

/** Stays the same object while what it holds is the same. */
export function useDeepEqualMemo<T>(value: T): T {
  const [held, setHeld] = useState<{ value: T }>({ value });
  if (held.value === value || isEqual(held.value, value)) return held.value;
  setHeld({ value });
  return value;
}
