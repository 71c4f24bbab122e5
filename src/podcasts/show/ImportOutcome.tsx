/*
 * Tells the host how an import ended when items failed or were older, and stays away otherwise.
 * Retrying and closing both report to the server through `settle`, which differs just in its flag
 * and shows an error as a toast.
 */
import { useState } from 'react';
import { Alert } from '@/ui/alert/Alert';
import { FormError } from '@/ui/form/FormError';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { type Show, ShowAPI } from '../data';

/** What of a podcast elsewhere couldn't be brought in, and why. */
export function ImportOutcome({ show }: { show: Show }) {
  const [isBusy, setBusy] = useState(false);
  const outcome = show.rss_import;
  if (!outcome || (outcome.failed === 0 && outcome.older === 0)) return null;
  // `failures` may list fewer than `failed` counts: with 12 failed and 10 listed, a last line
  // speaks of 2 more. Failures set the tone, and `older` becomes the headline when nothing failed.
  const { failed, failures, older } = outcome;
  const settle = async (again: boolean) => {
    // A second click, or closing during a retry, is ignored until the first call has answered.
    if (isBusy) return;
    setBusy(true);
    const { error } = await ShowAPI.settleImport(show.slug, again);
    setBusy(false);
    if (error !== undefined) Toasts.error(<FormError error={error} />);
  };
  return (
    <Alert
      open
      type={failed > 0 ? 'warning' : 'info'}
      message={
        failed > 0 ? (
          <Text id="import_show.failures" values={{ count: failed }} />
        ) : (
          <Text id="import_show.older" values={{ count: older }} />
        )
      }
      button={failed > 0 && <Text id="buttons.retry" />}
      onButtonClick={() => void settle(true)}
      closable
      onClosed={() => void settle(false)}
    >
      {failed > 0 && (
        <ul className="import-failures small">
          {failures.map(({ id, subject, reason }) => (
            <li key={id}>
              <b className="strong">{subject ?? <Text id="import_show.cover" />}</b> {reason}
            </li>
          ))}
          {failed > failures.length && (
            <li>
              <Text id="import_show.more_failures" values={{ count: failed - failures.length }} />
            </li>
          )}
        </ul>
      )}
      {failed > 0 && older > 0 && (
        <p className="small">
          <Text id="import_show.older" values={{ count: older }} />
        </p>
      )}
    </Alert>
  );
}
