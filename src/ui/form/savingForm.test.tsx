// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { type Outcome, RequestHelper } from '@/core/requests';
import texts from '@/locales/en/common/shell.json';
import { InLanguage } from '../text/InEnglish';
import { SavingForm } from './SavingForm';
import { useSaving } from './useSaving';

afterEach(cleanup);

it.each([
  ['/form', 1],
  ['/elsewhere', 0],
])('leads on those who have waited at /form for the answer: %s', async (place, times) => {
  RequestHelper.navigate('/form');
  // Becomes the pending save's own `resolve`, so the test decides when the answer comes.
  let answer = (_: Outcome) => {};
  const goOn = vi.fn();
  function Page() {
    const onSave = () =>
      new Promise<Outcome>((resolve) => {
        answer = resolve;
      });
    return (
      <SavingForm saving={useSaving()} onSave={onSave} onSaved={goOn}>
        fields
      </SavingForm>
    );
  }
  render(
    <InLanguage messages={texts}>
      <Page />
    </InLanguage>,
  );
  // The async `act` lets the submit get as far as `onSave`, without which `answer` would still do
  // nothing.
  await act(async () => void fireEvent.click(screen.getByRole('button', { name: 'Save' })));
  // Happens between sending and answer. Going to "/form" again counts as having stayed, so
  // `onSaved` is called once; at "/elsewhere" the save succeeds just the same, but `onSaved` isn't
  // called.
  RequestHelper.navigate(place);
  await act(async () => answer({ data: {} }));
  expect(goOn).toHaveBeenCalledTimes(times);
});
