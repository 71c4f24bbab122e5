import type { Service } from '../../../ground/service';
import { linkTo } from '../../people/site/addresses';

export const RSVP_PATH = '/conf/rsvp';
const YEAR = 400 * 24 * 3600;

/** Where somebody who was invited says whether they come. Whoever holds the address is the one who got the mail. */
export const rsvpAddress = (service: Service, id: number, email: string) =>
  linkTo(service, `${RSVP_PATH}/${service.tokens.sign('rsvp', [id, email], YEAR)}`);
