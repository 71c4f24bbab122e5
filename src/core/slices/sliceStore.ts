import { combineSlices, configureStore, type Reducer } from '@reduxjs/toolkit';
import { Dispatcher } from '@/core/dispatcher';

/**
 * The state of the plain slices by name. Whoever owns one adds it here and joins it to the store:
 *
 *   declare module '@/core/slices' {
 *     interface SliceStates {
 *       actionCards: CardsState;
 *     }
 *   }
 *   joinSliceStore(createSlice({ name: 'actionCards', … }));
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the modules that own the slices
export interface SliceStates {}

/** What selectors read. A slice whose code has not been loaded is absent. */
export type SliceState = Readonly<Partial<SliceStates>> & Readonly<Record<string, unknown>>;

const rootReducer = combineSlices();

/** The one store of all slices. Slices join it when their module loads, so it imports none of them. */
export const sliceStore = configureStore({
  reducer: rootReducer as unknown as Reducer<SliceState>,
  // The checks walk the whole state after each action, and requests carry files.
  middleware: (defaults) => defaults({ immutableCheck: false, serializableCheck: false }),
});

// The next person must not find what the last one had: every resource slice starts again.
Dispatcher.register(({ type }) => {
  if (type === 'ACCOUNT_SIGN_OUT') sliceStore.dispatch({ type });
});

export type SliceDispatch = typeof sliceStore.dispatch;

/** Gives a slice its place in the store, at once and with its first state. */
export function joinSliceStore<K extends keyof SliceStates>(slice: {
  reducerPath: K;
  reducer: Reducer<SliceStates[K]>;
}): void {
  injectReducer(slice.reducerPath, slice.reducer);
}

export function injectReducer<S>(reducerPath: string, reducer: Reducer<S>): void {
  rootReducer.inject({ reducerPath, reducer } as never, { overrideExisting: true });
  sliceStore.dispatch({ type: 'sliceStore/joined' });
}
