/*
 * Drives the address book through a browser from two sides: as the source of guests while a
 * meeting is being scheduled, and as a page where contacts and groups are made, searched and
 * deleted. The first test leans on people and a group that the account already has, and adds one
 * more by CSV. The second makes its own contact and group, then deletes the contact while the
 * group stays.
 */
import { axe, expect, signIn, test } from './test';

test('guests come from the address book, in groups, and by typed or pasted addresses', async ({ page }) => {
  await signIn(page, 'hanna@northlight.example');
  await page.goto('/conf/conferences/schedule');
  const next = page.getByRole('complementary').getByRole('button', { name: 'Next' });
  await next.click();
  const field = page.getByRole('combobox', { name: 'Participants' });
  // Keys go in one by one, as from a person typing, so the field reacts to each of them; Enter
  // then takes the match.
  await field.pressSequentially('amara');
  await field.press('Enter');
  await field.pressSequentially('printers');
  await page
    .getByRole('row', { name: /Printers/ })
    .getByText('Printers')
    .click();
  // Name and address come as one string. The guest must afterwards be listed under the name, not
  // the address.
  await field.pressSequentially('Nora Lind <nora@lind.example>,');
  await field.press('Enter');
  // A chosen guest is recognised by the button that removes it, so one locator serves both to
  // prove that the guest is there and to take the guest out.
  const guest = (name: string) => page.getByRole('button', { name: `Remove ${name}` });
  // Two of these four were entered singly; the other two can only have come with the group.
  for (const name of ['Amara Okafor', 'Ada Blom', 'Elias Stern', 'Nora Lind'])
    await expect(guest(name)).toBeVisible();
  await guest('Elias Stern').click();

  // Mira has a telephone, but no address to write to.
  await field.fill('mira');
  await expect(page.getByRole('checkbox', { name: 'Add Mira Holm' })).toBeDisabled();
  await field.fill('');
  await axe(page);

  await page.getByRole('button', { name: 'Add Contact' }).click();
  await page.getByRole('menuitem', { name: 'Upload CSV' }).click();
  await page.locator('input[type=file]').setInputFiles({
    name: 'friends.csv',
    mimeType: 'text/csv',
    buffer: Buffer.from('Name,Email\nIda Moe,ida@moe.example\n'),
  });
  await expect(page.getByText('Contacts successfully imported')).toBeVisible();
  // The imported contact must be found at once, with no reload in between.
  await field.fill('ida');
  await field.press('Enter');
  await next.click();
  // Four guests, less the one removed, plus the imported one, in the order in which they were
  // added.
  await expect(page.getByText('Amara Okafor, Ada Blom, Nora Lind, and Ida Moe')).toBeVisible();
});

test('contacts are added, grouped, found and deleted', async ({ page }) => {
  await signIn(page, 'hanna@northlight.example');
  await page.goto('/conf/address_book');
  await page.getByRole('link', { name: 'Add contact' }).click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Zoe Quill');
  await page.getByRole('textbox', { name: 'Email' }).fill('ada.blom@papermill.example');
  await page.getByRole('button', { name: 'Save' }).click();
  // The address belongs to a contact that exists already, so nothing is saved. The form stays open
  // with the name in it, and only the address is filled in again.
  await expect(page.getByText('You already have a contact with this email address.')).toBeVisible();
  await page.getByRole('textbox', { name: 'Email' }).fill('zoe@quill.example');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('heading', { name: 'Zoe Quill' })).toBeVisible();
  await axe(page);

  await page.getByRole('link', { name: 'Add group' }).click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Writers');
  const members = page.getByRole('combobox', { name: 'Members' });
  await members.fill('zoe');
  await members.press('Enter');
  // No contact was made for this address; a group takes it as a member all the same.
  await members.fill('ben@pen.example');
  await members.press('Enter');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('heading', { name: 'Writers' })).toBeVisible();
  await page.getByRole('searchbox', { name: 'Search Writers...' }).fill('quill');
  await expect(page.getByRole('listitem').filter({ hasText: 'ben@pen.example' })).toHaveCount(0);

  // details open beside the list from which they come
  await page.getByRole('link', { name: /Zoe Quill/ }).click();
  await expect(page.getByRole('heading', { name: 'Writers' })).toBeVisible();
  await page.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete contact' }).click();
  await expect(page.getByText('Contact deleted.')).toBeVisible();
  // After a reload nothing can come from the page's memory: the other member is still there, and
  // the deleted contact is nowhere.
  await page.reload();
  await expect(page.getByRole('link', { name: /ben@pen.example/ })).toBeVisible();
  await expect(page.getByText('Zoe Quill')).toHaveCount(0);
});
