import { axe, expect, signIn, test } from './test';

test.describe('when promo codes can’t be had', () => {
  test.use({ expectedErrors: [/promo_codes#index/] });

  test('the list says so, tries again, and says when there are none', async ({ page }) => {
    await signIn(page, 'priya@velmora.example');
    await page.setViewportSize({ width: 390, height: 800 });
    await page.route('**/promo_codes', (route) => route.fulfill({ status: 500, json: {} }));
    await page.goto('/admin/promo-codes');
    await expect(page.getByRole('alert')).toContainText('Error occurred while loading data.');
    await page.unroute('**/promo_codes');
    await page.getByRole('button', { name: 'Retry' }).click();
    await expect(page.getByText('NONPROFIT').first()).toBeVisible();
    await axe(page);
    await page.route('**/promo_codes', (route) => route.fulfill({ json: [] }));
    await page.reload();
    await expect(page.getByText('No data')).toBeVisible();
  });
});
