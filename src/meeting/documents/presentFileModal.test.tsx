// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { RequestHelper } from '@/core/requests';
import { sliceStore } from '@/core/slices';
import { participantFiles } from '@/drive';
import { openMeeting } from '@/meeting/state/testMeeting';
import { InEnglish } from '@/ui/text/InEnglish';
import { PresentFileModal } from './PresentFileModal';

// Takes the rendered modal out of the page, so that queries don't find leftovers.
afterEach(cleanup);

test('offers what was brought last, and nothing older while that is on its way', async () => {
  // The two records differ in what decides the choice: this one can be shown at once, the other is
  // neither uploaded nor processed.
  const old = { id: 1, filename: 'Old.pdf', uploaded: true, presentation_status: 'ready' } as const;
  const last = { id: 2, filename: 'New.pdf', uploaded: false, presentation_status: 'processing' } as const;
  vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue([old]);
  openMeeting();
  render(<PresentFileModal />, { wrapper: InEnglish });
  // Uses queryByRole, which gives null where getByRole would throw, since no choice is an expected
  // result here.
  const chosen = () => screen.queryByRole('radio', { checked: true });
  // Waits for the mocked fetch. The only ready file is chosen without a click.
  await screen.findByRole('radio', { name: 'Old.pdf', checked: true });
  act(() => void sliceStore.dispatch(participantFiles.addRecords([last])));
  screen.getByText('New.pdf');
  expect(chosen()).toBeNull();
  act(
    () =>
      void sliceStore.dispatch(
        participantFiles.updateRecord({ ...last, uploaded: true, presentation_status: 'ready' }),
      ),
  );
  // The same record, now ready, becomes the choice by itself.
  expect(chosen()).toBe(screen.getByRole('radio', { name: 'New.pdf' }));
});
