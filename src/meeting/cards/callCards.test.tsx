// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { sliceStore } from '@/core/slices';
import { InEnglish } from '@/ui/text/InEnglish';
import { CardWindow } from './CardWindow';
import { addCallCard, CallCard, CallCardContainer, cards, getOpenCard } from './index';

afterEach(cleanup);

it('leaves the room at hand: the first press on anything does its work, and closes the card', async () => {
  const open = (card: CallCard) => void sliceStore.dispatch(cards.show(card));
  addCallCard(CallCard.DIALPAD, ({ onClose }) => (
    <CardWindow title="dialpad_card.title" onClose={onClose}>
      <button type="button">1</button>
      <button type="button">Language</button>
    </CardWindow>
  ));
  const mute = vi.fn();
  render(
    <InEnglish>
      <button type="button" onClick={mute}>
        Audio
      </button>
      <button type="button" onClick={() => open(CallCard.DIALPAD)}>
        Dialpad
      </button>
      <button type="button" onClick={() => open(CallCard.START_RECORDING)}>
        Record
      </button>
      <CallCardContainer />
    </InEnglish>,
  );
  const press = async (name: string) => {
    await act(async () => {
      const button = screen.getByRole('button', { name });
      fireEvent.pointerDown(button);
      // a list that opens under the pointer leaves the end of the press to the page
      if (name === 'Language') document.body.click();
      else button.click();
      await new Promise((resolve) => setTimeout(resolve));
    });
    return getOpenCard(sliceStore.getState());
  };
  expect(await press('Dialpad')).toBe(CallCard.DIALPAD);
  await screen.findByRole('dialog', { name: 'Dialpad' });
  expect([await press('1'), await press('Language')]).toEqual([CallCard.DIALPAD, CallCard.DIALPAD]);
  expect([await press('Audio'), mute.mock.calls.length]).toEqual([undefined, 1]);
  expect([await press('Dialpad'), await press('Dialpad')]).toEqual([CallCard.DIALPAD, undefined]);
  expect([await press('Dialpad'), await press('Record')]).toEqual([
    CallCard.DIALPAD,
    CallCard.START_RECORDING,
  ]);
});
