import type { Emitter } from '@/core/dispatcher';

/** Any store or channel. */
export interface AnyStore {
  readonly eventMap: object;
}
export type EventOf<S extends AnyStore> = keyof S['eventMap'] & string;

/** Listens to a store that is known only as one, and gives the function that ends it. */
export const follow = <S extends AnyStore>(
  store: S,
  event: EventOf<S> | undefined,
  listener: () => void,
): (() => void) =>
  event ? (store as unknown as Emitter<Record<string, []>>).listen(event, listener) : () => {};
