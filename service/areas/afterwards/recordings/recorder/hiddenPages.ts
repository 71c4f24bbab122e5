import type { AddressInfo } from 'node:net';
import os from 'node:os';
import { findChromium } from '../../../../../scripts/chromium.mjs';
import { perService } from '../../../../ground/perService';
import type { Service } from '../../../../ground/service';
import { findCompany } from '../../../people/organizations/Company';
import { HiddenBrowser } from './HiddenBrowser';

/** How long the answer holds: somebody may install one meanwhile. */
const LOOK_AGAIN_MS = 10_000;
let found: { path: string | undefined; at: number } | undefined;

function browserPath(): string | undefined {
  if (!found || Date.now() - found.at > LOOK_AGAIN_MS) found = { path: findChromium(), at: Date.now() };
  return found.path;
}

/** Whether this machine has a Chromium or Chrome: without one nothing is recorded. */
export const hasBrowser = () => browserPath() !== undefined;

/** How many of these pages one host's meetings may have: each takes a processor and hundreds of megabytes. */
const MOST_PAGES = 4;
const PAGE_BYTES = 500e6;
/** How many there may be in all, with half the memory left to the calls: a stranger can sign up as many hosts. */
const mostInAll = () => Math.max(MOST_PAGES, Math.floor(os.totalmem() / 2 / PAGE_BYTES));

/** As many pages are open as there may be at a time. */
export class TooManyPages extends Error {}

export interface HiddenPageOptions {
  /** The account whose meeting it is opened for. */
  host: number;
  width?: number;
  height?: number;
  /** The company under whose name it is opened. */
  organization_id?: number;
  /** Runs before any script of the page. */
  script?: string;
}

export interface HiddenPage {
  close(): Promise<void>;
  /** Resolves when the page is closed, also when the browser has ended by itself. */
  closed: Promise<void>;
  /** Runs a function, given as text, as if somebody had pressed something; gives what it answers. */
  run<Result>(script: string, argument?: unknown): Promise<Result>;
  /** Gives the page a function of this name, which takes a text. */
  expose(name: string, take: (text: string) => void): Promise<void>;
}

interface Taken {
  readonly browser: Promise<HiddenBrowser>;
  pages: number;
  /** The next page gets another one. */
  forget(): void;
}
const browserOf = perService((): { taken?: Taken } => ({}));
/** The hosts of the pages that are open. */
const hostsOf = perService((): number[] => []);

/** One browser for all pages, as long as there are any. */
function takeBrowser(service: Service) {
  const held = browserOf(service);
  if (!held.taken) {
    const path = browserPath();
    if (!path) throw new Error('There is no Chromium or Chrome on this machine.');
    const browser = HiddenBrowser.start(path);
    const forget = () => {
      if (held.taken === started) held.taken = undefined;
    };
    const started: Taken = { browser, pages: 0, forget };
    held.taken = started;
    browser.then(({ closed }) => closed).then(forget, forget);
    service.onClose(() => browser.then((one) => one.kill()).catch(() => {}));
  }
  return held.taken;
}

/** Where this machine reaches the service, under the name of the company. */
function ownAddress({ http, data }: Service, organization_id?: number) {
  const { port } = http.server.address() as AddressInfo;
  const company = organization_id === undefined ? undefined : findCompany({ data }, organization_id);
  const name = company && company !== data.organizations[0] ? `${company.subdomain}.localhost` : 'localhost';
  return `http://${name}:${port}`;
}

/** Opens a page of this service that nobody sees, with a session of its own. */
export async function openHiddenPage(
  service: Service,
  path: string,
  { host, width = 1280, height = 720, organization_id, script }: HiddenPageOptions,
): Promise<HiddenPage> {
  const hosts = hostsOf(service);
  if (hosts.filter((one) => one === host).length >= MOST_PAGES)
    throw new TooManyPages(`Account ${host} has as many meetings recorded or written down as one may.`);
  if (hosts.length >= mostInAll())
    throw new TooManyPages('This machine records and writes down as many meetings as its memory allows.');
  const taken = takeBrowser(service);
  taken.pages += 1;
  hosts.push(host);
  const leave = () => {
    hosts.splice(hosts.indexOf(host), 1);
    taken.pages -= 1;
    if (taken.pages > 0) return;
    // it takes a moment to end, and whoever comes meanwhile needs one that doesn't
    taken.forget();
    void taken.browser.then((browser) => browser.kill()).catch(() => {});
  };
  try {
    const browser = await taken.browser;
    const { browserContextId } = await browser.send('Target.createBrowserContext');
    const { targetId } = await browser.send('Target.createTarget', {
      url: 'about:blank',
      browserContextId,
      width,
      height,
    });
    const { sessionId } = await browser.send('Target.attachToTarget', { targetId, flatten: true });
    const send = (method: string, params?: object) => browser.send(method, params, sessionId);
    await send('Page.enable');
    await send('Runtime.enable');
    // A film is as large as the window's inside. Older browsers can't set that, and leave a margin around the page.
    const { windowId } = await browser.send('Browser.getWindowForTarget', { targetId });
    await browser
      .send('Browser.setContentsSize', { windowId, width, height })
      .catch(() => browser.send('Browser.setWindowBounds', { windowId, bounds: { width, height } }));
    await send('Emulation.setDeviceMetricsOverride', { width, height, deviceScaleFactor: 1, mobile: false });
    if (script) await send('Page.addScriptToEvaluateOnNewDocument', { source: script });

    let end = () => {};
    const gone = new Promise<void>((resolve) => {
      end = resolve;
    });
    browser.on(sessionId, 'Inspector.targetCrashed', () => end());
    await send('Inspector.enable');
    const closed = Promise.race([gone, browser.closed]);
    void closed.then(() => {
      leave();
      browser.send('Target.disposeBrowserContext', { browserContextId }).catch(() => {});
    });
    await send('Page.navigate', { url: ownAddress(service, organization_id) + path });
    return {
      closed,
      async close() {
        end();
        await closed;
      },
      async run(script, argument) {
        const { result, exceptionDetails } = await send('Runtime.evaluate', {
          expression: `(${script})(${JSON.stringify(argument) ?? ''})`,
          awaitPromise: true,
          returnByValue: true,
          userGesture: true,
        });
        if (exceptionDetails)
          throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text);
        return result.value;
      },
      async expose(name, take) {
        browser.on(sessionId, 'Runtime.bindingCalled', (call) => {
          if (call.name === name) take(String(call.payload));
        });
        await send('Runtime.addBinding', { name });
      },
    };
  } catch (error) {
    leave();
    throw error;
  }
}
