/*
 * Takes files through their whole life in the drive: upload with a broken connection, search,
 * sharing by link, trash, undo and final deletion. It is one long test in which each step needs
 * the files left by the one before. A visitor without an account opens the shared link again after
 * deletion, to show that the link follows the state of the file.
 */
import { axe, expect, signIn, test } from './test';

test('somebody brings files, finds, shares, throws away, takes back and deletes them', async ({
  page,
  context,
  newPerson,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await signIn(page, 'ines@northlight.example');
  await page.goto('/conf/drive');
  await expect(page).toHaveURL(/\/conf\/drive\/recordings$/);
  // Each file holds its own name, repeated as often as the name has letters: "Minutes.txt" has 11
  // characters, so 11 * 11 = 121 bytes.
  const files = ['Plan A.txt', 'Plan B.txt', 'Price list.txt', 'Minutes.txt'].map((name) => ({
    name,
    mimeType: 'text/plain',
    buffer: Buffer.from(name.repeat(name.length)),
  }));
  // the connection fails for a moment
  let isCut = true;
  // Only the first upload request is lost: the flag is read, then cleared, so every later one goes
  // through.
  await page.route('**/uploads/**', (route) => {
    const isLost = isCut;
    isCut = false;
    return isLost ? route.abort() : route.continue();
  });
  // from wherever they are, files go into the library: chosen, or dropped onto the page
  const dropped = await page.evaluateHandle(() => {
    const data = new DataTransfer();
    data.items.add(new File(['Welcome'], 'Dropped.txt'));
    return data;
  });
  // Dropped while the recordings are open; the page must change to the library by itself. This
  // upload is the one that meets the cut.
  await page.getByRole('main').dispatchEvent('drop', { dataTransfer: dropped });
  await expect(page).toHaveURL(/content_library$/);
  await page.getByRole('button', { name: 'Retry Dropped.txt' }).click();
  await expect(page.getByRole('button', { name: /^Dropped.txt/ })).toBeVisible();
  await page.locator('input[type=file]').first().setInputFiles(files);
  // Matches only the beginning, since the name of a row's button may go on after the file name.
  const row = (name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
  for (const { name } of files) await expect(row(name)).toBeVisible();
  await expect(page.getByText(/ used$/)).toBeVisible();
  await axe(page);

  await page.getByRole('searchbox').fill('plan');
  await expect(row('Minutes.txt')).toHaveCount(0);
  await row('Plan B.txt').click();
  await expect(page.getByRole('complementary', { name: 'Plan B.txt' })).toBeVisible();
  await page.getByRole('button', { name: 'Copy link' }).click();
  const link = await page.evaluate(() => navigator.clipboard.readText());
  const stranger = await newPerson();
  // A function, so that the same link can be asked again after the file has been thrown away.
  const open = () => stranger.request.get(link);
  expect(await (await open()).text()).toContain('Plan B.txt');

  // two of them with the keyboard
  await row('Plan B.txt').focus();
  // The search has left two rows, and this stretches the selection from the focused one to its
  // neighbour.
  await page.keyboard.press('Shift+ArrowDown');
  await expect(page.getByRole('complementary', { name: /^2 files/ })).toBeVisible();
  await page.keyboard.press('Delete');
  await expect(row('Plan A.txt')).toHaveCount(0);
  // The link is dead as soon as the file is in the trash, not only after it is deleted for good.
  expect((await open()).status()).toBe(404);
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(row('Plan A.txt')).toBeVisible();
  // This time a single file goes, so that the trash and the library differ at the end.
  await row('Plan A.txt').focus();
  await page.keyboard.press('Delete');
  await expect(row('Plan A.txt')).toHaveCount(0);

  await page.getByRole('tab', { name: 'Trash' }).click();
  await expect(row('Plan A.txt')).toBeVisible();
  await axe(page);
  await page.getByRole('button', { name: 'Delete all' }).click();
  await page.getByRole('button', { name: 'Permanently delete', exact: true }).click();
  await expect(page.getByText('The trash is empty')).toBeVisible();
  // what is gone for good isn't offered to be taken back
  await expect(page.getByRole('button', { name: 'Undo' })).toHaveCount(0, { timeout: 1_000 });
  // Asks the service anew, so the empty trash isn't merely what the page remembers.
  await page.reload();
  await expect(page.getByText('The trash is empty')).toBeVisible();
  await page.getByRole('tab', { name: 'Library' }).click();
  // Brought back by the undo, it wasn't in the trash and has outlived the emptying.
  await expect(row('Plan B.txt')).toBeVisible();
});
