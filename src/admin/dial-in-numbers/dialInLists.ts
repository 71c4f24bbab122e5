/*
 * Loads and keeps two lists of names, the greeting locales and the carriers, each in its own
 * store. An api object fetches a list through settle and dispatches the outcome, and the store's
 * handlers take it in. Signing out empties both stores.
 */
import { dispatch, Store } from '@/core/dispatcher';
import { type Failure, RequestHelper, settle } from '@/core/requests';

type Names = readonly string[];

/**
 * Merges these actions into the dispatcher's own types, so that dispatch and the handlers are
 * checked against their payloads. A new action needs an entry here.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    LOCALE_INDEX_SUCCESS: { result: Names };
    LOCALE_INDEX_ERROR: { error: Failure };
    CARRIERS: { carriers: Names };
    CARRIERS_ERROR: { error: Failure };
  }
}

interface List {
  readonly names: Names;
  /**
   * Tells an empty list that has arrived from one that hasn't been fetched yet.
   */
  readonly loaded: boolean;
}
/**
 * Serves as the starting state and as what signing out restores. Handlers must replace names and
 * not push into it, since after signing out it is this very array.
 */
const NONE: List = { names: [], loaded: false };

abstract class NameList extends Store<List> {
  /**
   * Arrow fields keep their this, so they can be handed over as callbacks.
   */
  all = () => this.state.names;
  isLoaded = () => this.state.loaded;
}

/** In which languages and voices callers can be greeted: "en-US". */
class DialInLocales extends NameList {
  protected override handlers = this.handle({
    LOCALE_INDEX_SUCCESS: (state, { result }) => void Object.assign(state, { names: result, loaded: true }),
    // A failure is only emitted; names and loaded stay as they were, so a failed reload keeps the
    // earlier list.
    LOCALE_INDEX_ERROR: (_, { error }, emit) => emit('ERROR', error),
    ACCOUNT_SIGN_OUT: (state) => void Object.assign(state, NONE),
  });
}
export const DialInLocaleStore = new DialInLocales(NONE);

export const DialInLocaleApi = {
  index: () =>
    settle(() => RequestHelper.getJSON<Names>('/dial_in_locales'), {
      succeed: (result) => dispatch({ type: 'LOCALE_INDEX_SUCCESS', result }),
      fail: (error) => dispatch({ type: 'LOCALE_INDEX_ERROR', error }),
    }),
};

/** Whose lines the numbers are. */
class CarrierNames extends NameList {
  protected override handlers = this.handle({
    // Copied first, because sort reorders in place and would change the action's payload. The
    // plain sort puts capitals before small letters: "Zeta" comes before "alpha". Locales keep the
    // order in which they arrive.
    CARRIERS: (state, { carriers }) =>
      void Object.assign(state, { names: [...carriers].sort(), loaded: true }),
    CARRIERS_ERROR: (_, { error }, emit) => emit('ERROR', error),
    ACCOUNT_SIGN_OUT: (state) => void Object.assign(state, NONE),
  });
}
export const CarriersStore = new CarrierNames(NONE);

export const CarrierActions = {
  getAll: () =>
    settle(() => RequestHelper.getJSON<Names>('/carriers'), {
      succeed: (carriers) => dispatch({ type: 'CARRIERS', carriers }),
      fail: (error) => dispatch({ type: 'CARRIERS_ERROR', error }),
    }),
};

/** Texts as the options of a select. */
export const dialInOptionList = (texts: Names) => texts.map((text) => ({ label: text, value: text }));
