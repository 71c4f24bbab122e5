/*
 * Turns a stored meeting, or the series that it belongs to, into what the organizer's planning
 * form shows. The settings and the people are built separately: the first function decides by
 * `isWhole` whether the series speaks for the meeting, while the second goes by whether it is
 * handed a series at all, so a caller has to make the same choice for both. For a single meeting,
 * people who are blocked or whose `rsvp` is null are left out.
 */
import type {
  ScheduledConference,
  ScheduledParticipant,
} from '../../../../src/scheduling/details/ScheduledConference';
import { escaped } from '../../../ground/plainPage';
import type { Service } from '../../../ground/service';
import type { Meeting } from '../../calls/meetings/Meeting';
import { launchedPolls, pollDocument } from '../../calls/polls/heldPolls';
import { briefNumber } from '../../people/accounts/DialInNumber';
import { linkTo } from '../../people/site/addresses';
import type { Planned, Series } from './Series';

/**
 * Adds elapsed time, not clock time: 09:00 and 90 minutes give 10:30 in UTC.
 */
const endOf = (start: string, minutes: number) =>
  new Date(Date.parse(start) + minutes * 60_000).toISOString();

/** What began without a plan is copied with the length that a new meeting has. */
const USUAL_MINUTES = 60;

/** A planned meeting as its organizer edits it; with `isWhole`, the series that it belongs to. */
export function scheduledDocument(
  service: Service,
  meeting: Meeting & Planned,
  series: Series | undefined,
  isWhole = false,
): ScheduledConference {
  // Stays undefined for a meeting without a series even when `isWhole` is set, and everything
  // below then falls back to the meeting.
  const head = isWhole ? series : undefined;
  // For a whole series the settings come from its template, so what was changed in this one
  // meeting alone doesn't show.
  const { plan, ...planned } = head?.meeting ?? meeting;
  const start_time = head?.start_time ?? meeting.start_time;
  // A series stores a length and no end, so its end is worked out from its start.
  const end_time = head
    ? endOf(start_time, head.minutes)
    : (meeting.end_time ?? endOf(start_time, USUAL_MINUTES));
  const { access_code, is_webinar } = planned;
  // Meeting 12 of series 7 has `id` 12 and `master_id` 7 when edited alone, and 7 for both as a
  // whole; without a series both are 12. The recurrence fields go by `series`, not `head`, so a
  // meeting edited alone still tells its pattern.
  return {
    id: head?.id ?? meeting.id,
    master_id: series?.id ?? meeting.id,
    revision: plan.sequence,
    subject: escaped(planned.subject),
    agenda: planned.agenda && escaped(planned.agenda),
    organized_in_timezone: plan.time_zone,
    access_code,
    is_webinar,
    participant: {
      guid: meeting.participants.find(({ role }) => role === 'organizer')?.guid,
      start_time,
      end_time,
      security_code: planned.security_code,
      conference_code: access_code,
    },
    primary_dialin_numbers: planned.dial_in_ids.flatMap((id) => {
      // An id without a number adds nothing to the list, instead of leaving a gap in it.
      const number = service.data.dialInNumbers.find(({ feature_id }) => feature_id === id);
      return number ? briefNumber(number) : [];
    }),
    auto_record: plan.auto_record,
    auto_stream: plan.auto_stream,
    auto_transcribe: plan.auto_transcribe,
    auto_record_type: plan.auto_record_type,
    conference_mode: planned.conference_mode,
    chat: planned.chat,
    recurring: series?.recurring_settings.period ?? '',
    recurring_all: series ? JSON.stringify({ recurring_settings: series.recurring_settings }) : null,
    call_schedule: series ? { start_date: series.start_time } : null,
    additional_security_type: planned.additional_security_type,
    publish_as_podcast: plan.publish_as_podcast,
    show_id: plan.show_id,
    pormiel_studio: plan.pormiel_studio,
    // what people were asked already stays as it is
    polls: plan.polls.map((poll) => {
      // Polls are launched in a meeting, not in a series, so a whole series shows them as planned.
      const launched = head ? undefined : launchedPolls(meeting).find(({ id }) => id === poll.id);
      return launched ? pollDocument(meeting, launched, true) : poll;
    }),
    registration_questions: plan.registration_questions,
    webinar_options: plan.webinar_options,
    skip_dialin_number: plan.skip_dialin_number,
    broadcast_stream_url: plan.broadcast_stream_url,
    short_url: linkTo(service, `/conf/call/${access_code}`),
  };
}

/** The meeting's people, by the ids that they have in the organizer's address book. */
export const scheduledParticipants = (meeting: Meeting, head: Series | undefined): ScheduledParticipant[] =>
  head
    ? head.guests.map(({ role, contact_id: id, name, email }) => ({
        role,
        person: { id, name, ...(email && { email }) },
      }))
    : meeting.participants
        .filter(({ rsvp, blocked }) => rsvp !== null && !blocked)
        .map(({ role, contact_id, person_id, name, email }) => ({
          role,
          person: { id: contact_id ?? person_id, name, ...(email && { email }) },
        }));
