/*
 * Tries the selects, date field, tables and drop areas on the style guide page, mostly by
 * keyboard. Each test starts from a freshly loaded page with reduced motion and needs no account.
 * Long lists and tables are checked for drawing only a small part of their entries, and the table
 * also for fitting a narrow screen.
 */
import { axe, expect, test } from './test';

test.describe('the kit’s selects, dates and tables', () => {
  test.beforeEach(async ({ page }) => {
    // Keeps checks from meeting an element halfway through an animation.
    await page.emulateMedia({ reducedMotion: 'reduce' });
    await page.goto('/system/styles');
    await expect(page.getByRole('heading', { name: 'Style Guide' })).toBeVisible();
  });

  test('a long select is searched by keys, and only what is in sight is drawn', async ({ page }) => {
    const country = page.getByRole('button', { name: 'Country' });
    await country.press('Enter');
    await expect(page.getByRole('combobox', { name: 'Search', exact: true })).toBeFocused();
    // count() looks once and doesn't wait; the focus check above makes sure that the list is open
    // by now.
    expect(await page.getByRole('option').count()).toBeLessThan(40);
    await axe(page, '[role=listbox]');
    await page.keyboard.type('iceland');
    // Given as an array, the text must match the whole list: exactly one option is left.
    await expect(page.getByRole('listbox').last().getByRole('option')).toHaveText(['Iceland']);
    await page.keyboard.press('Enter');
    await expect(country).toContainText('Iceland');
    await expect(country).toBeFocused();
  });

  test('several are chosen, taken back and added by keys', async ({ page }) => {
    const tags = page.getByRole('combobox', { name: 'Tags' });
    await tags.click();
    await page.keyboard.type('sal');
    await page.keyboard.press('ArrowDown');
    await axe(page, '[role=listbox]');
    await page.keyboard.press('Enter');
    await page.keyboard.type('Legal');
    await page.keyboard.press('ArrowDown');
    await page.keyboard.press('Enter');
    await page.keyboard.press('Escape');
    const chosen = page.getByRole('button', { name: /^Remove (Design|Sales|Legal)$/ });
    // Two were chosen here and one was there from the start, which makes three.
    await expect(chosen).toHaveCount(3);
    // In the field, now empty of text, Backspace takes back a chosen entry instead of a letter.
    await page.keyboard.press('Backspace');
    await expect(chosen).toHaveCount(2);
  });

  test('a day is typed, or chosen from the calendar', async ({ page }) => {
    const date = page.getByRole('group', { name: 'Date' });
    // No month of two digits begins with 2, so the focus moves on by itself, and the keys that
    // follow fill the day with 03 and the year with 2027.
    await date.getByRole('spinbutton', { name: /month/ }).press('2');
    await page.keyboard.type('032027');
    await date.getByRole('button').click();
    const day = page.getByRole('button', { name: 'Wednesday, February 3, 2027' });
    // The calendar opens on the typed day, so one step to the right gives February 4.
    await expect(day).toBeFocused();
    await axe(page, '[role=dialog]');
    await page.keyboard.press('ArrowRight');
    await page.keyboard.press('Enter');
    await expect(date).toContainText(/2\D+0?4\D+2027/);
  });

  test('ten thousand rows are a few, and on a phone each is a list of its own', async ({ page }) => {
    const table = page.getByRole('table', { name: 'All hosts' });
    await table.scrollIntoViewIfNeeded();
    expect(await table.getByRole('row').count()).toBeLessThan(60);
    // The second click turns the order round, which brings the highest number to the top.
    await table.getByRole('button', { name: 'ID', exact: true }).click();
    await table.getByRole('button', { name: 'ID', exact: true }).click();
    // Row 0 is the header, so the first host is row 1.
    await expect(table.getByRole('row').nth(1)).toContainText('20411');

    await page.setViewportSize({ width: 390, height: 844 });
    const hosts = page.getByRole('table', { name: 'Hosts', exact: true });
    await expect(hosts.getByRole('columnheader').first()).toBeHidden();
    await page.getByRole('button', { name: 'Sort and filter' }).first().click();
    await page.getByLabel('Filter by Name').fill('hanna');
    await expect(hosts.getByRole('row', { name: /Hanna Berg/ })).toHaveCount(4);
    // No wider than the window: nothing has to be scrolled sideways.
    expect(await hosts.evaluate((element) => element.scrollWidth)).toBeLessThanOrEqual(390);
  });

  test('files go to the innermost place they are dropped on', async ({ page }) => {
    const place = page.getByText('Drop files here');
    // A DataTransfer can only be made inside the browser. The test holds a handle to it and gives
    // the same one to both events, as a real drag would.
    const files = await page.evaluateHandle(() => {
      const transfer = new DataTransfer();
      transfer.items.add(new File(['1'], 'agenda.txt'));
      return transfer;
    });
    await place.dispatchEvent('dragenter', { dataTransfer: files });
    await expect(page.getByText('Upload file')).toBeVisible();
    await place.dispatchEvent('drop', { dataTransfer: files });
    await expect(page.getByText('agenda.txt')).toBeVisible();
    await expect(page.getByText('Upload file')).toBeHidden();
  });
});
