import { afterAll, beforeAll } from 'vitest';
import '../icon/pageShapes';
import '../icon/shapes';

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
  // What opens does so at once, as it does in a page that has been there for a moment. Not before the test's own file has
  // said what it puts in the place of modules.
  beforeAll(async () => {
    const [{ Menu }, { Popover }, { Modal }] = await Promise.all([
      import('../menu/Menu'),
      import('../popover/Popover'),
      import('../modal/Modal'),
    ]);
    await Promise.all([Menu.fetch(), Popover.fetch(), Modal.fetch()]);
  });
  // What widgets put off for a moment still finds its document: without one it would fail the whole run.
  const { setTimeout } = globalThis;
  afterAll(() => new Promise((resolve) => setTimeout(resolve, 50)));
}
