import { expect, signIn, test } from './test';

test('an address without a screen says so, and leads back', async ({ page }) => {
  await page.goto('/nowhere/at/all');
  await expect(page.getByRole('heading', { name: 'Not found' })).toBeVisible();
  await page.getByRole('link', { name: 'Go to the start page' }).click();
  await expect(page).toHaveURL('/login');
});

test('the start page leads to where a person belongs', async ({ page }) => {
  await page.goto('/');
  await expect(page).toHaveURL('/login');
  await signIn(page, 'hanna@northlight.example');
  await page.goto('/');
  await expect(page).toHaveURL('/conf');
});
