import { z } from 'zod';
import { plainLine } from '../../../../src/core/validation';
import type { Service } from '../../../ground/service';
import { type Meeting, newMeeting } from '../../calls/meetings/Meeting';
import type { Account } from '../../people/accounts/Account';
import { newAccessCode } from '../../people/accounts/accessCodes';

/** What is asked for when a meeting begins at once, without having been planned. */
export const StartRequest = z.object({
  /** The chat room whose people meet. */
  chat_room_id: z.coerce.number().nullish(),
  conference: z.object({
    subject: z.string().max(338).transform(plainLine).default(''),
    conference_call_settings: z.object({ reservationless: z.literal('true') }),
  }),
});
type StartRequest = z.infer<typeof StartRequest>;

/** Called for each meeting that begins at once. Chat adds the people of its room here, or refuses. */
export const startedMeetings = new Set<
  (service: Service, account: Account, meeting: Meeting, request: StartRequest) => void
>();

export function startMeeting(service: Service, account: Account, request: StartRequest): Meeting {
  const { subject } = request.conference;
  const meeting = newMeeting(account, {
    id: service.newId(),
    access_code: newAccessCode(service.data),
    unplanned: 'meeting',
    ...(subject && { subject }),
  });
  for (const add of startedMeetings) add(service, account, meeting, request);
  service.data.meetings.push(meeting);
  return meeting;
}
