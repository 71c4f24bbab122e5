import { Emitter, type EventArguments } from '@/core/dispatcher';

/** An emitter whose listeners can't break the call: what one throws goes to the page's error handling. */
export class LibraryEmitter<E extends object> extends Emitter<E> {
  override emit<K extends keyof E>(event: K, ...args: EventArguments<E, K>): void {
    try {
      super.emit(event, ...args);
    } catch (error) {
      reportError(error);
    }
  }
}
