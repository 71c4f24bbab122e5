/*
 * Turns the actions of a resource slice into new states. `sliceRecipes` builds the map from action
 * name to recipe, and `joinStore` injects one reducer per resource that looks recipes up in such a
 * map. Two guards drop late answers: `reading` lets only the latest fetch fill the list, and
 * `asked` lets a meeting's slice take only answers to requests it saw start.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import { idOf, listOf, putRecords, recordsOf, removeRecords } from '@/core/records';
import type { MessageDescriptor, RequestKind, RequestState, RequestStatus } from './RequestState';
import { initialSliceState, pagingOf, type ResourceSliceState } from './ResourceSliceState';
import { injectReducer } from './sliceStore';

type State<T> = ResourceSliceState<T>;
interface Meta {
  arg: unknown;
  requestId: string;
}
/** What one action makes of a slice's state. */
export type Recipe<T> = (state: State<T>, payload: never, meta: Meta) => State<T>;

/** How a slice keeps its list. */
export interface ListRules<T> {
  /**
   * True adds what was read to the held records through `merge`; false replaces them.
   */
  mergeOnFetch: boolean;
  merge(held: readonly T[], added: readonly T[]): readonly T[];
  sort(records: readonly T[]): readonly T[];
}

/**
 * Resetting `reading` is what makes a fetch under way lose its claim on the list. `asked` is not
 * among these, so other requests of the same meeting still get their answers in after a clear.
 */
const NOTHING = {
  records: [],
  requests: {},
  reading: undefined,
  removed: 0,
  pageNumber: 1,
  totalPages: undefined,
};

/**
 * The old request of that kind is replaced whole: setting a status drops an earlier error message,
 * and the other way round.
 */
const withRequest = <T>(state: State<T>, kind: RequestKind, request: RequestState<T> | null): State<T> => ({
  ...state,
  requests: { ...state.requests, [kind]: request },
});

/** What every resource slice does, by the name of the action. */
export function sliceRecipes<T extends object>(rules: ListRules<T>): Record<string, Recipe<T>> {
  const put = (state: State<T>, records: readonly T[], append = false): State<T> => ({
    ...state,
    records: putRecords(state.records, records, { append }),
  });
  const remove = (state: State<T>, gone: readonly object[]): State<T> => {
    const records = removeRecords(state.records, gone.map(idOf));
    // Counted by the lengths, so an id that the list doesn't hold adds nothing: 5 records before
    // and 3 after raise `removed` by 2.
    return { ...state, records, removed: (state.removed ?? 0) + state.records.length - records.length };
  };
  const recipes: Record<string, Recipe<T>> = {
    addRecords: (state, added: readonly T[]) => ({
      ...state,
      isLoaded: true,
      records: rules.sort(rules.merge(state.records, added)),
    }),
    updateRecord: (state, record: T) => put(state, [record]),
    deleteRecord: (state, record: object) => remove(state, [record]),
    clearRequest: (state, kind: RequestKind) => withRequest(state, kind, null),
    clearRequests: (state) => ({ ...state, requests: {} }),
    clear: (state) => ({ ...state, ...NOTHING, isLoaded: false }),
    localClear: (state) => ({ ...state, ...NOTHING, isLoaded: true }),
    updateRequestStatus: (state, change: { requestType: RequestKind; status: RequestStatus }) =>
      withRequest(state, change.requestType, { status: change.status }),
    requestError: (state, change: { requestType: RequestKind; errorMessage: MessageDescriptor }) =>
      withRequest(state, change.requestType, { errorMessage: change.errorMessage }),
    'create/fulfilled': (state, answer: T | readonly T[]) => {
      const records = listOf(answer);
      return withRequest(put(state, records, true), 'create', { status: 'fulfilled', records });
    },
    'update/fulfilled': (state, answer: T | readonly T[]) =>
      withRequest(put(state, listOf(answer)), 'update', { status: 'fulfilled' }),
    'delete/fulfilled': (state, answer: T | readonly T[]) =>
      withRequest(remove(state, listOf(answer)), 'delete', { status: 'fulfilled' }),
  };
  for (const kind of ['fetch', 'create', 'update', 'delete'] as const) {
    recipes[`${kind}/pending`] = (state, _, { arg }) => withRequest(state, kind, { status: 'pending', arg });
    recipes[`${kind}/rejected`] = (state, errorMessage: MessageDescriptor) =>
      withRequest(state, kind, { status: 'rejected', errorMessage });
  }
  // The order matters: the three fetch recipes come after the spread and replace the general ones
  // from the loop, which they still call.
  return {
    ...recipes,
    // A list that was cleared meanwhile (another meeting, another company) takes no answer to the old question.
    'fetch/pending': (state, payload, meta) => ({
      ...recipes['fetch/pending']!(state, payload, meta),
      reading: meta.requestId,
    }),
    'fetch/rejected': (state, payload, meta) =>
      state.reading === meta.requestId ? recipes['fetch/rejected']!(state, payload, meta) : state,
    'fetch/fulfilled': (state, answer: unknown, { arg, requestId }) => {
      // If a second fetch starts before the first is answered, `reading` holds the second id, and
      // the first answer leaves the state as it is.
      if (state.reading !== requestId) return state;
      const read = recordsOf<T>(answer);
      const records = rules.mergeOnFetch ? rules.merge(state.records, read) : read;
      // The argument may be one set of parameters or a list of them. A single `order_by` among
      // them keeps the order of the answer; otherwise the slice's own sorting applies.
      const ordered = [arg as object].flat().some((params) => 'order_by' in params);
      return {
        ...withRequest(state, 'fetch', { status: 'fulfilled' }),
        ...pagingOf(answer),
        isLoaded: true,
        removed: 0,
        records: ordered ? records : rules.sort(records),
      };
    },
  };
}

