/*
 * Plans and changes meetings through the scheduling form, as a signed-in host does it in the
 * browser. Control goes step by step with Next, and the button Schedule at the last step sends the
 * form. What came of it is read from the heading that follows and, where guests are concerned,
 * from the mails in /mailbox. The mailbox is opened after that heading has appeared, since before
 * it there may be no mail yet. The tests also check that a title comes through unharmed, whether
 * it holds angle brackets or is a long web address.
 */
import type { Page } from '@playwright/test';
import { axe, expect, signIn, test } from './test';

/**
 * Without exact, a name matches as a part and whatever its case: 'Next' would also find 'Next
 * month' in the calendar.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * Goes by the mail's heading, not by its text, so a mail that merely quotes the subject does not
 * count. A string may be a part of the heading.
 */
const mailTo = (page: Page, subject: string | RegExp) =>
  page.getByRole('article').filter({ has: page.getByRole('heading', { name: subject }) });

test('somebody plans a series, and the guests get a proper invitation', { tag: '@firefox' }, async ({
  page,
  context,
}) => {
  await signIn(page, 'hanna@northlight.example');
  // The two contacts come in by the address, which fits the 2 calendar invitations expected at the
  // end.
  await page.goto('/conf/conferences/schedule?invitedContacts=701,514');
  // the calendar has one too, for those who read it aloud
  const next = button(page, 'Next').last();
  const title = page.getByLabel('Title');
  await expect(title).toHaveValue("Hanna Berg's Meeting");
  await title.fill('');
  await next.click();
  await expect(page.getByText('Title cannot be empty')).toBeVisible();
  // The angle brackets must stay text all the way to the heading and the mail. Taken as markup,
  // the word between them would vanish from what people read.
  await title.fill('Prices for <Brightwater>');
  await axe(page);

  // A day of the next month lies ahead whatever today's date is.
  await button(page, 'Next month').click();
  await page.getByRole('gridcell').getByRole('button', { name: / 16, / }).last().click();
  await page.getByRole('option', { name: '11:00 AM' }).click();
  await page.getByLabel('Duration').selectOption('45 minutes');
  await page.getByRole('button', { name: /^Repeats/ }).click();
  await page.getByText('Weekly').click();
  // what is typed takes the place of the 1
  await page.getByLabel('Weeks').click();
  // Real keys, because fill() would empty the field by itself and prove nothing about the click.
  // Were the 1 still there, the field would hold 10 or 01 and not a bare 0.
  await page.keyboard.type('0');
  await button(page, 'Save').click();
  await expect(page.getByText("The 'weeks' value must be")).toBeVisible();
  await page.getByLabel('Weeks').fill('2');
  await button(page, 'Save').click();
  await expect(page.getByText(/^Every 2 weeks from .* 16.*, 11:00 AM/)).toBeVisible();
  await page.getByRole('button', { name: /^Access code/ }).click();
  await page.getByText('Generate automatically').click();
  await button(page, 'Save').click();

  await next.click();
  await expect(page.getByText('Ada Blom').first()).toBeVisible();
  // The steps are entries in the browser's history. Back has to bring the first one with its title
  // kept, and forward the guests again, from where one more Next leads to the last step.
  await page.goBack();
  await expect(title).toHaveValue('Prices for <Brightwater>');
  await page.goForward();
  await next.click();
  // it waits for the meeting's own code, and changes its colours then
  await expect(button(page, 'Schedule')).toBeEnabled();
  await axe(page);
  await button(page, 'Schedule').click();
  await expect(
    page.getByRole('heading', { name: 'Prices for <Brightwater> has been scheduled!' }),
  ).toBeVisible();
  await expect(page.getByText("We've sent 2 calendar invitations.")).toBeVisible();

  const mailbox = await context.newPage();
  await mailbox.goto('/mailbox');
  // Two invitations went out, so the subject may match twice, and a locator that finds two
  // elements fails when it is used.
  const mail = mailTo(mailbox, 'Hanna Berg invites you to "Prices for <Brightwater>"').first();
  await expect(mail.getByText('Repeats every 2 weeks').first()).toBeVisible();
  // The wait begins before the click. The other way round, a quick download could be over before
  // somebody listens for it.
  const [file] = await Promise.all([
    mailbox.waitForEvent('download'),
    mail.getByRole('link', { name: 'invitation.ics' }).click(),
  ]);
  expect(file.suggestedFilename()).toBe('invitation.ics');
  await mail.getByRole('link', { name: /conf\/call/ }).click();
  await expect(mailbox).toHaveURL(/\/conf\/call\/\d{10}/);
});

test('the organizer changes a planned meeting, and chooses who hears of it', async ({ page }) => {
  await signIn(page, 'hanna@northlight.example');
  const list = await page.request.get('/conf/upcoming_conferences?month=0');
  // This is still a promise, unlike the answer above, and is awaited where both lists are joined.
  // The meeting may stand in either month.
  const next = (await page.request.get('/conf/upcoming_conferences?month=1')).json();
  const meetings = [...(await list.json()), ...(await next)] as { id: number; subject: string }[];
  const planned = meetings.find(({ subject }) => subject === 'Portrait series with Harbour Clinic');
  // If no meeting has this subject, the address ends in id=undefined, and the check of the title
  // is there to notice it.
  await page.goto(`/conf/conferences/schedule?id=${planned?.id}`);
  await expect(page.getByLabel('Title')).toHaveValue('Portrait series with Harbour Clinic');
  const go = button(page, 'Next').last();
  await go.click();
  await page
    .getByRole('button', { name: /^Remove/ })
    .first()
    .click();
  await go.click();
  await button(page, 'Schedule').click();
  const dialog = page.getByRole('dialog');
  await dialog.getByText('Send updates only to added or deleted attendees.').click();
  await dialog.getByRole('button', { name: 'Schedule' }).click();
  await expect(page.getByRole('heading', { name: /has been changed/ })).toBeVisible();
  await page.goto('/mailbox');
  await expect(mailTo(page, /was withdrawn/)).toHaveCount(1);
  // Passes at once on a page that is still empty, so it means something only after the check above
  // has seen the mails.
  await expect(mailTo(page, /has changed/)).toHaveCount(0);
});

test('a meeting can be called by a web address, on a phone too', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await signIn(page, 'hanna@northlight.example');
  await page.goto('/conf/conferences/schedule');
  const name = 'https://docs.northlight.example/catalogue/2027/spring/first-proofs?version=27';
  await page.getByLabel('Title').fill(name);
  await button(page, 'Next').last().click();
  await expect(page.getByRole('heading', { name })).toBeVisible();
  await button(page, 'Next').last().click();
  // The step before showed exactly one such heading, or its check would have failed. The second
  // one tells that the last step has come.
  await expect(page.getByRole('heading', { name })).toHaveCount(2);
  await expect(button(page, 'Schedule')).toBeEnabled();
  await axe(page);
  await button(page, 'Schedule').click();
  await expect(page.getByRole('heading', { name: `${name} has been scheduled!` })).toBeVisible();
  await axe(page);
});
