/*
 * Shows the product inside a frame on another site and checks that the two work together: the
 * outer page mutes, lists who is there and ends the call, and a button in the frame can move the
 * whole window. Each test gets its own running product through the site fixture, which also
 * supplies the base address and is stopped afterwards.
 */
import { comeIn, HANNA, ROOM, tile } from './room';
import { startProduct } from './service';
import { test as base, expect } from './test';

/** The product as people start it, which brings another site that shows it. */
const test = base.extend<{ site: { url: string; shownAt: string } }>({
  // biome-ignore lint/correctness/noEmptyPattern: the runner reads the names out of the braces
  site: async ({}, use) => {
    const product = await startProduct();
    // The address is known only from what the product prints; until that line appears this gives
    // an empty string.
    const shownAt = () => /Another site shows it at (\S+)/.exec(product.output())?.[1] ?? '';
    // Asks again until the line has been printed, so no test starts before the other site can be
    // opened.
    await expect.poll(shownAt).not.toBe('');
    // Waits here while the test runs; the product is stopped only after that.
    await use({ url: product.url, shownAt: shownAt() });
    await product.stop();
  },
  // Relative paths such as ROOM then lead to this product and not to the one the other tests use.
  baseURL: ({ site }, use) => use(site.url),
});

test('people meet inside another site, which mutes them, follows who is there, and takes the frame away', async ({
  page: visitor,
  newPerson,
  site,
}) => {
  const host = await newPerson(HANNA);
  await comeIn(host, ROOM);

  await visitor.goto(site.shownAt);
  await visitor.getByRole('button', { name: 'Start the appointment' }).click();
  // The frame is looked up anew at each use, so it may still be missing when this is written.
  const frame = visitor.frameLocator('#appointment iframe');
  await frame.getByRole('button', { name: /^Join/ }).first().click();
  const people = visitor.getByRole('listitem');
  await expect(people.filter({ hasText: 'Hanna Berg' })).toBeVisible();
  // The test types no name in the frame, so the name comes from the outer site.
  await expect(tile(host, 'Paul Mercier')).toBeVisible();

  await visitor.getByRole('button', { name: 'Mute', exact: true }).click();
  await expect(people.filter({ hasText: 'Paul Mercier, muted' })).toBeVisible();
  await visitor.getByRole('button', { name: 'Unmute' }).click();
  // Matched from start to end, because the looser pattern would also accept the entry that still
  // says "muted".
  await expect(people.filter({ hasText: /^Paul Mercier$/ })).toBeVisible();

  await visitor.getByRole('button', { name: 'Leave', exact: true }).click();
  await expect(visitor.locator('#appointment iframe')).toHaveCount(0);
  await expect(tile(host, 'Paul Mercier')).toHaveCount(0);
});

test('“Back” in a frame leads the whole window to where the other site wants people', async ({
  page,
  site,
}) => {
  await page.goto(site.shownAt);
  // host includes the port, without which the frame wouldn't find a product started locally.
  const options = { domain: new URL(site.url).host, returnUrl: `${site.shownAt}/#thanks` };
  // The function runs in the browser and can't see the test's variables, so they are passed in.
  await page.evaluate(({ domain, returnUrl }) => {
    const { Velmora } = window as unknown as { Velmora: { Dashboard: new (...given: unknown[]) => unknown } };
    new Velmora.Dashboard({ container: '#appointment', domain }, 'Meet', { returnUrl });
  }, options);
  const frame = page.frameLocator('#appointment iframe');
  await frame.getByRole('button', { name: 'Sign in' }).click();
  await frame.getByLabel('Email address or username').fill(HANNA);
  await frame.getByLabel('Password', { exact: true }).fill('Velmora-2027');
  await frame.getByRole('button', { name: 'Sign in' }).click();
  await frame.getByRole('button', { name: 'Back' }).first().click();
  // It is the address of the outer page that changes, not only that of the frame.
  await expect(page).toHaveURL(options.returnUrl);
  await expect(page.getByRole('heading', { name: 'Your appointment' })).toBeVisible();
});
