import { throttle } from 'es-toolkit/function';
import { type ReactNode, useEffect } from 'react';
import { Dispatcher } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { AccountChannel } from '@/session/account';
import { PageVisibilityWatcher } from '../layout/PageVisibilityWatcher';

const validate = throttle(() => void RequestHelper.validateAccountSession(), 5000);

/** A page in view learns at once that its session has ended, or has become somebody else's beside it. */
function SessionEndWatcher() {
  useEffect(() => {
    const heard = Dispatcher.register(({ type }) => {
      if (type === 'REQUEST_UNAUTHORIZED') validate();
    });
    AccountChannel.on('CHANNEL_REJECTED', validate);
    return () => {
      Dispatcher.unregister(heard);
      AccountChannel.off('CHANNEL_REJECTED', validate);
    };
  }, []);
  return null;
}

interface Props {
  /** Whether no one is signed in. */
  isGuest: boolean;
  children?: ReactNode;
}

/**
 * Asks whether the account's session still holds each time its page comes back, and whenever the service refuses
 * it something; one that ended loads the page anew.
 */
export function SessionKeepAlive({ isGuest, children }: Props) {
  return (
    <>
      {children}
      {!isGuest && <PageVisibilityWatcher onVisible={validate} />}
      {!isGuest && <SessionEndWatcher />}
    </>
  );
}
