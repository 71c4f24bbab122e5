// @vitest-environment jsdom
import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { RequestHelper } from '@/core/requests';
import { mergeTables } from '@/locales';
import { consoleLocale } from '@/locales/consoleLocale';
import { InLanguage } from '@/ui/text/InEnglish';
import { AddCompanyPage } from './AddCompanyPage';

// Goes through the form's faults in one rendered page, so each round starts from what the last one
// left.
test('what keeps a company from being added stands at its field, and nothing is sent', async () => {
  // Only watches: the real postJSON stays in place.
  const post = vi.spyOn(RequestHelper, 'postJSON');
  const { common, app } = await consoleLocale.rest();
  const messages = mergeTables(consoleLocale.first.common, common, app) as Record<string, string>;
  render(
    <InLanguage messages={messages}>
      <AddCompanyPage />
    </InLanguage>,
  );
  const field = (name: string) => screen.getByLabelText(name);
  // The last round has a good name, so the fault moves on to the URL, which no round fills in.
  for (const [name, at, fault] of [
    ['', 'Company name', 'Company name cannot be blank.'],
    [
      'Blue <Ocean',
      'Company name',
      'Company name cannot contain special characters such as "<", ">" or emojis.',
    ],
    ['Blue Ocean', 'URL', 'URL is required.'],
  ] as const) {
    fireEvent.change(field('Company name'), { target: { value: name } });
    fireEvent.click(screen.getByRole('button', { name: 'Add company' }));
    // The fault appears some time after the click. Looking inside the closest ".field" proves that
    // it stands at its own input and not just somewhere on the page.
    await waitFor(() => expect(field(at).closest('.field')?.textContent).toContain(fault));
  }
  expect(post).not.toHaveBeenCalled();
});
