/*
 * Collects names and email addresses in up to ten rows and invites these people as hosts in a
 * single request. Submitting the form runs invite, whose answer decides what follows: go on, show
 * an error above the rows, or replace the rows by a warning. After that warning the same form only
 * goes on, so nobody is sent a second time.
 */
import { useRef, useState } from 'react';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { FormError, type FormErrorValue } from '@/ui/form/FormError';
import { ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { UserActions } from '../users/data';

/**
 * The button that adds a row disappears once there are this many.
 */
const MOST = 10;
/**
 * The key identifies a row regardless of its place, which shifts when a row above it is removed.
 */
type Row = { readonly key: number; readonly name: string; readonly email: string };
type Count = { readonly successes: number; readonly failures: number };

/** Asks whom else the company should have as hosts. What was typed stays until somebody could be invited. */
export function SetupInviteUsersStep({ company, onNext }: { company: number; onNext: () => void }) {
  const say = useMessage();
  // Only ever counts up, so keys aren't reused: after the row with key 1 is removed, the next one
  // gets 2. Counting the rows instead could give two rows the same key.
  const lastKey = useRef(0);
  const [rows, setRows] = useState<readonly Row[]>([{ key: 0, name: '', email: '' }]);
  const [error, setError] = useState<FormErrorValue>();
  /** Some could be invited and some couldn't: sending all again would invite the first ones twice. */
  const [partly, setPartly] = useState<Count>();
  const [isSending, setSending] = useState(false);

  // Replaces only the row with this key and leaves the others as they are.
  const change = (key: number, values: Partial<Row>) =>
    setRows(rows.map((row) => (row.key === key ? { ...row, ...values } : row)));
  // Nothing typed at all means that nobody is to be invited, and the step is passed without a
  // request. Otherwise the rows are kept while the request runs, so they can be corrected if it
  // fails.
  async function invite() {
    // Spaces alone count as nothing: a name of "  " becomes "" and doesn't make a row filled.
    const people = rows.map(({ name, email }) => ({ name: name.trim(), email: email.trim() }));
    if (!people.some(({ name, email }) => name || email)) return onNext();
    setError(undefined);
    setSending(true);
    const answer = await UserActions.createMultiple(
      company,
      people.map((person) => ({ ...person, admin: false })),
    );
    setSending(false);
    // Three people can end in three ways: 3 successes and 0 failures goes on, 2 and 1 shows the
    // warning with both counts, 0 and 3 shows an error and leaves the rows for another try. An
    // answer with an error of its own is shown as it is.
    if ('error' in answer) setError(answer.error);
    else if (!answer.failures) onNext();
    else if (answer.successes) setPartly(answer);
    else setError('set_up.invite_users.error.multiple_invites');
  }
  return (
    <form
      noValidate
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault();
        // The Enter key can submit too, so a request under way is checked for here and not just at
        // the button.
        if (!isSending) void (partly ? onNext() : invite());
      }}
    >
      <ModalHeader>
        <ModalTitle>
          <Text id="set_up.invite_users.title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody className="stack">
        <p>
          <Text id="set_up.invite_users.description.billing_disabled" />
        </p>
        <Alert
          open={error !== undefined}
          type="error"
          message={error && <FormError error={error} />}
          closable
          onClosed={() => setError(undefined)}
        />
        {partly ? (
          <Alert
            open
            type="warning"
            message={<Text id="set_up.invite_users.warning.multiple_invites" values={{ ...partly }} />}
          />
        ) : (
          <>
            {rows.map(({ key, name, email }, place) => (
              <div key={key} className="introduction__row">
                <input
                  className="field__input"
                  aria-label={`${say('set_up.invite_users.name_placeholder')} ${place + 1}`}
                  placeholder={say('set_up.invite_users.name_placeholder')}
                  autoComplete="off"
                  value={name}
                  onChange={({ target }) => change(key, { name: target.value })}
                />
                <input
                  className="field__input"
                  type="email"
                  aria-label={`${say('set_up.invite_users.email_placeholder')} ${place + 1}`}
                  placeholder={say('set_up.invite_users.email_placeholder')}
                  autoComplete="off"
                  value={email}
                  onChange={({ target }) => change(key, { email: target.value })}
                />
                {place > 0 && (
                  <IconButton
                    icon="remove"
                    label={`${say('buttons.remove')} ${place + 1}`}
                    onClick={() => setRows(rows.filter((row) => row.key !== key))}
                  />
                )}
              </div>
            ))}
            {rows.length < MOST && (
              <Button
                look="tertiary"
                icon="add"
                onClick={() => setRows([...rows, { key: ++lastKey.current, name: '', email: '' }])}
              >
                <Text id="set_up.invite_users.button.add_host" />
              </Button>
            )}
          </>
        )}
      </ModalBody>
      <ModalFooter>
        <Button id="skip-button" look="tertiary" disabled={isSending} onClick={onNext}>
          <Text id="buttons.skip" />
        </Button>
        {partly ? (
          <Button id="continue-button" type="submit">
            <Text id="buttons.continue" />
          </Button>
        ) : (
          <LoadingButton id="invite-button" text={<Text id="buttons.next" />} loading={isSending} />
        )}
      </ModalFooter>
    </form>
  );
}
