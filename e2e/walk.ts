import { mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import type { Page, Request } from '@playwright/test';
import { axeFaults, expect } from './test';

const tables = fileURLToPath(new URL('../src/locales', import.meta.url));

/** The client's texts in a language, by their ids. */
export function textsOf(locale: string): Record<string, string> {
  const files = ['console', 'common', 'app'].flatMap((part) =>
    readdirSync(`${tables}/${locale}/${part}`)
      .filter((name) => name.endsWith('.json'))
      .map((name) => `${tables}/${locale}/${part}/${name}`),
  );
  const { locale: _, ...texts } = Object.assign(
    {},
    ...files.map((file) => JSON.parse(readFileSync(file, 'utf8'))),
  );
  return texts;
}

interface Words {
  /** Texts that stand on the screen as they are written. */
  ours: string[];
  /** English texts that the language has words for. */
  english: string[];
}

function wordsOf(locale: string, names: readonly string[] = []): Words {
  const [own, english] = [textsOf(locale), textsOf('en')];
  const ours = new Set(Object.values(own));
  const translated = Object.entries(english).filter(([id, text]) => id in own && !ours.has(text));
  const kept = new Set([
    ...Object.entries(english).flatMap(([id, text]) => (id in own ? [] : [text])),
    ...names,
  ]);
  return {
    ours: [...ours],
    english: translated.map(([, text]) => text).filter((text) => !kept.has(text)),
  };
}

/** Waits until a screen has come and rests. Runs in the page. */
async function rest() {
  const isBusy = () =>
    [...document.querySelectorAll('[aria-busy=true], .loading')].some((one) => one.checkVisibility());
  const start = performance.now();
  let changed = start;
  const observer = new MutationObserver(() => {
    changed = performance.now();
  });
  observer.observe(document, { childList: true, subtree: true });
  do await new Promise((resolve) => setTimeout(resolve, 30));
  while (performance.now() - start < 5000 && (isBusy() || performance.now() - changed < 80));
  observer.disconnect();
}

/** Waits for what the page has asked for, too. */
function watchRest(page: Page) {
  const asked = new Set<Request>();
  page.on('request', (request) => {
    // The script of a worker never counts as finished.
    if (!/\bworker\b/.test(request.url())) asked.add(request);
  });
  for (const end of ['requestfinished', 'requestfailed'] as const)
    page.on(end as 'requestfinished', (request) => void asked.delete(request));
  return async () => {
    const start = Date.now();
    // A page that gives way to the next one rests there.
    do await page.evaluate(rest).catch(() => page.waitForLoadState());
    while (asked.size && Date.now() - start < 5000);
    asked.clear();
  };
}

/** What is wrong with the texts on the screen. Runs in the page. */
function findFaults({ ours, english }: Words): string[] {
  const [own, foreign] = [new Set(ours), new Set(english)];
  const faults: string[] = [];
  const { scrollWidth, clientWidth } = document.documentElement;
  if (scrollWidth > clientWidth) faults.push('The page is wider than the screen.');

  const range = document.createRange();
  const pen = document.createElement('canvas').getContext('2d');
  const nodes = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (nodes.nextNode()) {
    const node = nodes.currentNode as Text;
    const text = node.data.replaceAll(/\s+/g, ' ').trim();
    const holder = node.parentElement;
    if (!holder || !/\p{L}{2}/u.test(text) || holder.closest('script, style, noscript, select, textarea'))
      continue;
    if (!holder.checkVisibility({ opacityProperty: true, visibilityProperty: true })) continue;
    if (foreign.has(text)) faults.push(`English: ${text}`);
    if (/^[a-z_]+(\.[a-z_0-9]+)+$/.test(text) && !text.includes('example')) faults.push(`No text: ${text}`);
    range.selectNodeContents(node);
    const words = range.getBoundingClientRect();
    const isBroken = own.has(text) && /^\p{L}+$/u.test(text) && range.getClientRects().length > 1;
    const fault = isBroken ? 'Broken' : misfit(holder, words, own.has(text));
    if (fault) faults.push(`${fault}: ${text}`);
  }
  for (const field of document.querySelectorAll<HTMLInputElement>('input[placeholder]')) {
    const { font, paddingLeft, paddingRight } = getComputedStyle(field);
    if (!pen || field.value || !field.clientWidth) continue;
    pen.font = font;
    const room = field.clientWidth - Number.parseFloat(paddingLeft) - Number.parseFloat(paddingRight);
    if (pen.measureText(field.placeholder).width > room + 1) faults.push(`Cut off: ${field.placeholder}`);
  }
  return [...new Set(faults)];

  function misfit(holder: Element, words: DOMRect, isOurs: boolean): string | undefined {
    for (let box: Element | null = holder; box && box !== document.body; box = box.parentElement) {
      const { display, overflowX, overflowY, position, textOverflow, clipPath } = getComputedStyle(box);
      const edge = box.getBoundingClientRect();
      // Only for screen readers, or out of sight now.
      if (edge.width <= 1 || edge.height <= 1 || clipPath !== 'none') return;
      if (words.left >= edge.right || words.right <= edge.left || words.top >= edge.bottom) return;
      if (overflowX === 'auto' || overflowX === 'scroll') return;
      // Scrolled out of sight, in part or wholly.
      const isOver = words.top < edge.top || words.bottom > edge.bottom;
      if (isOver && (overflowY === 'auto' || overflowY === 'scroll')) return;
      if (display !== 'inline') {
        const isWider = words.right > edge.right + 1 || words.left < edge.left - 1;
        const isHigher = words.bottom > edge.bottom + 4 || words.top < edge.top - 4;
        const isClipped = overflowX === 'hidden' || overflowX === 'clip';
        const isControl = box.matches(
          'button, [role=button], [role=tab], [role^=menuitem], a.button, label, th',
        );
        const isCut = box === holder && isClipped && box.scrollWidth > box.clientWidth + 1;
        // Names and subjects of people may end in dots, our own words may not.
        if (textOverflow === 'ellipsis' && !isOurs) return;
        if (isClipped && (isWider || isHigher || isCut)) return 'Cut off';
        if (isControl && isWider) return 'Out of its box';
      }
      if (position === 'absolute' || position === 'fixed') break;
    }
    if (words.right > innerWidth + 1) return 'Out of the screen';
  }
}

/** What shows nobody that it has the keyboard. Runs in the page. */
function findHiddenFocus(): string[] {
  const look = (stop: Element) =>
    [stop, stop.parentElement, stop.parentElement?.parentElement, stop.nextElementSibling]
      .filter((one) => one instanceof Element)
      // An outline around a whole row is drawn by what lies over it.
      .flatMap((one) => [getComputedStyle(one), getComputedStyle(one, '::before')])
      .map(({ outlineStyle, outlineWidth, boxShadow, borderColor }) =>
        [outlineStyle, outlineWidth, boxShadow, borderColor].join(),
      )
      .join();
  const stops = [...document.querySelectorAll<HTMLElement>('a[href], button, input, select, textarea')];
  const hidden = stops.slice(0, 100).filter((stop) => {
    if (stop.tabIndex < 0 || !stop.checkVisibility({ visibilityProperty: true })) return false;
    const before = look(stop);
    stop.focus({ preventScroll: true, focusVisible: true } as FocusOptions);
    const isHidden = document.activeElement === stop && look(stop) === before;
    stop.blur();
    return isHidden;
  });
  return hidden.map((stop) => `Focus can't be seen: ${stop.outerHTML.slice(0, 120)}`);
}

/** Pages that are no screens of the client, and what would end the walk. */
const NO_SCREENS =
  /^\/(files|contacts|mailbox|support|privacy|terms|widget|embedding|auth|oauth|login\/\w+_)|sign_?out|logout|\.\w+$/;
/** Served apart, or with an own life that ends when the page goes. */
const LOADED_ANEW = /^\/(system|conf\/call|loading|phone|breakout)/;

/** Screens of one kind are seen once: of all meetings and people the first. */
const kindOf = (address: string) => address.replace(/[?#].*/, '').replaceAll(/\/[^/]*\d[^/]*/g, '/0');

interface Manner {
  locale: string;
  /** Where the links begin. */
  starts: readonly string[];
  /** What somebody has named with English words of ours. */
  names?: readonly string[];
  /** Follows only links to these addresses. */
  within?: RegExp;
  /** Holds each screen against WCAG 2.2 AA, and looks for the keyboard's focus. */
  inspects?: boolean;
  /** Writes down all it sees, and takes pictures. */
  folder?: string;
  /** Presses whatever can be pressed, too. Takes many minutes. */
  presses?: boolean;
  /** Makes the same person come back after a sign-out. */
  comeBack?: () => Promise<unknown>;
}

/** Goes to every screen that links lead to, and tells what is wrong with its texts. */
export async function walk(
  page: Page,
  { locale, starts, names, within = /^/, inspects, folder, presses, comeBack }: Manner,
): Promise<string[]> {
  const words = wordsOf(locale, names);
  const faults = new Map<string, string>();
  const [waiting, known] = [[...starts], new Set(starts.map(kindOf))];
  const settle = watchRest(page);
  let count = 0;

  const look = async (way: readonly string[]) => {
    await settle();
    const found = await page.evaluate(findFaults, words);
    if (inspects) found.push(...(await axeFaults(page)), ...(await page.evaluate(findHiddenFocus)));
    for (const fault of found) if (!faults.has(fault)) faults.set(fault, way.join(' > '));
    if (folder) await note(folder, await page.locator('body').innerText(), way);
  };
  const note = (to: string, text: string, way: readonly string[]) => {
    count += 1;
    const name = String(count).padStart(4, '0');
    writeFileSync(`${to}/${name}.txt`, `${way.join(' > ')}\n\n${text}`);
    writeFileSync(`${to}/faults.txt`, list(faults).join('\n'));
    return page.screenshot({ path: `${to}/${name}.png` });
  };
  const go = async (address: string) => {
    if (
      page.url() === 'about:blank' ||
      LOADED_ANEW.test(address) ||
      LOADED_ANEW.test(new URL(page.url()).pathname)
    )
      // Whatever was pressed before may be on its way to a page of its own.
      await page.goto(address).catch(() => page.goto(address));
    else
      await page.evaluate((to) => {
        history.pushState(null, '', to);
        dispatchEvent(new PopStateEvent('popstate'));
      }, address);
  };

  const enter = async (address: string) => {
    await go(address);
    await settle();
    if (!comeBack || !new URL(page.url()).pathname.startsWith('/login')) return;
    await comeBack();
    await page.goto(address);
  };

  if (folder) {
    rmSync(folder, { recursive: true, force: true });
    mkdirSync(folder, { recursive: true });
  }
  for (let address = waiting.shift(); address; address = waiting.shift()) {
    await enter(address);
    await look([address]);
    const links = await page.evaluate(() =>
      [...document.querySelectorAll<HTMLAnchorElement>('a[href]:not([download])')]
        // The first row of a table will do.
        .filter((link) => link.origin === location.origin && !link.closest('tbody > tr ~ tr'))
        .map(({ pathname, search }) => pathname + search),
    );
    for (const link of links) {
      const kind = kindOf(link);
      if (known.has(kind) || !within.test(kind) || NO_SCREENS.test(kind)) continue;
      known.add(kind);
      waiting.push(link);
    }
    if (presses) await pressAll(page, address, { settle, look, enter });
  }
  return list(faults);
}

const list = (faults: Map<string, string>) => [...faults].map(([fault, way]) => `${fault} (${way})`);

/** Names of what can be pressed now, in the front-most window of the page. */
const controlsOf = (page: Page) =>
  page.evaluate(() => {
    const windows = [...document.querySelectorAll('[role=dialog], [role=alertdialog], [role=menu]')];
    const front = windows.filter((one) => one.checkVisibility()).at(-1) ?? document.body;
    // The first entries of a long list will do.
    const isOneOfMany = (one: Element) =>
      one.closest('li, tr, [role=row]')?.previousElementSibling?.previousElementSibling
        ?.previousElementSibling;
    const all = front.querySelectorAll<HTMLElement>(
      'button:not([disabled]), [role=tab], [role^=menuitem], summary',
    );
    return [...all]
      .filter((one) => one.checkVisibility() && !isOneOfMany(one))
      .map((one) => (one.ariaLabel ?? one.textContent).replaceAll(/\s+/g, ' ').trim().slice(0, 60))
      .filter(Boolean);
  });

const press = (page: Page, name: string) =>
  page.evaluate((wanted) => {
    const all = document.querySelectorAll<HTMLElement>('button, [role=tab], [role^=menuitem], summary');
    const found = [...all].filter(
      (one) => (one.ariaLabel ?? one.textContent).replaceAll(/\s+/g, ' ').trim().slice(0, 60) === wanted,
    );
    found.findLast((one) => one.checkVisibility())?.click();
  }, name);

interface Steps {
  settle(): Promise<void>;
  look(way: readonly string[]): Promise<void>;
  enter(address: string): Promise<void>;
}

/** What was pressed on one screen needn't be pressed on the next. */
const pressed = new WeakMap<Page, Set<string>>();

async function pressAll(page: Page, address: string, { settle, look, enter }: Steps) {
  const done = pressed.get(page) ?? new Set<string>();
  pressed.set(page, done);
  const comeTo = async (way: readonly string[]) => {
    // Another page comes first, so that whatever was opened is closed.
    await enter('/nowhere');
    await enter(address);
    await settle();
    for (const name of way) {
      await press(page, name);
      await settle();
    }
  };
  const within = async (way: readonly string[]) => {
    const here = await controlsOf(page);
    // Whoever comes back to where they were has nothing new to press.
    if (done.has(here.join())) return;
    done.add(here.join());
    const opened: string[] = [];
    for (const name of here) {
      if (done.has(name)) continue;
      done.add(name);
      const now = await controlsOf(page).catch(() => []);
      if (now.join() !== here.join()) await comeTo(way);
      try {
        const place = new URL(page.url()).pathname;
        await press(page, name);
        await look([address, ...way, name]);
        // A screen that has an address of its own is walked from there.
        if (way.length < 2 && new URL(page.url()).pathname === place) opened.push(name);
        await page.keyboard.press('Escape');
        await settle();
      } catch (error) {
        // The press led to another page, which came while we looked.
        console.log(`${[address, ...way, name].join(' > ')}: ${error}`);
        await comeTo(way);
      }
    }
    for (const name of opened) {
      await comeTo([...way, name]);
      await within([...way, name]);
    }
  };
  await within([]);
}

/** German words are long: none may be cut off, nor run out of its button or the screen. */
export async function expectFit(page: Page, locale: string) {
  expect(await page.evaluate(findFaults, wordsOf(locale)), page.url()).toEqual([]);
}
