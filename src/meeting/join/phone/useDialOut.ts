/*
 * Holds the number being typed and follows one call to it. `call` sends the request; the service's
 * answer brings a participant id, and from then on the status of that participant in the store
 * drives progress, errors and `onAnswered`. `hangUp` needs that id too, so one that comes earlier
 * is kept in a ref until the id is there.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { InviteMethod, LocalKeys } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { PhoneNumberUtils } from '@/core/phone';
import { Platform } from '@/core/platform';
import type { MessageId } from '@/locales';
import { ConferenceCall, isFinalDialoutStatus, ParticipantActions, ParticipantStore } from '@/meeting/state';
import { type CalledNumber, dialled, noNumber } from './calledNumber';

/**
 * Countries with a message of their own; the others fall back to the general one in `change`.
 */
const EXAMPLES: Readonly<Record<string, MessageId>> = {
  us: 'phone_join_modal.error.phone_number.us',
  ca: 'phone_join_modal.error.phone_number.ca',
  gb: 'phone_join_modal.error.phone_number.gb',
};

/** Most countries' numbers have 11 or 12 digits; the others are looked up. */
const isValid = ({ phone_number }: CalledNumber) =>
  /^\d{11,12}$/.test(phone_number) || PhoneNumberUtils.isValidPhoneNumber(`+${phone_number}`);

/** The number of the last time. It is kept only while nobody looks at it. */
function takeRememberedNumber(): CalledNumber | undefined {
  const text = Platform.getLocalValue(LocalKeys.DIAL_OUT_NUMBER);
  if (!text) return undefined;
  // Cleared before it is parsed, so that a broken text is dropped as well and doesn't fail again
  // next time.
  Platform.clearLocalValue(LocalKeys.DIAL_OUT_NUMBER);
  try {
    const { country_code, phone_number } = JSON.parse(text);
    return { country_code: String(country_code), phone_number: String(phone_number).replace(/\D/g, '') };
  } catch {
    return undefined;
  }
}

/** Has the service call the viewer's own telephone, and follows the call. `onAnswered`: they are on the line. */
export function useDialOut(onAnswered: () => void) {
  // Passed as a function, because taking the remembered number also deletes it: it must not run at
  // each render.
  const [number, setNumber] = useState(() => takeRememberedNumber() ?? noNumber());
  // Kept after a call has ended, so that calling again reaches the same participant.
  const [participantId, setParticipantId] = useState<number>();
  /** Before the service has answered that it calls. */
  const hasHungUp = useRef(false);
  const [isCalling, setCalling] = useState(false);
  const [errorId, setErrorId] = useState<MessageId>();

  useStore(ConferenceCall, null, {
    event: 'ADD_PARTICIPANTS_DIALOUT_SELF_SUCCESS',
    onEvent: ({ id }) => {
      setParticipantId(id);
      if (hasHungUp.current) ParticipantActions.cancelDialOut(id);
    },
  });
  useStore(ConferenceCall, null, {
    event: 'ADD_PARTICIPANTS_ERROR',
    onEvent: (method) => {
      // The event tells of other ways to invite too; their errors don't concern this call.
      if (method !== InviteMethod.DIAL_OUT) return;
      setCalling(false);
      setErrorId('phone_join_modal.dial_out_status.notenabled');
    },
  });
  const status = useStore(ParticipantStore, () =>
    participantId === undefined ? undefined : ParticipantStore.get(participantId)?.dialout_status,
  );
  // An answered call leaves `isCalling` as it is, so the progress stays on until the caller moves
  // on. `onAnswered` has to keep its identity between renders: a new function would run this again
  // and report the same answer twice.
  useEffect(() => {
    if (!status) return;
    if (status === 'answered') {
      onAnswered();
      return;
    }
    const isOver = isFinalDialoutStatus(status);
    setCalling(!isOver);
    setErrorId(isOver ? `phone_join_modal.dial_out_status.${status}` : undefined);
  }, [status, onAnswered]);

  const change = useCallback((next: CalledNumber) => {
    // Up to two digits nobody is corrected: in us, 12 passes in silence, while 120 shows the
    // example.
    const isTyped = next.phone_number.length > 2;
    setNumber(next);
    setErrorId(
      isTyped && !isValid(next)
        ? (EXAMPLES[next.country_code] ?? 'phone_join_modal.error.phone_number')
        : undefined,
    );
  }, []);
  const call = () => {
    // A hang-up of the call before would otherwise cancel this one as soon as its id arrives.
    hasHungUp.current = false;
    setErrorId(undefined);
    setCalling(true);
    const target = { ...number, phone_number: dialled(number.phone_number) };
    void ParticipantActions.dialOut({ participant_id: participantId, target, to_self: true });
  };
  const hangUp = () => {
    hasHungUp.current = true;
    if (participantId !== undefined) ParticipantActions.cancelDialOut(participantId);
  };
  // When somebody calls again, the store can still hold the end of the last call, such as
  // cancelled. `progress` gives 'new' in its place until the status moves.
  return {
    number,
    change,
    isValid: isValid(number),
    /** What is going on, while they are called. */
    progress: isCalling ? (isFinalDialoutStatus(status) ? 'new' : (status ?? 'new')) : undefined,
    errorId,
    call,
    hangUp,
  };
}
