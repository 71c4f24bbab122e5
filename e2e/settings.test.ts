/*
 * Changes account settings in the browser and then proves that they hold where they matter. Each
 * test signs in as a different person of the demo data, so that one test's changes do not disturb
 * another's. After a save comes a second look from elsewhere: a reload, the start page, a guest's
 * browser or a new sign-in. The last test changes nothing and walks through the whole menu on a
 * small screen, looking for barriers.
 */
import type { Page } from '@playwright/test';
import { tile } from './room';
import { axe, change, expect, signIn, test } from './test';

/**
 * Exact also tells capitals apart, which matters here: 'Join meeting' and 'Join Meeting' are
 * pressed one after the other.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/**
 * Looks inside the menu only, since a link of the same name may stand elsewhere on the page. The
 * menu has to be on the screen already.
 */
async function openSetting(page: Page, name: string) {
  await page
    .getByRole('navigation', { name: 'General settings menu' })
    .getByRole('link', { name, exact: true })
    .click();
}

test('a host switches the waiting room on by hand, and lets the next guest in', async ({
  page,
  newPerson,
}) => {
  await signIn(page, 'marta@northlight.example');
  await page.goto('/conf');
  await page.getByRole('button', { name: /marta@northlight\.example/ }).click();
  await page.getByRole('menuitem', { name: 'Settings' }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Contact details' })).toBeVisible();
  await openSetting(page, 'Waiting room');
  const waitingRoom = page.getByRole('switch', { name: 'Enable waiting room' });
  await expect(waitingRoom).not.toBeChecked();
  await waitingRoom.click();
  await button(page, 'Save').click();
  await expect(page.getByText('Your account settings have been saved')).toBeVisible();
  // After a reload the page knows nothing of the click, so the switch shows what was really saved.
  await page.reload();
  await expect(waitingRoom).toBeChecked();

  // Finds 'Meet' alone or with a number behind it, such as 'Meet 3', but not 'Meetings', where
  // neither a blank nor the end follows.
  await page.getByRole('link', { name: /^Meet( \d|$)/ }).click();
  const start = page.locator('.start').getByRole('button', { name: 'Start', exact: true });
  // The room opens in a new tab. Waiting for it starts before the click, or the tab could open
  // unheard.
  const [host] = await Promise.all([page.context().waitForEvent('page'), start.click()]);
  await expect(tile(host, 'You')).toBeVisible();

  const guest = await newPerson();
  // Only the path is taken over: whatever the host's address carries in its query stays with her.
  await guest.goto(new URL(host.url()).pathname);
  await guest.getByLabel('Enter your name').fill('Ines Duarte');
  await button(guest, 'Join meeting').click();
  await button(guest, 'Join Meeting').click();
  // The guest has to be seen waiting before the host admits him, otherwise a room that lets people
  // straight in would pass too.
  await expect(guest.getByText('Please wait, Marta Lindqvist will let you in soon.')).toBeVisible();
  await button(host, 'Admit').click();
  await expect(tile(guest, 'Marta Lindqvist')).toBeVisible();
  await expect(tile(host, 'Ines Duarte')).toBeVisible();
});

test('people change their name, picture and password, and are known by them', async ({ page, newPerson }) => {
  await signIn(page, 'jonas@northlight.example');
  await page.goto('/conf/settings/general/contact_details');
  await page.getByLabel('Name', { exact: true }).fill('Jonas Holm-Berg');
  await page.getByLabel('Enter current password').fill('not this one');
  await button(page, 'Save').click();
  await expect(
    page.getByText('The current password you have entered is invalid. Please try again.'),
  ).toBeVisible();
  // The new name is not typed again: the refused form must have kept it, and the greeting at the
  // end shows whether it did.
  await page.getByLabel('Enter current password').fill('Velmora-2027');
  await button(page, 'Save').click();
  await expect(page.getByText('Your contact details have been saved')).toBeVisible();
  await expect(page.getByLabel('Enter current password')).toHaveValue('');

  await openSetting(page, 'Picture');
  const picture = Buffer.from('R0lGODlhAQABAIAAAAUEBAAAACwAAAAAAQABAAACAkQBADs=', 'base64');
  // Both files get the same bytes and the same type. Only the ending of the name differs, so it
  // alone makes the first one fail.
  const choose = async (name: string) => {
    const [chooser] = await Promise.all([
      page.waitForEvent('filechooser'),
      button(page, 'Select file').click(),
    ]);
    await chooser.setFiles({ name, mimeType: 'image/gif', buffer: picture });
  };
  await choose('me.webp');
  await expect(page.getByText('This type of file is not supported.')).toBeVisible();
  await choose('me.gif');
  await expect(page.getByText('Picture updated successfully!')).toBeVisible();
  // Read after the success message, when the new picture is in place. The last check looks for
  // this very address in another browser.
  const address = await page.locator('section .avatar img').getAttribute('src');

  await openSetting(page, 'Password');
  await page.getByLabel('Enter current password').fill('Velmora-2027');
  await page.getByLabel('Enter new password').fill('Another-2027');
  await page.getByLabel('Enter password confirmation').fill('Another-2026');
  await page.keyboard.press('Enter');
  await expect(page.getByLabel('Enter password confirmation')).toHaveAccessibleDescription(/match/);
  await expect(page.getByLabel('Enter password confirmation')).toBeFocused();
  // The field still holds the wrong confirmation, ending in 2026. Selecting all lets the typed
  // text replace it instead of following it.
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.type('Another-2027');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Your new password has been saved')).toBeVisible();

  // Another browser has no session of the first page, so it gets in by the new password alone.
  const again = await newPerson();
  await signIn(again, 'jonas@northlight.example', 'Another-2027');
  await again.goto('/conf');
  await expect(again.getByRole('heading', { name: 'Hi Jonas Holm-Berg!' })).toBeVisible();
  await expect(again.locator(`img[src="${address}"]`).first()).toBeVisible();
});

test('guests come in by the code that the host chose, and hear the host’s music while they wait', async ({
  page,
  newPerson,
}) => {
  await signIn(page, 'ines@northlight.example');
  // The guest at the end must be kept waiting to hear the music. A request does this, as clicking
  // the waiting room on is tested above.
  await change(page, '/accounts/update/', { waiting_room_allowed: true });
  await page.goto('/conf/settings/general/access_code');
  // The blank is there for the eye only: the details and the guest's entry further down use
  // 27182818.
  await page.getByRole('textbox', { name: 'Access code' }).fill('2718 2818');
  await button(page, 'Save').click();
  await expect(page.getByText('Your access code has been changed.')).toBeVisible();

  await openSetting(page, 'Primary dial-in numbers');
  await expect(page.getByRole('button', { name: /Type a location/ })).toBeFocused();
  // Typed without a click, as the button already has the focus.
  await page.keyboard.type('berl');
  await page
    .getByRole('option', { name: /^Berlin/ })
    .first()
    .click();
  const numbers = page.getByRole('table').getByRole('button', { name: /^Remove/ });
  await expect(numbers).toHaveCount(3);
  // The locator is looked up anew for each click, so this removes the first number and then the
  // one that moved up. Of three, one is left, and it has to be the Berlin number just added, since
  // +49 30 is expected below.
  await numbers.first().click();
  await numbers.first().click();
  await button(page, 'Save').click();
  await expect(page.getByText('Your primary dial-in numbers have been saved.')).toBeVisible();

  await openSetting(page, 'Hold music playlist');
  await page.getByRole('link', { name: 'Upload music' }).click();
  await page.getByLabel('Name', { exact: true }).fill('Low tide');
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    button(page, 'Select file').click(),
  ]);
  await chooser.setFiles('public/sounds/hold_music/quiet_harbour.mp3');
  await button(page, 'Save').click();
  await expect(page.getByRole('heading', { name: 'Low tide' })).toBeVisible();
  await expect(page.getByText('Press Save to use it')).toBeVisible();
  // The first Save stored the upload, this second one makes it the music that guests hear.
  await button(page, 'Save').click();
  await expect(page.getByText('Your hold music settings have been successfully saved.')).toBeVisible();

  await page.getByRole('link', { name: /^Meet( \d|$)/ }).click();
  await page.getByText('Audio conferencing details').click();
  // The s flag lets the dot match line breaks too, so number and code may stand on different
  // lines.
  await expect(page.getByRole('dialog')).toContainText(/\+49 30 .*27182818/s);

  const guest = await newPerson();
  await guest.goto('/login/access-code');
  await guest.getByLabel('Access code').fill('27182818');
  const [room] = await Promise.all([
    guest.context().waitForEvent('page'),
    button(guest, 'Join meeting').click(),
  ]);
  await room.getByLabel('Enter your name').fill('Kim');
  await button(room, 'Join meeting').click();
  await button(room, 'Join Meeting').click();
  await expect(room.getByText('Hold music: My music')).toBeVisible();
});

