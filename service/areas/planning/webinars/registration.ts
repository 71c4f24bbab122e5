/*
 * Takes a visitor from a webinar's signed address to a seat of their own. The address is read back
 * into a meeting, the answers are checked against the questions that the webinar picked, and a
 * participant is added who holds those answers. A signed key to the seat is then mailed, if there
 * is an email address, and also returned to a newly registered visitor. All checks and limits come
 * before the first change to the meeting, so a refusal leaves it as it was.
 */
import { z } from 'zod';
import { plainLine } from '../../../../src/core/validation';
import type { ReceivedConferenceCall } from '../../../../src/meeting/state/conference/ConferenceCallRecord';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { languageOf, wordsFor } from '../../../mails';
import { isAudience } from '../../calls/meetings/admission';
import { meetingById } from '../../calls/meetings/findMeeting';
import { isOver, type Meeting } from '../../calls/meetings/Meeting';
import { newParticipant, type Participant } from '../../calls/meetings/Participant';
import { takeStrangersMail } from '../../people/accounts/mailShare';
import { pictureAddress } from '../../people/accounts/pictures';
import { findAccount } from '../../people/accounts/rights';
import { letterOf } from '../../people/organizations/letterOf';
import { linkTo } from '../../people/site/addresses';
import { eventOf } from '../scheduling/invitations';
import { timeText } from '../scheduling/timeText';
import { calendarEntry } from './calendarEntry';
import { seatKey, seatUrl } from './seats';

const YEAR = 366 * 24 * 3600;
type Tokens = Pick<Service, 'tokens'>;

/** Names a webinar in the address under which visitors register: its own number could be guessed. */
const registrationId = ({ tokens }: Tokens, { id }: Meeting) => tokens.sign('webinar registration', id, YEAR);

/**
 * An empty list means that the webinar takes no registrations: owesRegistration is then false, and
 * register refuses with 409.
 */
export const questionsOf = ({ plan }: Meeting): readonly number[] => plan?.registration_questions ?? [];

/** Whether somebody has yet to answer a webinar's questions before they watch it: to know its code isn't enough. */
export const owesRegistration = (meeting: Meeting, visitor: Participant | undefined): boolean =>
  meeting.is_webinar &&
  questionsOf(meeting).length > 0 &&
  (!visitor ||
    (isAudience(visitor) && !visitor.webinar_registration && !visitor.watches && !visitor.blocked));

export const registrationUrl = (service: Service, meeting: Meeting) =>
  linkTo(service, `/webinar_registration/${registrationId(service, meeting)}`);

/** The webinar whose registration address this is. */
export function webinarOf(service: Service, id: unknown): Meeting {
  // The purpose named here must stay the same as the one in registrationId, or addresses already
  // handed out stop working.
  const number = service.tokens.read<number>('webinar registration', id);
  const meeting = number === undefined ? undefined : meetingById(service, number);
  if (!meeting?.is_webinar) throw new Refusal(404, 'There is no such webinar.');
  return meeting;
}

/** What a visitor learns of a webinar before registering. */
export function webinarDocument(service: Service, meeting: Meeting): ReceivedConferenceCall {
  const organizer = findAccount(service.data, meeting.organizer_id);
  return {
    id: meeting.id,
    subject: meeting.subject,
    agenda: meeting.agenda,
    organizer: organizer?.person.name ?? '',
    organizer_picture_url: pictureAddress(service, organizer?.picture),
    start_time: meeting.start_time,
    end_time: meeting.end_time,
    access_code: meeting.access_code,
    is_webinar: true,
    is_past: isOver(meeting),
    registration_questions: questionsOf(meeting),
  };
}

/** What visitors can be asked. A webinar picks some of them. */
export const QUESTIONS = [
  { id: 1, question: 'First Name' },
  { id: 2, question: 'Last Name' },
  { id: 3, question: 'Email' },
  { id: 4, question: 'Phone Number' },
  { id: 5, question: 'Address' },
  { id: 6, question: 'City' },
  { id: 7, question: 'State/Province' },
  { id: 8, question: 'ZIP/Postal Code' },
  { id: 9, question: 'Country' },
  { id: 10, question: 'Organization/Company' },
  { id: 12, question: 'Job Title/Role' },
];
/**
 * These must match the ids in QUESTIONS: register builds the name and finds the mail address by
 * them.
 */
const [FIRST_NAME, LAST_NAME, EMAIL] = [1, 2, 3];

