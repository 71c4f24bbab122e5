/*
 * Holds the facts of the browser session, as the last RECEIVE_SESSION brought them. Actions change
 * the state through the handlers, and the getters read it through get(), which throws while no
 * record is held. Callers therefore ask loaded() first or wait for the session to arrive.
 */
import { Dispatcher, type Nothing, Store, type StoreEvents } from '@/core/dispatcher';

/** The facts of the browser session. */
export interface SessionRecord {
  /** Opened by single sign-on. */
  readonly sso?: boolean;
  /** Takes part in an OAuth authorisation. */
  readonly oauth?: boolean;
  readonly after_call_url?: string | null;
  /** The name of the administrator who looks through this account for now. */
  readonly administrator?: string | null;
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_SESSION: { session: SessionRecord };
    RECEIVE_SESSION_ERROR: { error: string };
    SESSION_RESET: Nothing;
  }
}

interface SessionEvents extends StoreEvents {
  LOAD_ERROR_EVENT: [error: string];
}

interface SessionState {
  readonly record: SessionRecord | undefined;
}

class SessionStore extends Store<SessionState, SessionEvents> {
  constructor(dispatcher = Dispatcher) {
    super({ record: undefined }, dispatcher);
  }

  protected override handlers = this.handle({
    // The new record takes the place of the old one whole: a field that the answer lacks is gone.
    RECEIVE_SESSION: (state, { session }) => {
      state.record = session;
    },
    // A failure leaves the record alone, so a session that was loaded before stays readable.
    // Listeners to LOAD_ERROR_EVENT hear of it before those of ERROR.
    RECEIVE_SESSION_ERROR: (_, { error }, emit) => {
      emit('LOAD_ERROR_EVENT', error);
      emit('ERROR', error);
    },
    SESSION_RESET: (state) => {
      state.record = undefined;
    },
  });

  /**
   * An empty record {} counts as loaded too; undefined alone means that none is there.
   */
  loaded = () => this.state.record !== undefined;

  get(): SessionRecord;
  get<K extends keyof SessionRecord>(key: K): SessionRecord[K];
  get(key?: keyof SessionRecord): unknown {
    const { record } = this.state;
    if (!record) throw new Error('Session#get called before the Store is bootstraped');
    return key ? record[key] : record;
  }

  getSSO = () => this.get('sso');
  getAfterCallUrl = () => this.get('after_call_url');
}

export const Session = new SessionStore();
