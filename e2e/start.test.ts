/*
 * Checks how the client comes up and where an address leads, depending on who is signed in,
 * whether the service answers, which release it names, and which browser or shell the page runs
 * in. Most tests open an address and judge by the URL and the heading that follow. Whatever is to
 * affect the first load, such as held requests, listeners or a replaced browser function, is set
 * up before that address is opened.
 */
import type { Page } from '@playwright/test';
import { startProduct } from './service';
import { axe, expect, signIn, test } from './test';

const heading = (page: Page, name: string) => page.getByRole('heading', { name });
const startPageLink = (page: Page) => page.getByRole('link', { name: 'Go to the start page' });

test('the start page leads to where a person belongs', async ({ page }) => {
  await page.goto('/');
  await expect(page).toHaveURL('/login');
  // The ready promise settles only once a worker is active, so this waits for the registration
  // too; without one the test would run out of time.
  expect(await page.evaluate(async () => (await navigator.serviceWorker.ready).active?.scriptURL)).toMatch(
    /service-worker\.js$/,
  );
  await signIn(page, 'hanna@northlight.example');
  // The same address as at the start, now with a session: it leads into the product instead of to
  // the sign-in.
  await page.goto('/');
  await expect(page).toHaveURL(/\/conf/);
});

test('the pages by which most people come in are whole before the texts and glyphs of all others have come', async ({
  page,
  newPerson,
}) => {
  const hanna = await newPerson('hanna@northlight.example');
  // the chat and the room have most glyphs, and bring them all
  const pages = [
    [page, '/show/small-hours', 'Small Hours', ['rest', 'shapes']],
    [hanna, '/conf', 'Hi Hanna Berg!', ['rest', 'shapes']],
    [hanna, '/conf/chat/room/general', 'general', ['rest']],
    [hanna, '/conf/call/4829153301', "Hanna Berg's Meeting", ['rest']],
    [await newPerson('marta@northlight.example'), '/admin/company/general', 'General', ['rest', 'shapes']],
  ] as const;
  for (const [person, address, name, late] of pages) {
    let asked = 0;
    // The names become one pattern: rest and shapes give /assets/(rest|shapes)-, which matches
    // either file.
    const files = new RegExp(`/assets/(${late.join('|')})-`);
    // The handler neither continues nor aborts the request, so the file stays under way for as
    // long as the page is judged.
    await person.route(files, () => {
      asked += 1;
    });
    await person.goto(address);
    await expect(heading(person, name)).toBeVisible();
    // Waits until the late files have really been asked for, two requests at least where two names
    // are listed. Otherwise the page might be judged before it wants them.
    await expect.poll(() => asked).toBeGreaterThanOrEqual(late.length);
    // A page that lacked a text would show that it loads.
    await expect(heading(person, name)).toBeVisible();
    // An icon without a path inside is one whose glyph has not come.
    await expect(person.locator('svg.icon:not(:has(path))')).toHaveCount(0);
    // One person opens several of these pages. A route left in place would go on holding shapes on
    // a page that is expected to load them.
    await person.unroute(files);
  }
});

test('an address without a screen says so, and leads back', async ({ page }) => {
  await page.goto('/nowhere/at/all');
  await expect(heading(page, 'Not found')).toBeVisible();
  await axe(page);
  await startPageLink(page).click();
  await expect(page).toHaveURL('/login');
});

test('the system pages are a client of their own, and lead back to the other', async ({ page }) => {
  const asked: string[] = [];
  // Listens before the first address is opened, so that the earliest requests are recorded as
  // well.
  page.on('request', (request) => asked.push(new URL(request.url()).pathname));
  await page.goto('/system/styles');
  await expect(heading(page, 'Style Guide')).toBeVisible();
  // Comparing the filtered list with an empty one, rather than its length with 0, makes a failure
  // name the paths that were asked for.
  expect(asked.filter((path) => /^\/(site_domain|current_session|features)/.test(path))).toEqual([]);
  // The second address merely begins with the same letters as /loading, and must not be taken for
  // it.
  for (const address of ['/system/nowhere', '/loadings']) {
    await page.goto(address);
    await expect(heading(page, 'Not found')).toBeVisible();
  }
  await page.goto('/loading/now');
  await expect(page.locator('#preloader')).toBeVisible();
});

test('a console opens for its own administrators alone', async ({ page }) => {
  const refusal = heading(page, 'This page is for administrators.');
  await page.goto('/admin/company?x=1');
  // The wanted address travels along encoded, with its own query: /admin/company?x=1 becomes
  // %2Fadmin%2Fcompany%3Fx%3D1.
  await expect(page).toHaveURL(/\/login\/login\?redirectTo=%2Fadmin%2Fcompany%3Fx%3D1/);
  await signIn(page, 'hanna@northlight.example');
  await page.goto('/admin');
  await expect(refusal).toBeVisible();
  await axe(page);
  await signIn(page, 'marta@northlight.example');
  // a company's administrator lands in the company, wherever they knock
  for (const door of ['/super-admin', '/admin']) {
    await page.goto(door);
    await expect(page.getByRole('complementary', { name: 'Company admin sidebar' })).toBeVisible();
    await expect(page).toHaveURL(/\/admin\/company/);
  }
});

