import type { Action, ActionPayloads, ActionType, AnyAction } from './actions';

export type DispatchToken = string;
type Callback = (action: AnyAction) => void;
interface Registration {
  callback: Callback;
  state: 'waiting' | 'pending' | 'handled';
}

/**
 * Carries every action to every store, one action at a time. An action that is dispatched while another is
 * being delivered waits its turn and is delivered before the outermost `dispatch` returns.
 */
export class ActionDispatcher {
  readonly #registrations = new Map<DispatchToken, Registration>();
  readonly #queue: AnyAction[] = [];
  readonly #queueEnd = new Set<(this: ActionDispatcher) => void>();
  #active = false;
  #current: AnyAction | undefined;
  #lastToken = 0;
  /** Called with each action before its delivery; the debug log hangs here. */
  onDelivery: ((action: AnyAction) => void) | undefined;

  register(callback: Callback): DispatchToken {
    const token = `store_${++this.#lastToken}`;
    this.#registrations.set(token, { callback, state: 'waiting' });
    return token;
  }

  unregister(token: DispatchToken): void {
    this.#registrations.delete(token);
  }

  isDispatching(): boolean {
    return this.#current !== undefined;
  }

  /** Adds a listener that is called each time the queue runs empty. */
  onQueueEnd(listener: (this: ActionDispatcher) => void): () => void {
    this.#queueEnd.add(listener);
    return () => void this.#queueEnd.delete(listener);
  }

  dispatch<T extends ActionType>(action: { type: T } & ActionPayloads[T]): void;
  dispatch(action: Action): void;
  dispatch(action: AnyAction): void {
    this.#queue.push(action);
    if (this.#active) return;
    this.#active = true;
    let failed = false;
    let failure: unknown;
    for (let next = this.#queue.shift(); next; next = this.#queue.shift()) {
      try {
        this.#deliver(next);
      } catch (error) {
        failed = true;
        failure = error;
      }
    }
    this.#active = false;
    for (const listener of [...this.#queueEnd]) listener.call(this);
    if (failed) throw failure;
  }

  /** Inside a delivery: makes sure that the stores of these tokens have seen the current action first. */
  waitFor(tokens: readonly DispatchToken[]): void {
    if (!this.#current) throw new Error('Dispatcher.waitFor(...): Must be invoked while dispatching.');
    for (const token of tokens) {
      const registration = this.#registrations.get(token);
      if (!registration) throw new Error(`Dispatcher.waitFor(...): ${token} is not registered.`);
      if (registration.state === 'pending')
        throw new Error(`Dispatcher.waitFor(...): Circular dependency while waiting for ${token}.`);
      if (registration.state === 'waiting') this.#invoke(registration, this.#current);
    }
  }

  #deliver(action: AnyAction): void {
    for (const registration of this.#registrations.values()) registration.state = 'waiting';
    this.#current = action;
    try {
      this.onDelivery?.(action);
      for (const registration of this.#registrations.values())
        if (registration.state === 'waiting') this.#invoke(registration, action);
    } finally {
      this.#current = undefined;
    }
  }

  #invoke(registration: Registration, action: AnyAction): void {
    registration.state = 'pending';
    registration.callback(action);
    registration.state = 'handled';
  }
}

export const Dispatcher = new ActionDispatcher();
export const dispatch: ActionDispatcher['dispatch'] = (action: AnyAction) =>
  Dispatcher.dispatch(action as never);
