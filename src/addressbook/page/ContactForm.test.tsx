// @vitest-environment jsdom
import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { RequestHelper } from '@/core/requests';
import { InEnglish } from '@/ui/text/InEnglish';
import type { Contact } from '../contacts/Contact';
import { ContactForm } from './ContactForm';

// Only the name is edited, so only the name may be sent. The mobile number still stands in its
// field as 4930555010, which equals what the form held at first; compared with the newer
// 4930555099 it would look like a change and overwrite it.
test('leaves a number alone that came from another device while the form was open', async () => {
  const put = vi.spyOn(RequestHelper, 'putJSON').mockResolvedValue([{}]);
  const form = (mobile_phone: string) => (
    <InEnglish>
      <ContactForm
        contact={{ id: 5, name: 'Ada', email: 'ada@x.example', mobile_phone } as Contact}
        onCancel={() => undefined}
        onSaved={() => undefined}
      />
    </InEnglish>
  );
  const { container, rerender } = render(form('4930555010'));
  // Same component in the same place, so the form stays mounted and keeps its state while the
  // contact changes.
  rerender(form('4930555099'));
  fireEvent.change(container.querySelector('#name')!, { target: { value: 'Ada Blom' } });
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(put).toHaveBeenCalled());
  expect(put.mock.lastCall?.[1]).toEqual({ name: 'Ada Blom' });
});
