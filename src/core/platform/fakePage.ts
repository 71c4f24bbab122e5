/*
 * Builds a page in memory, so that code written against Page can be tested without a browser.
 * Location and history share one address variable: a pushState shows in location at once, and
 * nothing is ever loaded.
 */
import type { Page } from './page';

class MemoryStorage {
  [key: string]: unknown;
  getItem(key: string) {
    // Looks at own entries only; otherwise the key "getItem" would yield the method instead of
    // null.
    return Object.hasOwn(this, key) ? this[key] : null;
  }
  setItem(key: string, value: string) {
    this[key] = String(value);
  }
  removeItem(key: string) {
    delete this[key];
  }
}

/** A page for tests: an address, a history, two storages and whatever else a test hands in. */
export function fakePage(url = 'https://app.example/conf', more: object = {}): Page {
  let address = new URL(url);
  const events = new EventTarget();
  const page = {
    location: {
      get href() {
        return address.href;
      },
      set href(to: string) {
        address = new URL(to, address);
      },
      get hash() {
        return address.hash;
      },
      set hash(to: string) {
        address.hash = to;
      },
      get origin() {
        return address.origin;
      },
      get pathname() {
        return address.pathname;
      },
      get search() {
        return address.search;
      },
      get hostname() {
        return address.hostname;
      },
      reloads: 0,
      reload() {
        this.reloads++;
      },
    },
    history: {
      state: null as unknown,
      pushState(state: unknown, _title: string, to: string) {
        this.state = state;
        address = new URL(to, address);
      },
      replaceState(state: unknown, title: string, to: string) {
        // No list of entries is kept, so replacing equals pushing.
        this.pushState(state, title, to);
      },
    },
    navigator: { userAgent: '' },
    localStorage: new MemoryStorage(),
    sessionStorage: new MemoryStorage(),
    Event,
    addEventListener: events.addEventListener.bind(events),
    removeEventListener: events.removeEventListener.bind(events),
    dispatchEvent: events.dispatchEvent.bind(events),
  };
  // Done after the literal because the page refers to itself. What the test hands in comes last
  // and wins: another parent, for instance, makes the page a framed one.
  Object.assign(page, { self: page, top: page, parent: page, opener: null }, more);
  return page as unknown as Page;
}
