import { type AnyAction, type Emitter, type EventMap, Store, type StoreEvents } from '@/core/dispatcher';

/**
 * A store that belongs to one meeting: it starts each loaded meeting empty. That is silent, because the new
 * meeting arrives with the next action, and nobody should read the emptiness between the two.
 */
export abstract class InCallStore<S extends object, E extends EventMap = StoreEvents> extends Store<S, E> {
  /** What a new meeting starts with; a store that keeps something overrides it. */
  protected fresh(): S {
    return this.initial;
  }

  protected override receive(action: AnyAction): void {
    if (action.type === 'RESET_CONFERENCE_CALL_STORES' || action.type === 'ACCOUNT_SIGN_OUT') {
      const held = this.state;
      this.state = this.fresh();
      if (action.type === 'ACCOUNT_SIGN_OUT' && this.state !== held)
        (this as unknown as Emitter<StoreEvents>).emit('CHANGE');
    }
    super.receive(action);
  }
}
