// @vitest-environment jsdom
import { cleanup, render, screen, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { InEnglish } from '@/ui/text/InEnglish';
import { SchedulingDetailsStore as Form } from '../../details';
import { PollsSetting } from './PollsSetting';

// Unmounting alone leaves saved polls in the store, as the end of the test below shows, so a
// sign-out is dispatched as well once the panel is gone.
afterEach(() => {
  cleanup();
  dispatch({ type: 'ACCOUNT_SIGN_OUT' });
});

const button = (name: string) => screen.getByRole('button', { name });
const questions = () => Form.get('polls').map(({ question }) => question);
/**
 * The keys go to whatever has the focus, so creating a poll has to put the cursor into its
 * question. Enter then leads on to the next field: `write('Where?', 'Here', 'There')` types
 * "Where?{Enter}Here{Enter}There".
 */
const write = async (question: string, ...answers: string[]) => {
  await userEvent.click(button('Create poll'));
  await userEvent.keyboard([question, ...answers].join('{Enter}'));
};

it('prepares polls, one at a time, and leaves blank options out', async () => {
  const close = vi.fn();
  render(<PollsSetting close={close} />, { wrapper: InEnglish });
  await write('Which day?', 'Monday', '   ');
  // Monday is the only option with words in it, as the second holds three spaces: one is too few
  // to save.
  expect(button('Save').getAttribute('aria-disabled')).toBe('true');
  // nothing takes the poll away while it is written
  await userEvent.click(button('Done'));
  // The click on Done had no effect: `close` has 0 calls, and the editor still stands where the
  // button for a new poll would be.
  expect([close.mock.calls.length, screen.queryByRole('button', { name: 'Create poll' })]).toEqual([0, null]);
  await userEvent.click(button('Add an option'));
  // The blank option still holds place 2 while the poll is written, so the new one is the third.
  // Saving drops the blank, which leaves Monday and Friday.
  await userEvent.type(screen.getByRole('textbox', { name: 'Option 3' }), 'Friday');
  await userEvent.click(screen.getByRole('checkbox', { name: 'Allow anonymous voting' }));
  await userEvent.click(button('Save'));
  expect(Form.get('polls')).toMatchObject([
    { question: 'Which day?', answers: [{ answer: 'Monday' }, { answer: 'Friday' }], anonymous_voting: true },
  ]);

  // A cancelled draft must not turn up among the questions that are compared below.
  await write('given up');
  await userEvent.click(button('Cancel'));
  await write('Where?', 'Here', 'There');
  await userEvent.click(button('Save'));
  expect(questions()).toEqual(['Which day?', 'Where?']);

  // the first goes, and what is changed then is the other one
  const [first] = screen.getAllByRole('button', { name: 'Delete poll' });
  // With one poll left there is a single Edit button, which `getByRole` needs: it throws when it
  // finds two.
  await userEvent.click(first!);
  await userEvent.click(button('Edit'));
  await userEvent.type(screen.getByRole('textbox', { name: 'Ask a poll question...' }), ' Now?');
  await userEvent.click(button('Save'));
  expect(questions()).toEqual(['Where? Now?']);
  expect(within(button('Poll 1 of 1 Where? Now?')).getByText('Poll 1 of 1')).toBeTruthy();
  await userEvent.click(button('Done'));
  expect(close).toHaveBeenCalledOnce();

  // whoever goes elsewhere without finishing one can still plan the meeting
  await write('Half', 'One');
  // This unmounts the panel in the middle of a draft; "Half" must not have reached the store.
  cleanup();
  expect(questions()).toEqual(['Where? Now?']);
});
