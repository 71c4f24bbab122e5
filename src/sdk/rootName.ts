/** Offers an object to programs that drive this page. A name that the page has already stays what it is. */
export function registerRoot(name: string, root: object): string {
  if (!name || name in window) return '';
  Object.defineProperty(window, name, { value: root, configurable: true, enumerable: true });
  return name;
}

export function unregisterRoot(name: string): void {
  if (name) Reflect.deleteProperty(window, name);
}
