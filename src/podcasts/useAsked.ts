import { useCallback, useEffect, useRef, useState } from 'react';
import { type Failure, isRequestError, type Outcome } from '@/core/requests';

type Phase<T> = { is: 'loading' } | { is: 'ready'; data: T } | { is: 'failed'; error: Failure };

/** There is no such thing: trying again would change nothing. */
export const isMissing = (phase: Phase<unknown>) => phase.is === 'failed' && isRequestError(phase.error, 404);

/** Asks the service when the screen appears, and again when the key becomes another one. The last question counts. */
export function useAsked<T>(key: string | number, ask: () => Promise<Outcome<T>>) {
  const [phase, setPhase] = useState<Phase<T>>({ is: 'loading' });
  const latest = useRef(ask);
  latest.current = ask;
  const turn = useRef(0);
  /** `quietly`: what is shown stays until the answer is there. */
  const again = useCallback(async (quietly = false) => {
    turn.current += 1;
    const own = turn.current;
    if (!quietly) setPhase({ is: 'loading' });
    const { data, error } = await latest.current();
    if (own !== turn.current) return;
    if (error === undefined) setPhase({ is: 'ready', data: data as T });
    // what is shown stays, when there is something
    else setPhase((last) => (quietly && last.is === 'ready' ? last : { is: 'failed', error }));
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key says when to ask again
  useEffect(() => {
    void again();
    return () => {
      turn.current += 1;
    };
  }, [key, again]);
  return { phase, again };
}
