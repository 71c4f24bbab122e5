/*
 * Runs the bundled script in a context that holds little more than `window` and `location`, so an
 * `import` left in it would fail.
 */
import { runInNewContext } from 'node:vm';
import { expect, it } from 'vitest';
import { bundleWidget } from './widget';

it('makes a plain script that names one global and loads nothing', async () => {
  const window: Record<string, object> = {};
  runInNewContext(await bundleWidget(), { window, location: { hostname: 'www.example.com' } });
  expect(Object.keys(window)).toEqual(['Velmora']);
  expect(Object.keys(window.Velmora!)).toEqual(
    expect.arrayContaining(['Dashboard', 'Meeting', 'Livestream']),
  );
});
