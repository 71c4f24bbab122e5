import { createDraft, type Draft, finishDraft, isDraftable } from 'immer';
import type { ActionPayloads, ActionType, AnyAction } from './actions';
import { type ActionDispatcher, Dispatcher, type DispatchToken } from './Dispatcher';
import { Emitter, type EventMap, type Listener } from './Emitter';

/** The events that every store has; a store names its own beside them. */
export interface StoreEvents {
  CHANGE: [];
  /** A message id, or the service's own text. */
  ERROR: [error?: unknown];
}

/** How a handler tells of more than that the state changed. */
export type Emit<E> = <K extends keyof E>(event: K, ...args: Parameters<Listener<E, K>>) => void;

export type Handlers<S, E> = {
  [T in ActionType]?: (state: Draft<S>, action: { type: T } & ActionPayloads[T], emit: Emit<E>) => void;
};

/**
 * The one home of a piece of shared state. Its handlers change an Immer draft, so that holders of the old state
 * never see it change. When the state became another one, CHANGE follows at once, and then what the handler
 * asked to `emit`, in that order.
 *
 *   interface Events extends StoreEvents { UPDATE: [AccountRecord] }
 *   class AccountStore extends Store<AccountState, Events> {
 *     protected override handlers = this.handle({
 *       UPDATE_ACCOUNT: (state, { account }, emit) => { state.record = account; emit('UPDATE', account); },
 *     });
 *   }
 *   export const Account = new AccountStore({ record: undefined });
 */
export abstract class Store<S extends object, E extends EventMap = StoreEvents> extends Emitter<
  E & StoreEvents
> {
  readonly dispatchToken: DispatchToken;
  protected readonly initial: S;
  protected state: S;
  protected handlers: Handlers<S, E & StoreEvents> = {};
  protected readonly dispatcher: ActionDispatcher;

  constructor(initial: S, dispatcher: ActionDispatcher = Dispatcher) {
    super();
    this.initial = initial;
    this.state = initial;
    this.dispatcher = dispatcher;
    this.dispatchToken = dispatcher.register((action) => this.receive(action));
  }

  /** Gives the handlers their types. */
  protected handle(handlers: Handlers<S, E & StoreEvents>): Handlers<S, E & StoreEvents> {
    return handlers;
  }

  /** Sees to it that other stores have handled the current action first. */
  protected waitFor(...stores: { dispatchToken: DispatchToken }[]): void {
    this.dispatcher.waitFor(stores.map((store) => store.dispatchToken));
  }

  /** Takes each delivered action; a store that follows whole families of types overrides it. */
  protected receive(action: AnyAction): void {
    const handler = this.handlers[action.type as ActionType] as
      | ((state: Draft<S>, action: AnyAction, emit: Emit<E & StoreEvents>) => void)
      | undefined;
    if (handler) this.change((state, emit) => handler(state, action, emit));
  }

  /** Changes the state, also outside a delivery (a late answer of the storage, say), and announces it. */
  protected change(recipe: (state: Draft<S>, emit: Emit<E & StoreEvents>) => void): void {
    const events: (() => void)[] = [];
    const emit: Emit<E & StoreEvents> = (event, ...args) =>
      void events.push(() => this.emit(event, ...(args as never)));
    if (!isDraftable(this.state)) throw new Error('A store holds a plain record.');
    const draft = createDraft(this.state);
    recipe(draft as Draft<S>, emit);
    const next = finishDraft(draft) as S;
    if (next !== this.state) {
      this.state = next;
      (this as Emitter<StoreEvents>).emit('CHANGE');
    }
    for (const event of events) event();
  }
}
