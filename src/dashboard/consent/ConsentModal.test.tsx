// @vitest-environment jsdom
import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, it, vi } from 'vitest';
import { SiteContext } from '@/ui/contexts';
import { InEnglish } from '@/ui/text/InEnglish';
import { ConsentModal } from './ConsentModal';

it('takes only a ticked yes, and stays when that could not be saved', async () => {
  const user = userEvent.setup();
  // Each attempt is answered with an error, which leads the modal down its path for an unsaved
  // answer.
  const submit = vi.fn(async () => ({ error: 'errors.generic_error' }));
  render(
    <InEnglish>
      <SiteContext value={{ info: { terms_url: 'https://brand.example/terms' } }}>
        <ConsentModal submitConsent={submit} />
      </SiteContext>
    </InEnglish>,
  );
  const go = () => user.click(screen.getByRole('button', { name: 'Continue' }));
  // The same links go into the message and the checkbox label, so more than one can match.
  expect(screen.getAllByRole('link', { name: 'terms and conditions' })[0]?.getAttribute('href')).toBe(
    'https://brand.example/terms',
  );
  await go();
  expect(
    screen.getByText(/Please read and accept the terms and conditions and privacy policy/),
  ).toBeDefined();
  await user.click(screen.getByRole('checkbox'));
  await go();
  // Exactly once: the first press, without a tick, must not have reached the service.
  expect(submit).toHaveBeenCalledExactlyOnceWith(expect.any(Date));
  expect(await screen.findByText('Your consent could not be saved. Please try again.')).toBeDefined();
  // Escape must leave the modal in place, with the tick kept for another try.
  await user.keyboard('{Escape}');
  expect(screen.getByRole<HTMLInputElement>('checkbox').checked).toBe(true);
});
