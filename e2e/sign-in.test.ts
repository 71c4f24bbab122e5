/*
 * Takes people through the doors of the product: signing in and out, a mailed code, a forgotten
 * password, new accounts, new companies and pasted links. Each company has an address of its own,
 * made by putting its name right after the two slashes of the base address. Codes and links that
 * go out by mail are read from /mailbox in a second tab. A mail is read after the page has
 * confirmed the sending, because the newest one is what counts. At the end the entry pages are
 * opened one by one, in two sizes and colour schemes, and examined with axe.
 */
import type { BrowserContext, Page } from '@playwright/test';
import { axe, change, expect, signIn, test } from './test';

/**
 * Has to equal the demoPassword that the service host hands to the service, or the demo people
 * cannot sign in here.
 */
const PASSWORD = 'Velmora-2027';

/** The newest mail to somebody, as it stands in the mailbox. */
async function mailTo(context: BrowserContext, address: string): Promise<string> {
  // A tab of its own, so that the caller's page stays where it is in the middle of a form.
  const mailbox = await context.newPage();
  await mailbox.goto('/mailbox');
  // Taking the first article gives the newest mail as long as the mailbox lists the latest on top.
  // innerText waits until one is there.
  const text = await mailbox
    .getByRole('article')
    .filter({ hasText: `To ${address}` })
    .first()
    .innerText();
  await mailbox.close();
  return text;
}

/** Where people say first which company they mean. */
const entrance = (url: string | undefined) => url!.replace('//', '//www.');

/**
 * Needs the open sign-in form, and does not wait for what follows the click: that is for the
 * caller to check.
 */
async function enterPassword(page: Page, email: string) {
  await page.getByLabel('Email address or username').fill(email);
  await page.getByLabel('Password', { exact: true }).fill(PASSWORD);
  await page.getByRole('button', { name: 'Sign in' }).click();
}

test('a person signs in by keyboard alone, at the second try, and lands where they wanted to go', {
  tag: '@firefox',
}, async ({ page }) => {
  await page.goto('/login');
  await page.getByRole('button', { name: 'Sign in' }).press('Enter');
  await expect(page.getByLabel('Email address or username')).toBeFocused();

  await page.goto('/login/login?redirectTo=/conf/settings/general');
  await expect(page.getByRole('alert')).toHaveText('Please sign in to access the requested page.');
  // Nothing is clicked before typing: the page itself must have put the focus into the first
  // field, and one Tab must lead to the password.
  await page.keyboard.type('hanna@northlight.example');
  await page.keyboard.press('Tab');
  await page.keyboard.type('a guess');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert')).toHaveText('Invalid username or password');
  // The wrong password is selected: the right one takes its place.
  await page.keyboard.type(PASSWORD);
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/conf/settings/general');
});

test('who signs out is a guest again, in every tab', async ({ page, context }) => {
  await signIn(page, 'hanna@northlight.example');
  await page.goto('/conf');
  const other = await context.newPage();
  await other.goto('/conf');
  const signOut = async () => {
    await page.getByRole('button', { name: 'hanna@northlight.example' }).click();
    await page.getByRole('menuitem', { name: 'Sign out' }).click();
  };
  // The first attempt fails on purpose. The page must then admit that the session goes on, instead
  // of showing a guest's page.
  await page.route('**/login/logout', (route) => route.abort());
  await signOut();
  await expect(page.getByText('You are still signed in.')).toBeVisible();
  await page.unroute('**/login/logout');
  await signOut();
  await expect(page).toHaveURL('/login');
  // The other page hears of it, and goes by itself.
  await expect(other).toHaveURL(/\/login/);
  // Having moved to the sign-in page is not enough. A page for members must now turn the visitor
  // away and remember the path, with its slashes written as %2F.
  await other.goto('/conf/meetings');
  await expect(other).toHaveURL('/login/login?redirectTo=%2Fconf%2Fmeetings');
});

test('a mailed code stands between the password and the account', async ({ page, context }) => {
  const address = 'ines@northlight.example';
  await signIn(page, address);
  // These requests share the page's cookies, so the token found in this page fits the session they
  // run in.
  const html = await (await page.request.get('/')).text();
  const headers = { 'X-CSRF-Token': /name="csrf-token" content="([^"]+)"/.exec(html)![1]! };
  // Comes before the sign-out, as it changes the account of whoever is signed in.
  await page.request.put('/accounts/update/', { headers, data: { account: { otp_enabled: true } } });
  await page.request.post('/login/logout', { headers });

  // Installed before the page loads, so that its timers run on the test's clock. The ten seconds
  // further down then pass without waiting.
  await page.clock.install();
  await page.goto('/login/login');
  await enterPassword(page, address);
  await expect(
    page.getByRole('heading', { name: 'We have sent your security code via email' }),
  ).toBeVisible();
  await axe(page);

  const first = /sign in: (\d{6})/.exec(await mailTo(context, address))![1]!;
  // Certain to be wrong: 000000, unless that happens to be the mailed code, and then 111111.
  await page.keyboard.type(first === '000000' ? '111111' : '000000');
  await expect(page.getByRole('alert')).toHaveText(/incorrect or has already expired/);

  // Asking for a new code opens nothing.
  await page.clock.runFor(10_000);
  await page.getByRole('button', { name: 'Send new security code' }).click();
  await expect(page.getByRole('alert')).toHaveText('A new security code has been sent to your email');
  await expect(page).toHaveURL('/login/login');

  // Read after the page has confirmed the new code, otherwise the newest mail could still be the
  // first one.
  const code = /sign in: (\d{6})/.exec(await mailTo(context, address))![1]!;
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  // Reading the mail opened another tab, and the clipboard works only for a page that has the
  // focus.
  await page.bringToFront();
  // Puts a blank into the middle, as people copy it: 123456 becomes '123 456'. Pasted into the
  // first field, it must fill all six and be sent without a button.
  await page.evaluate((text) => navigator.clipboard.writeText(text), code.replace(/(...)/, '$1 '));
  await page.getByLabel('Character 1.').press('ControlOrMeta+v');
  await expect(page).toHaveURL(/\/conf\//);
});

