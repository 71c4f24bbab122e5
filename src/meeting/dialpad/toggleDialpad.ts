/*
 * Offers a button that opens and closes the dialpad card. The command follows the stores it reads:
 * look gives nothing unless a telephone was called, and otherwise describes the button by whether
 * the card is open. Running it reads that state again and dispatches the opposite.
 */
import { sliceStore } from '@/core/slices';
import { CallCard, cards, getOpenCard } from '@/meeting/cards';
import { Command } from '@/meeting/commands/Command';
import { isAloneOrWithPhone } from '@/meeting/commands/isCallForTwo';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { getTelephone } from './digits';

const isOpen = () => getOpenCard(sliceStore.getState()) === CallCard.DIALPAD;

/** A call to a telephone, or a meeting that has called one. */
function hasCalled(): boolean {
  // Decided first, so the moderator's role isn't asked for in this case.
  if (ConferenceCall.get('is_p2p_out')) return isAloneOrWithPhone();
  return ParticipantStore.isCurrentModerator() && getTelephone()?.dialout_status === 'answered';
}

/** The keys of the telephone that was called. */
export const toggleDialpad = new Command({
  follows: [ConferenceCall, ParticipantStore, sliceStore],
  look() {
    if (!hasCalled()) return undefined;
    return {
      icon: 'star-of-life',
      label: 'button_bar.dialpad',
      ...(!isOpen() && { tooltip: 'button_bar.dialpad_tooltip' }),
      state: isOpen() ? 'open' : 'closed',
      isPossible: true,
    };
  },
  run: () =>
    void sliceStore.dispatch(isOpen() ? cards.close(CallCard.DIALPAD) : cards.show(CallCard.DIALPAD)),
});
