let language = 'en';
let follow = (_language: string): unknown => undefined;

/** Says in which language dates are written. The date library follows, if any screen has brought it. */
export function setDateLanguage(next: string): void {
  language = next;
  follow(next);
}

/** The language on screen, for what is written or sorted without a component. */
export const dateLanguage = () => language;

/** For the date library: gets the language now, and each one that comes after. */
export function followDateLanguage(listener: (language: string) => unknown): void {
  follow = listener;
  listener(language);
}