test('a forgotten password is chosen anew by a mailed link', async ({ page, context }) => {
  const address = 'kwame@northlight.example';
  await page.goto('/login/login');
  await page.getByRole('link', { name: 'Forgot Password?' }).click();
  const ask = page.getByRole('button', { name: 'Reset password' });
  await ask.click();
  await expect(page.getByRole('alert')).toHaveText('Email cannot be blank.');
  // No click into the field: after the refusal the focus must be there already.
  await page.keyboard.type(address);
  await ask.click();
  await expect(page.getByRole('alert')).toHaveText(/we have sent a link to it/);

  // The first web address in the mail's text, up to the next blank or line break.
  await page.goto(/http\S+/.exec(await mailTo(context, address))![0]);
  // Whoever the mail goes to, another company's name would be a stranger's.
  await expect(page).toHaveTitle(/ · Velmora$/);
  await page.getByLabel('Enter new password').fill('Nordlicht-7');
  await page.getByLabel('Enter password confirmation').fill('Nordlicht');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Passwords do not match')).toBeVisible();
  await expect(page.getByLabel('Enter password confirmation')).toBeFocused();
  // Completes 'Nordlicht' to 'Nordlicht-7'. This works only if the refused text is kept and the
  // cursor stands at its end, not if the text is selected.
  await page.keyboard.type('-7');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/\/conf\//);
});

test('a person opens an account of their own', async ({ page }) => {
  await page.goto('/login/login');
  await page.getByRole('link', { name: 'Create an account' }).click();
  await page.getByLabel('Your name').fill('Noor Haddad');
  await page.getByLabel('Email address').fill('noor@haddad');
  await page.getByLabel('Create password').fill('Morgenrot-9');
  const submit = page.getByRole('button', { name: 'Create account' });
  // Two things are wrong here, the missing consent and the address without an ending. The consent
  // is reported first, the address at the next try.
  await submit.click();
  await expect(page.getByRole('alert')).toHaveText(/Please read and accept the terms and conditions/);
  await page.getByRole('checkbox').check();
  await submit.click();
  await expect(page.getByRole('alert')).toHaveText('The email address you entered was invalid.');
  await expect(page.getByLabel('Email address')).toBeFocused();
  await page.keyboard.press('End');
  await page.keyboard.type('.example');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/\/conf\//);
});

test('a company gets the address that was typed last, and is found by it', async ({
  page,
  baseURL,
  newPerson,
}) => {
  await page.goto(`${entrance(baseURL)}/sign-up`);
  await page.getByLabel('Company name').fill('Velvet Foundry');
  await page.getByLabel('Your name').fill('Ada Moss');
  await page.getByLabel('Email address').fill('ada@foundry.example');
  await page.keyboard.press('Enter');
  await page.getByLabel('Password', { exact: true }).fill('Schmelze-12');
  await page.keyboard.press('Enter');

  const address = page.getByLabel('Your company URL');
  // Suggested from the company's name: small letters, and a hyphen for the blank.
  await expect(address).toHaveValue('velvet-foundry');
  await axe(page);
  // The company of the demo data has this one already.
  await address.fill('northlight');
  await expect(page.getByRole('alert')).toHaveText('This address is already in use.');
  await page.getByRole('checkbox').check();
  // No pause for a check: what stands in the field counts.
  await address.fill('foundry');
  await address.press('Enter');
  const home = baseURL!.replace('//', '//foundry.');
  await expect(page).toHaveURL(new RegExp(`^${home}/conf/`));
  await expect(page.getByRole('button', { name: 'ada@foundry.example' })).toBeVisible();

  const colleague = await newPerson();
  await colleague.goto(entrance(baseURL));
  await colleague.getByRole('button', { name: 'Have an account? Sign in' }).click();
  const search = colleague.getByLabel('eg. my-company-name');
  // The suggestion that was replaced must not lead anywhere, only the address that was sent.
  await search.fill('velvet-foundry');
  await search.press('Enter');
  await expect(colleague.getByText('This company does not exist.')).toBeVisible();
  await search.fill('foundry');
  await search.press('Enter');
  await expect(colleague).toHaveURL(`${home}/login`);
  await expect(colleague.getByRole('link', { name: 'Velvet Foundry' })).toBeVisible();
});

