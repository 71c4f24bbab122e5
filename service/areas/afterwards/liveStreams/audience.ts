import type { Service } from '../../../ground/service';
import type { Meeting } from '../../calls/meetings/Meeting';
import { addViewer, viewers } from '../../calls/meetings/onAir';
import { isModerator, type Participant, wasRemoved } from '../../calls/meetings/Participant';
import { participantDocument, viewOf } from '../../calls/meetings/participantDocument';
import {
  arrivals,
  isValid,
  participantList,
  pushEachParticipant,
  pushParticipants,
} from '../../calls/meetings/pushes';
import { type Visit, visitByToken } from '../../calls/meetings/visits';
import { connect, disconnect } from '../callSummary/connections';

/** How often the audience of a webinar is told how many it is. */
const COUNT_MS = 1_000;
/** How long nobody notices that somebody's connection has dropped, or that they load the page anew. */
const GRACE_MS = 10_000;

/** Who watches is seen by moderators, and by the audience of a webinar where its host shows it. */
export function followAudience(service: Service): void {
  const { cable, data } = service;
  /** How many pages of theirs show the stream. */
  const pages = new Map<Participant, number>();
  const timers = new Set<NodeJS.Timeout>();
  /** The service ends everybody's connection after this. Nobody has left by that. */
  let isClosing = false;
  service.onClose(() => {
    isClosing = true;
    for (const timer of timers) clearTimeout(timer);
  });
  // after a restart they connect anew
  for (const { participants } of data.meetings)
    for (const one of participants)
      if (one.on_call_status === 'streaming_call') one.on_call_status = 'left_call';

  const isSeen = (meeting: Meeting, viewer: Participant) =>
    isModerator(viewer) || (meeting.is_webinar && meeting.plan?.webinar_options.show_attendee_list === true);
  const attendees = (visit: Visit, among: readonly Participant[]) =>
    isValid(visit) && isSeen(visit.meeting, visit.participant)
      ? among
          .filter(({ watches }) => watches)
          .flatMap(
            (one) =>
              participantDocument(service, visit.meeting, one, viewOf(visit.meeting, visit.participant)) ??
              [],
          )
      : [];
  const news = (visit: Visit, among: readonly Participant[]) => {
    const list = attendees(visit, among);
    return list.length > 0 ? { event: 'receive_streaming_attendees', attendees: list } : undefined;
  };
  const isToldCount = ({ meeting, participant }: Visit) =>
    participant.watches && meeting.is_webinar && meeting.plan?.webinar_options.show_attendee_count;
  /** How many watch. People who were sent away don't count, though their page may be there still. */
  const countOf = ({ participants }: Meeting) => ({
    event: 'receive_attendee_count',
    count: participants.filter(
      (one) => one.watches && one.on_call_status === 'streaming_call' && !one.blocked && !wasRemoved(one),
    ).length,
  });
  const counting = new Set<Meeting>();
  /** Tells the number to the whole audience: gathered, as each of them gets a message. */
  function tellCount(meeting: Meeting): void {
    if (counting.has(meeting) || !meeting.plan?.webinar_options.show_attendee_count) return;
    counting.add(meeting);
    const timer = setTimeout(() => {
      timers.delete(timer);
      counting.delete(meeting);
      const message = countOf(meeting);
      pushEachParticipant(service, meeting, (visit) =>
        isValid(visit) && isToldCount(visit) ? message : undefined,
      );
    }, COUNT_MS);
    timers.add(timer);
  }
  arrivals.of(service).add((visit, push) => {
    const message = news(visit, visit.meeting.participants);
    if (message) push(message);
    if (isToldCount(visit)) push(countOf(visit.meeting));
  });

  function show(meeting: Meeting, participant: Participant, isThere: boolean): void {
    // whoever is in the meeting itself is seen there
    if (!participant.watches) return;
    const on_call_status = isThere ? 'streaming_call' : 'left_call';
    if (participant.on_call_status === on_call_status) return;
    participant.on_call_status = on_call_status;
    if (isThere) connect(service, meeting, participant, true);
    else disconnect(service, meeting, participant);
    pushParticipants(service, meeting, [participant]);
    pushEachParticipant(service, meeting, (visit) => news(visit, [participant]));
    tellCount(meeting);
  }

  cable.channel<Visit>('LivestreamChannel', {
    admit: ({ participant_token }) => visitByToken(service, participant_token),
    joined: ({ who, push }) => {
      const { meeting, participant } = who;
      pages.set(participant, (pages.get(participant) ?? 0) + 1);
      addViewer(meeting, participant);
      show(meeting, participant, true);
      push(participantList(service, who, !meeting.is_webinar));
    },
    left: ({ who: { meeting, participant } }) => {
      const left = (pages.get(participant) ?? 1) - 1;
      if (left > 0) {
        pages.set(participant, left);
        return;
      }
      pages.delete(participant);
      if (isClosing) return;
      const timer = setTimeout(() => {
        timers.delete(timer);
        if (pages.has(participant)) return;
        viewers.delete(participant);
        show(meeting, participant, false);
      }, GRACE_MS);
      timers.add(timer);
    },
    performs: { ping: () => false },
  });
}
