/*
 * Follows one telephone charge from the ledger to its details and on to the single calls, then
 * gives a meeting a reference number and checks that it lasts. The row locator is shared by all
 * the pages visited, since it is looked up anew on each.
 */
import { axe, expect, signIn, test } from './test';

test('an administrator reads what the telephone costs, follows it down to the calls, and files a meeting', async ({
  page,
}) => {
  await signIn(page, 'marta@northlight.example');
  await page.goto('/admin/company/reports/transactions');
  const rows = page.locator('tbody').getByRole('row');
  await page.getByLabel('Filter by Type').selectOption('Usage charges');
  await expect(rows.first()).toContainText('Usage charge');
  await expect(rows.filter({ hasText: 'Tax' })).toHaveCount(0);
  const line = rows.filter({ hasText: 'Usage charge: Toll-free' }).first();
  // Read before the link is followed, because the row is gone on the next page. The pattern takes
  // a text that is nothing but a dollar amount.
  const amount = (
    await line
      .getByText(/^\$[\d.]+$/)
      .first()
      .innerText()
  ).trim();
  await line.getByRole('link', { name: 'Details' }).click();
  // What the ledger charges is the sum of these.
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(`Usage Charges ${amount}`);
  await expect(page.getByRole('img', { name: /^Total minutes/ })).toBeVisible();
  await axe(page);
  await rows.first().getByRole('link', { name: 'CDRs' }).click();
  // One digit after the space means a handful of calls; the unfiltered list below has to show at
  // least two.
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(/^Call Detail Records \d$/);
  await expect(rows.first()).toContainText('Toll-free');
  // The menu leads to all of them again, and one step back to those of the charge.
  await page.getByRole('link', { name: 'Call Detail Records' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(/^Call Detail Records \d\d+$/);
  await page.goBack();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(/^Call Detail Records \d$/);

  await page.goto('/admin/company/reports/meeting-summaries');
  await page.getByLabel('Filter by Meeting subject').fill('product weekly');
  await expect(rows).toHaveCount(1);
  await page.getByRole('button', { name: /Reference number of Product weekly/ }).click();
  await page.keyboard.type('12-34 a5');
  await page.keyboard.press('Enter');
  // Whatever isn't a digit is dropped: "12-34 a5" is kept as 12345.
  await expect(rows.getByRole('button', { name: /12345$/ })).toBeVisible();
  await axe(page);
  await page.reload();
  // The filter outlives the reload as well as the number does.
  await expect(rows).toHaveCount(1);
  await expect(rows.getByRole('button', { name: /12345$/ })).toBeVisible();
});
