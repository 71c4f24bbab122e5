/*
 * Holds the current company's record in one store that the whole client shares. A received or
 * updated record replaces the held one as a whole, without merging, and a reset or a sign-out
 * empties it. Errors and request phases leave the state alone and go out as events. Code that may
 * run before the first answer has to ask `loaded`, because `get` and the getters built on it throw
 * until there is a record.
 */
import { castDraft } from 'immer';
import { type AnyAction, Dispatcher, type Nothing, Store, type StoreEvents } from '@/core/dispatcher';
import { hostUrl } from '@/session/site';
import { sourceSet } from '../sourceSet';
import type { OrganizationRecord } from './OrganizationRecord';
import { WATCH_PARTY_SUBDOMAINS } from './watchPartySubdomains';

/**
 * Adds this store's actions to the dispatcher's payload types, so that `dispatch` and the handlers
 * below are checked against the same shapes.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_ORGANIZATION: { organization: OrganizationRecord };
    UPDATE_ORGANIZATION: { organization: OrganizationRecord };
    RECEIVE_ORGANIZATION_ERROR: { error: string };
    UPDATE_ORGANIZATION_ERROR: { error: string };
    ORGANIZATION_RESET: Nothing;
    ORGANIZATION_API_REQUEST_STARTING: { requestType: OrganizationRequestType };
    ORGANIZATION_API_REQUEST_DONE: { requestType: OrganizationRequestType };
  }
}

/**
 * One list serves the compiler and the running code: the type and the event names derive from it,
 * and the handlers look requests up in it. A new type added here gets both of its events.
 */
const REQUEST_TYPES = [
  'SET_COLORS',
  'RESTORE_DEFAULT_COLORS',
  'UPLOADING_ICON_IMAGE',
  'UPLOADING_LOGO_IMAGE',
] as const;
export type OrganizationRequestType = (typeof REQUEST_TYPES)[number];

type OrganizationEvents = StoreEvents & {
  UPDATE: [];
  /** A message id. */
  LOAD_ERROR_EVENT: [error: string];
} & { [event in `${OrganizationRequestType}_REQUEST_${'STARTING' | 'DONE'}`]: [] };

/**
 * The record sits inside an object so that a handler can empty or replace it by assigning to a
 * property of the draft.
 */
interface OrganizationState {
  readonly record: OrganizationRecord | undefined;
}

/** The company whose address the page was opened at. */
class OrganizationStore extends Store<OrganizationState, OrganizationEvents> {
  constructor(dispatcher = Dispatcher) {
    super({ record: undefined }, dispatcher);
  }

  protected override handlers = this.handle({
    RECEIVE_ORGANIZATION: (state, { organization }) => {
      // `castDraft` changes the type alone: the record's readonly arrays would not fit the mutable
      // draft otherwise.
      state.record = castDraft(organization);
    },
    UPDATE_ORGANIZATION: (state, { organization }, emit) => {
      state.record = castDraft(organization);
      emit('UPDATE');
    },
    // Only without a company there is nothing to show; a later failure leaves the page as it is.
    RECEIVE_ORGANIZATION_ERROR: (state, { error }, emit) => {
      // With no company held, listeners hear `LOAD_ERROR_EVENT` first and `ERROR` second; with one
      // held, just `ERROR`.
      if (!state.record) emit('LOAD_ERROR_EVENT', error);
      emit('ERROR', error);
    },
    UPDATE_ORGANIZATION_ERROR: (_, { error }, emit) => emit('ERROR', error),
    ORGANIZATION_RESET: (state) => {
      state.record = undefined;
    },
    ORGANIZATION_API_REQUEST_STARTING: (_, { requestType }, emit) => {
      // A type outside the list makes no event, so no undeclared event name is emitted.
      // "SET_COLORS" becomes "SET_COLORS_REQUEST_STARTING".
      if (REQUEST_TYPES.includes(requestType)) emit(`${requestType}_REQUEST_STARTING`);
    },
    ORGANIZATION_API_REQUEST_DONE: (_, { requestType }, emit) => {
      if (REQUEST_TYPES.includes(requestType)) emit(`${requestType}_REQUEST_DONE`);
    },
  });

  /**
   * A sign-out goes past the handlers altogether; other actions take the usual way through the
   * base class.
   */
  protected override receive(action: AnyAction): void {
    // In silence: screens still show the company until the reset that follows a sign-out has taken them away.
    if (action.type === 'ACCOUNT_SIGN_OUT') this.state = this.initial;
    else super.receive(action);
  }

  loaded = () => this.state.record !== undefined;

  /**
   * Without a key the whole record is returned, with one that key's value, which may be undefined
   * even when a company is held.
   */
  get(): OrganizationRecord;
  get<K extends keyof OrganizationRecord>(key: K): OrganizationRecord[K];
  get(key?: keyof OrganizationRecord): unknown {
    const { record } = this.state;
    if (!record) throw new Error('Organization#get called before the Store is bootstraped');
    return key ? record[key] : record;
  }

  hasLogo = () => Boolean(this.get('has_logo'));
  hasIcon = () => Boolean(this.get('has_icon'));
  getLogo = () => this.get('logo');
  getLogo2x = () => this.get('logo_2x');
  getIcon = () => this.get('icon');
  getIcon2x = () => this.get('icon_2x');
  getLogoSet = () => sourceSet(this.getLogo(), this.getLogo2x());
  getIconSet = () => sourceSet(this.getIcon(), this.getIcon2x());
  getDomainUrl = () => hostUrl(this.get('domain'));
  /**
   * The `&&` hands a missing domain on as it is, where the template alone would give
   * "app.undefined". The domain "x.example" becomes "app.x.example".
   */
  getDomainAppUrl = () => hostUrl(this.get('domain') && `app.${this.get('domain')}`);
  isWatchParty = () => WATCH_PARTY_SUBDOMAINS.includes(this.get('subdomain') ?? '');
}

export const Organization = new OrganizationStore();