test('an embedding page’s wishes leave the address and hold', async ({ page }) => {
  await page.goto('/nowhere?events=true&hidden_elements=3,7&returnUrl=javascript:alert(1)&own=1');
  // Of the four parameters only own stays, the one that isn't a wish of the embedding page.
  await expect(page).toHaveURL('/nowhere?own=1');
  const kept = await page.evaluate(() => [
    sessionStorage.getItem('SDK_EVENTS'),
    sessionStorage.getItem('EXTERNAL_REDIRECT_URL'),
  ]);
  // The wish for events is kept for the session. The return address is not, since a javascript:
  // address would run as script when followed.
  expect(kept).toEqual(['true', null]);
});

test.describe('without an answer', () => {
  test.use({ expectedErrors: [/Failed to fetch/] });

  test('the client says what is wrong, and goes on as soon as the service answers', async ({ page }) => {
    // Matches the first part of the path only: /features is caught, while a file such as
    // /assets/features-1.js would pass. The client itself still loads, and just its questions to
    // the service fail.
    const asks =
      /^[^/]*\/\/[^/]+\/(site_domain|current_organization|accounts|current_session|features|conf\/timezone)\b/;
    await page.route(asks, (route) => route.abort());
    await page.goto('/');
    await expect(heading(page, 'We can’t reach the service.')).toBeVisible();
    await axe(page);
    const again = page.getByRole('button', { name: 'Try again' });
    await again.click();
    // A failed attempt has to end and leave the button usable.
    await expect(again).toBeEnabled();
    // Nobody presses the button after this: the client has to notice by itself that the service
    // answers again.
    await page.unroute(asks);
    await expect(page).toHaveURL('/login');
  });
});

test('a newer release loads the page once, and never in a meeting', async ({ page }) => {
  const newer = await startProduct({ VITE_RELEASE_TAG: 'v99.0.0' });
  try {
    let loads = 0;
    // Counted outside the page, because a counter within it would be lost with each load.
    page.on('load', () => loads++);
    await page.goto(`${newer.url}/webinar/123456`);
    await expect(heading(page, 'Live stream is offline...')).toBeVisible();
    // That something doesn't happen can't be polled for, so a fixed time passes before the count
    // is read.
    await page.waitForTimeout(1500);
    expect(loads).toBe(1);
    // out of the meeting, without a load of the page
    await page.evaluate(() => {
      window.history.pushState({}, '', '/nowhere');
      // pushState fires no popstate event, so it is sent by hand to let the client notice the new
      // address.
      window.dispatchEvent(new PopStateEvent('popstate'));
    });
    // One load from opening the page and one for the newer release.
    await expect.poll(() => loads).toBe(2);
    // The old files are still served, and the service says the same again.
    await page.waitForTimeout(1500);
    expect(loads).toBe(2);
  } finally {
    // Runs after a failed assertion too, so that the extra service doesn't outlive the test.
    await newer.stop();
  }
});

test.describe('in the phone shell', () => {
  test.use({ viewport: { width: 390, height: 844 } });

  test('the client starts when the shell is ready, and follows the links that wake it', async ({ page }) => {
    await page.goto('/phone?link=/nowhere');
    await expect(heading(page, 'Not found')).toBeVisible();
    await expect(page.locator('html')).toHaveClass(/platform-phone-shell/);
    await page.evaluate(() =>
      (window.phoneShell as unknown as { wake(to: string): void }).wake('/login/login'),
    );
    // In the shell the client keeps its path behind the hash.
    await expect(page).toHaveURL(/#\/login\/login$/);
    await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();
  });

  test('an e-mail address leads to the sign-in of its company', async ({ page }) => {
    await page.goto('/phone?link=/login/sign-in');
    await page.getByLabel('Email address or username').fill('hanna@northlight.example');
    await page.getByRole('button', { name: 'Next' }).click();
    // Labels match by part of their text unless told otherwise; exact keeps out others that merely
    // contain this word.
    await page.getByLabel('Password', { exact: true }).fill('Velmora-2027');
    await expect(page.getByLabel('Email address or username')).toHaveValue('hanna@northlight.example');
    await page.getByRole('button', { name: 'Sign in' }).click();
    await expect(page).toHaveURL(/#\/conf\//);
  });

  test('a shell that isn’t ready in time is no dead end', async ({ page }) => {
    await page.goto('/phone?ready=never');
    await expect(heading(page, 'There was an error loading the page.')).toBeVisible();
    // The shell reports in after the error is already shown, and the client must still start from
    // there.
    await page.evaluate(() => (window.phoneShell as unknown as { start(): void }).start());
    await expect(page).toHaveURL(/#\/login$/);
  });
});

test('an old browser is told what to do, and may try all the same', async ({ page }) => {
  // Runs before the scripts of the page, so its very first question about a CSS feature is
  // answered with no.
  await page.addInitScript(() => {
    CSS.supports = () => false;
  });
  await page.goto('/');
  await expect(heading(page, 'Your browser is outdated')).toBeVisible();
  // The client has not been put into the page at all, rather than lying hidden behind the notice.
  await expect(page.locator('#app')).toHaveCount(0);
  await page.getByRole('button', { name: 'Continue anyway' }).click();
  await expect(page).toHaveURL('/login');
});
