import { combineSlices, configureStore, type Reducer } from '@reduxjs/toolkit';
import { Dispatcher, Emitter, type StoreEvents } from '@/core/dispatcher';

/**
 * The state of the plain slices by name. Whoever owns one adds it here and joins it to the store:
 *
 *   declare module '@/core/slices/sliceStore' {
 *     interface SliceStates {
 *       actionCards: CardsState;
 *     }
 *   }
 *   joinSliceStore(createSlice({ name: 'actionCards', … }), { ofMeeting: true });
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the modules that own the slices
export interface SliceStates {}

/** What selectors read. A slice whose code has not been loaded is absent. */
export type SliceState = Readonly<Partial<SliceStates>> & Readonly<Record<string, unknown>>;

const rootReducer = combineSlices();

const slices = configureStore({
  reducer: rootReducer as unknown as Reducer<SliceState>,
  // The checks walk the whole state after each action, and requests carry files.
  middleware: (defaults) => defaults({ immutableCheck: false, serializableCheck: false }),
});

/** The next person must not find what the last one had, nor the next meeting what belongs to one. */
const ENDS = ['ACCOUNT_SIGN_OUT', 'RESET_CONFERENCE_CALL_STORES'];
const dispatchToken = Dispatcher.register(({ type }) => {
  if (ENDS.includes(type)) slices.dispatch({ type });
});

const changes = new Emitter<StoreEvents>();
let last = slices.getState();
slices.subscribe(() => {
  const state = slices.getState();
  if (state === last) return;
  last = state;
  changes.emit('CHANGE');
});

/**
 * The one store of all slices. Slices join it when their module loads, so it imports none of them. It tells of changes
 * as other stores do, so it fits wherever one of them is asked for:
 *
 *   SidePanels.add(SidebarTab.POLL, { store: sliceStore, … });
 */
export const sliceStore = Object.assign(slices, {
  dispatchToken,
  /** For the compiler alone, as an emitter's. */
  eventMap: undefined as unknown as StoreEvents,
  listen: changes.listen.bind(changes) as typeof changes.listen,
});

export type SliceDispatch = typeof sliceStore.dispatch;

/** Gives a slice its place in the store, at once and with its first state. `ofMeeting`: each meeting starts with that. */
export function joinSliceStore<K extends keyof SliceStates>(
  { reducerPath, reducer }: { reducerPath: K; reducer: Reducer<SliceStates[K]> },
  { ofMeeting = false } = {},
): void {
  injectReducer<SliceStates[K]>(reducerPath, (state, action) => {
    const isOver = action.type === 'ACCOUNT_SIGN_OUT' || (ofMeeting && ENDS.includes(action.type));
    return reducer(isOver ? undefined : state, action);
  });
}

export function injectReducer<S>(reducerPath: string, reducer: Reducer<S>): void {
  rootReducer.inject({ reducerPath, reducer } as never, { overrideExisting: true });
  sliceStore.dispatch({ type: 'sliceStore/joined' });
}