test('the form of times holds from the next visit on', async ({ page }) => {
  await signIn(page, 'hanna@northlight.example');
  await page.goto('/conf/settings/general/account_settings');
  await page.getByRole('switch', { name: 'Use 24-hour clock' }).click();
  // Found by its form, such as '14 h 05', and not by a fixed time.
  const withLetter = page.getByRole('radio', { name: /^\d\d h \d\d$/ });
  await withLetter.click();
  await button(page, 'Save').click();
  await expect(page.getByText('Your account settings have been successfully saved.')).toBeVisible();
  await page.reload();
  await expect(withLetter).toBeChecked();
  await page.goto('/conf');
  await expect(page.getByText(/, \d\d h \d\d$/)).toBeVisible();
});

test('every setting opens without barriers, on a phone and by the keyboard alone', async ({ page }) => {
  await signIn(page, 'yuki@northlight.example');
  await page.setViewportSize({ width: 390, height: 844 });
  await page.goto('/conf/settings/general');
  const places = page.getByRole('navigation', { name: 'General settings menu' }).getByRole('link');
  await expect(places.first()).toBeVisible();
  await axe(page);
  // Collected beforehand, because on a narrow screen the list is gone as soon as a setting is
  // open.
  const names = await places.allTextContents();
  for (const name of names) {
    // in one step: the page may still be about to move the focus to its heading
    await places.filter({ hasText: new RegExp(`^${name}$`) }).press('Enter');
    await expect(places).toHaveCount(0);
    const panel = page.locator('section[aria-labelledby]').first();
    await expect(panel.getByRole('heading', { level: 1 })).toBeVisible();
    // Without this, axe could examine placeholders instead of the setting itself.
    await expect(panel.locator('.loading, .skeleton')).toHaveCount(0);
    await axe(page);
    await page.getByRole('link', { name: 'All settings' }).click();
  }
  // The list alone fills a phone. With room for both, the page must move on to the first setting
  // by itself.
  await page.setViewportSize({ width: 1440, height: 900 });
  await expect(page).toHaveURL(/contact_details$/);
});
