// @vitest-environment jsdom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { Emitter } from '@/core/dispatcher';
import { LoadingButton } from './LoadingButton';

it('shows a request from its start to its end, and takes no second press meanwhile', () => {
  const people = new Emitter<{ STARTED: []; DONE: [] }>();
  const onClick = vi.fn();
  render(
    <LoadingButton
      text="Save"
      loadingText="Saving..."
      storeToWatch={people}
      loadingEvent="STARTED"
      loadingDoneEvent="DONE"
      onClick={onClick}
    />,
  );
  // Looked up once: React keeps the same element while its text and handler change, so the
  // reference stays good for every press.
  const button = screen.getByRole('button');
  const press = () => {
    fireEvent.click(button);
    return [button.textContent, onClick.mock.calls.length];
  };
  expect(press()).toEqual(['Save', 1]);
  // `act` lets React apply the state change before the next press; without it the button could
  // still show "Save" and count a second click.
  act(() => people.emit('STARTED'));
  expect(press()).toEqual(['Saving...', 1]);
  act(() => people.emit('DONE'));
  expect(press()).toEqual(['Save', 2]);
});
