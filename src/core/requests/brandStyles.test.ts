// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import type { Page } from '@/core/platform';
import { BrandStyles } from './BrandStyles';

const sheet = (href: string) => `<link rel="stylesheet" href="${href}">`;
const hrefs = () => [...document.head.querySelectorAll('link')].map((link) => link.getAttribute('href'));
const serverPage = (...files: string[]) =>
  new DOMParser().parseFromString(files.map(sheet).join(''), 'text/html');

it('changes the brand, once its sheets have loaded, and leaves the client’s own alone', async () => {
  const assets = { 'acme.css': 'acme-1f.css', 'velmora.css': 'velmora-2e.css', 'night.css': 'night-3d.css' };
  const styles = new BrandStyles(window as unknown as Page, async () => ({ assets }));
  const own = '/assets/index-9d.css';
  document.head.innerHTML = sheet(own) + sheet('/assets/velmora-2e.css');

  const swap = async (end: 'load' | 'error', ...files: string[]) => {
    const done = styles.updateSheets(serverPage(...files));
    await vi.waitFor(() => expect(hrefs()).toHaveLength(3));
    document.head.querySelector('link:last-of-type')?.dispatchEvent(new Event(end));
    await done;
    return hrefs();
  };
  const acme = 'https://acme.example/assets/acme-77.css';
  expect(await swap('error', acme)).toEqual([own, '/assets/velmora-2e.css']);
  expect(await swap('load', acme)).toEqual([own, '/assets/acme-1f.css']);
  await styles.updateSheets(serverPage(acme, 'https://acme.example/assets/unknown-1.css'));
  expect(hrefs()).toEqual([own, '/assets/acme-1f.css']);
  // A sheet that both brands have stays.
  expect(await swap('load', acme, '/assets/night-5.css')).toEqual([
    own,
    '/assets/acme-1f.css',
    '/assets/night-3d.css',
  ]);
});

it('keeps the colours in use until the new ones have loaded', () => {
  const styles = new BrandStyles(window as unknown as Page, async () => null);
  document.head.innerHTML = '<link id="css_vars_link" rel="stylesheet" href="/themes/css_vars/">';
  const loaded = vi.fn();
  const base = (name: string) => `https://${name}.example`;
  const sheetOf = (name: string) => document.head.querySelector(`[href^="${base(name)}"]`);
  const end = (name: string, event: 'load' | 'error') => sheetOf(name)?.dispatchEvent(new Event(event));

  styles.updateVariables(base('gone'), loaded);
  expect(hrefs()).toContain('/themes/css_vars/');
  end('gone', 'error');
  expect([hrefs(), loaded.mock.calls.length]).toEqual([['/themes/css_vars/'], 0]);

  // Whoever changes twice gets the second.
  styles.updateVariables(base('acme'), loaded);
  styles.updateVariables(base('harbour'), loaded);
  end('acme', 'load');
  end('harbour', 'load');
  expect([hrefs(), loaded.mock.calls.length]).toEqual([[`${base('harbour')}/themes/css_vars/`], 1]);
  expect(document.getElementById('css_vars_link')).toBe(sheetOf('harbour'));
});
