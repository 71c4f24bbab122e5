import type { ReactNode } from 'react';
import { type AnyAction, Dispatcher, Emitter, type Nothing, type StoreEvents } from '@/core/dispatcher';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    MODAL_SHOW: { modal: ReactNode };
    MODAL_HIDE: Nothing;
  }
}

/**
 * The one place for a dialog that any screen can fill. It holds the element itself, not a frozen copy as the
 * other stores do: React still writes to elements that it draws.
 */
class Modals extends Emitter<StoreEvents> {
  #modal: ReactNode;
  readonly dispatchToken: string;

  constructor(dispatcher = Dispatcher) {
    super();
    this.dispatchToken = dispatcher.register((action) => this.#receive(action));
  }

  get(): ReactNode {
    return this.#modal;
  }

  exists(): boolean {
    return Boolean(this.#modal);
  }

  #receive(action: AnyAction): void {
    if (action.type === 'MODAL_SHOW') this.#modal = (action as AnyAction & { modal: ReactNode }).modal;
    else if (action.type === 'MODAL_HIDE' || action.type === 'ACCOUNT_SIGN_OUT') this.#modal = undefined;
    else return;
    this.emit('CHANGE');
  }
}

export const ModalStore = new Modals();
