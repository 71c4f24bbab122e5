/*
 * Draws on a shared board from several browsers and checks that everybody ends up with the same
 * picture. Boards are compared by their pixels: each page reduces its canvases to a coarse grid of
 * ink, and the tests poll those grids until they agree or reach an amount. Mouse strokes are given
 * as parts of the board, so they don't depend on where a page shows it.
 */
import type { Page } from '@playwright/test';
import { comeIn, HANNA, ROOM, shareScreen, use, write } from './room';
import { axe, expect, test } from './test';

const board = (page: Page) => page.getByRole('img', { name: 'Whiteboard', exact: true });
const tool = (page: Page, name: string) =>
  page.getByRole('toolbar', { name: 'Drawing' }).getByRole('button', { name, exact: true });

type Place = readonly [x: number, y: number];

/** Draws with the mouse; places are parts of the board's width and height. */
async function draw(page: Page, first: Place, ...rest: Place[]) {
  // Measured anew for each stroke, since the board may have moved or changed its size. It has to
  // be visible, or there is no box. With a single place, the mouse goes down and up on the spot,
  // which is how the text tool is used.
  const box = (await board(page).boundingBox())!;
  const at = ([x, y]: Place) => [box.x + x * box.width, box.y + y * box.height] as const;
  await page.mouse.move(...at(first));
  await page.mouse.down();
  for (const place of rest) await page.mouse.move(...at(place), { steps: 6 });
  await page.mouse.up();
}

/** How much ink there is in each of 24 × 18 fields, however large the board is shown. */
const ink = (page: Page) =>
  board(page).evaluate((element) => {
    // The sheet is 240 × 180 pixels, 10 × 10 for each field. Scaling every board to it makes
    // boards of different sizes comparable.
    const [across, down, size] = [24, 18, 10];
    const sheet = Object.assign(document.createElement('canvas'), {
      width: across * size,
      height: down * size,
    });
    const context = sheet.getContext('2d')!;
    // All canvases of the board are laid over each other, so ink counts whichever of them holds
    // it.
    for (const drawn of element.querySelectorAll('canvas'))
      context.drawImage(drawn, 0, 0, sheet.width, sheet.height);
    const { data } = context.getImageData(0, 0, sheet.width, sheet.height);
    const fields = new Array<number>(across * down).fill(0);
    for (let i = 0; i < data.length / 4; i += 1) {
      const [x, y] = [i % sheet.width, Math.floor(i / sheet.width)];
      // Every fourth byte is a pixel's opacity, and a field gets the average over its 100 pixels,
      // from 0 to 255. Pixel 2905 lies at x 25, y 12, and so adds to field 1 * 24 + 2 = 26.
      fields[Math.floor(y / size) * across + Math.floor(x / size)]! += data[i * 4 + 3]! / size ** 2;
    }
    return fields;
  });

/** Whether people see the same, but for the smoothing of edges. */
async function expectSame(...pages: Page[]) {
  // The field that differs most decides, so a missing stroke isn't averaged away by an otherwise
  // equal board. Polling gives strokes time to arrive. At least two pages are needed for a
  // comparison.
  await expect
    .poll(async () => {
      const [first, ...others] = await Promise.all(pages.map(ink));
      return Math.max(...others.flatMap((other) => other.map((value, i) => Math.abs(value - first![i]!))));
    })
    .toBeLessThan(24);
}
/**
 * Counts fields with ink, from 0 to 432. Four opaque pixels give a field 10.2 and count; three
 * give 7.65 and don't.
 */
const amount = async (page: Page) => (await ink(page)).filter((value) => value > 8).length;

