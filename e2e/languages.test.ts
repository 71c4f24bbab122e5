/*
 * Sends walk through the screens in another language and expects an empty list of faults from it.
 * Two tests always exist, German and Spanish on a phone. With WALK set there are also tests for
 * that language at three widths and for five kinds of people. Whoever has an account is signed in
 * first and gets the language set there, since an account's own choice can differ from the
 * browser's.
 */
import type { Page } from '@playwright/test';
import { HANNA, ROOM } from './room';
import { change, expect, signIn, test } from './test';
import { expectFit, textsOf, walk } from './walk';

/*
 * Every screen in another language. To see one as its readers do, with every menu and dialog:
 *
 *   WALK=fr npm run e2e -- languages -g "390 px what hosts"
 *
 * With GLANCE=1 it opens what has an address and presses nothing: a few minutes for everybody's screens.
 * Pictures, texts and faults lie in test-results/walk-fr afterwards.
 */
const { WALK: WALKED, GLANCE } = process.env;

const german = textsOf('de');
/** Whoever words a text anew needn't come here. */
const button = (page: Page, id: string) =>
  page.getByRole('button', { name: german[id] ?? `no German text ${id}`, exact: true });

/** What guests see without being asked, and what no link leads to. */
const DOORS = [
  '/login/login',
  '/login/sign-in',
  '/login/sign-up',
  '/login/reset-password',
  '/login/access-code',
  '/nowhere',
  '/addtoslack',
  '/addtoteams',
  '/participant_call_in_numbers',
  ROOM.replace('/conf/call', '/livestream'),
];
/**
 * Where the walk of somebody signed in begins, as DOORS is for guests.
 */
const PLACES = [
  '/conf/conferences',
  '/conf/conferences/create/past',
  '/conf/meetings/past',
  '/conf/conferences/schedule',
  '/conf/webinars',
  '/conf/webinars/schedule',
  '/conf/settings/general',
  '/conf/address_book',
  '/conf/drive',
  '/conf/chat',
  '/conf/apps/downloads',
  '/conf/analytics',
  '/conf/shows',
];

test.describe('in German on a phone', () => {
  test.use({ locale: 'de-CH', viewport: { width: 390, height: 844 } });

  test('somebody signs in, chooses German for good, and reads it on every screen', async ({ page }) => {
    await page.goto('/login/login');
    await expect(page.locator('html')).toHaveAttribute('lang', 'de');
    // Before signing in, because these are the screens that guests see. The walk may end anywhere,
    // so the login page is loaded again after it.
    expect(await walk(page, { locale: 'de', starts: DOORS })).toEqual([]);
    await page.goto('/login/login');
    await page.getByLabel(german['login_form.email.placeholder'] ?? '').fill(HANNA);
    await page
      .getByLabel(german['login_form.password.placeholder'] ?? '', { exact: true })
      .fill('Velmora-2027');
    await button(page, 'login_form.submit_button').click();

    // Her account still speaks English.
    await expect(page.getByRole('heading', { name: 'Hi Hanna Berg!' })).toBeVisible();
    await page.goto('/conf/settings/general/account_settings');
    await page.getByLabel('Language').selectOption('de');
    await page.getByRole('button', { name: 'Save', exact: true }).click();
    await expect(button(page, 'buttons.save')).toBeVisible();

    await page.goto('/conf');
    await expect(page.getByRole('heading', { name: 'Hallo Hanna Berg!' })).toBeVisible();
    expect(await walk(page, { locale: 'de', starts: PLACES })).toEqual([]);
    await page.goto(ROOM);
    await expect(button(page, 'join_settings.join_button')).toBeVisible();
    await expectFit(page, 'de');
    await button(page, 'join_settings.join_button').click();
    // Exactly one log may tell of the arrival. Only then is the room itself measured, not the door
    // before it.
    await expect(page.getByRole('log').filter({ hasText: german['room_voice.joined'] ?? '' })).toHaveCount(1);
    await expectFit(page, 'de');
  });
});

const CONSOLE = /^\/admin/;
/** Without the area of each company. */
const SITE = /^\/admin(?!\/company)/;
/** Names from the demo's catalogue, which stay English. */
const PRODUCTS = ['Webinars', 'Recording'];

test.describe('in Spanish on a phone at night', () => {
  test.use({ locale: 'es', colorScheme: 'dark', viewport: { width: 390, height: 844 } });

  test('a reseller’s administrator reads, sees and reaches every page about the site', async ({ page }) => {
    await signIn(page, 'priya@velmora.example');
    // Needs the sign-in before it, as it changes the account of whoever is signed in.
    await change(page, '/accounts/', { language: 'es' });
    // The walk keeps to addresses that SITE matches: "/admin" itself does, "/admin/company/users"
    // doesn't.
    const manner = { locale: 'es', starts: ['/admin'], within: SITE, names: PRODUCTS, inspects: true };
    expect(await walk(page, manner)).toEqual([]);
  });
});

// Without WALK nothing below is defined. With it there are 15 tests, five kinds of people at each
// of three widths.
if (WALKED)
  for (const width of [390, 1440, 1920])
    test.describe(`all of "${WALKED}" at ${width} px`, () => {
      // The pattern /./ matches any message that isn't empty, so errors in the console don't end
      // these long walks. Only the widest screen is 1080 high, the others are 900.
      test.use({
        locale: WALKED,
        viewport: { width, height: width === 1920 ? 1080 : 900 },
        expectedErrors: [/./],
      });
      // An hour for each test, in milliseconds.
      test.beforeEach(() => test.setTimeout(3_600_000));

      // Guests have no email and so are never signed in. Where within is left out, walk gets
      // undefined for it.
      for (const { who, email, starts, within } of [
        { who: 'guests', starts: [...DOORS, ROOM, '/system/test', '/system/messages'] },
        { who: 'hosts', email: HANNA, starts: PLACES },
        { who: 'the room', email: HANNA, starts: [`${ROOM}?skipJoin=true&mute=camera`] },
        {
          who: 'administrators',
          email: 'marta@northlight.example',
          starts: ['/admin/company'],
          within: CONSOLE,
        },
        { who: 'resellers', email: 'priya@velmora.example', starts: ['/admin'], within: CONSOLE },
      ])
        test(`what ${who} see`, async ({ page, context }) => {
          // Once there is a listener, Playwright no longer answers dialogs by itself, and an
          // unanswered one would hold the page up.
          page.on('dialog', (dialog) => dialog.accept());
          // Closes whatever a press opens in a new tab. The test's own page is older than this
          // listener and stays.
          context.on('page', (other) => other.close());
          // Signs in and sets the language again. It is called once here and also handed to walk,
          // whose presses may end the session or change the language.
          const comeBack = async () => {
            if (!email) return;
            await signIn(page, email);
            await change(page, '/accounts/', { language: WALKED });
          };
          await comeBack();
          // Width and person are part of the name, so the 15 tests don't write over each other's
          // results.
          const folder = `test-results/walk-${WALKED}/${width} ${who}`;
          const manner = {
            locale: WALKED,
            starts,
            within,
            names: PRODUCTS,
            folder,
            presses: !GLANCE,
            comeBack,
          };
          const faults = await walk(page, { ...manner, inspects: true });
          expect(faults).toEqual([]);
        });
    });
