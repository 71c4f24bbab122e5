import type { ChatMessage } from '../messages/ChatMessage';

/** How many messages are drawn at first; more come as the reader goes up to them. */
const DRAWN = 40;
const MORE = 40;
/** Some words that were read before help to go on. */
const BEFORE_GOAL = 10;

/**
 * Where the reader is in a room: at the bottom, following what comes, or further up, where nothing may move. It lies
 * outside of what is drawn, so that scrolling costs nothing.
 */
export class RoomScroll {
  container: HTMLElement | null = null;
  #follows = true;
  /** Where the end was when it was last gone to. */
  #end: number | undefined;
  #first: ChatMessage['id'] | undefined;
  #goal: ChatMessage['id'] | undefined;
  readonly #onBottom: () => void;

  /** `onBottom` is called when the newest message has come into view. */
  constructor(onBottom: () => void) {
    this.#onBottom = onBottom;
  }

  get followBottom(): boolean {
    return this.#follows;
  }

  /** Whatever comes in now stays below of what is read. */
  stay(): void {
    this.#follows = false;
  }

  scrollToBottom = (force = true): void => {
    if (force) this.#follows = true;
    const { container } = this;
    if (!container || !this.#follows || container.ownerDocument.visibilityState !== 'visible') return;
    if (!force && this.#isLeft(container)) return;
    container.scrollTop = container.scrollHeight;
    this.#end = container.scrollTop;
    this.#onBottom();
  };

  /** The reader has just gone up: the browser says so a moment later. */
  #isLeft({ scrollTop, clientHeight, scrollHeight }: HTMLElement): boolean {
    return this.#end !== undefined && scrollTop < this.#end && scrollTop + clientHeight < scrollHeight - 1;
  }

  /** Follows from now on if the last message is to be seen. */
  checkMessagePosition = (): void => {
    const { container } = this;
    if (!container) return;
    // Files that are drawn after their message push the end down: nobody has left it.
    const isSeen = container.ownerDocument.visibilityState === 'visible';
    if (this.#follows && isSeen && container.scrollTop === this.#end) {
      this.scrollToBottom(false);
      return;
    }
    const group = [...container.querySelectorAll('.item--message')].at(-1);
    if (group) {
      // A long group can reach into view while its last words are far below.
      const last = [...group.querySelectorAll('.message__content')].at(-1) ?? group;
      const [box, view] = [last.getBoundingClientRect(), container.getBoundingClientRect()];
      this.#follows = box.bottom >= view.top && box.top <= view.bottom;
    } else this.#follows = true;
    if (this.#follows) this.#onBottom();
  };

  /**
   * The part of a long room that is drawn. While it follows, what has gone far up is let go. `goal` is where the reader
   * goes on: once it is known, it is drawn too.
   */
  drawn(messages: readonly ChatMessage[], goal?: ChatMessage['id']): readonly ChatMessage[] {
    const held = this.#first === undefined ? -1 : messages.findIndex(({ id }) => id === this.#first);
    const latest = Math.max(0, messages.length - DRAWN);
    // What was pushed before the room was opened is held alone at first: those before it are drawn as they come.
    const isOff = latest - held > MORE || held > latest;
    let start = held === -1 || (this.#follows && isOff) ? latest : held;
    if (goal !== undefined && goal !== this.#goal) {
      this.#goal = goal;
      const at = messages.findIndex(({ id }) => id === goal);
      if (this.#follows && at < start) {
        this.#follows = false;
        start = Math.max(0, at - BEFORE_GOAL);
      }
    }
    this.#first = messages[start]?.id;
    return messages.slice(start);
  }

  /** Draws earlier messages from now on; false when all are drawn. */
  goUp(messages: readonly ChatMessage[]): boolean {
    const start = messages.findIndex(({ id }) => id === this.#first);
    if (start <= 0) return false;
    this.#first = messages[Math.max(0, start - MORE)]?.id;
    return true;
  }
}
