/*
 * Shows the most important status message as a bar and, once nothing is wrong any more, a short
 * notice that the fault is mended. StatusMessageStore chooses the message; closing it goes back
 * there as an action, so that the next in rank can take its place. The notice is local to the bar
 * and isn't held in the store.
 */
import { useEffect, useRef, useState } from 'react';
import { dispatch, useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import type { MessageId } from '@/locales';
import { NotificationBar } from '@/ui/bar/NotificationBar';
import { classes } from '@/ui/classes';
import { Text } from '@/ui/text';
import { StatusMessageStore } from './StatusMessageStore';
import { StatusMessageView } from './StatusMessageView';
import './status-message.css';

const RESOLVED_MS = 5_000;

/** Says for a while that something is in order again, unless the viewer had closed it or something else is wrong. */
function useResolvedMessage(message: ReturnType<typeof StatusMessageStore.getMessage>) {
  const [resolved, setResolved] = useState<MessageId>();
  const before = useRef(message);
  // A ref, since noting the event needs no render; the effect below reads it at the next change of
  // message and resets it.
  const wentSilently = useRef(false);
  useStore(StatusMessageStore, null, {
    event: 'CLEAR_STATUS_MESSAGE',
    onEvent: () => {
      wentSilently.current = true;
    },
  });
  useEffect(() => {
    const last = before.current;
    before.current = message;
    // MIC_NOT_WORKING followed by nothing gives its resolved text. Followed by another message, or
    // closed by the viewer, it gives undefined, as does an entry without such a text.
    setResolved(message || wentSilently.current ? undefined : last?.resolvedMessage);
    wentSilently.current = false;
  }, [message]);
  useEffect(() => {
    if (!resolved) return undefined;
    const timer = setTimeout(() => setResolved(undefined), RESOLVED_MS);
    return () => clearTimeout(timer);
  }, [resolved]);
  return [resolved, () => setResolved(undefined)] as const;
}

/** The one thing that is most in need of the viewer's attention. */
export function StatusMessageBar() {
  const message = useStore(StatusMessageStore, StatusMessageStore.getMessage);
  const hasHelpPages = useStore(Features, () => Features.enabled('FEATURE_FLAG_DIAL_IN_INSTRUCTIONS'));
  const [resolved, closeResolved] = useResolvedMessage(message);
  // Comes before the notice, which may still be set in this render: the effect clears it
  // afterwards.
  if (message)
    return (
      <div key={message.key} className={classes('status-bar', message.usesOverlay && 'status-bar--overlay')}>
        <StatusMessageView
          message={message}
          onClose={() => dispatch({ type: 'CLEAR_STATUS_MESSAGE', key: message.key })}
          hideButton={!hasHelpPages || Platform.isIframe()}
        />
      </div>
    );
  if (!resolved) return null;
  return (
    <div key={resolved} className="status-bar">
      <NotificationBar
        color="success"
        size="small"
        icon="check"
        message={<Text id={resolved} />}
        closable
        onClosed={closeResolved}
      />
    </div>
  );
}
