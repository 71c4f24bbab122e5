/*
 * Walks through the administration console in a browser: promo codes by keyboard alone, companies
 * and a brand below with an export of hosts, a list that fails or is empty, and a user who has no
 * business there. Each test signs in for itself. The counts rest on the records that the server
 * starts with, and the first test deletes the code it has made, so the list is back at four. Along
 * the way `axe` looks at the pages in several states.
 */
import { axe, expect, signIn, test } from './test';

test('a reseller’s administrator makes, finds, changes and deletes a promo code by keyboard alone', async ({
  page,
}) => {
  await signIn(page, 'priya@velmora.example');
  await page.goto('/admin/promo-codes');
  // The heading row has no percent sign, so only the codes themselves are counted.
  const rows = page.getByRole('row').filter({ hasText: '%' });
  await expect(rows).toHaveCount(4);
  await axe(page);

  // Focus and Enter instead of a click, so that a button which the keyboard can't work fails the
  // test. The exact name keeps out buttons that merely contain it.
  const press = async (name: string) => {
    await page.getByRole('button', { name, exact: true }).focus();
    await page.keyboard.press('Enter');
  };
  await press('Add New Promo Code');
  await page.getByLabel('Code', { exact: true }).focus();
  await page.keyboard.type('launch25');
  await page.keyboard.press('Tab');
  // One above the highest value allowed, the nearest number that the form has to refuse.
  await page.keyboard.type('101');
  await page.keyboard.press('Enter');
  await expect(page.getByText('must be a whole number between 0 and 100')).toBeVisible();
  // The focus has to be in the field that is wrong, because the next keys go there without any
  // click.
  await expect(page.getByLabel('Percentage Discount')).toBeFocused();
  // Selects what stands in the field, so that typing replaces it and doesn't add to it.
  await page.keyboard.press('Control+A');
  await page.keyboard.type('30');
  await page.keyboard.press('Enter');
  // With the percentage put right, the same Enter now brings up the second mistake, and the focus
  // has to move to the other field.
  await expect(page.getByText('This code exists already.')).toBeVisible();
  await expect(page.getByLabel('Code', { exact: true })).toBeFocused();
  await page.keyboard.press('Control+A');
  await page.keyboard.type('SPRING30');
  await axe(page);
  await page.keyboard.press('Enter');
  await expect(rows).toHaveCount(5);

  await page.getByLabel('Filter by Code').focus();
  await page.keyboard.type('spring');
  // Small letters have to find the code written in capitals, and the four others have to go.
  await expect(rows).toHaveCount(1);
  await rows.first().focus();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Edit Promo Code' })).toBeVisible();
  // After a reload nothing is left in the page's memory, so the code must have been stored and the
  // address alone must lead to it.
  await page.reload();
  await expect(page.getByLabel('Code', { exact: true })).toHaveValue('SPRING30');
  await press('Delete');
  // The search is kept to the dialog, because the page behind has a button of the same name.
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).press('Enter');
  await expect(rows).toHaveCount(4);
  // One step back from the list lies the page before it, not the same list once more.
  await page.goBack();
  await expect(page.getByRole('heading', { name: 'Edit Promo Code' })).toBeVisible();
});

