// @vitest-environment jsdom
import { render } from '@testing-library/react';
import { expect, it } from 'vitest';
import { AgendaText } from './AgendaText';

it('shows words as they stand, and leads only to web addresses', () => {
  // The bracket and comma after `z=2` and the full stop after `b.example` must stay outside the
  // links. The `javascript:` address and the quoted tag must come out as plain words.
  const agenda =
    'See https://a.example/x?y=1&z=2), or HTTP://b.example.\njavascript:alert(1) <a href="https://c.example">x</a>';
  const { container } = render(<AgendaText agenda={agenda} />);
  expect(container.textContent).toBe(agenda);
  expect([...container.querySelectorAll('a')].map((link) => link.getAttribute('href'))).toEqual([
    'https://a.example/x?y=1&z=2',
    'HTTP://b.example',
    'https://c.example',
  ]);
});
