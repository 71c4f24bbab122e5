// @vitest-environment jsdom
import { render, screen, waitFor } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { errorReporter } from '@/core/errors';
import { late } from '../loading/late';
import { Toasts } from '../toast';
import { MissingModal } from './MissingModal';
import { ModalActions } from './ModalActions';
import { ModalHost } from './ModalHost';

it('leaves the page as it was when a dialog cannot be fetched, says so, and asks again at the next press', async () => {
  vi.spyOn(errorReporter, 'sendError').mockReturnValue();
  const say = vi.spyOn(Toasts, 'error').mockReturnValue(1);
  const load = vi.fn(async () => () => <p>Are you sure?</p>).mockRejectedValueOnce(new Error('offline'));
  const Dialog = late(load, { failed: <MissingModal /> });
  render(<ModalHost />);
  ModalActions.show(<Dialog />);
  await waitFor(() => expect(say).toHaveBeenCalledOnce());
  ModalActions.show(<Dialog />);
  expect(await screen.findByText('Are you sure?')).toBeDefined();
});
