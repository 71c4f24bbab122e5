/*
 * Keeps the feature flags in a store that changes only through dispatched actions. Start-up lists
 * write whole entries, the service's list rewrites the entries it knows unless they are final, and
 * toggles and saved overrides change just the active value. A flag that no list has named makes
 * reads and toggles throw, so a start-up list has to come first. Loading the module creates the
 * shared store and lets RequestHelper ask it about one flag.
 */
import type { Draft } from 'immer';
import { type FeatureFlagName, FeatureType } from '@/core/constants';
import { Dispatcher, type Nothing, Store, type StoreEvents } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import type { FeatureFlag, FeatureFlagSetting, FeatureFlags, ServerFeature } from './FeatureFlag';
import { savedFeatures } from './SavedFeatures';

/**
 * Merged into the dispatcher's own interface, so that these actions are type-checked where they
 * are dispatched and where they are handled.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_FEATURE_FLAGS: { featureFlags: readonly FeatureFlagSetting[] };
    RECEIVE_FEATURE_FLAGS_ERROR: { error: unknown };
    RECEIVE_FEATURES: { features: readonly ServerFeature[] };
    RECEIVE_FEATURES_ERROR: { error: unknown };
    TOGGLE_FEATURE_FLAG: { name: FeatureFlagName; persist: boolean; enabled: boolean | undefined };
    /** What the person chose on earlier visits, by flag name; some of these flags may be gone. */
    LOAD_SAVED_FEATURES: { saved: Readonly<Record<string, boolean>> };
    RESET_FEATURES: Nothing;
  }
}

interface FeaturesState {
  flags: FeatureFlags;
  loaded: boolean;
}

export interface FeaturesEvents extends StoreEvents {
  /** The first list could not be read: whoever waits for it shows the error. */
  LOAD_ERROR_EVENT: [error: unknown];
}

/**
 * From the service's number to the flag name, built from the keys of FeatureType: the key
 * RECORDING gives FEATURE_FLAG_RECORDING.
 */
const serverFlags = new Map<number, FeatureFlagName>(
  (Object.keys(FeatureType) as (keyof typeof FeatureType)[]).map((name) => [
    FeatureType[name],
    `FEATURE_FLAG_${name}`,
  ]),
);

/** Switches off what the service granted. */
function revoke(state: Draft<FeaturesState>): void {
  // The whole entry is replaced, so the parameter goes too and getParam answers NaN afterwards.
  // Flags outside the service's numbers keep their value.
  for (const name of serverFlags.values())
    if (!state.flags[name]?.final) state.flags[name] = { name, active: false, final: false };
  // Makes a failure of the next list count as a first failure again, with LOAD_ERROR_EVENT.
  state.loaded = false;
}

/** The value of every feature flag. */
export class FeaturesStore extends Store<FeaturesState, FeaturesEvents> {
  /**
   * The last answer of getActive and the flags object it was made from. While that object stays
   * the same, callers get the identical result back.
   */
  #active: { of: FeatureFlags; flags: FeatureFlags } | undefined;

  constructor(dispatcher = Dispatcher) {
    super({ flags: {}, loaded: false }, dispatcher);
  }

  protected override handlers = this.handle({
    RECEIVE_FEATURE_FLAGS: (state, { featureFlags }) => {
      // A later entry for the same name wins and replaces the final mark as well.
      for (const { name, active, final = false } of featureFlags) state.flags[name] = { name, active, final };
    },
    RECEIVE_FEATURES: (state, { features }) => {
      // A number without a flag lands under the key undefined, which the loop below never asks
      // for.
      const granted = new Map(features.map(({ type, param }) => [serverFlags.get(type), param]));
      for (const name of serverFlags.values()) {
        if (state.flags[name]?.final) continue;
        const active = granted.has(name);
        state.flags[name] = { name, active, final: false, ...(active && { param: granted.get(name) }) };
      }
      state.loaded = true;
    },
    TOGGLE_FEATURE_FLAG: (state, { name, persist, enabled }) => {
      const flag = this.#flag(name);
      // Only a missing value turns the flag over; an explicit false is taken as it is.
      const active = enabled ?? !flag.active;
      // Setting the value a flag already has leaves the state untouched, so no CHANGE follows.
      if (active !== flag.active) state.flags[name] = { ...flag, active };
      // Saved even if the flag did not change. The edit runs later, after this handler has ended,
      // so it uses the computed boolean and not the draft.
      if (persist)
        void savedFeatures.change((saved) => {
          saved[name] = active;
          return true;
        });
    },
    LOAD_SAVED_FEATURES: ({ flags }, { saved }) => {
      // Goes through the flags that exist, so saved names of vanished flags add nothing. The final
      // mark is not asked, and a saved false wins over an active flag.
      for (const flag of Object.values(flags)) flag.active = saved[flag.name] ?? flag.active;
    },
    RESET_FEATURES: revoke,
    ACCOUNT_SIGN_OUT: revoke,
    RECEIVE_FEATURE_FLAGS_ERROR: (_, { error }, emit) => emit('ERROR', error),
    RECEIVE_FEATURES_ERROR: ({ loaded }, { error }, emit) => {
      emit('ERROR', error);
      if (!loaded) emit('LOAD_ERROR_EVENT', error);
    },
  });

  enabled(name: FeatureFlagName): boolean {
    return this.#flag(name).active;
  }

  /** The service's parameter of a feature as a number; NaN when it has none. */
  getParam(name: FeatureFlagName): number {
    const { param } = this.#flag(name);
    // Number(null) would give 0, which looks like a real value, so missing parameters are sorted
    // out first. The text "720" gives 720.
    return param === undefined || param === null || param === '' ? Number.NaN : Number(param);
  }

  /** The flag that a numbered feature of the service switches. */
  get(type: number): FeatureFlagName | undefined {
    return serverFlags.get(type);
  }

  getAll(): FeatureFlags {
    if (Object.keys(this.state.flags).length === 0)
      throw new Error('Features#getAll called before Store bootstraped');
    return this.state.flags;
  }

  getActive(): FeatureFlags {
    const all = this.getAll();
    if (this.#active?.of !== all)
      this.#active = {
        of: all,
        flags: Object.fromEntries(Object.entries(all).filter(([, { active }]) => active)),
      };
    return this.#active.flags;
  }

  /** Whether the service's list has arrived since the start or the last reset. */
  loaded(): boolean {
    return this.state.loaded;
  }

  #flag(name: FeatureFlagName): FeatureFlag {
    const flag = this.state.flags[name];
    if (!flag) throw new Error(`Features#getValue called with invalid key: ${name}`);
    return flag;
  }
}

export const Features = new FeaturesStore();

// A function, so the flag is read when asked for; at load time there are no flags yet and enabled
// would throw.
RequestHelper.opensMeetingsInWindows = () => Features.enabled('FEATURE_FLAG_ENTERPRISE_CHAT');
