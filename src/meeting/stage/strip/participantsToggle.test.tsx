// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { FullScreenStore, SidebarStore } from '@/meeting/state';
import { openMeeting } from '@/meeting/state/testMeeting';
import { InEnglish } from '@/ui/text/InEnglish';
import { ParticipantsToggle } from './ParticipantsToggle';

afterEach(cleanup);

it.each([true, false])(
  'hides the people of a column (%s) below the stage, and brings them back',
  (isColumn) => {
    // Both cases begin with the people shown, which the first entry of seen confirms.
    openMeeting();
    render(<ParticipantsToggle isColumn={isColumn} isAtLeft={false} />, { wrapper: InEnglish });
    // Reads the store that belongs to the arrangement, not the button's label.
    const isShown = () => (isColumn ? SidebarStore.isLeftSidebarOpen() : !FullScreenStore.isExpanded());
    // act lets the button render again, so that the second press finds the opposite handler.
    const press = () => act(() => screen.getByRole('button').click());
    const seen = [isShown()];
    for (let times = 0; times < 2; times += 1) {
      press();
      seen.push(isShown());
    }
    expect(seen).toEqual([true, false, true]);
  },
);
