/*
 * Lets whoever leads a meeting list, plan, close and address its breakout rooms. Each handler gets
 * the meeting from `leading` and then works on the rooms that `regularRooms` finds for it. Listing
 * and planning answer with room documents; closing changes the rooms and pushes them. A message is
 * handed to the functions registered in `announcements`, so these routes needn't know how it is
 * stored.
 */
import { z } from 'zod';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { Extensions } from '../../../ground/Extensions';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { meetingHas, notInPlan } from '../../people/features';
import { pushMeeting } from '../meetings/pushes';
import type { Visit } from '../meetings/visits';
import { leading } from './leading';
import { sendBack } from './openRoom';
import { Plan, planRooms, roomDocument } from './planRooms';
import { belongsTo, regularRooms, roomsOf } from './rooms';

/** People have this long to finish their sentence. */
const CLOSING_MS = 60_000;

/**
 * A missing or null id stays as it is and isn't coerced to 0, while "12" becomes 12.
 */
const Closing = z.object({
  breakout_conference_call_id: z.coerce.number().nullish(),
  instant_breakout: z.boolean().default(false),
});
/**
 * Trimming comes before the length check, so a message of blanks only is refused.
 */
const Words = z.object({ content: z.string().trim().min(1).max(5_000) });

type ById = { Params: { id: string } };

/** What a moderator says to all rooms: the chat writes it into each, in the moderator's name. */
export const announcements = new Extensions<(visit: Visit, content: string) => void>();

/** The rooms that a moderator plans, closes, and speaks to. */
export function serveRooms(service: Service): void {
  const { http } = service;

  // Looks the rooms up anew at each call, so the answer to a plan shows them as `planRooms` left
  // them.
  const documents = (meeting: Parameters<typeof regularRooms>[1]) =>
    regularRooms(service, meeting).map(roomDocument);

  http.get<ById>('/breakout_admin/:id', ({ session, params }) =>
    documents(leading(service, session, params.id).meeting),
  );

  http.post<ById>('/breakout_admin/:id/create_or_update', ({ session, params, body }) => {
    const { meeting } = leading(service, session, params.id);
    if (roomsOf(service, meeting)?.some(({ breakout }) => breakout.kind !== 'regular'))
      throw new Refusal(409, 'A one-on-one meeting is open.');
    // rooms that are open can be changed and closed, whatever the plan is by now
    if (!regularRooms(service, meeting).length && !meetingHas(service, meeting, FeatureType.BREAKOUT_ROOMS))
      throw notInPlan();
    planRooms(service, meeting, Plan.parse(body));
    return documents(meeting);
  });

  http.post<ById>('/breakout_admin/:id/close_all', ({ session, params, body }) => {
    const { breakout_conference_call_id: id, instant_breakout: isInstant } = Closing.parse(body);
    const { meeting, participant } = leading(service, session, params.id);
    if (isInstant) {
      // All three conditions must hold. Without an id nothing matches, and the answer is 404.
      const room = roomsOf(service, meeting)?.find(
        (one) => one.id === id && one.breakout.kind !== 'regular' && belongsTo(one, participant.person_id),
      );
      if (!room) throw new Refusal(404, 'There is no such room.');
      sendBack(service, room);
      return {};
    }
    for (const room of regularRooms(service, meeting)) {
      // A second request doesn't prolong the wait: closed at 12:00:00, a room keeps 12:01:00 even
      // if somebody asks again at 12:00:30.
      room.breakout.closes_at ??= Date.now() + CLOSING_MS;
      pushMeeting(service, room);
    }
    pushMeeting(service, meeting);
    return {};
  });

  http.post<ById>('/breakout_admin/:id/message', ({ session, params, body }) => {
    const { content } = Words.parse(body);
    const { meeting, participant, number } = leading(service, session, params.id);
    // The main meeting comes first, for those who stayed there. With three rooms, each writer is
    // called four times, always with the sender's own participant and visit number.
    for (const room of [meeting, ...regularRooms(service, meeting)])
      for (const write of announcements.of(service)) write({ meeting: room, participant, number }, content);
    return {};
  });
}
