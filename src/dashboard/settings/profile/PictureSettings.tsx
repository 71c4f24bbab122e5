import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import type { Outcome } from '@/core/requests';
import type { MessageId } from '@/locales';
import { Account, AccountActions } from '@/session/account';
import { Alert } from '@/ui/alert/Alert';
import { Avatar } from '@/ui/avatar/Avatar';
import { Button } from '@/ui/button/Button';
import { DropZone } from '@/ui/drop/DropZone';
import { FormError, type FormErrorValue } from '@/ui/form/FormError';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';

/** A picture travels to the service, which then makes it fit to be seen. */
type Phase = 'idle' | 'sending' | 'processing';

/** After this the push that ends the processing was lost, with the connection perhaps: the picture is there. */
const PROCESSING_MS = 10_000;

/** How others see this person where there is no video. */
export function PictureSettings() {
  const [phase, setPhase] = useState<Phase>('idle');
  const [error, setError] = useState<FormErrorValue>();
  const [message, setMessage] = useState<MessageId>();
  const [name = '', picture] = useStore(Account, () => [Account.getPersonName(), Account.getAvatar()]);

  const tell = (news: { error?: FormErrorValue; message?: MessageId } = {}) => {
    setError(news.error);
    setMessage(news.message);
  };
  const fail = (reason: FormErrorValue = 'settings.avatar.error') => {
    setPhase('idle');
    tell({ error: reason });
  };
  const start = async (request: () => Promise<Outcome>) => {
    tell();
    setPhase('sending');
    const { error: refusal } = await request();
    if (refusal !== undefined) return fail(refusal);
    setPhase('processing');
    if (Account.getAvatar()) tell({ message: 'settings.avatar.processing' });
  };
  const finish = () => {
    setPhase('idle');
    tell({ message: Account.getAvatar() ? 'settings.avatar.updated' : 'settings.avatar.removed' });
  };
  // What comes of the processing is pushed. Other news of the account say nothing about a picture.
  useStore(Account, null, { event: 'UPDATE', onEvent: () => phase === 'processing' && finish() });
  // biome-ignore lint/correctness/useExhaustiveDependencies: one wait for each picture
  useEffect(() => {
    if (phase !== 'processing') return undefined;
    const timer = setTimeout(finish, PROCESSING_MS);
    return () => clearTimeout(timer);
  }, [phase]);
  useStore(Account, null, {
    event: 'UPDATE_ACCOUNT_AVATAR_ERROR',
    onEvent: (reason) => phase === 'processing' && fail(reason),
  });

  const isBusy = phase !== 'idle';
  return (
    <>
      <Alert
        open={Boolean(error ?? message)}
        type={error ? 'error' : 'success'}
        message={error ? <FormError error={error} /> : message && <Text id={message} />}
        closable
        onClosed={() => tell()}
      />
      <div className="line settings__picture">
        {isBusy && picture ? (
          <Loading wrapper={false} />
        ) : (
          <Avatar size="portrait" name={name} src={picture} />
        )}
        {picture && !isBusy && (
          <Button
            id="remove_button"
            look="tertiary"
            icon="trash"
            onClick={() => void start(AccountActions.removeAvatar)}
          >
            <Text id="docshare.button.remove" />
          </Button>
        )}
      </div>
      <DropZone
        id="dropzone"
        title={<Text id="settings.avatar.drop_here" />}
        note={<Text id="settings.avatar.supported_files" />}
        loading={isBusy}
        onDrop={([file]) => void start(() => AccountActions.updateAvatar(file))}
      />
    </>
  );
}
