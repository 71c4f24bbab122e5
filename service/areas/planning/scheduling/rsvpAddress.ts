import type { Service } from '../../../ground/service';
import { linkTo } from '../../people/site/addresses';

export const RSVP_PATH = '/conf/rsvp';
const YEAR = 400 * 24 * 3600;

/** Where somebody who was invited says whether they come. Whoever holds the address is the one who got the mail. */
export const rsvpAddress = (service: Service, id: number, email: string) =>
  linkTo(service, `${RSVP_PATH}/${service.tokens.sign('rsvp', [id, email], YEAR)}`);

/**
 * Where guests of a meeting in its host's own room come in. The room is open to others until then: by the key, and by
 * nothing else that people know of a room, whoever is early learns what they are invited to, and when.
 */
export const roomAddress = (service: Service, accessCode: string, id: number, email: string) =>
  linkTo(
    service,
    `/conf/call/${accessCode}?invitation=${service.tokens.sign('invitation', [id, email, accessCode], YEAR)}`,
  );
