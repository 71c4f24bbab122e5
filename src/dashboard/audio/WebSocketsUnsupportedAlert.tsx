/*
 * Draws an error alert with a link to a browser's download page where the platform lacks
 * WebSockets, and nothing elsewhere.
 */
import type { ReactNode } from 'react';
import { Platform } from '@/core/platform';
import { Alert } from '@/ui/alert/Alert';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';

const CHROME = 'https://www.google.com/chrome/';

/** Says in time that no meeting can open in this browser. */
export function WebSocketsUnsupportedAlert() {
  if (Platform.supportsWebSockets()) return null;
  return (
    <Alert open type="error">
      <Text
        id="alert_websockets_unsupported"
        values={{
          // Gets the words that the message marks as the link, so a translation can place them
          // where its grammar wants.
          a: (words: ReactNode) => (
            <ExternalLink href={CHROME} target="_blank">
              {words}
            </ExternalLink>
          ),
        }}
      />
    </Alert>
  );
}
