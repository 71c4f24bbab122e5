import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { bar, comeIn, HANNA, ROOM, shareScreen, showControls, use } from './room';
import { startProduct } from './service';
import { axe, test as base, expect, signIn } from './test';

/** Beside a server that understands the same words in whatever it hears. */
const test = base.extend({
  // biome-ignore lint/correctness/noEmptyPattern: the runner reads the names out of the braces
  product: async ({}, use) => {
    const server = createServer((request, response) => {
      // The sound is read and thrown away; without reading it, the end of the request would never
      // be reported.
      request.resume().on('end', () => response.end(JSON.stringify({ text: 'Let us begin.' })));
    });
    // Port 0 lets the system pick a free one, which is known only after listening has begun and is
    // needed for the product.
    await new Promise<void>((resolve) => server.listen(0, 'localhost', resolve));
    const { port } = server.address() as AddressInfo;
    const product = await startProduct({ TRANSCRIBE_URL: `http://localhost:${port}/` });
    await use(product);
    await product.stop();
    server.close();
  },
});

test('reads along what a guest says, and moves the screen that they share into a second window', async ({
  page,
  newPerson,
}) => {
  await signIn(page, HANNA);
  await comeIn(page, ROOM);
  const guest = await newPerson();
  await comeIn(guest, ROOM, { name: 'Nora Falk' });

  await use(page, 'More');
  await page.getByRole('menuitem', { name: 'Show live captions' }).click();
  const card = page.getByRole('dialog', { name: 'Live Call Captions' });
  await axe(page, '.call-card');
  await card.getByRole('button', { name: 'Show live captions' }).click();
  const said = page.getByText('Nora Falk: Let us begin.');
  await expect(said.first()).toBeVisible({ timeout: 60_000 });
  await expect(card).toBeHidden();
  await use(page, 'More');
  await page.getByRole('menuitem', { name: 'Stop live captions' }).click();
  await expect(said).toHaveCount(0);

  await shareScreen(guest);
  const moveOut = page.getByRole('button', { name: 'Pop out into another window' });
  const open = async () => {
    await showControls(page);
    // Waiting begins together with the click, as a window that opens before anybody waits for it
    // would be missed.
    const [opened] = await Promise.all([page.waitForEvent('popup'), moveOut.click()]);
    await expect(opened.getByText('Nora Falk is presenting')).toBeVisible();
    return opened;
  };
  const stage = await open();
  // A time above 0 shows that the film really runs in the new window; a missing video counts as 0.
  await expect
    .poll(() => stage.evaluate(() => document.querySelector('video')?.currentTime ?? 0))
    .toBeGreaterThan(0);
  await expect(page.getByText('Nora Falk is presenting')).toHaveCount(0);
  // The shortcut is pressed in the second window but has to switch the audio of the meeting in the
  // first.
  await stage.keyboard.press('Alt+a');
  await expect(bar(page).getByRole('button', { name: 'Audio', exact: true })).toHaveAttribute(
    'aria-pressed',
    'false',
  );
  await stage.close();
  await expect(page.getByText('Nora Falk is presenting')).toBeVisible();
  const again = await open();
  // Leaving the meeting must take the second window along.
  await page.goto('/');
  await expect.poll(() => again.isClosed()).toBe(true);
});
