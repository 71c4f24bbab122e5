/*
 * Takes a company's administrator through the list of hosts: one is added by the form, 400 by a
 * file, and one is deleted. Both ways are first given an address that must be refused, and then go
 * on in the same form or dialog. The numbers of rows at the end rest on the names made up for the
 * file.
 */
import { axe, expect, signIn, test } from './test';

test('a company’s administrator adds hosts, one by one and by a file, and removes one', async ({ page }) => {
  await signIn(page, 'marta@northlight.example');
  await page.goto('/admin/company/users');
  await expect(page.getByRole('link', { name: 'Hanna Berg' })).toBeVisible();
  await axe(page);

  await page.getByRole('button', { name: 'Add host' }).click();
  await page.getByLabel('Name (Required)').fill('Owen Vale');
  // In capitals on purpose: an address that differs only in its case must still count as taken.
  await page.getByLabel('Email (Required)').fill('HANNA@northlight.example');
  // Opens a list, types into its search field and takes the first option found. The field may be a
  // search box or the opened combobox itself, and either will do.
  const choose = async (label: string, option: string) => {
    await page.getByRole('button', { name: label }).click();
    await page
      .getByRole('searchbox')
      .or(page.getByRole('combobox', { expanded: true }))
      .first()
      .fill(option);
    await page.getByRole('option', { name: option }).first().click();
  };
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('A host with this email address already exists.')).toBeVisible();
  await page.getByLabel('Email (Required)').fill('owen@northlight.example');
  await choose('Country Code', 'Sweden');
  await choose('Time Zone', 'Europe/Stockholm');
  // as whoever adds them has it
  await expect(page.getByRole('button', { name: 'Language' })).toContainText('American English');
  await axe(page);
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('link', { name: 'Owen Vale' })).toBeVisible();

  await page.getByRole('button', { name: 'Upload CSV' }).click();
  const file = (text: string) => ({ name: 'people.csv', mimeType: 'text/csv', buffer: Buffer.from(text) });
  // "mina@" lacks its domain, so the file is read but its row is refused.
  await page.locator('input[type=file]').setInputFiles(file('Name,Email\nMina Costa,mina@\n'));
  await expect(page.getByText('The entered email address is invalid.')).toBeVisible();
  await page.getByRole('button', { name: 'Replace file' }).click();
  const people = Array.from({ length: 400 }, (_, index) => `Guest ${index},guest${index}@northlight.example`);
  await page.locator('input[type=file]').setInputFiles(file(`Name,Email\n${people.join('\n')}`));
  await expect(page.getByRole('cell', { name: 'guest4@northlight.example' })).toBeVisible();
  await page.getByRole('button', { name: 'Add hosts' }).click();
  await expect(page.getByText('400 hosts were added')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();

  await page.getByLabel('Filter by Email').fill('guest39');
  // The filter finds guest39 and guest390 to guest399, which makes 11. After one is deleted, 10
  // are left.
  await expect(page.getByRole('row').filter({ hasText: 'guest39' })).toHaveCount(11);
  // With the "@", since the text has to end the number and pick out a single row.
  const row = page.getByRole('row').filter({ hasText: 'guest399@' });
  await row.hover();
  await row.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete host' }).click();
  await expect(page.getByRole('row').filter({ hasText: 'guest39' })).toHaveCount(10);
});
