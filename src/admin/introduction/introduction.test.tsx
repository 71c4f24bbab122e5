// @vitest-environment jsdom
import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { mergeTables } from '@/locales';
import { consoleLocale } from '@/locales/consoleLocale';
import { InLanguage } from '@/ui/text/InEnglish';
import { SetupDesignStep } from './SetupDesignStep';

// Guards the starting values of the colour fields: were they to start empty, pressing Next without
// touching them would wipe the stored colours.
test('a second administrator, who is led through it too, leaves the company its colours', async () => {
  const { common, app } = await consoleLocale.rest();
  const messages = mergeTables(consoleLocale.first.common, common, app) as Record<string, string>;
  // One colour is set and one isn't, so both a value and a null must come back unchanged.
  const look = { primary_color: '#225588', accent_color: null };
  dispatch({ type: 'RECEIVE_ORGANIZATION', organization: { id: 5, name: 'Harbour', ...look } });
  const put = vi.spyOn(RequestHelper, 'putJSON').mockResolvedValue({ id: 5, ...look });
  const onNext = vi.fn();
  render(
    <InLanguage messages={messages}>
      <SetupDesignStep company={5} onNext={onNext} isLast={false} />
    </InLanguage>,
  );
  // The fields have to be opened first, because Next sends nothing while they are hidden.
  fireEvent.click(screen.getByRole('button', { name: 'Customize now' }));
  fireEvent.click(screen.getByRole('button', { name: 'Next' }));
  await waitFor(() => expect(onNext).toHaveBeenCalledOnce());
  // Other fields may be sent along; only the two colours are pinned.
  expect(put).toHaveBeenCalledExactlyOnceWith('/organization/5', expect.objectContaining(look));
});
