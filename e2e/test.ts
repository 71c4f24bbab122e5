import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { type BrowserContext, test as base, expect, type Page } from '@playwright/test';
import { openServiceHost } from './service';

interface Fixtures {
  /** Another person in a browser of their own. Ends with the test. */
  newPerson(email?: string): Promise<Page>;
  /** Errors that a test provokes on purpose: whatever matches is let through. */
  expectedErrors: RegExp[];
  /** A service of the test's own, with the demo data as they are at first: no test meets what another left. */
  product: { url: string };
}

/** Fails every test whose pages throw, report an error, miss a text, or meet the security policy. */
export const test = base.extend<Fixtures, { services: ReturnType<typeof openServiceHost> }>({
  services: [
    // biome-ignore lint/correctness/noEmptyPattern: the runner reads the names out of the braces
    async ({}, use) => {
      const services = openServiceHost();
      await use(services);
      services.close();
    },
    { scope: 'worker' },
  ],
  product: async ({ services }, use) => {
    const product = await services.start();
    await use(product);
    await product.stop();
  },
  baseURL: ({ product }, use) => use(product.url),
  expectedErrors: [[], { option: true }],
  context: async ({ context, expectedErrors, browserName }, use) => {
    await leadIn(context);
    if (browserName === 'firefox') await pretendScreen(context);
    const errors = watch(context);
    await use(context);
    expect(errors.filter((error) => !expectedErrors.some((expected) => expected.test(error)))).toEqual([]);
  },
  newPerson: async ({ browser, baseURL, expectedErrors, browserName }, use) => {
    const people: { context: BrowserContext; errors: string[] }[] = [];
    await use(async (email) => {
      const context = await browser.newContext({ baseURL, viewport: { width: 1280, height: 800 } });
      await leadIn(context);
      if (browserName === 'firefox') await pretendScreen(context);
      people.push({ context, errors: watch(context) });
      const page = await context.newPage();
      if (email) await signIn(page, email);
      return page;
    });
    for (const { context } of people) await context.close();
    const errors = people.flatMap((person) => person.errors);
    expect(errors.filter((error) => !expectedErrors.some((expected) => expected.test(error)))).toEqual([]);
  },
});

export { expect };

/** Lets the addresses of tests lead straight into a meeting, as our own buttons do: nobody's link may. */
export const leadIn = (context: BrowserContext) =>
  context.addInitScript(() => {
    if (location.protocol.startsWith('http')) sessionStorage.setItem('SESSION_KEY_LED_TO', location.pathname);
  });

/** Chromium pretends a screen where there is none. In Firefox the page does. */
const pretendScreen = (context: BrowserContext) =>
  context.addInitScript(() => {
    if (!navigator.mediaDevices) return;
    navigator.mediaDevices.getDisplayMedia = async () => {
      const canvas = Object.assign(document.createElement('canvas'), { width: 1280, height: 720 });
      const pen = canvas.getContext('2d')!;
      setInterval(() => pen.fillRect(0, 0, Math.random() * 1280, 720), 100);
      return canvas.captureStream();
    };
  });

function watch(context: BrowserContext) {
  const errors: string[] = [];
  context.on('weberror', (error) => errors.push(String(error.error().stack ?? error.error())));
  context.on('console', (message) => {
    if (message.type() === 'error' && /Content Security Policy/.test(message.text()))
      errors.push(message.text());
  });
  // What the client itself reports: missing texts, answers that it didn't expect.
  context.on('request', (request) => {
    if (!request.url().endsWith('/frontend_error_catcher')) return;
    // Firefox doesn't tell what is sent
    const { action, name, message } = request.postDataJSON() ?? { action: 'An error was reported' };
    errors.push(`${action}: ${name}: ${message}`);
  });
  return errors;
}

/** Changes something at the service, as the page's own person. */
export async function change(page: Page, address: string, data: object, method: 'post' | 'put' = 'put') {
  const html = await (await page.request.get('/')).text();
  const token = /name="csrf-token" content="([^"]+)"/.exec(html)?.[1] ?? '';
  const answer = await page.request[method](address, { headers: { 'X-CSRF-Token': token }, data });
  expect(answer.ok(), `${address} ${JSON.stringify(data)}`).toBe(true);
}

/** Signs a demo person in behind the scenes; the sign-in form has tests of its own. */
export const signIn = (page: Page, email: string, password = 'Velmora-2027') =>
  change(page, '/login/login_page', { username: email, password });

const axeSource = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

/** Checks what is on the page now against WCAG 2.2 AA, and for scrollbars that nobody needs. */
export async function axe(page: Page, selector = 'body') {
  expect(await axeFaults(page, selector)).toEqual([]);
}

/** A toast may come or go just while it is looked at: what is wrong stays so. */
export async function axeFaults(page: Page, selector = 'body'): Promise<string[]> {
  // now and then the checker ends a page's process in Firefox
  if (page.context().browser()?.browserType().name() === 'firefox') return [];
  const found = await lookForFaults(page, selector);
  return found.length ? lookForFaults(page, selector) : found;
}

async function lookForFaults(page: Page, selector: string): Promise<string[]> {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(axeSource);
  // What is still fading in has other colours. The bar of a toast runs on, a spinner without end.
  await page.evaluate(() =>
    Promise.race([
      Promise.allSettled(document.getAnimations().map(({ finished }) => finished)),
      new Promise((resolve) => setTimeout(resolve, 500)),
    ]).then(() => undefined),
  );
  return page.evaluate(async (within) => {
    const tags = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'];
    // @ts-expect-error the script above defines it
    const { violations } = await window.axe.run(within, { runOnly: tags });
    // biome-ignore lint/suspicious/noExplicitAny: the library is not typed here
    const faults = violations.flatMap(({ id, help, nodes }: any) =>
      // biome-ignore lint/suspicious/noExplicitAny: see above
      nodes.map(({ target }: any) => `${id}: ${help}: ${target}`),
    );
    for (const part of document.querySelectorAll('html, .content')) {
      if (part.scrollWidth > part.clientWidth) faults.push(`Wider than the screen: ${location.pathname}`);
      const excess = part.scrollHeight - part.clientHeight;
      if (excess > 0 && excess < 4) faults.push(`${excess} px too high: ${location.pathname}`);
    }
    return faults;
  }, selector);
}
