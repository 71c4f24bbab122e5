/*
 * Walks one administrator through the intro dialog, the design page and the CSV upload, then looks
 * at the outcome with a second person's page. State builds up along the way: the accent color
 * typed in the dialog is expected on the design page, and the uploaded directory in Hanna's
 * address book. The steps therefore can't be reordered or run on their own.
 */
import { axe, expect, signIn, test } from './test';

test('a new administrator is led through the first steps, dresses the company and gives it a directory', async ({
  page,
  newPerson,
}) => {
  await signIn(page, 'marta@northlight.example');
  await page.goto('/conf?intro=true');
  const steps = page.getByRole('dialog');
  await expect(steps.getByText('marta@northlight.example')).toBeVisible();
  await steps.getByRole('button', { name: 'Continue' }).click();
  await steps.getByLabel('Name 1').fill('Pia Holm');
  // The name is filled in and the email is not, so this press has to stay on the same step and
  // show the error.
  await steps.getByRole('button', { name: 'Next' }).click();
  await expect(steps.getByText('Email is required.')).toBeVisible();
  await steps.getByLabel('Email address 1').fill('pia@northlight.example');
  await axe(page);
  await steps.getByRole('button', { name: 'Next' }).click();
  await steps.getByRole('button', { name: 'Customize now' }).click();
  await steps.getByLabel('Accent color').fill('#aa2200');
  await steps.getByRole('button', { name: 'Done' }).click();
  await expect(page.getByText('from the Admin Console at any time')).toBeVisible();
  // An empty search means that `intro=true` has gone from the address.
  expect(new URL(page.url()).search).toBe('');

  // What is chosen and not yet saved outlives the upload beside it.
  await page.goto('/admin/company/design');
  await expect(page.getByLabel('Accent color')).toHaveValue('#aa2200');
  await page.getByLabel('Primary color').fill('#004466');
  await page.locator('#upload-logo input').setInputFiles('public/images/pormiel/show-placeholder.png');
  await expect(page.getByText('Your changes have been successfully saved.')).toBeVisible();
  await expect(page.getByLabel('Primary color')).toHaveValue('#004466');
  await axe(page);
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Your changes have been successfully saved.')).toBeVisible();

  await page.goto('/admin/company/upload-csv');
  // The file exists only in memory: a header row and one person, who has to appear as a table cell
  // before the upload is pressed.
  const file = {
    name: 'people.csv',
    mimeType: 'text/csv',
    buffer: Buffer.from('Name,Email\nAda Blum,ada@blum.example'),
  };
  await page.locator('input[type=file]').setInputFiles(file);
  await expect(page.getByRole('cell', { name: 'Ada Blum' })).toBeVisible();
  await page.getByRole('button', { name: 'Upload' }).click();
  await expect(page.getByText('CSV file successfully uploaded')).toBeVisible();

  const hanna = await newPerson('hanna@northlight.example');
  await hanna.goto('/conf/address_book');
  await expect(hanna.getByText('Ada Blum')).toBeVisible();
  await expect(hanna.getByRole('banner').getByRole('img', { name: 'Northlight Studio' })).toBeVisible();
  // The callback runs in Hanna's browser and can't see variables of the test, so the property's
  // name is handed over as an argument.
  const look = (name: string) =>
    hanna.evaluate((variable) => getComputedStyle(document.documentElement).getPropertyValue(variable), name);
  // `--brand` has to be the accent color exactly, while the primary color only has to occur
  // somewhere within `--ink`.
  expect([await look('--brand'), await look('--ink')]).toEqual([
    '#aa2200',
    expect.stringContaining('#004466'),
  ]);
});
