import { isEqualWith } from 'es-toolkit/predicate';
import { type ComponentType, type ReactNode, useEffect, useRef, useState } from 'react';
import { FetchFailed } from '../error/FetchFailed';
import { Loading } from '../loading/Loading';
import { type AnyStore, type EventOf, follow } from './storeEvents';

/** A store and the event by which it tells that its part is there. */
export interface WaitedEvent<S extends AnyStore = AnyStore> {
  readonly store: S;
  readonly event: EventOf<S>;
}

interface Props<S extends readonly AnyStore[], D, P> {
  /** Starts the fetch. */
  fetchAction: (params: P) => unknown;
  /** What the fetch depends on; when it becomes something else, it is fetched again. */
  params?: P;
  waitForEvents: { readonly [K in keyof S]: WaitedEvent<S[K]> };
  /** What the children are drawn with. */
  getData?: () => D;
  /** Null shows nothing meanwhile. */
  LoadingView?: ComponentType | null;
  ErrorView?: ComponentType<{ error: WaitedEvent }>;
  children?: ReactNode | ((data: D) => ReactNode);
}

type Phase<D> = { is: 'loading' } | { is: 'ready'; data: D } | { is: 'failed'; error: WaitedEvent };

/** Two sets of properties that ask for the same: functions are written anew at each drawing and don't count. */
const asksTheSame = (a: object, b: object) =>
  isEqualWith(a, b, (x, y) => {
    if (typeof x === 'function' && typeof y === 'function') return true;
    return x && typeof x === 'object' && 'eventMap' in x ? x === y : undefined;
  });

/**
 * Fetches when it appears, and draws its children once every store it waits for has told that its part is there:
 *
 *   <DataFetcher
 *     params={{ companyId }}
 *     fetchAction={(params) => UserActions.index(params)}
 *     waitForEvents={[{ store: UserStore, event: 'INDEX' }]}
 *   >
 */
export function DataFetcher<const S extends readonly AnyStore[], D = undefined, P = undefined>(
  properties: Props<S, D, P>,
) {
  const { children, ...asked } = properties;
  const latest = useRef(properties);
  latest.current = properties;
  const [phase, setPhase] = useState<Phase<D>>({ is: 'loading' });
  const [fetched, setFetched] = useState<{ asked: object }>({ asked });
  if (fetched.asked !== asked && !asksTheSame(fetched.asked, asked)) {
    setFetched({ asked });
    setPhase({ is: 'loading' });
  }

  useEffect(() => {
    const { waitForEvents, fetchAction, getData, params } = fetched.asked as Props<S, D, P>;
    const waited = waitForEvents as readonly WaitedEvent[];
    const missing = new Set(waited);
    const ends = waited.flatMap((entry) => [
      follow(entry.store, entry.event, () => {
        if (missing.delete(entry) && !missing.size)
          setPhase({ is: 'ready', data: (latest.current.getData ?? getData)?.() as D });
      }),
      follow(entry.store as { eventMap: { ERROR: [] } }, 'ERROR', () => {
        if (!missing.size) return;
        missing.clear();
        setPhase({ is: 'failed', error: entry });
      }),
    ]);
    fetchAction(params as P);
    return () => {
      for (const end of ends) end();
    };
  }, [fetched]);

  const { LoadingView = Loading, ErrorView } = properties;
  if (phase.is === 'loading') return LoadingView && <LoadingView />;
  if (phase.is === 'ready') return typeof children === 'function' ? children(phase.data) : children;
  if (ErrorView) return <ErrorView error={phase.error} />;
  return (
    <FetchFailed
      onRetry={() => {
        setFetched({ asked });
        setPhase({ is: 'loading' });
      }}
    />
  );
}
