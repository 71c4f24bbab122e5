import { getCountryCallingCode, isSupportedCountry, parsePhoneNumberFromString } from 'libphonenumber-js';
import type { Service } from '../../../ground/service';
import { wordsFor } from '../../../mails';
import { listed } from '../../../mails/called';
import { countriesOf } from '../../people/accounts/DialInNumber';
import { findAccount } from '../../people/accounts/rights';
import { linkTo } from '../../people/site/addresses';
import { isSilenced } from './admission';
import { joinKey } from './keys';
import { isOver, type Meeting } from './Meeting';
import { isModerator, isOwnTelephone, newParticipant, type Participant } from './Participant';
import { pushParticipants } from './pushes';

interface Target {
  country_code: string;
  phone_number: string;
}

const STEP_MS = 1_500;
/** There is no telephone network here: the last digit of a number says how the call is answered. */
const OUTCOMES: Record<string, Participant['dialout_status']> = { 8: 'rejected', 9: 'noanswer' };
const calls = new WeakMap<Participant, NodeJS.Timeout>();

const isUnderWay = ({ dialout_status }: Participant) =>
  dialout_status === 'new' || dialout_status === 'prenotified' || dialout_status === 'dialed';

/** A place in the meeting for somebody's telephone; with `source`, it belongs to that participant. */
export function addTelephone(
  { newId }: Pick<Service, 'newId'>,
  meeting: Meeting,
  name: string,
  source?: Participant,
): Participant {
  const telephone = newParticipant({
    id: newId(),
    person_id: source?.person_id ?? newId(),
    name,
    is_internet: false,
    source_id: source?.id ?? null,
  });
  meeting.participants.push(telephone);
  return telephone;
}

/** The telephone that somebody has beside their computer. There is one, however often they ask to be called. */
export const telephoneOf = (service: Service, meeting: Meeting, owner: Participant): Participant =>
  meeting.participants.find((one) => one.source_id === owner.id && isOwnTelephone(one)) ??
  addTelephone(service, meeting, owner.name, owner);

/** People who are there by computer have the telephone beside it, and stay when they hang up. */
const lineOf = (service: Service, meeting: Meeting, called: Participant): Participant =>
  called.viewing_call ? telephoneOf(service, meeting, called) : called;

/** Where a number is, whatever its caller says: calls cost by their country. What can't be told by it, they say. */
function countryOf(digits: string, said: string): string | undefined {
  const found = parsePhoneNumberFromString(`+${digits}`)?.country;
  const country = said.toUpperCase();
  const isThere = isSupportedCountry(country) && digits.startsWith(getCountryCallingCode(country));
  return found ?? (isThere ? country : undefined);
}

/** Calls a participant, and tells the meeting how it goes. */
export function dial(
  service: Service,
  meeting: Meeting,
  called: Participant,
  { country_code, phone_number }: Target,
  caller: Participant,
): void {
  const participant = lineOf(service, meeting, called);
  if (isUnderWay(participant)) return;
  // the host pays: whoever has the link could come under a hundred names, and call anybody
  if (!isModerator(caller))
    service.limits.count(
      `calls by guests of ${meeting.id}`,
      Math.max(100, 2 * meeting.participant_limit),
      3600,
    );
  const show = (fields: Partial<Participant>) => {
    Object.assign(participant, fields);
    pushParticipants(service, meeting, [participant]);
    service.save();
  };
  const digits = phone_number.replace(/\D/g, '');
  const country = countryOf(digits, country_code);
  const number = { phone_number: `+${digits}`, country_code: (country ?? country_code).toLowerCase() };
  // a line has one call at a time: the one before would be charged until the meeting ends
  endCall(participant);
  if (!country || !countriesOf(service.data).includes(country)) {
    show({ ...number, dialout_status: 'notenabled' });
    return;
  }
  const next: Participant['dialout_status'][] = [
    'prenotified',
    'dialed',
    OUTCOMES[digits.at(-1)!] ?? 'answered',
  ];
  const step = () => {
    const status = next.shift();
    if (!status || !isUnderWay(participant)) return;
    const isThere = status === 'answered';
    show({
      dialout_status: status,
      ...(isThere && {
        on_call_status: 'on_call',
        is_internet: false,
        // who has to be silent doesn't speak by their telephone either
        muted: isSilenced(meeting, caller) && caller.muted !== 0 ? 2 : 0,
        phone_calls: [
          ...(participant.phone_calls ?? []),
          { from: new Date().toISOString(), to: null, ...number },
        ],
      }),
    });
    calls.set(participant, setTimeout(step, STEP_MS).unref());
  };
  show({
    ...number,
    dialout_status: 'new',
    dialout_dial_attempts: participant.dialout_dial_attempts + 1,
    dialed_by: caller.id,
  });
  calls.set(participant, setTimeout(step, STEP_MS).unref());
}

/** How long a person on the phone has to come to the video before they can be asked again. */
const ASKED_MS = 60_000;

/** Sends somebody on the phone the way to the video; messages to telephones lie in the mailbox here. */
export function inviteToVideo(
  service: Service,
  meeting: Meeting,
  telephone: Participant,
  caller: Participant,
) {
  const { is_internet, phone_number, switch_video_result: held } = telephone;
  if (held && !held.error) return;
  const error = is_internet ? 'not_phone' : phone_number ? undefined : 'invalid_number';
  const result = { requestor_id: caller.id, ...(error && { error }) };
  telephone.switch_video_result = result;
  pushParticipants(service, meeting, [telephone]);
  setTimeout(() => {
    if (telephone.switch_video_result !== result || isOver(meeting)) return;
    telephone.switch_video_result = null;
    pushParticipants(service, meeting, [telephone]);
    service.save();
  }, ASKED_MS).unref();
  if (error) return;
  const query = new URLSearchParams({
    joinToken: joinKey(service, meeting, telephone.id),
    name: telephone.name,
    inviterContactName: caller.name,
  });
  const accountOf = (one: Participant) => findAccount(service.data, one.account_id);
  service.mailbox.send({
    to: phone_number!,
    subject: wordsFor(service, accountOf(telephone) ?? accountOf(caller)).comeToVideo(listed(caller.name)),
    text: linkTo(service, `/conf/call/${meeting.access_code}?${query}`),
  });
}

/** Calls end with the service; otherwise nobody could call these people again, or ask them to the video. */
export function endCallsUnderWay({ participants }: Meeting, at: string): void {
  for (const one of participants) {
    endCall(one, at);
    one.switch_video_result = null;
  }
}

/** Ends whatever rings or speaks on a participant's line. */
export function endCall(participant: Participant, at = new Date().toISOString()): void {
  clearTimeout(calls.get(participant));
  if (isUnderWay(participant)) participant.dialout_status = 'cancelled';
  if (participant.is_internet === false && participant.on_call_status === 'on_call') {
    participant.on_call_status = 'left_call';
    const call = participant.phone_calls?.at(-1);
    if (call) call.to ??= [at, call.from].sort()[1]!;
  }
}

/** Gives up the call, or ends it. */
export function hangUp(service: Service, meeting: Meeting, participant: Participant): void {
  endCall(participant);
  pushParticipants(service, meeting, [participant]);
}
