/*
 * Shows a guest's name with a link that turns it into a form. Saving closes the form before the
 * new name is sent, so an accepted one needs no further step. A refusal comes back as the store's
 * ERROR event, which puts the reason at the field and opens the form again.
 */
import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { ParticipantActions, ParticipantStore } from '@/meeting/state';
import { Account } from '@/session/account';
import { Button } from '@/ui/button/Button';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { TextField } from '@/ui/form/TextField';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';

/**
 * Both the id of the field and the place of the notice: they have to agree for the reason to
 * appear there.
 */
const FIELD = 'own-name';

/** Guests see under which name they come in, and correct it: the service remembers them from an earlier visit. */
export function OwnName({ onChanged }: { onChanged: () => void }) {
  const isGuest = useStore(Account, Account.isGuest);
  const name = useStore(ParticipantStore, () => ParticipantStore.getCurrent()?.name);
  const [isChanging, setChanging] = useState(false);
  const [notice, setNotice] = useState<FormNotice>();
  useStore(ParticipantStore, null, {
    event: 'ERROR',
    onEvent: (reason) => {
      setNotice({ content: reason, at: FIELD });
      // Needed when the refusal comes after the form has closed.
      setChanging(true);
    },
  });
  // Nothing is shown to viewers with an account, nor before the name is known.
  if (!isGuest || !name) return null;
  if (!isChanging)
    return (
      <p className="small fs-exclude">
        <Text id="join_settings.own_name" values={{ name }} />{' '}
        <Link onClick={() => setChanging(true)}>
          <Text id="buttons.change" />
        </Link>
      </p>
    );
  return (
    <GuidedForm
      notice={notice}
      onNotice={setNotice}
      onSubmit={(entries) => {
        // Spaces around the name don't count: ' Ada ' over Ada closes the form and sends nothing,
        // and neither does an empty field.
        const typed = String(entries.get('name')).trim();
        onChanged();
        setChanging(false);
        // last: a name that is refused at once keeps the form open
        if (typed && typed !== name) ParticipantActions.updateName(typed);
      }}
    >
      <TextField
        label={<Text id="login_modal.body.enter_your_name" />}
        id={FIELD}
        name="name"
        className="fs-exclude"
        autoComplete="name"
        maxLength={100}
        defaultValue={name}
        autoFocus
      />
      <Button type="submit" look="tertiary">
        <Text id="buttons.save" />
      </Button>
    </GuidedForm>
  );
}
