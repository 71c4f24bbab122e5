// @vitest-environment jsdom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { lazy, Suspense } from 'react';
import { Route, Routes } from 'react-router';
import { expect, it, vi } from 'vitest';
import { RequestHelper } from '@/core/requests';
import texts from '@/locales/en/common/shell.json';
import { SavingForm } from '@/ui/form/SavingForm';
import { useSaving } from '@/ui/form/useSaving';
import { InLanguage } from '@/ui/text/InEnglish';
import { AppRouter } from './AppRouter';

it('lets a form save once, though the page that the save leads to takes a while to come', async () => {
  RequestHelper.navigate('/form');
  const onSave = vi.fn(async () => ({ data: {} }));
  // Does nothing until React first renders `Next` and calls the loader; from then on it holds the
  // release of the page.
  let arrive = () => {};
  const Next = lazy(
    () =>
      new Promise<{ default: () => string }>((resolve) => {
        arrive = () => resolve({ default: () => 'the next page' });
      }),
  );
  function Form() {
    const goOn = () => RequestHelper.navigate('/next');
    return (
      <SavingForm saving={useSaving()} onSave={onSave} onSaved={goOn}>
        fields
      </SavingForm>
    );
  }
  render(
    <InLanguage messages={texts}>
      <AppRouter>
        <Suspense>
          <Routes>
            <Route path="/form" element={<Form />} />
            <Route path="/next" element={<Next />} />
          </Routes>
        </Suspense>
      </AppRouter>
    </InLanguage>,
  );
  // Each click has its own `act`, so the first save has settled and navigated before the second
  // click. `getByRole` throws when there is no visible button, so the form must still be on screen
  // while the next page is awaited.
  for (const _ of [1, 2]) await act(async () => void fireEvent.click(screen.getByRole('button')));
  expect(onSave).toHaveBeenCalledTimes(1);
  // Released only after the count, which keeps the second click inside the wait that is being
  // tested.
  await act(async () => arrive());
  expect(screen.getByText('the next page')).toBeTruthy();
});