test('a pasted meeting link opens its room at once; others are refused', async ({
  page,
  context,
  baseURL,
}) => {
  const start = entrance(baseURL);
  await page.goto(start);
  await context.grantPermissions(['clipboard-read', 'clipboard-write'], { origin: start });
  const field = page.getByRole('textbox');
  // Goes through the real clipboard and the real keys, because fill() sets the text without a
  // paste event, and it is pasting that makes the page act at once.
  const paste = async (text: string) => {
    await page.evaluate((link) => navigator.clipboard.writeText(link), text);
    await field.press('ControlOrMeta+v');
  };
  await paste('https://www.elsewhere.example/conf/call/123456');
  await expect(page.getByRole('alert')).toHaveText('This meeting link is invalid.');
  await expect(field).toHaveValue('');
  // Typed and not pasted, so nothing happens until the button is pressed, and the 1 is taken for
  // an access code.
  await field.fill('1');
  await page.getByRole('button', { name: 'Join Meeting' }).click();
  await expect(page.getByRole('alert')).toHaveText('This access code does not exist.');

  // A room of another company on the same service: unlike the first link, this one has to be
  // followed.
  const link = `${baseURL!.replace('//', '//harbour.')}/conf/call/123456`;
  await paste(link);
  await expect(page).toHaveURL(link);
});

test('a company’s identity provider is left with its error read, and comes back signed in', async ({
  page,
  baseURL,
}) => {
  const harbour = baseURL!.replace('//', '//harbour.');
  // Local storage belongs to one origin, so a page of this company must be open before something
  // can be put there.
  await page.goto(`${harbour}/support`);
  await page.evaluate(() => localStorage.setItem('LOGIN_EMAIL', 'tomas@harbour.example'));
  // In a query a plus stands for a blank, so the alert shows a whole sentence. The page must stay
  // until the button is pressed, or nobody could read it.
  await page.goto(`${harbour}/login?errors=The+sign-in+was+cancelled.`);
  await expect(page.getByRole('alert')).toHaveText('The sign-in was cancelled.');
  await page.getByRole('button', { name: 'Sign in' }).click();
  // The form here names its first field differently from the product's own, so enterPassword would
  // not find it.
  await page.getByLabel('Email address').fill('tomas@harbour.example');
  await page.getByLabel('Password').fill(PASSWORD);
  await page.getByRole('button', { name: 'Sign in' }).click();
  await expect(page).toHaveURL(new RegExp(`^${harbour}/conf/`));
});

/**
 * The key is what goes before the host, the list holds the paths there. An empty key leaves the
 * base address as it is.
 */
const screens = {
  '': [
    '/login',
    '/login/login?errors=Oops',
    '/login/sign-in',
    '/login/sign-up',
    '/login/access-code',
    '/login/reset-password',
    '/login/nowhere',
  ],
  'www.': ['/', '/url', '/sign-up'],
};

// Makes two tests. What remains after name and colour scheme is width and height, just what
// setViewportSize takes, and as const keeps 'dark' and 'light' as the exact values that
// emulateMedia asks for.
for (const { name, colorScheme, ...viewport } of [
  { name: 'phone by night', colorScheme: 'dark', width: 390, height: 844 },
  { name: 'desk by day', colorScheme: 'light', width: 1440, height: 900 },
] as const)
  test(`every sign-in page can be read and reached, on a ${name}`, async ({
    page,
    context,
    baseURL,
    newPerson,
  }) => {
    const email = 'nora@northlight.example';
    const host = { name: 'Nora Vik', email };
    await change(await newPerson('marta@northlight.example'), '/organization_accounts', host, 'post');
    // Read before the reset is asked for: both mails go to the same person, and mailTo returns the
    // newest.
    const welcome = /http\S+/.exec(await mailTo(context, email))![0];
    await change(page, '/account/password_change_zeq', { email });
    const reset = /http\S+/.exec(await mailTo(context, email))![0];
    await page.setViewportSize(viewport);
    // With less motion, axe is less likely to measure colours in the middle of a transition.
    await page.emulateMedia({ colorScheme, reducedMotion: 'reduce' });
    for (const [host, paths] of Object.entries(screens))
      for (const path of paths) {
        await page.goto(baseURL!.replace('//', `//${host}`) + path);
        // Waits for the page's content, because axe would find nothing wrong with an empty page.
        await expect(page.locator('.entry-page > *').first()).toBeVisible();
        await axe(page);
      }
    for (const link of [welcome, reset]) {
      await page.goto(link);
      // Both links lead to a form with a second password field, though its label may differ.
      // Nothing is sent from either form.
      await expect(page.getByLabel(/repeat|confirm/i)).toBeVisible();
      await axe(page);
    }
  });
