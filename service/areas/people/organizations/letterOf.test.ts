/*
 * Checks the HTML that letterOf builds from hostile text, and its choice of logo and word colour.
 * The second test also passes the result on to mailFile, to see how the parts of the finished mail
 * are nested.
 */
import { expect, it } from 'vitest';
import { mailFile } from '../../../ground/mailFile';
import { newCompany } from './Company';
import { letterOf } from './letterOf';

const company = newCompany({ id: 1, name: 'Ink & <Paper>', subdomain: 'ink', accent_color: '#ffe14d' });
/**
 * Only what letterOf reads is here. The size is what the file store reports for any logo, and 900
 * bytes is well below the limit.
 */
const service = (logo: string | null, size = 900) =>
  ({
    data: { organizations: [{ ...company, logo }], site: { theme_id: null, display_name: 'Velmora' } },
    files: { size: () => size },
  }) as never;
const letter = { language: 'en', opening: 'Eve "invites" you to', title: '<img src=x onerror=alert(1)>' };

it('shows what people wrote as they wrote it, and lets only web addresses in it lead anywhere', () => {
  const text = 'See https://a.example/?q="><script>, javascript:alert(1)\n</div>';
  const { html } = letterOf(service(null), 1, {
    ...letter,
    text,
    facts: [{ name: 'Passcode', value: '<i>' }],
  });
  // Without a logo the letter has no image of its own, so any such tag would have come from the
  // title, text or fact.
  expect(html).not.toMatch(/<(img|script|i)\b/);
  expect([...html.matchAll(/href="([^"]*)"/g)].map(([, url]) => url)).toEqual(['https://a.example/?q=']);
});

it('carries the company’s logo unless it is too large, and words that can be read on its colour', () => {
  const button = { name: 'Join', url: 'https://a.example' };
  const small = letterOf(service('sign.png'), 1, { ...letter, button });
  // The luminance of #ffe14d is about 0.76, above the limit of 0.2, so the words are dark.
  expect(small.html).toMatch(/background: #ffe14d; color: #1c1a16/);
  expect(small.html).toContain('src="cid:logo"');
  // 5,000,000 bytes exceed the 200,000 allowed, so the escaped company name stands in the logo's
  // place.
  expect(letterOf(service('sign.png', 5_000_000), 1, letter)).toMatchObject({
    logo: null,
    html: expect.stringContaining('Ink &#38; &#60;Paper&#62;'),
  });
  const mail = { id: 1, to: 'a@x.example', subject: 'S', text: 'plain', sentAt: 0, ...small };
  const file = mailFile(mail, Buffer.from('picture'));
  const types = [...file.matchAll(/^Content-Type: ([^;\r]+)/gm)].map(([, type]) => type);
  expect(types).toEqual([
    'multipart/mixed',
    'multipart/alternative',
    'text/plain',
    'multipart/related',
    'text/html',
    'image/png',
  ]);
});
