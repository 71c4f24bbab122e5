import { type ReactNode, useEffect, useRef, useState } from 'react';
import type { Failure, Outcome } from '@/core/requests';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { PageSkeleton } from '@/ui/loading/PageSkeleton';

/** A list that an area's screens count on. It answers in any case: what fails has answered too. */
export interface AreaSource<Scope> {
  readonly load: (scope: Scope) => Promise<Outcome | undefined>;
  /** The screens can do without it: they show themselves that it is missing. */
  readonly mayFail?: true;
}

type Phase = 'loading' | 'ready' | { readonly error: Failure };

type Props<Scope> = {
  sources: readonly AreaSource<Scope>[];
  scope: Scope;
  /** In place of the screens when something they need didn't come. */
  failed?: (error: Failure, retry: () => void) => ReactNode;
  children: ReactNode;
};

/** Asks for everything side by side, once for each time the area is entered, then shows its screens. */
export function AreaStart<Scope>({ sources, scope, failed, children }: Props<Scope>) {
  const [phase, setPhase] = useState<Phase>('loading');
  const turn = useRef(0);
  const start = useRef(async () => {
    const mine = ++turn.current;
    setPhase('loading');
    const answers = await Promise.all(
      sources.map(async ({ load, mayFail }) => {
        const answer = await load(scope);
        return mayFail ? undefined : answer?.error;
      }),
    );
    if (mine !== turn.current) return;
    const error = answers.find(Boolean);
    setPhase(error ? { error } : 'ready');
  });
  useEffect(() => {
    void start.current();
    return () => void ++turn.current;
  }, []);
  if (phase === 'loading') return <PageSkeleton />;
  if (phase === 'ready') return children;
  return failed?.(phase.error, start.current) ?? <FetchFailed onRetry={start.current} />;
}
