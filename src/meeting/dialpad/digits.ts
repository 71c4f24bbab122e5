import { ParticipantActions, ParticipantStore } from '@/meeting/state';

/** Digits pressed one after the other go out together. */
const PAUSE_MS = 1_000;

/** Who was called comes before who has called in. */
export const getTelephone = () =>
  ParticipantStore.findBy({ isPhone: true, isOnCall: true, dialout_status: 'answered' }) ??
  ParticipantStore.findBy({ isPhone: true, isOnCall: true });

let pending = '';
let timer: ReturnType<typeof setTimeout> | undefined;

export function press(digit: string): void {
  pending += digit;
  clearTimeout(timer);
  timer = setTimeout(sendPending, PAUSE_MS);
}

/** Sends what was pressed so far to the telephone that takes part. */
export function sendPending(): void {
  clearTimeout(timer);
  const digits = pending;
  pending = '';
  const telephone = getTelephone();
  if (digits && telephone) ParticipantActions.sendDigits(telephone.id, digits);
}
