// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { isPageKept } from '@/core/requests';
import { InEnglish } from '../text/InEnglish';
import { ToastContainer, Toasts } from '.';

// Unmounting also runs what `openToasts` gave back. `Toasts` keeps its state in the module, so
// without this a container would still count as open in the next test.
afterEach(cleanup);

it('keeps what was said before the container came, though another one was there first', async () => {
  // The library is known from here on, but only "chat" is open, so toasts for the default
  // container have to wait.
  const { rerender } = render(<ToastContainer containerId="chat" />, { wrapper: InEnglish });
  act(() => {
    Toasts.error('Not saved');
    // This one is still waiting: `dismiss` takes it off the map, and the library never hears of
    // it.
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

it('keeps the page for as long as there is something to read', async () => {
  render(<ToastContainer />, { wrapper: InEnglish });
  act(() => void Toasts.success('Saved', { toastId: 'saved' }));
  await screen.findByText('Saved');
  expect(isPageKept()).toBe(true);
  act(() => Toasts.dismiss('saved'));
  // `newest` still holds the id; the page is let go because the library no longer calls that toast
  // active.
  expect(isPageKept()).toBe(false);
  // a question can stand there for days
  act(() => void Toasts.default('Shall we tell you?', { toastId: 'offer', autoClose: false }));
  await screen.findByText('Shall we tell you?');
  // With `autoClose: false` a toast never becomes `newest`, so it holds nothing back while on
  // screen.
  expect(isPageKept()).toBe(false);
});

it('lets the others go on when the one that had the focus is closed', async () => {
  render(<ToastContainer />, { wrapper: InEnglish });
  act(() => {
    Toasts.success('First', { toastId: 'first' });
    Toasts.success('Second', { toastId: 'second' });
  });
  const first = (await screen.findByText('First')).closest<HTMLElement>('#first')!;
  // The library counts a toast's time by the animation of its progress bar, so the play state
  // tells whether the second one is running out.
  const timer = () => document.querySelector<HTMLElement>('#second [role=progressbar]')?.style;
  // the window of a test has no focus, which holds them too
  fireEvent.focus(window);
  act(() => first.focus());
  expect(timer()?.animationPlayState).toBe('paused');
  // The press removes the toast that holds the focus; the container's `onChange` listener notices
  // and calls `toast.play()`.
  fireEvent.click(first);
  expect(timer()?.animationPlayState).toBe('running');
});
