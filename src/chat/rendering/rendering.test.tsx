// @vitest-environment jsdom
import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { MessageContent } from './MessageContent';

/**
 * Gives the markup inside the message's frame, without the frame itself. It comes from innerHTML,
 * so typed signs are escaped: a "<" reads as &lt; and the space that keeps a blank line as &nbsp;.
 */
const show = (content: string) => {
  const { container, unmount } = render(<MessageContent content={content} />);
  const html = container.querySelector('.message__content')!.innerHTML;
  unmount();
  return html;
};
/**
 * Markup is compared as a string, so the order of the attributes counts here.
 */
const link = (to: string, words: string) =>
  `<a rel="noopener noreferrer" href="${to}" target="_blank">${words}</a>`;

// Pairs of what is typed and what is drawn. An address that linkAddress refuses leaves just its
// words, as with javascript: and the relative path of the last case.
test('draws messages as people wrote them', () => {
  const cases = [
    ['a\n\nb', '<p>a\n&nbsp;\nb</p>'],
    [
      '**bold** _slanted_ `co<de>`',
      '<p><strong>bold</strong> <em>slanted</em> <code>co&lt;de&gt;</code></p>',
    ],
    ['first\n- one\n- two\nlast', '<p>first</p>\n<ul>\n<li>one</li>\n<li>two</li>\n</ul>\n<p>last</p>'],
    ['```\na\n\nb\n```', '<pre><code>a\n\nb\n</code></pre>'],
    ['# 3 cheers', '<p><strong>3 cheers</strong></p>'],
    ['a < b > c <b>d</b>', '<p>a &lt; b &gt; c &lt;b&gt;d&lt;/b&gt;</p>'],
    [
      '<script>alert(1)</script>\n<img src=x onerror=alert(1)>',
      '<p>&lt;script&gt;alert(1)&lt;/script&gt;</p>\n<p>&lt;img src=x onerror=alert(1)&gt;</p>',
    ],
    ['see www.a.example', `<p>see ${link('https://www.a.example/', 'www.a.example')}</p>`],
    ['https://a.example/b_c_d', `<p>${link('https://a.example/b_c_d', 'https://a.example/b_c_d')}</p>`],
    ['[call](tel:123)', `<p>${link('tel:123', 'call')}</p>`],
    ['[x](javascript:alert(1)//http://)', '<p>x</p>'],
    [
      '![cat](https://a.example/cat.png)',
      `<p><a rel="noopener noreferrer" href="https://a.example/cat.png" title="cat" target="_blank">cat</a></p>`,
    ],
    ['![cat](/files/cat.PNG)', '<p>cat</p>'],
  ];
  expect(cases.map(([written]) => show(written!))).toEqual(cases.map(([, drawn]) => drawn));
});

test('shows uploaded pictures in place, and fetches nothing else that somebody wrote', () => {
  const cases = [
    '/files/0a1b.png',
    '/files/0a1b.png?x=.png',
    '/files/..%2fauth.png',
    '/files/../auth.png',
    '/auth?login_token_public_key=1&x=.png',
    '/auth/.png',
  ];
  // The origin makes each path a full address, which becomes a link by itself. The second fails by
  // its query, the third by the dots and the percent sign in its name; the fourth is resolved to
  // /auth.png before the pattern sees it.
  const shown = cases.filter((path) => show(`${location.origin}${path}`).includes('<img'));
  expect(shown).toEqual(['/files/0a1b.png']);
  expect(show('![](https://a.example/cat.png)')).not.toContain('<img');
});

test('shows what would stop the page as it was typed, at once', () => {
  // The length counts characters of the result, not repetitions: 20,000 of "- " are 10,000 marks.
  // A fraction is cut off, so "1. " comes 6,666 times.
  const repeat = (text: string, length = 20_000) => text.repeat(length / text.length);
  // Line by line one level deeper: at depth 20 there are 20 pairs of spaces and a mark, 21 levels
  // where 20 are allowed.
  const nested = Array.from({ length: 130 }, (_, depth) => `${'  '.repeat(depth)}- a`).join('\n');
  const costly = [
    `${repeat('>')}a`,
    `${repeat('- ')}a`,
    `${repeat('1. ')}a`,
    repeat('_a*'),
    repeat('[a]('),
    `${repeat('*', 10_000)}a${repeat('*', 10_000)}`,
    repeat('> a\n- b\n'),
    `${repeat('|a', 10_000)}\n${repeat('|-', 10_000)}`,
    // what looks like code, and isn't
    `\`\`\`a\`\n${repeat('- ')}a`,
    nested,
  ];
  const began = performance.now();
  for (const text of costly) {
    const { container, unmount } = render(<MessageContent content={text} />);
    // Comparing first and expecting true keeps a failure from printing 20,000 characters.
    expect(container.querySelector('.message__plain')?.textContent === text).toBe(true);
    unmount();
  }
  // Parsed, the second one alone takes minutes.
  expect(performance.now() - began).toBeLessThan(2_000);
  // Long code and long prose keep their looks.
  expect(show(`see\n\`\`\`js\n${repeat('a();\n')}\`\`\`\n*so*`)).toMatch(
    /^<p>see<\/p><pre><code>a.*<em>so<\/em><\/p>$/s,
  );
  // This makes 235 repetitions, about 4,000 characters and three signs, as commas don't count:
  // within both limits.
  expect(show(`*so*: ${repeat('these are words, ', 4_000)}`)).toContain('<em>so</em>');
  // Sixty dashes in a row count as one sign.
  expect(show(`a\n${'-'.repeat(60)}\n*b*`)).toContain('<em>b</em>');
});