test('a reseller’s administrator finds a company, opens it, goes back, and takes the hosts along as a file', async ({
  page,
}) => {
  await signIn(page, 'priya@velmora.example');
  await page.goto('/admin');
  await page.getByLabel('Filter by Company name').fill('harbour c');
  // One row is the heading, the other the only company that fits.
  await expect(page.getByRole('row')).toHaveCount(2);
  // The filter has to stand in the address as well.
  await expect(page).toHaveURL(/companies\?name=harbour/);
  await axe(page);
  await page.getByRole('link', { name: 'Harbour Clinic' }).click();
  // The end of the pattern makes sure that nothing follows the company's number.
  await expect(page).toHaveURL(/\/admin\/company\/general\?company=2$/);
  await page.getByRole('link', { name: 'Departments' }).click();
  await expect(page).toHaveURL(/\/users\/departments\?company=2$/);

  await page.setViewportSize({ width: 390, height: 800 });
  // On a narrow screen the company's name leads one step up: from the departments to its menu, and
  // with the second click from there to the list of companies.
  await page.getByRole('link', { name: 'Harbour Clinic' }).click();
  await expect(page.getByRole('link', { name: 'Call Detail Records' })).toBeVisible();
  await axe(page);
  await page.getByRole('link', { name: 'Harbour Clinic' }).click();
  await expect(page.getByRole('heading', { name: 'Companies' })).toBeVisible();

  await page.setViewportSize({ width: 1280, height: 800 });
  // A brand below this one has companies of its own, and the way back.
  await page.getByRole('link', { name: 'Domains' }).click();
  await page.getByRole('button', { name: 'Administer child domain Larkspur' }).click();
  await expect(page.getByRole('link', { name: 'Ashdown Veterinary' })).toBeVisible();
  // Asked only after a company of the child brand is visible. On a page still loading the link
  // would be absent too, and the check would prove nothing.
  await expect(page.getByRole('link', { name: 'Domains' })).toHaveCount(0);
  await axe(page);
  await page.getByRole('button', { name: 'Return to parent domain' }).click();
  await expect(page.getByRole('heading', { name: 'Domains' })).toBeVisible();

  await page.getByRole('link', { name: 'Hosts', exact: true }).click();
  await page.getByRole('button', { name: 'Export CSV' }).click();
  await page.getByLabel('File name').fill('Everybody');
  await page.getByRole('button', { name: 'Generate' }).click();
  await expect(page.getByText('Your Everybody CSV export is being prepared...')).toBeVisible();
  await page.goto('/admin/reports/exported-csvs');
  // The waiting begins before the click, as a download that starts at once could otherwise be
  // missed.
  const [file] = await Promise.all([
    page.waitForEvent('download'),
    page.getByRole('link', { name: 'Download Everybody' }).click(),
  ]);
  expect(file.suggestedFilename()).toBe('Everybody.csv');
});

test.describe('when promo codes can’t be had', () => {
  // Set for this group alone, so the failure provoked here isn't expected in the other tests.
  test.use({ expectedErrors: [/promo_codes#index/] });

  test('the list says so, tries again, and says when there are none', async ({ page }) => {
    await signIn(page, 'priya@velmora.example');
    await page.setViewportSize({ width: 390, height: 800 });
    // The answer has to be in place before the page opens and asks for the list.
    await page.route('**/promo_codes', (route) => route.fulfill({ status: 500, json: {} }));
    await page.goto('/admin/promo-codes');
    await expect(page.getByRole('alert')).toContainText('Error occurred while loading data.');
    // From here on requests reach the server again, so the retry gets the real list.
    await page.unroute('**/promo_codes');
    await page.getByRole('button', { name: 'Retry' }).click();
    // The text may occur more than once, and an expectation on several matches would fail, hence
    // the first.
    await expect(page.getByText('NONPROFIT').first()).toBeVisible();
    await axe(page);
    // An empty list is a success and must read differently from the failure above.
    await page.route('**/promo_codes', (route) => route.fulfill({ json: [] }));
    await page.reload();
    await expect(page.getByText('No data')).toBeVisible();
  });
});

test('nobody else loads a byte of the console', async ({ page }) => {
  await signIn(page, 'hanna@northlight.example');
  const asked: string[] = [];
  // Listens only after signing in, so requests made until then don't count, but before the visit,
  // so none of that page's is missed.
  page.on('request', (request) => asked.push(request.url()));
  await page.goto('/admin/promo-codes');
  // Waits for the refusal before looking at the requests, since the list would also be empty
  // before the page has loaded.
  await expect(page.getByText('This page is for administrators.')).toBeVisible();
  await expect(page.getByText('Promo Codes')).toHaveCount(0);
  // The visited address itself doesn't match: it has a hyphen in "promo-codes" and a slash after
  // "admin". The pattern catches the data and the console's own scripts.
  expect(asked.filter((url) => /promo_codes|\/admin-|ConsoleRoot/.test(url))).toEqual([]);
});
