import { throttle } from 'es-toolkit/function';
import type { ReactNode } from 'react';
import { RequestHelper } from '@/core/requests';
import { PageVisibilityWatcher } from '../layout/PageVisibilityWatcher';

const validate = throttle(() => void RequestHelper.validateAccountSession(), 5000);

interface Props {
  /** Nobody is signed in. */
  isGuest: boolean;
  children?: ReactNode;
}

/** Asks whether the account's session still holds each time its page comes back; one that ended loads it anew. */
export function SessionKeepAlive({ isGuest, children }: Props) {
  return (
    <>
      {children}
      {!isGuest && <PageVisibilityWatcher onVisible={validate} />}
    </>
  );
}