test('two people draw on one board, a third comes late and sees the same, and each takes back their own', async ({
  page: host,
  newPerson,
}) => {
  test.setTimeout(400_000);
  const [ines, late] = [await newPerson(), await newPerson()];
  // as large as the others have it
  await host.setViewportSize({ width: 1280, height: 800 });
  await comeIn(host, ROOM, { name: 'Hanna Berg' });
  await comeIn(ines, ROOM, { name: 'Ines Duarte' });
  await use(host, 'Whiteboard');
  await expect(board(ines)).toBeVisible();
  await axe(host);

  await draw(host, [0.2, 0.2], [0.4, 0.35], [0.6, 0.2]);
  // with the pen that everybody finds in their hand, from the middle of the board, without a mouse
  await ines.getByRole('application', { name: 'Draw by keyboard' }).focus();
  for (const key of ['ArrowDown', 'ArrowDown', 'Enter', 'ArrowRight', 'ArrowRight', 'ArrowDown', 'Enter'])
    await ines.keyboard.press(`Shift+${key}`);
  await tool(host, 'Add shapes').click();
  await host.getByRole('button', { name: 'Filled rectangle' }).click();
  await draw(host, [0.7, 0.3], [0.9, 0.5]);
  await tool(host, 'Use eraser').click();
  // The rectangle spans 0.7 to 0.9 across and 0.3 to 0.5 down, so this stroke runs right through
  // its middle.
  await draw(host, [0.6, 0.4], [0.95, 0.4]);
  await tool(host, 'Use text tool').click();
  await draw(host, [0.3, 0.5]);
  await host.keyboard.type('Who tests it');
  await host.keyboard.press('Control+Enter');
  await expectSame(host, ines);

  await comeIn(late, ROOM, { name: 'Kwame Boateng' });
  await expect(board(late)).toBeVisible();
  await expectSame(host, ines, late);

  // in the chat the same keys take back letters
  const all = await amount(host);
  await use(ines, /^Chat/);
  await write(ines, 'Look');
  await ines.keyboard.press('Control+z');
  await use(ines, /^Chat/);
  // Still enabled, so the keys pressed in the chat didn't take back the stroke. The next press
  // does, and as it was her only one, nothing is left to undo.
  await expect(tool(ines, 'Undo')).toBeEnabled();
  await ines.keyboard.press('Control+z');
  await expect(tool(ines, 'Undo')).toBeDisabled();
  await expect.poll(() => amount(host)).toBeLessThan(all);
  await expectSame(host, ines, late);

  // who was cut off meanwhile
  await late.context().setOffline(true);
  // One stroke is added and another taken back while the third is offline, so catching up has to
  // cover both.
  await draw(ines, [0.1, 0.9], [0.9, 0.9]);
  await tool(host, 'Undo').click();
  await late.context().setOffline(false);
  await expectSame(host, ines, late);

  await tool(host, 'Clear').click();
  // Looked for within the dialog, as the toolbar has a "Clear" of its own.
  await host.getByRole('alertdialog').getByRole('button', { name: 'Clear' }).click();
  for (const page of [host, ines, late]) await expect.poll(() => amount(page)).toBe(0);
  await host.getByRole('button', { name: 'Close for everyone' }).click();
  for (const page of [host, ines, late]) await expect(board(page)).toHaveCount(0);
});

test('people draw on a shared screen, and whoever shares it sees what', async ({ page, newPerson }) => {
  const host = await newPerson(HANNA);
  await comeIn(host, ROOM);
  await comeIn(page, ROOM, { name: 'Ines Duarte' });
  await shareScreen(page);
  await expect(page.getByText('You are sharing your screen with everyone')).toBeVisible();
  await use(host, 'Annotate');
  await expect(board(host)).toBeVisible();
  await draw(host, [0.2, 0.2], [0.5, 0.5], [0.8, 0.2]);
  await expect(board(page)).toBeVisible();
  await expect.poll(() => amount(page)).toBeGreaterThan(5);
  await tool(host, 'Save').click();
  await expect(host.getByText('Uploading screenshot')).toBeVisible();
  await use(host, /^Chat/);
  await expect(host.getByText(/^Screenshot .* 1\.png$/)).toBeVisible();
  await use(host, 'Annotate');
  // Using "Annotate" again puts the tools away, but the board with its drawing stays.
  await expect(tool(host, 'Save')).toHaveCount(0);
  await expect(board(host)).toBeVisible();
});
