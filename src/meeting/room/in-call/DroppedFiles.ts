import { Emitter, type StoreEvents } from '@/core/dispatcher';

interface Taker {
  /** Whether the viewer may attach files where they write just now. */
  isAllowed(): boolean;
  /** Sends them to the room of the chat that is shown. */
  upload(files: readonly File[]): void;
}

/** Files that somebody lets fall on the room go into its chat, which hands in how. */
class DropTarget extends Emitter<StoreEvents> {
  #taker: Taker | undefined;

  connect(taker: Taker): void {
    this.#taker = taker;
    this.emit('CHANGE');
  }
  isAllowed = (): boolean => this.#taker?.isAllowed() ?? false;
  take = (files: readonly File[]): void => {
    if (this.isAllowed()) this.#taker?.upload(files);
  };
}

export const DroppedFiles = new DropTarget();
