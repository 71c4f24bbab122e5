import { useEffect, useRef } from 'react';

const PAUSE_MS = 500;

/** Gives a function to call at every keystroke; `then` runs once, when the typing has paused. */
export function useTypingPause(then: (text: string) => unknown): (text: string) => void {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const latest = useRef(then);
  useEffect(() => {
    latest.current = then;
  });
  useEffect(() => () => clearTimeout(timer.current), []);
  return (text) => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => latest.current(text), PAUSE_MS);
  };
}
