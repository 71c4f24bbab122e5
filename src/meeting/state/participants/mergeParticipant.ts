import { isEqual } from 'es-toolkit';
import { OnCallStatus } from '@/core/constants';
import { mergeRecord } from '@/core/records';
import type { DialOutEntry, ParticipantRecord, ReceivedParticipant } from './ParticipantRecord';
import { participantFlags } from './participantFlags';

/** A participant whose record hasn't arrived has only the fields that the client itself keeps. */
export type HeldParticipant = Partial<ParticipantRecord>;

const WATCHING: readonly (OnCallStatus | undefined)[] = [
  OnCallStatus.LEFT_CALL,
  OnCallStatus.NEVER_ON_CALL,
  OnCallStatus.JOINING_CALL,
];

/** Lays a pushed record over the held one. Answers nothing for a part of somebody we don't know. */
export function mergeParticipant(
  held: HeldParticipant | undefined,
  pushed: ReceivedParticipant,
  ownId: number | undefined,
  now: number,
): ParticipantRecord | undefined {
  const { msg_type, partials = [], ...sent } = pushed;
  const isPart = msg_type === 'partial';
  if (isPart && held?.id === undefined) return undefined;
  const isKept = (key: string) => partials.includes(key) && held?.[key as keyof HeldParticipant];
  const fields = Object.fromEntries(Object.entries(sent).filter(([key]) => !isKept(key))) as typeof sent;

  const sentCallStatus = fields.on_call_status ?? held?.sentCallStatus;
  const laid = {
    ...(mergeRecord<object>(held ?? {}, fields) as HeldParticipant & ReceivedParticipant),
    name: fields.name ?? held?.name ?? '',
    ...(sentCallStatus && { on_call_status: sentCallStatus, sentCallStatus }),
    // An old error must not outlive the next request.
    ...('switch_video_result' in fields && { switch_video_result: fields.switch_video_result }),
    ...(!isPart && { canSeeOurVideo: true }),
  };
  const flags = participantFlags(laid, ownId);
  const isWatching = laid.viewing_call && WATCHING.includes(sentCallStatus);
  const next = {
    ...laid,
    ...flags,
    ...(isWatching && { on_call_status: OnCallStatus.VIEWING_CALL }),
    ...muteTimes(held, flags.isMuted, now),
  };
  return held && isEqual(held, next) ? (held as ParticipantRecord) : next;
}

/** Since when somebody is muted, or isn't; nothing while that stays as it was. */
export function muteTimes(held: HeldParticipant | undefined, isMuted: boolean, now: number) {
  if (held?.isMuted === isMuted) return undefined;
  return isMuted
    ? { mutedTimestamp: now, unmutedTimestamp: 0 }
    : { mutedTimestamp: Number.POSITIVE_INFINITY, unmutedTimestamp: now };
}

/** The attempt to reach somebody by phone that a pushed record, or a part of one, tells of. */
export function dialOutOf(
  pushed: ReceivedParticipant,
  held: DialOutEntry | undefined,
): DialOutEntry | undefined {
  // the service sends only what has changed: how the call goes, but not the number again
  const { dialout_phone_number: phoneNumber = held?.phoneNumber, dialout_status } = pushed;
  if (!phoneNumber) return undefined;
  const before = dialout_status === 'new' ? undefined : held;
  return {
    ...held,
    id: pushed.id,
    phoneNumber,
    ...given('personId', pushed.person_id),
    ...given('onCallStatus', pushed.on_call_status),
    ...given('dialoutStatus', dialout_status),
    ...given('countryCode', pushed.dialout_country_code),
    ...given('dialAttempts', pushed.dialout_dial_attempts),
    wasShown: before?.wasShown ?? false,
    visible: true,
  };
}

const given = <K extends string, V>(key: K, value: V | undefined) =>
  value === undefined ? undefined : ({ [key]: value } as Record<K, V>);
