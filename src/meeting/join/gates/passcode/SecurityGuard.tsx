import { type ReactNode, useEffect } from 'react';
import { AdditionalSecurityType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { ConferenceCall, ConferenceCallActions } from '@/meeting/state';
import { Loading } from '@/ui/loading/Loading';
import { PasscodePage } from './PasscodePage';
import { SecurityAPI } from './SecurityAPI';
import { SecurityStore } from './SecurityStore';

type Props = { additionalSecurityType: AdditionalSecurityType; children: ReactNode };

const hasKey = () => Boolean(ConferenceCall.isLoaded() && ConferenceCall.getParticipantToken());

/**
 * Lets those into the meeting who have its key. The service gives it to whoever may come in: by who they are, or by
 * the passcode that they are asked for here.
 */
export function SecurityGuard({ additionalSecurityType, children }: Props) {
  const isOpen = useStore(ConferenceCall, hasKey);
  const access = useStore(SecurityStore, SecurityStore.getAccess);
  useEffect(() => {
    if (isOpen) return;
    if (access === 'unknown') void SecurityAPI.requestPasscodeBypass();
    if (access === 'allowed') ConferenceCallActions.reload();
  }, [isOpen, access]);
  if (isOpen) return children;
  if (access === 'unknown') return <Loading centered />;
  const isUnique = additionalSecurityType === AdditionalSecurityType.UNIQUE_PASSCODES;
  return <PasscodePage kind={isUnique ? 'unique' : 'shared'} />;
}
