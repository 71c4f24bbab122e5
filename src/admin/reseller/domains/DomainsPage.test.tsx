// @vitest-environment jsdom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { RequestHelper } from '@/core/requests';
import shell from '@/locales/en/common/shell.json';
import texts from '@/locales/en/console/reseller.json';
import { InLanguage } from '@/ui/text/InEnglish';
import { Toasts } from '@/ui/toast';
import { DomainsPage } from './DomainsPage';

// One button is pressed twice: the first request fails and the second succeeds.
test('a domain is administered at its own address, and stays closed where the service can’t open it', async () => {
  // jsdom has no ResizeObserver, so an empty one stands in for it.
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  const domains = [
    { id: 2, display_name: 'Larkspur', domain: 'larkspur.example' },
    { id: 3, display_name: 'Tidewater', domain: 'tidewater.example' },
  ];
  vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue({ data: domains, total: '2' });
  // Rejects the first call only; the answer for the second is set further down, before the second
  // click.
  const post = vi.spyOn(RequestHelper, 'postJSON').mockRejectedValueOnce(new Error('It does not start.'));
  const leave = vi.spyOn(RequestHelper, 'goToUrl').mockReturnValue(undefined);
  const say = vi.spyOn(Toasts, 'error').mockReturnValue(1);
  render(
    <InLanguage messages={{ ...shell, ...texts }}>
      <DomainsPage />
    </InLanguage>,
  );
  const button = await screen.findByRole('button', { name: 'Administer child domain Tidewater' });
  fireEvent.click(button);
  // The toast has to come first: checked right after the click, goToUrl would be uncalled even if
  // a failure led there.
  await vi.waitFor(() => expect(say).toHaveBeenCalledOnce());
  expect(leave).not.toHaveBeenCalled();

  const url = 'https://tidewater.example/login/child_domain?ticket=1';
  post.mockResolvedValueOnce({ url });
  // Works only if the failure has enabled the button again, as a disabled one ignores the click.
  fireEvent.click(button);
  await vi.waitFor(() => expect(leave).toHaveBeenCalledWith(url));
  // The 3 is Tidewater's id, so the request belongs to the pressed row and not to the first.
  expect(post).toHaveBeenLastCalledWith('/child_domains/3/administer', {});
});
