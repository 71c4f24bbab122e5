import { useEffect, useRef, useState } from 'react';
import type { Failure } from '@/core/requests';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { useCompanyInView } from '../company/companyInView';
import { departments } from './departments';

interface Phase {
  readonly loading: boolean;
  readonly error?: Failure | undefined;
}

/** The departments of the company in view. Until they have come there are none: those of the last company aren't these. */
export function useDepartments() {
  const organization_id = useCompanyInView()?.id;
  const held = useShallowEqualSelector(departments.getAll());
  const [{ loading, error }, setPhase] = useState<Phase>({ loading: true });
  const load = useRef(async () => {});
  load.current = async () => {
    setPhase({ loading: true });
    sliceStore.dispatch(departments.clearRequests());
    const outcome = await sliceStore.dispatch(departments.fetch({ organization_id }));
    setPhase({ loading: false, error: outcome?.error });
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: another company has other departments
  useEffect(() => {
    void load.current();
    return () => void sliceStore.dispatch(departments.clearRequests());
  }, [organization_id]);
  return { data: loading || error ? [] : held, loading, error, onRetry: () => void load.current() };
}
