/*
 * Sends a feed's address over ShowImportChannel and turns the channel's events into the state of
 * the form. The effect registers its listeners, then subscribes with the account's token;
 * unmounting or a new token undoes both. Submitting gives no result by itself: it arrives later as
 * `validated`, which leads to the list of shows, or as `errors`. The account's `active_rss_import`
 * tells of an import that is already there, and as long as it does, no other can be sent.
 */
import { useEffect, useState } from 'react';
import { useNavigate } from 'react-router';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { Account } from '@/session/account';
import { Alert } from '@/ui/alert/Alert';
import { Button, buttonClasses } from '@/ui/button/Button';
import { FormError, type FormErrorValue } from '@/ui/form/FormError';
import { TextField } from '@/ui/form/TextField';
import { Page, PageHead } from '@/ui/frames/Page';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { ShowImportChannel } from '../data';

/** Brings in a podcast that has a feed elsewhere. The service reads it; this says what came of it. */
export function ImportShowForm() {
  const navigate = useNavigate();
  const token = useStore(Account, () => Account.get('token'));
  const running = useStore(Account, () => Account.get('active_rss_import'));
  const [url, setUrl] = useState('');
  const [error, setError] = useState<FormErrorValue>();
  const [isConnected, setConnected] = useState(false);
  const [isSubmitted, setSubmitted] = useState(false);

  useEffect(() => {
    const ends = [
      ShowImportChannel.listen('CHANNEL_CONNECTED', () => {
        setConnected(true);
        // Only the connection's own error is withdrawn here. A message about the import stays
        // until it is closed or replaced, even if the channel connects again.
        setError((last) => (last === 'import_show.error.connection' ? undefined : last));
      }),
      // whether the import goes on without us nobody can tell: the form is free again
      ShowImportChannel.listen('CHANNEL_DISCONNECTED', () => {
        setConnected(false);
        setSubmitted(false);
      }),
      ShowImportChannel.listen('CHANNEL_RECONNECTED', () => setConnected(true)),
      ShowImportChannel.listen('CHANNEL_REJECTED', () => {
        setConnected(false);
        setError('import_show.error.connection');
      }),
      ShowImportChannel.listen('errors', (message) => {
        // The typed address is kept and the field opens again, so it can be corrected and sent
        // once more.
        setError({ message: message.error });
        setSubmitted(false);
      }),
      ShowImportChannel.listen('validated', () => {
        Toasts.success(<Text id="import_show.success" />);
        navigate(Paths.SHOWS);
      }),
    ];
    // Comes after the listeners, so that an event raised while subscribing already finds them.
    ShowImportChannel.subscribe({ account_token: token });
    return () => {
      // The listeners end first, so whatever unsubscribing raises no longer sets state in this
      // form.
      for (const end of ends) end();
      ShowImportChannel.unsubscribe();
    };
  }, [token, navigate]);

  // Two tests of the same record: an import in whatever status blocks the button, but only one
  // that is 'validated' puts its address into the field and locks it.
  const isRunning = running?.status === 'validated';
  const canImport = isConnected && !running && !isSubmitted;
  return (
    <Page kind="narrow">
      <PageHead title={<Text id="import_show.heading" />} />
      <div className="stack stack--wide">
        <p>
          <Text id="import_show.description_1" /> <Text id="import_show.description_2" />
        </p>
        <p>
          <Text id="import_show.description_3" />
        </p>
        <Alert
          open={error !== undefined}
          type="error"
          closable
          onClosed={() => setError(undefined)}
          message={
            <>
              <Text id="import_show.error" /> {error && <FormError error={error} />}
            </>
          }
        />
        <form
          className="stack"
          onSubmit={(event) => {
            // Otherwise the browser would send the form itself and load the page anew, which would
            // also cut the channel.
            event.preventDefault();
            if (!canImport) return;
            // Blocks a second submission from the next render on. `errors` and a lost connection
            // clear it; `validated` doesn't need to, because the page is left then.
            setSubmitted(true);
            ShowImportChannel.import(url);
          }}
        >
          <TextField
            id="url"
            name="url"
            autoFocus={Platform.isAutoFocusAllowed()}
            label={<Text id="import_show.input.placeholder" />}
            value={isRunning ? running.url : url}
            disabled={isRunning || isSubmitted}
            note={(isRunning || isSubmitted) && <Text id="import_show.importing.description" />}
            onChange={({ target }) => setUrl(target.value)}
          />
          <div className="line">
            <Button type="submit" disabled={!canImport}>
              <Text id="import_show.import_button" />
            </Button>
            <Link id="back" to={Paths.SHOWS} className={buttonClasses({ look: 'tertiary' })}>
              <Text id="buttons.back" />
            </Link>
          </div>
        </form>
      </div>
    </Page>
  );
}
