// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ContactStore } from '@/addressbook';
import { dispatch } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { applyDefaultFeatureFlags } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { InEnglish } from '@/ui/text/InEnglish';
import { SchedulingDetailsStore as Form } from '../../details';
import { isToModerate, toggleModerator, uninvite } from './guests';
import { ParticipantsStep } from './ParticipantsStep';

/**
 * "ann" matches both Ann and Annika, while "annika" matches one of them. Bo has a phone but no
 * address, and stands for somebody who can't be invited by mail.
 */
const ann = { id: 1, name: 'Ann Lee', email: 'ann@x.com', has_account: true };
const annika = { id: 2, name: 'Annika', email: 'annika@x.com' };
const phone = { id: 3, name: 'Bo', mobile_phone: '4670' };

/** The service gives each new contact the next number, when the test lets it. */
let answers: (() => void)[];
/**
 * Releases the oldest waiting request, and act lets React finish the updates that follow. With
 * none waiting it does nothing.
 */
const answer = () => act(async () => answers.shift()?.());

beforeEach(() => {
  applyDefaultFeatureFlags();
  answers = [];
  vi.spyOn(errorReporter, 'sendError').mockReturnValue();
  // Requests stay open until a test calls answer, which makes the time before the service has
  // replied visible. A name that begins with "no" is refused; otherwise the contact comes back
  // with id 100, the '100' that a test expects below.
  vi.spyOn(RequestHelper, 'postJSON').mockImplementation(
    (_, contact) =>
      new Promise((resolve, reject) => {
        const { name } = contact as { name: string };
        answers.push(() =>
          name.startsWith('no')
            ? reject(new Error('away'))
            : resolve([{ ...(contact as object), id: 100 }] as never),
        );
      }),
  );
  // The stores are modules and outlive a test, so signing out has to come before the contacts and
  // the group are put in.
  dispatch({ type: 'ACCOUNT_SIGN_OUT' });
  dispatch({ type: 'RECEIVE_CONTACTS', contacts: [ann, annika, phone] });
  dispatch({ type: 'RECEIVE_GROUPS', groups: [{ id: 9, name: 'Zoo', members: [2, 3] }] });
  render(<ParticipantsStep open={() => {}} wasPressed={false} />, { wrapper: InEnglish });
});
afterEach(cleanup);

const field = () => screen.getByRole('combobox');
const type = (text: string) => userEvent.type(field(), text);
const guests = () => Form.getSelectedParticipants();

it('invites whom the words mean now, and nobody by a stray Enter', async () => {
  await type('{Enter}');
  expect(guests()).toEqual([]);
  await type('ann{Enter}');
  await type('annika{Enter}');
  await type('zoo{Enter}');
  await type('bo{Enter}');
  // The group adds nobody: Annika is in already and Bo can't be invited, which is also why his own
  // name has no effect.
  expect(guests()).toEqual(['1', '2']);
  await type('{Backspace}');
  expect(guests()).toEqual(['1']);
  // Ann is invited already, and the arrow leads on to Annika.
  await type('ann{ArrowDown}{Enter}');
  expect(guests()).toEqual(['1', '2']);
});

it('takes a list of addresses when it is complete, not while it is typed', async () => {
  await type('ann@x.com, "Lind, Nora" <nora@y.co');
  // the comma ended the first address, the second isn't whole yet
  expect([guests(), (field() as HTMLInputElement).value]).toEqual([['1'], ' "Lind, Nora" <nora@y.co']);
  await type('m>{Enter}');
  expect(ContactStore.pending()).toMatchObject([{ name: 'Lind, Nora', email: 'nora@y.com' }]);
  // The two lists differ while a contact is pending: the selected ones count Nora already, whereas
  // getParticipants has only Ann until the service gives Nora an id.
  expect([guests().length, Form.getParticipants()]).toEqual([2, ['1']]);
  await answer();
  expect(Form.getParticipants()).toEqual(['1', '100']);

  await userEvent.click(field());
  // Semicolon and line break both separate addresses. Three more join the two who are there, which
  // makes five.
  await userEvent.paste('annika@x.com; kim@y.com\nlee@y.com');
  expect(guests()).toHaveLength(5);
});

it('lets a complete address win over whoever else it finds', async () => {
  await type('nn@x.com{Enter}');
  expect(ContactStore.pending()).toMatchObject([{ email: 'nn@x.com' }]);
});

it('takes an address from whoever goes on without Enter, and not when they look at another window', async () => {
  await type('kim@y.co');
  // The event is fired without moving the focus, so the field is still the active element, as it
  // is when the window loses focus. The tabs below really leave it.
  fireEvent.blur(field());
  expect(guests()).toEqual([]);
  await type('m');
  // past the buttons beside the field
  while (document.activeElement !== document.body) await userEvent.tab();
  expect(ContactStore.pending()).toMatchObject([{ email: 'kim@y.com' }]);
});

it('keeps no chip of somebody whom the service refused', async () => {
  await type('nobody@x.com{Enter}');
  expect(guests()).toHaveLength(1);
  // The name made from this address begins with "no", so the service refuses it.
  await answer();
  expect([guests(), ContactStore.pending()]).toEqual([[], []]);
});

it('lets nobody lead who doesn’t come', () => {
  // Nobody is invited beforehand: making Ann moderator is what brings her in.
  act(() => toggleModerator(ContactStore.find(1)!));
  expect([guests(), isToModerate(ann)]).toEqual([['1'], true]);
  act(() => uninvite(1));
  expect([guests(), isToModerate(ann)]).toEqual([[], false]);
});
