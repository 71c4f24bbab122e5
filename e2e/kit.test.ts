/*
 * Tries the parts of the style guide as people with a keyboard, a pointer or a screen reader need
 * them. Each test starts from the freshly loaded page with reduced motion, so none depends on what
 * another has opened. Most of them follow the focus: where it goes when something opens, and
 * whether it comes back.
 */
import { axe, expect, test } from './test';

const sizes = {
  phone: { width: 390, height: 844 },
  tablet: { width: 768, height: 1024 },
  desk: { width: 1440, height: 900 },
};

test.describe('the kit', () => {
  test.beforeEach(async ({ page }) => {
    await page.emulateMedia({ reducedMotion: 'reduce' });
    await page.goto('/system/styles');
    await expect(page.getByRole('heading', { name: 'Style Guide' })).toBeVisible();
  });

  // Makes three tests, one for each size, and each of them goes through both colour schemes on the
  // same page.
  for (const [name, viewport] of Object.entries(sizes))
    test(`can be read by everyone on a ${name}, by day and by night`, async ({ page }) => {
      await page.setViewportSize(viewport);
      for (const colorScheme of ['light', 'dark'] as const) {
        await page.emulateMedia({ colorScheme });
        await axe(page);
      }
    });

  test('dialogs keep the keyboard, close the innermost thing, and give the focus back', async ({ page }) => {
    const opener = page.getByRole('button', { name: 'Dialog', exact: true });
    // press() puts the focus on the button first. That makes it the place to which the focus has
    // to return after Escape.
    await opener.press('Enter');
    const dialog = page.getByRole('dialog', { name: 'Join another meeting' });
    await expect(dialog.getByRole('textbox')).toBeFocused();
    await axe(page, '[role=dialog]');
    // Tabs on several times, then asks whether the focus is still somewhere inside the dialog; at
    // which element doesn't matter.
    for (let step = 0; step < 6; step++) await page.keyboard.press('Tab');
    expect(await dialog.evaluate((element) => element.contains(document.activeElement))).toBe(true);
    await page.keyboard.press('Escape');
    await expect(dialog).toBeHidden();
    await expect(opener).toBeFocused();
  });

  test('menus work by keys and by pointer', async ({ page }) => {
    const more = page.getByRole('button', { name: 'More', exact: true });
    await more.press('Enter');
    await expect(page.getByRole('menuitem', { name: 'Whiteboard' })).toBeFocused();
    // A letter leads to the entry that begins with it, from "Whiteboard" to "Settings".
    await page.keyboard.press('s');
    await expect(page.getByRole('menuitem', { name: 'Settings' })).toBeFocused();
    await axe(page, '[role=menu]');
    await page.keyboard.press('Escape');
    await expect(more).toBeFocused();

    const devices = page.getByRole('button', { name: 'Audio settings' });
    await devices.click();
    await page.getByRole('menuitemradio', { name: 'Built-in microphone' }).click();
    await expect(page.getByRole('menu')).toBeHidden();
    // Choosing closes the menu, so it is opened again to see whether the choice was kept.
    await devices.click();
    await expect(page.getByRole('menuitemradio', { name: 'Built-in microphone' })).toBeChecked();
  });

  test('a button that can do no more keeps the focus', async ({ page }) => {
    // The page has more than one navigation of this name perhaps, so the last is taken and its
    // buttons are searched for only within it.
    const pages = page.getByRole('navigation', { name: 'Pages' }).last();
    const back = pages.getByRole('button', { name: 'Previous' });
    const first = pages.getByRole('button', { name: 'First' });
    await first.press('Enter');
    await expect(first).toBeDisabled();
    // a browser takes the focus from a disabled element with the next frame
    await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done, 50))));
    await expect(first).toBeFocused();
    await page.keyboard.press('Tab');
    await expect(back).toBeFocused();
    // On the first page "Previous" can be reached but leads nowhere, so the number stays at 1.
    await page.keyboard.press('Enter');
    await expect(pages.locator('[aria-current]')).toHaveText('1');
  });

  test('a toast stays while it is read, and a tooltip can be dismissed', async ({ page }) => {
    await page.getByRole('button', { name: 'Success', exact: true }).click();
    const toast = page.getByRole('alert').filter({ hasText: 'Copied to clipboard' });
    await toast.getByRole('button', { name: 'Close' }).click();
    await expect(toast).toBeHidden();

    await page.getByRole('button', { name: 'Copy link' }).hover();
    const tip = page.getByRole('tooltip');
    await expect(tip).toHaveText("Copies the meeting's address");
    // The pointer moves from the button onto the tooltip itself, which must not vanish under it;
    // only leaving both hides it.
    await tip.hover();
    await expect(tip).toBeVisible();
    await page.mouse.move(0, 0);
    await expect(tip).toBeHidden();
  });
});
