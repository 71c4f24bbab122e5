import { axe, expect, signIn, test } from './test';

const HANNA = 'hanna@northlight.example';

test('a host finds a past meeting, cancels a coming one, and a visitor registers for a webinar', {
  tag: '@firefox',
}, async ({ page, newPerson }) => {
  await signIn(page, HANNA);
  await page.goto('/conf/conferences/create/past');
  await page.getByPlaceholder('Search meetings...').fill('checkout participant:leila');
  await page.keyboard.press('Enter');
  await expect(page.getByText('1 result')).toBeVisible();
  await page.getByRole('button', { name: 'What customers say when they pay' }).click();
  const opened = page.getByRole('complementary');
  await expect(opened.getByText('Participants (5)')).toBeVisible();
  await axe(page);
  await page.reload();
  await expect(opened.getByText('Leila Haddad')).toBeVisible();

  await page.getByRole('tab', { name: 'Upcoming' }).click();
  await page.getByRole('button', { name: 'Quarterly plan with Harbour Clinic' }).click();
  await expect(opened.getByText('Participants (3)')).toBeVisible();
  await axe(page);
  await opened.getByRole('button', { name: 'Open menu' }).click();
  await page.getByRole('menuitem', { name: 'Cancel meeting' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel meeting' }).click();
  await expect(page.getByText('Meeting successfully cancelled')).toBeVisible();
  await expect(page.getByText('Quarterly plan with Harbour Clinic')).toHaveCount(0);

  await page.getByRole('link', { name: 'Webinars' }).click();
  const webinar = 'How to read a face: portraits with one lamp';
  // The webinar is twelve days away, perhaps in the next month.
  const entry = page.getByRole('button', { name: webinar });
  await expect(
    page.getByRole('button', { name: webinar }).or(page.getByText("You don't have any")),
  ).toBeVisible();
  if (!(await entry.isVisible())) await page.locator('#next-month').click();
  await entry.click();
  await expect(page.getByRole('tab', { name: 'Registrants (5)' })).toBeVisible();
  await axe(page);
  const id = new URL(page.url()).searchParams.get('meeting');
  const answer = await page.request.get(`/conf/webinar_registration_url?id=${id}`);

  const visitor = await newPerson();
  await visitor.goto(new URL((await answer.json()).webinar_registration_url).pathname);
  await expect(visitor.getByRole('heading', { name: webinar })).toBeVisible();
  const register = visitor.getByRole('button', { name: 'Register' });
  const answers = { 'First Name': 'Ada', 'Last Name': 'Blom', Email: 'ada@far.example', Organization: 'Far' };
  for (const [label, text] of Object.entries(answers)) {
    await expect(register).toBeDisabled();
    await visitor.getByLabel(label).fill(text);
  }
  await axe(visitor);
  await register.click();
  await expect(visitor.getByRole('heading', { name: 'Thank you for registering, Ada Blom!' })).toBeVisible();
  const link = await visitor.getByRole('link', { name: /participant_key/ }).getAttribute('href');
  await visitor.goto(link!);
  await expect(visitor.getByText('Please wait for the moderator to start this webinar...')).toBeVisible();
  await axe(visitor);
});
