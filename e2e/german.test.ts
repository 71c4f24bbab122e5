/*
 * Follows one person on a narrow screen from signing in to the door of a meeting, while the
 * account changes from English to German. Labels are looked up by their id in the German tables,
 * so the steps find a control only if the page shows the text of that table. On the way expectFit
 * measures whether the words still fit.
 */
import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { HANNA, ROOM } from './room';
import { expect, test } from './test';

/**
 * All tables in one. Where two of them share an id, the later one in the list wins.
 */
const texts: Record<string, string> = {};
for (const table of ['common/shell', 'app/shell', 'app/settings', 'app/join', 'app/dashboard'])
  Object.assign(
    texts,
    JSON.parse(readFileSync(new URL(`../src/locales/de/${table}.json`, import.meta.url), 'utf8')),
  );
/** Whoever words a text anew needn't come here. */
const german = (id: string) => texts[id] ?? `no German text ${id}`;
/**
 * An id without a text gives a name that no button has, so the step fails with that id in its
 * message.
 */
const button = (page: Page, id: string) => page.getByRole('button', { name: german(id), exact: true });

/** German words are long: the page must not be wider than the screen, nor a button's words than the button. */
async function expectFit(page: Page) {
  const burst = await page.evaluate(() => {
    const isWide = document.documentElement.scrollWidth > window.innerWidth;
    // Buttons without a width are not shown and don't count. One pixel is allowed for rounding: in
    // a button 100 wide, words of 101 pass and words of 102 don't.
    const buttons = [...document.querySelectorAll<HTMLElement>('button, a.button')].filter(
      (one) => one.clientWidth > 0 && one.scrollWidth > one.clientWidth + 1,
    );
    return [...(isWide ? ['the page'] : []), ...buttons.map(({ textContent }) => textContent)];
  });
  // Compared with an empty list rather than counted, so that a failure names the buttons, and the
  // address beside them.
  expect(burst, page.url()).toEqual([]);
}

test.use({ locale: 'de-CH', viewport: { width: 390, height: 844 } });

test('somebody signs in, chooses German for good, and reads it all the way into a meeting', async ({
  page,
}) => {
  await page.goto('/login/login');
  await expect(page.locator('html')).toHaveAttribute('lang', 'de');
  await page.getByLabel(german('login_form.email.placeholder')).fill(HANNA);
  await page.getByLabel(german('login_form.password.placeholder'), { exact: true }).fill('Velmora-2027');
  await expectFit(page);
  await button(page, 'login_form.submit_button').click();

  // Her account still speaks English.
  await expect(page.getByRole('heading', { name: 'Hi Hanna Berg!' })).toBeVisible();
  await page.goto('/conf/settings/general/account_settings');
  await page.getByLabel('Language').selectOption('de');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  // The button was pressed as "Save" and must now carry its German name, which shows that the
  // choice has taken effect.
  await expect(button(page, 'buttons.save')).toBeVisible();
  await expectFit(page);

  await page.goto('/conf');
  await expect(page.getByRole('heading', { name: 'Hallo Hanna Berg!' })).toBeVisible();
  await expectFit(page);
  await page.goto(ROOM);
  await expect(button(page, 'join_settings.join_button')).toBeVisible();
  await expectFit(page);
});
