import { useEffect, useState } from 'react';
import { SessionKeys } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { QueryString, RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import { guestName } from '@/meeting/door';
import { keepInviterName } from '@/meeting/join';
import { ParticipantActions, ParticipantStore } from '@/meeting/state';

const KEYS = ['name', 'inviterContactName'] as const;

/** The viewer's name as the address has it. A recorder is given its name elsewhere. */
function readName(): string | undefined {
  const { name } = QueryString.parseAndRemove(RequestHelper.history.location, KEYS);
  const isRecorder = Features.enabled('FEATURE_FLAG_RECORDER_MODE');
  return (isRecorder ? Platform.getSessionValue(SessionKeys.RECORDER_NAME) : name) || undefined;
}

/** Takes the name, and who invited the viewer, out of the address. */
function clearAddress(): void {
  const { history } = RequestHelper;
  const { inviterContactName } = QueryString.parseAndRemove(history.location, KEYS, history);
  if (inviterContactName) keepInviterName(inviterContactName);
}

/** Gives the viewer the name that came with the address, or was asked for early. `refused` says why that didn't work. */
export function useNameFromAddress() {
  const [written] = useState(readName);
  const name = useStore(guestName, guestName.given) ?? written;
  const [reason, setReason] = useState<MessageId>();
  useStore(ParticipantStore, null, {
    event: 'ERROR',
    onEvent: (error) => setReason((before) => before ?? error),
  });
  const hasDefaultName = useStore(ParticipantStore, ParticipantStore.hasDefaultName);
  useEffect(() => {
    clearAddress();
    if (name) ParticipantActions.updateName(name);
  }, [name]);
  useEffect(() => guestName.forget, []);
  return {
    /** The service hasn't taken the name over yet. */
    isWaiting: name !== undefined && reason === undefined && hasDefaultName,
    refused: name && reason ? { name, reason } : undefined,
  };
}
