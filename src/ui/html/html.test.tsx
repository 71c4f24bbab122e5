// @vitest-environment jsdom
import { render } from '@testing-library/react';
import { expect, it } from 'vitest';
import { HtmlContent } from './HtmlContent';

// In the fourth row the parser turns the entity into a tab, which URL drops along with the leading
// space, so the protocol is javascript and the address goes. A form isn't drawn, but its words
// move up to its parent.
it.each([
  [
    'Read the <b>terms</b><br>and <a href="/legal">more</a>',
    'Read the <b>terms</b><br>and <a href="/legal">more</a>',
  ],
  ['<ul><li>One</li></ul>', '<ul><li>One</li></ul>'],
  ['<img src=x onerror=alert(1)>a<script>alert(1)</script>', 'a'],
  ['<a href=" java&#9;script:alert(1)" onclick="alert(1)">x</a>', '<a>x</a>'],
  ['<a href="data:text/html,<script>1</script>">x</a>', '<a>x</a>'],
  ['<p style="position:fixed" class="modal" id="app">x</p>', '<p>x</p>'],
  ['<svg><a href="https://a.example"><text>x</text></a></svg>y', 'y'],
  ['<form action="/x"><input name="a">Name</form>', 'Name'],
  [
    '<a target="_blank" href="https://a.example/">x</a>',
    '<a href="https://a.example/" target="_blank" rel="noopener noreferrer">x</a>',
  ],
])('draws %s as %s', (html, drawn) => {
  const { container } = render(<HtmlContent html={html} />);
  // The first child is the wrapper div. Strings are compared, so the order of attributes counts.
  expect(container.firstElementChild?.innerHTML).toBe(drawn);
});
