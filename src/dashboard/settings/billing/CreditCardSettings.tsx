/*
 * Shows the payment card, or the form to change it, or a pointer to the console for those whose
 * billing has moved there. The card is fetched on mounting and read from CreditCardStore, while a
 * small local state tracks changing, saved and failed.
 */
import { useEffect, useState } from 'react';
import { AdminUrls } from '@/admin/AdminUrls';
import { CreditCardActions, CreditCardStore } from '@/billing/accounts';
import { CreditCardForm, CreditCardSummary } from '@/billing/cards';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { Alert } from '@/ui/alert/Alert';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { MovedToConsole, useMovedToConsole } from './MovedToConsole';

/** The card with which the signed-in person pays. */
export function CreditCardSettings() {
  const isLoaded = useStore(CreditCardStore, () => CreditCardStore.isLoaded());
  const canChange = useStore(Account, () => Account.isAdmin() && Account.canUpdateCreditCard());
  // Undefined is the resting state, in which the summary is shown without a notice. A form that
  // closes unsaved returns to it, as does closing the success notice.
  const [state, setState] = useState<'changing' | 'saved' | 'failed'>();
  const hasMoved = useMovedToConsole();
  // Hooks have to run before the early returns below, so the card is fetched even when the console
  // notice is shown.
  useEffect(() => {
    void CreditCardActions.getCreditCard().then(({ error }) => error && setState('failed'));
  }, []);

  if (hasMoved)
    return (
      <MovedToConsole
        text="settings.credit_card.new_credit_card"
        view="settings.credit_card.new_credit_card.view"
        to={AdminUrls.buildCompanyUrl('/billing/payment-method')}
      />
    );
  // Comes before the loading test, or a failed fetch that left the store empty would show the
  // loading sign without end.
  if (state === 'failed') return <FetchFailed />;
  if (!isLoaded) return <Loading />;
  if (state === 'changing')
    return <CreditCardForm onDone={(isSaved) => setState(isSaved ? 'saved' : undefined)} />;
  return (
    <div className="stack">
      <Alert
        open={state === 'saved'}
        type="success"
        closable
        message={<Text id="settings.credit_card.update_success" />}
        onClosed={() => setState(undefined)}
      />
      <CreditCardSummary onChange={canChange && (() => setState('changing'))} />
    </div>
  );
}
