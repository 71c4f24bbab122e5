// @vitest-environment jsdom
import { render, screen } from '@testing-library/react';
import { VirtuosoMockContext } from 'react-virtuoso';
import { expect, it } from 'vitest';
import { InEnglish } from '@/ui/text/InEnglish';
import { SummaryChat } from './SummaryChat';

// jsdom lays nothing out, so the mocked context supplies the sizes: 500 by 50 leaves room for both
// messages.
it('shows what people wrote, and the signs that they gave as pictures', () => {
  const message = { name: 'Ines', timestamp: '2027-01-05T10:00:00Z' };
  // Both begin with a plus, but only the first may turn into a picture.
  const chat = ['+❤️', '+1 for Lisbon'].map((content, id) => ({ ...message, id, content }));
  render(
    <VirtuosoMockContext value={{ viewportHeight: 500, itemHeight: 50 }}>
      <SummaryChat chat={chat} />
    </VirtuosoMockContext>,
    { wrapper: InEnglish },
  );
  expect(screen.getByAltText('❤️')).toBeTruthy();
  expect(screen.getByText('+1 for Lisbon')).toBeTruthy();
  // The picture replaces the typed sign instead of standing beside it.
  expect(screen.queryByText(/\+❤/)).toBeNull();
});
