// a module, so that it may wait for another
export {};

/** What widgets ask of a document and the tests' one lacks. */
if (typeof document !== 'undefined') {
  globalThis.CSS ??= { escape: (text: string) => text.replace(/[^\w-]/g, '\\$&') } as typeof CSS;
  Element.prototype.scrollIntoView ??= () => {};
  globalThis.ResizeObserver ??= class {
    observe() {}
    unobserve() {}
    disconnect() {}
  };
  // `findBy…` and `waitFor` wait for a second otherwise, which a busy machine needs for much less
  const { configure } = await import('@testing-library/react');
  configure({ asyncUtilTimeout: 10_000 });
}