/**
 * Lives as long as the module, so a resource's reducer is injected once, however many slices use
 * its name.
 */
const joined = new Map<string, Map<string, Recipe<never>>>();

/** A request that was asked for in another meeting changes nothing in this one. */
function inThisMeeting<T>(state: State<T>, { type, meta }: { type: string; meta?: Meta }) {
  const phase = /\/(pending|fulfilled|rejected)$/.exec(type)?.[1];
  const { asked = [] } = state;
  if (!phase || !meta) return state;
  if (phase === 'pending') return { ...state, asked: [...asked, meta.requestId] };
  const others = asked.filter((id) => id !== meta.requestId);
  // An id that isn't listed gives undefined, which tells the reducer to ignore the action. After a
  // reset the list is gone, so an answer to an earlier request ends here.
  return others.length < asked.length ? { ...state, asked: others } : undefined;
}

/**
 * Gives a slice its entry of the store, and the map of what its actions do there. Slices of one name share the
 * entry, and each of them sees the actions of the others.
 */
export function joinStore<T>(resource: string, ofMeeting = false): Map<string, Recipe<T>> {
  // The first caller decides: `ofMeeting` of a later one for the same name has no effect.
  const held = joined.get(resource) as unknown as Map<string, Recipe<T>> | undefined;
  if (held) return held;
  const recipes = new Map<string, Recipe<T>>();
  joined.set(resource, recipes as never);
  // The map is read at each action, so recipes put into it after joining work too.
  injectReducer(resource, (state: State<T> = initialSliceState, action: UnknownAction) => {
    if (action.type === 'ACCOUNT_SIGN_OUT') return initialSliceState;
    if (ofMeeting && action.type === 'RESET_CONFERENCE_CALL_STORES') return initialSliceState;
    const recipe = recipes.get(action.type);
    // This comes before the meeting check, so a `pending` action without a recipe is never noted
    // in `asked`. In a meeting's slice, a recipe for the answer then needs one for `pending` as
    // well.
    if (!recipe) return state;
    const { payload, meta } = action as UnknownAction & { payload: never; meta: Meta };
    const current = ofMeeting ? inThisMeeting(state, { type: action.type, meta }) : state;
    return current ? recipe(current, payload, meta) : state;
  });
  return recipes;
}
