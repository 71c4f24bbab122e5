import { LocalKeys } from '@/core/constants';
import { Emitter } from '@/core/dispatcher';
import { Platform } from '@/core/platform';

/** How long nobody has to do anything; then they are warned, and after the rest of the time signed out. */
export const IDLE_MS = 25 * 60_000;
export const GRACE_MS = 3 * 60_000;

const BETWEEN_NOTES_MS = 1000;
const CALL_NOTE_MS = 30_000;
const DEEDS = ['click', 'mousemove', 'keydown', 'wheel', 'mousedown', 'touchstart', 'touchmove'];

/**
 * When the signed-in person last did something, in whichever tab. Clock times are compared, not timers run out: a
 * machine that slept for hours was idle for hours, and no first move of the mouse changes that.
 */
export class ActivityRecord extends Emitter<{ CHANGE: [] }> {
  readonly #storage: Pick<typeof Platform.local, 'get' | 'set' | 'remove'>;
  readonly #now: () => number;
  #own = 0;
  #calls: ReturnType<typeof setInterval> | undefined;

  constructor(storage = Platform.local, now = () => Date.now()) {
    super();
    this.#storage = storage;
    this.#now = now;
  }

  /** Milliseconds since the last deed. */
  idleFor(): number {
    const last = Math.max(this.#own, Number(this.#storage.get(LocalKeys.LAST_ACTIVITY, '0')) || 0);
    return Math.max(0, this.#now() - last);
  }

  /** Something was done. After too long a pause it no longer counts. */
  note(): void {
    const idle = this.idleFor();
    if (idle >= BETWEEN_NOTES_MS && idle < IDLE_MS + GRACE_MS) this.begin();
  }

  /** Counts from now on, whatever was before: somebody signed in, or opened a page. */
  begin(): void {
    this.#own = this.#now();
    this.#storage.set(LocalKeys.LAST_ACTIVITY, String(this.#own));
    this.emit('CHANGE');
  }

  /** Somebody has opened this page, which counts, whichever part of it says so first. */
  open(): void {
    if (!this.#own && !this.owesSignOut()) this.begin();
  }

  /** Follows what is done in this tab and in the others. Gives the function that ends it. */
  watch(page: Window = window): () => void {
    const note = () => this.note();
    const hear = ({ key }: StorageEvent) => {
      if (key === LocalKeys.LAST_ACTIVITY) this.emit('CHANGE');
    };
    for (const deed of DEEDS) page.addEventListener(deed, note, { capture: true, passive: true });
    // Only the window's own focus counts: a dialog that opens by itself takes the focus too.
    page.addEventListener('focus', note);
    page.addEventListener('storage', hear);
    return () => {
      for (const deed of DEEDS) page.removeEventListener(deed, note, { capture: true });
      page.removeEventListener('focus', note);
      page.removeEventListener('storage', hear);
    };
  }

  /** Whoever is in a meeting is busy, even when they only listen. */
  beginCall(): void {
    this.endCall();
    this.begin();
    this.#calls = setInterval(() => this.note(), CALL_NOTE_MS);
  }
  endCall(): void {
    clearInterval(this.#calls);
  }

  /** A sign-out that the service hasn't heard of yet: it is made up for before anything is shown again. */
  oweSignOut(): void {
    this.#storage.set(LocalKeys.SIGN_OUT_OWED, 'true');
  }
  owesSignOut = () => this.#storage.get(LocalKeys.SIGN_OUT_OWED) !== null;
  signOutDone(): void {
    this.#storage.remove(LocalKeys.SIGN_OUT_OWED);
  }
}

export const SharedActivity = new ActivityRecord();
