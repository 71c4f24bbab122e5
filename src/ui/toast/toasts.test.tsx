// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { InEnglish } from '../text/InEnglish';
import { ToastContainer, Toasts } from '.';

afterEach(cleanup);

it('keeps what was said before the container came, though another one was there first', async () => {
  const { rerender } = render(<ToastContainer containerId="chat" />, { wrapper: InEnglish });
  act(() => {
    Toasts.error('Not saved');
    Toasts.dismiss(Toasts.default('Taken back'));
  });
  expect(screen.queryByText('Not saved')).toBeNull();
  rerender(
    <>
      <ToastContainer containerId="chat" />
      <ToastContainer />
    </>,
  );
  expect(await screen.findAllByText('Not saved')).toHaveLength(1);
  expect(screen.queryByText('Taken back')).toBeNull();
});
