/*
 * Opens hidden pages on a mocked browser up to the limit per host and the limit by memory, and
 * checks who is refused and when the browser is killed.
 */
import os from 'node:os';
import { expect, test, vi } from 'vitest';
import type { Service } from '../../../../ground/service';
import { HiddenBrowser } from './HiddenBrowser';
import { openHiddenPage } from './hiddenPages';

vi.mock('../../../../../scripts/chromium.mjs', () => ({ findChromium: () => '/usr/bin/chromium' }));

function withBrowser() {
  // `closed` never resolves, so here a page ends only through its own `close()`.
  const browser = { closed: new Promise(() => {}), send: async () => ({}), on() {}, kill: vi.fn() };
  vi.spyOn(HiddenBrowser, 'start').mockResolvedValue(browser as unknown as HiddenBrowser);
  const http = { server: { address: () => ({ port: 3000 }) } };
  const service = { http, data: {}, cable: {}, onClose() {} } as unknown as Service;
  return { browser, open: (host: number) => openHiddenPage(service, '/', { host }) };
}

test('a host who has many meetings recorded at once leaves the machine to others', async () => {
  const { browser, open } = withBrowser();
  const pages = await Promise.all([1, 1, 1, 1, 2].map(open));
  // Host 1 holds four pages already; the refusal comes before anything is counted, so closing one
  // page is enough to make room.
  await expect(open(1)).rejects.toThrow('as many');
  await pages[0]!.close();
  pages[0] = await open(1);
  expect(browser.kill).not.toHaveBeenCalled();
  for (const page of pages) await page.close();
  // The last page to leave kills the browser through a promise that `close()` doesn't wait for.
  await expect.poll(() => browser.kill.mock.calls.length).toBe(1);
});

test('many hosts together leave half of the memory to the calls', async () => {
  // Half of 6e9 bytes at 500e6 a page makes 6 pages, above the minimum of 4.
  vi.spyOn(os, 'totalmem').mockReturnValue(6e9);
  const { open } = withBrowser();
  const pages = await Promise.all([1, 2, 3, 4, 5, 6].map(open));
  await expect(open(7)).rejects.toThrow('memory');
  await pages[0]!.close();
  pages[0] = await open(7);
  for (const page of pages) await page.close();
});
