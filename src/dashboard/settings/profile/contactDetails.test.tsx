// @vitest-environment jsdom
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { InEnglish } from '@/ui/text/InEnglish';
import { ContactDetailsSettings } from './ContactDetailsSettings';

/**
 * Taken while the module loads, before a test overwrites the variable, so that the hook below can
 * put the machine's own zone back.
 */
const zone = process.env.TZ;
afterEach(() => {
  cleanup();
  // Assigning undefined to an entry of `process.env` would store the text "undefined", so an entry
  // that wasn't there at first is deleted instead.
  if (zone) process.env.TZ = zone;
  else delete process.env.TZ;
});
const keep = (date_of_birth: string) =>
  dispatch({
    type: 'RECEIVE_ACCOUNT',
    account: { person: { id: 1, name: 'Ada', email: 'a@x.example', date_of_birth } },
  });

// The first is how days are stored, the others are the moments at which days begin in Berlin, New York and Tokyo.
it.each(['1990-01-31T12:00:00Z', '1990-01-30T23:00:00Z', '1990-01-31T05:00:00Z', '1990-01-30T15:00:00Z'])(
  'has the same birthday everywhere (%s)',
  (stored) => {
    keep(stored);
    // Node works out local dates by the zone in `TZ` at that moment, so it is set before each
    // reading. 1990-01-30T15:00Z is still the 30th, 07:00, in Los Angeles but already the 31st in
    // Auckland; all three must give the 31st.
    const days = ['America/Los_Angeles', 'Europe/Berlin', 'Pacific/Auckland'].map((place) => {
      process.env.TZ = place;
      return Account.getPersonDateOfBirth();
    });
    expect(days).toEqual(['1990-01-31', '1990-01-31', '1990-01-31']);
  },
);

it('saves the day that it shows, and no website where only the beginning of one stands', async () => {
  process.env.TZ = 'America/New_York';
  keep('1990-01-31T12:00:00.000Z');
  vi.spyOn(Features, 'enabled').mockReturnValue(true);
  const save = vi.spyOn(RequestHelper, 'putJSON').mockResolvedValue({});
  render(
    <MemoryRouter>
      <InEnglish>
        <ContactDetailsSettings />
      </InEnglish>
    </MemoryRouter>,
  );
  // Nothing is typed: the click only moves the focus into the field, and Enter there submits the
  // form.
  await userEvent.click(screen.getByLabelText(/website/i));
  await userEvent.keyboard('{Enter}');
  // The second argument of the last call is the body; `toMatchObject` lets it hold other fields
  // too.
  expect(save.mock.lastCall?.[1]).toMatchObject({
    person: { date_of_birth: '1990-01-31T12:00:00.000Z', website: '' },
  });
});
