import { useEffect, useRef, useSyncExternalStore } from 'react';
import type { Emitter, Listener } from './Emitter';

type EventsOf<T> = T extends { readonly eventMap: infer E } ? E : never;
type AnyEmitter = Pick<Emitter<never>, 'eventMap'> | { readonly eventMap: object };
interface Options<E, K extends keyof E> {
  event?: K;
  onEvent?: Listener<E, K>;
}
const nothing = () => undefined;

/** Equal in what one level holds: a selector may answer with a fresh list of the same values. */
function same(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (!Array.isArray(a) || !Array.isArray(b) || a.length !== b.length) return false;
  return a.every((value, i) => Object.is(value, b[i]));
}

/**
 * Reads a value from a store or channel, reads it again after each CHANGE (or the `event` named), and redraws
 * only when the value became another one. `onEvent` is called with the event's arguments; a null selector
 * follows the event alone.
 */
export function useStore<T extends AnyEmitter, const R, K extends keyof EventsOf<T>>(
  emitter: T,
  selector: () => R,
  options?: Options<EventsOf<T>, K>,
): R;
export function useStore<T extends AnyEmitter, K extends keyof EventsOf<T>>(
  emitter: T,
  selector: null,
  options: Options<EventsOf<T>, K>,
): undefined;
export function useStore(
  emitter: Emitter<Record<string, unknown[]>>,
  selector: (() => unknown) | null,
  { event = 'CHANGE', onEvent }: { event?: string; onEvent?: (...args: unknown[]) => void } = {},
): unknown {
  const last = useRef<{ value: unknown } | undefined>(undefined);
  const snapshot = () => {
    if (!selector) return undefined;
    const value = selector();
    if (!last.current || !same(last.current.value, value)) last.current = { value };
    return last.current.value;
  };
  const subscribe = useRef<{ emitter: unknown; event: string; to: (redraw: () => void) => () => void }>(
    undefined,
  );
  if (subscribe.current?.emitter !== emitter || subscribe.current.event !== event)
    subscribe.current = { emitter, event, to: (redraw) => emitter.listen(event, redraw) };

  const listener = useRef(onEvent);
  useEffect(() => {
    listener.current = onEvent;
  });
  const listens = onEvent !== undefined;
  useEffect(
    () => (listens ? emitter.listen(event, (...args) => listener.current?.(...args)) : undefined),
    [emitter, event, listens],
  );
  return useSyncExternalStore(selector ? subscribe.current.to : () => nothing, snapshot, snapshot);
}
