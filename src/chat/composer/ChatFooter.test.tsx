// @vitest-environment jsdom
import 'fake-indexeddb/auto';
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { InEnglish } from '@/ui/text/InEnglish';
// the editor comes by itself: not after the test has ended
import './RichText';
import { ChatFooter, type ChatFooterProps } from './ChatFooter';

afterEach(cleanup);

/**
 * Without a roomType the footer doesn't ask anybody to join first, so the field for writing is
 * drawn.
 */
const props = { roomID: 7, isChatAllowed: true, isConnected: true, isTeamChat: true } as ChatFooterProps;

it('takes the keyboard when a chat opens, but never from a field in which somebody writes', () => {
  // Another key makes React mount the footer anew, as if another chat had opened; with the same
  // key the focus would not be asked for again.
  const page = (key: string) => (
    <>
      <input aria-label="Search" />
      <ChatFooter key={key} {...props} />
    </>
  );
  const { rerender } = render(page('first'), { wrapper: InEnglish });
  screen.getByLabelText('Search').focus();
  rerender(page('second'));
  expect(document.activeElement).toBe(screen.getByLabelText('Search'));

  // Now no field has the focus, so the third footer may take it.
  screen.getByLabelText('Search').blur();
  rerender(page('third'));
  expect(document.activeElement).toBe(screen.getByRole('textbox', { name: /enter message/i }));
});
