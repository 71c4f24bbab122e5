import type { Service } from '../../../ground/service';
import { linkTo } from '../../people/site/addresses';
import type { Meeting } from './Meeting';
import { isShutOut, type Participant } from './Participant';

const MONTH = 30 * 24 * 3600;
const YEAR = 400 * 24 * 3600;
type Tokens = Pick<Service, 'tokens'>;

/** Makes the person who opens the meeting with it a moderator ("moderatorToken" in the address). */
export const moderatorKey = ({ tokens }: Tokens, { id }: Meeting) => tokens.sign('moderator', id, MONTH);
/**
 * Lets its holder in without passcode and waiting room ("joinToken" in the address). With a telephone, they are the
 * person who is in the meeting by it already.
 */
export const joinKey = ({ tokens }: Tokens, { id }: Meeting, telephone: number | null = null) =>
  tokens.sign('join', [id, telephone], MONTH);

/** Stands for an address in links that people hand on, where anybody could read it. */
const signOf = ({ tokens }: Tokens, email: string) => tokens.mac('invited address', email);
/** Whether an invitation's key names the address of this person. Older keys have it as it is. */
export const isNamedBy = (service: Tokens, named: string, { email }: { email: string | null }): boolean =>
  email !== null && (email === named || signOf(service, email) === named);

/**
 * Where somebody comes in who was invited by mail, to a meeting or a series. Most need no more than the access code. The
 * whole audience of a webinar knows that one: a key tells who was asked onto its stage. `isEarly`: the room is open to
 * others until then, and whoever is early learns what they are invited to, and when.
 */
export function invitedAddress(
  service: Service,
  { access_code, is_webinar }: Pick<Meeting, 'access_code' | 'is_webinar'>,
  id: number,
  email: string,
  isEarly = false,
): string {
  const key = service.tokens.sign('invitation', [id, signOf(service, email), access_code], YEAR);
  const query = new URLSearchParams({
    ...(isEarly && { invitation: key }),
    ...(is_webinar && { joinToken: key }),
  });
  return linkTo(service, `/conf/call/${access_code}${query.size > 0 ? `?${query}` : ''}`);
}

export const opensAsModerator = ({ tokens }: Tokens, { id }: Meeting, key: unknown) =>
  tokens.read<number>('moderator', key) === id;

export function readJoinKey(service: Tokens, meeting: Meeting, key: unknown) {
  const { tokens } = service;
  const [id, telephone = null] = tokens.read<[number, number | null]>('join', key) ?? [];
  if (id === meeting.id) {
    // the link was sent to one person, on the telephone then and perhaps in a browser since
    const isTheirs = (one: Participant) =>
      telephone !== null && (one.id === telephone || one.source_id === telephone);
    const isOut = meeting.participants.some((one) => isTheirs(one) && isShutOut(one));
    return isOut ? undefined : { telephone };
  }
  const [, named = '', code] = tokens.read<[number, string, string]>('invitation', key) ?? [];
  const isInvited =
    meeting.is_webinar &&
    code === meeting.access_code &&
    meeting.participants.some((one) => one.rsvp !== null && !one.blocked && isNamedBy(service, named, one));
  return isInvited ? { telephone: null } : undefined;
}
