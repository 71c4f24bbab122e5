import type { Service } from '../../../ground/service';
import type { Meeting } from '../../calls/meetings/Meeting';
import type { Participant } from '../../calls/meetings/Participant';
import { linkTo } from '../../people/site/addresses';

const SEAT = 'webinar seat';
const YEAR = 366 * 24 * 3600;
type Webinar = Pick<Meeting, 'id' | 'access_code'>;

/** Opens the webinar for somebody who has registered. */
export const seatKey = (
  { tokens }: Pick<Service, 'tokens'>,
  { id }: Webinar,
  seat: Pick<Participant, 'id'>,
) => tokens.sign(SEAT, [id, seat.id], YEAR);

/** Where they come in: the address is theirs alone. */
export const seatUrl = (service: Service, { access_code }: Webinar, key: string) =>
  linkTo(service, `/webinar/${access_code}?participant_key=${encodeURIComponent(key)}`);

/** Whose seat this key opens. */
export function seatOf(
  { tokens }: Pick<Service, 'tokens'>,
  meeting: Meeting,
  key: unknown,
): Participant | undefined {
  const [meetingId, id] = tokens.read<[number, number]>(SEAT, key) ?? [];
  return meetingId === meeting.id
    ? meeting.participants.find((one) => one.id === id && !one.blocked)
    : undefined;
}
