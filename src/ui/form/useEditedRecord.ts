import { useState } from 'react';

/**
 * A copy of several values to work on. Each follows what is stored when that very value becomes another one, so news of
 * the rest wipe nothing that is being typed.
 *
 *   const [{ name, theme_id }, change] = useEditedRecord({ name: company.name ?? '', theme_id: company.theme_id });
 */
export function useEditedRecord<T extends object>(stored: T): [T, (changes: Partial<T>) => void] {
  const [held, setHeld] = useState({ stored, value: stored });
  const news = Object.entries(stored).filter(([key, value]) => held.stored[key as keyof T] !== value);
  if (news.length) setHeld({ stored, value: { ...held.value, ...Object.fromEntries(news) } });
  const change = (changes: Partial<T>) =>
    setHeld((last) => ({ ...last, value: { ...last.value, ...changes } }));
  return [held.value, change];
}
