import { expect, test } from './test';

test('the client reaches the service: token, features and cable', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByRole('listitem')).toHaveText(['Token loaded', 'Features read', 'Cable connected']);
});
