// @vitest-environment jsdom
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, expect, it, vi } from 'vitest';
import { errorReporter, Logger } from '@/core/errors';
import { type DesktopShell, page } from '@/core/platform';
import { InEnglish } from '@/ui/text/InEnglish';
import { DesktopPickerActions } from './DesktopPickerActions';
import { DesktopPickerModal } from './DesktopPickerModal';

const obtain = vi.fn<NonNullable<DesktopShell['obtainDesktopStreams']>>();
const chosen = vi.fn();

// Hiding answers a choice that is still open, so the calls are cleared after it; otherwise that
// answer would count in the next test.
afterEach(() => {
  cleanup();
  DesktopPickerActions.hide();
  chosen.mockClear();
  delete page.desktopShell;
});

/**
 * The shell has to be in place before rendering, since polling starts when the dialog mounts.
 */
function open() {
  page.desktopShell = { obtainDesktopStreams: obtain };
  DesktopPickerActions.show({ sourceTypes: ['screen', 'window'] }, chosen);
  render(<DesktopPickerModal />, { wrapper: InEnglish });
}
const share = () => screen.getByRole('button', { name: 'Share' }) as HTMLButtonElement;

it('shares the window that was chosen', async () => {
  // Answers at once with two sources named after the type that was asked for, so "window 2" can be
  // found only once the change of type has led to a new request.
  obtain.mockImplementation((answer, _, { types: [type] }) =>
    answer([1, 2].map((n) => ({ id: `${type}${n}`, name: `${type} ${n}` }))),
  );
  open();
  await userEvent.click(screen.getByRole('radio', { name: 'Application window' }));
  await userEvent.click(screen.getByRole('radio', { name: 'window 2' }));
  await userEvent.click(screen.getByRole('checkbox', { name: 'Share computer audio' }));
  await userEvent.click(share());
  expect(chosen.mock.calls).toEqual([['window2', 'window', true]]);
});

it('says that the shell has nothing to offer', async () => {
  vi.spyOn(Logger, 'error').mockReturnValue();
  vi.spyOn(errorReporter, 'sendError').mockReturnValue();
  obtain.mockImplementation((_, fail) => fail(new Error('no')));
  open();
  expect(await screen.findByText('Unable to load screen sharing sources')).toBeDefined();
  expect(share().ariaDisabled).toBe('true');
  await userEvent.click(screen.getByRole('button', { name: 'Cancel' }));
  // Cancelling is an answer too: an empty id, with the type and audio as they stood.
  expect(chosen.mock.calls).toEqual([['', 'screen', false]]);
});
