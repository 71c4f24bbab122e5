/*
 * Two people work on the same subscriptions: the reseller sets a product's price and adds, changes
 * and ends plans, while the company's administrator keeps one page open. That page is loaded once
 * at the start and not again, so what its cards show later has come to it by itself.
 */
import { axe, expect, signIn, test } from './test';

test('a reseller prices a product and gives a company its plan, which its administrator sees at once', async ({
  page,
  newPerson,
}) => {
  const marta = await newPerson('marta@northlight.example');
  await marta.goto('/admin/company/billing/subscriptions');
  const cards = marta.getByRole('article');
  // A list of one pattern demands exactly one card, not merely one that matches.
  await expect(cards).toHaveText([/Business/]);
  // The name matches in part, so this rules out the reseller's "Add plan or add-on" button as
  // well.
  await expect(marta.getByRole('button', { name: 'Add plan' })).toHaveCount(0);

  await signIn(page, 'priya@velmora.example');
  await page.goto('/admin/products');
  await page.getByLabel('Filter by Name').fill('webi');
  await page.getByLabel('Filter by Currency').fill('usd');
  await page.getByRole('link', { name: 'Webinars' }).click();
  await page.getByLabel('Price').fill('75');
  await page.getByRole('button', { name: 'Save' }).first().click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(/\$75\.00 \/ month/);
  await expect(page.getByRole('checkbox', { name: 'Webinars' })).toBeChecked();
  await axe(page);

  await page.goto('/admin/company/billing/subscriptions?company=1');
  await page.getByRole('button', { name: 'Add plan or add-on' }).click();
  await page.getByRole('radio', { name: 'Webinars' }).check();
  await page.getByLabel('Promo code').fill('launch25');
  await page.getByLabel('Number of hosts').fill('3');
  // The amount rests on the price saved above: 75 × 0.75 = 56.25. It shows in the heading before
  // anything is saved.
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(/\$56\.25/);
  await axe(page);
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('article')).toHaveCount(2);
  await expect(cards.last()).toContainText('$56.25 / month');

  await page.getByRole('link', { name: 'Change Business' }).click();
  await page.getByRole('radio', { name: 'Enterprise' }).check();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(cards.first()).toContainText('$1,900.00');
  await page.getByRole('link', { name: 'Change Webinars' }).click();
  await page.getByRole('button', { name: 'End subscription' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'End subscription' }).click();
  // One card again: the add-on has gone and the first plan has been replaced, not joined, by the
  // new one.
  await expect(cards).toHaveText([/Enterprise/]);
  await axe(marta);
});
