/*
 * Shows the last error of the UnreadMessages store above the chat until the reader closes it or a
 * message of their own is created.
 */
import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { errorText } from '@/locales';
import { Alert } from '@/ui/alert/Alert';
import { Text } from '@/ui/text';
import { UnreadMessages } from '../messages/UnreadMessages';

/** Why the service didn't take the last message. The next one that it takes settles it. */
export function ChatErrorBanner() {
  const [error, setError] = useState<string>();
  useStore(UnreadMessages, null, {
    event: 'ERROR',
    // A reason that isn't a string clears the banner too.
    onEvent: (reason) => setError(typeof reason === 'string' ? reason : undefined),
  });
  useStore(UnreadMessages, null, {
    event: 'CREATE',
    // Messages from other people leave the error standing, since they say nothing about the
    // reader's own.
    onEvent: ({ sentByMe }) => sentByMe && setError(undefined),
  });
  return (
    <Alert
      open={error !== undefined}
      type="error"
      closable
      onClosed={() => setError(undefined)}
      message={error && <Text id={errorText(error)} />}
    />
  );
}