/**
 * Answers are trimmed before their length is checked, so one of blanks alone is rejected.
 */
export const Registration = z.object({
  /** From the address of the registration page. */
  encrypted_id: z.string().max(1000),
  answers: z.array(z.object({ id: z.number(), answer: z.string().trim().min(1).max(300) })).max(50),
});

/** Gives a visitor a seat, and mails them the way to it, in the language of their browser. */
export function register(
  service: Service,
  { encrypted_id, answers }: z.infer<typeof Registration>,
  language: string | undefined,
) {
  const meeting = webinarOf(service, encrypted_id);
  const wanted = questionsOf(meeting);
  if (isOver(meeting) || wanted.length === 0)
    throw new Refusal(409, 'Registration for this webinar has closed.');
  // If a question is answered twice, the last answer wins: 1: 'A' and then 1: 'B' leaves 'B'.
  const given = new Map(answers.map(({ id, answer }) => [id, answer]));
  // Answers to questions that weren't asked do no harm here and are left out of the stored
  // registration.
  if (!wanted.every((id) => given.has(id))) throw new Refusal(422, 'Please answer all questions.');
  // Undefined means that no address was given, which is fine when the webinar doesn't ask for one.
  // Only an address that fails to parse is refused.
  const email = given.has(EMAIL) ? z.email().safeParse(given.get(EMAIL)) : undefined;
  if (email && !email.success) throw new Refusal(422, 'This is not an email address.');

  // Anybody can type the address of somebody else.
  if (email) service.limits.count(`seats mailed to ${email.data.toLowerCase()}`, 20, 3600);
  const host = findAccount(service.data, meeting.organizer_id);
  if (email && host) takeStrangersMail(service, host);
  // A missing part is dropped before joining, so a last name alone gives 'Berg' without a blank in
  // front.
  const name = plainLine([FIRST_NAME, LAST_NAME].flatMap((id) => given.get(id) ?? []).join(' '));
  // Use it only when there is an email: without one, both sides could be undefined and match a
  // participant who has no address. That is why the search below tests email first.
  const isTheirs = ({ email: known, blocked }: Participant) =>
    !blocked && known?.toLowerCase() === email?.data.toLowerCase();
  const seated = email && meeting.participants.find((one) => one.webinar_registration && isTheirs(one));
  // The earlier answers stay as they are. The reply repeats the name typed just now, not the one
  // on record.
  if (seated) {
    // Each address has one seat. Anybody can type it here: the way there goes to its owner alone, by mail.
    mailSeat(service, meeting, seated);
    return { id: seated.id, key: null, participant: { name }, guid_key: null };
  }
  // The name falls back to the address and then to a numbered guest. The counter rises only in
  // that last case: after 4 guests comes 'Guest 5'.
  const participant = newParticipant({
    id: service.newId(),
    person_id: service.newId(),
    name: name || email?.data || `Guest ${++meeting.guests}`,
    email: email?.data ?? null,
    language: language && languageOf(service, language),
    webinar_registration: Object.fromEntries(wanted.map((id) => [id, given.get(id)!])),
  });
  // The seat has to be in this list for its key to work, since seatOf looks it up here by id.
  meeting.participants.push(participant);
  return {
    id: participant.id,
    key: mailSeat(service, meeting, participant),
    participant: { name: participant.name },
    guid_key: participant.guid,
  };
}

/** Mails somebody the key to their seat, and gives it. */
function mailSeat(service: Service, meeting: Meeting, seat: Participant): string {
  const key = seatKey(service, meeting, seat);
  // Without an address nothing is sent, and the returned key is the visitor's only way in.
  if (!seat.email) return key;
  const link = seatUrl(service, meeting, key);
  const language = languageOf(service, seat.language);
  const words = wordsFor(service, seat);
  const [subject, text] = words.seat(meeting.subject);
  // The time is left out of the letter when the meeting has no plan. The plain text stands after
  // the spread, so it replaces any text that letterOf might return.
  service.mailbox.send({
    to: seat.email,
    subject,
    ...letterOf(service, meeting.organization_id, {
      language,
      opening: words.card.seat,
      title: meeting.subject,
      ...(meeting.plan && {
        when: timeText(eventOf({ ...meeting, plan: meeting.plan }), undefined, language, words),
      }),
      button: { name: words.card.join, url: link },
      text: meeting.agenda,
    }),
    text: [words.hello(seat.name), text, link].join('\n\n'),
    files: [calendarEntry(service, meeting, seat, link)],
  });
  return key;
}
