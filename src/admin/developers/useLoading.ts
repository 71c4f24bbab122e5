import { useEffect, useRef, useState } from 'react';
import type { Failure, Outcome } from '@/core/requests';

type Phase = { readonly loading: boolean; readonly error?: Failure | undefined };

/** Asks for what a table shows when it opens, and again where that failed: `<DataTable {...useLoading(load)} …/>`. */
export function useLoading(load: () => Promise<Outcome>) {
  const [phase, setPhase] = useState<Phase>({ loading: true });
  const start = useRef(async () => {
    setPhase({ loading: true });
    const { error } = await load();
    setPhase({ loading: false, error });
  });
  useEffect(() => void start.current(), []);
  return { ...phase, onRetry: start.current };
}
