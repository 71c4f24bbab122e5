/*
 * Builds the full state that fetchConferenceData dispatches when the scheduling form opens. New
 * and loaded meetings both go through detailsOf, which checks the dial-in numbers and derives the
 * toll-free switch; a copy is first loaded like a meeting to edit and then has parts replaced. The
 * builders dispatch nothing themselves, but they read the account, the address book and the list
 * of dial-in numbers at the moment of the call. So the contacts must be there before a meeting is
 * loaded, which is why the caller waits for them together with the two requests.
 */
import { ContactStore } from '@/addressbook';
import { AdditionalSecurityType, ConferenceMode, DialInNumberFilter } from '@/core/constants';
import { sendError } from '@/core/errors';
import { Features, getInitialChatMode } from '@/core/features';
import { deviceZone } from '@/core/formats/deviceZone';
import { DialInNumbersStore } from '@/dial-in-numbers';
import { Account } from '@/session/account';
import { firstFitting } from '../recurrence';
import type { Opening, PlannedShow } from './fetchConferenceData';
import { toQuarterHour } from './quarterHour';
import type { ScheduledConference, ScheduledParticipant } from './ScheduledConference';
import { EMPTY_FORM, type SchedulingForm, type SchedulingState } from './SchedulingForm';
import { asText, durationOf, recurrenceOf, startOf } from './scheduledAs';

/**
 * Five minutes are added before rounding up: 10:09 becomes 10:14 and then 10:15, while 10:11
 * becomes 10:16 and then 10:30. As seconds are dropped, 10:10:59 still gives 10:15.
 */
const SOON_MS = 5 * 60_000;

/** The next quarter hour that leaves some minutes to send an invitation. */
export const soon = (now = Date.now()) => toQuarterHour(now + SOON_MS);

/** The numbers that are in the list; what else the account has can't be offered. */
function knownNumbers(ids: readonly number[]): readonly number[] {
  const unknown = ids.filter((id) => !DialInNumbersStore.find(id));
  // A number that can't be found is reported but doesn't stop the form from opening; it is just
  // left out of the selection.
  if (unknown.length > 0)
    sendError(
      'SchedulingDetailsStore#INIT_SCHEDULING_DETAILS',
      new Error('One ore more primary dialins for this account are not available in the dial-in picker'),
      unknown.join(', '),
    );
  return ids.filter((id) => !unknown.includes(id));
}

/**
 * Common last step for new and loaded meetings. `people` is spread last, so its lists replace the
 * empty ones; a new meeting passes none and starts without guests.
 */
function detailsOf(
  form: Partial<SchedulingForm>,
  numbers: readonly number[],
  people: Partial<SchedulingState> = {},
): SchedulingState {
  const dialInNumbers = knownNumbers(numbers);
  // The ids are turned into numbers because a Set compares strictly: "7" from the list would not
  // match the 7 of a selected number.
  const free = new Set(
    DialInNumbersStore.searchAndFilter('', DialInNumberFilter.FREE_DIAL_IN_NUMBER).map(({ id }) =>
      Number(id),
    ),
  );
  // One selected number outside the free ones is enough to switch this on, and an empty selection
  // leaves it off. Unknown numbers are gone by now, so they can't tip it.
  const tollFree = dialInNumbers.some((id) => !free.has(id));
  // `tollFree` comes after the spread of `form`, so the derived value wins. A field that `form`
  // names with the value undefined, such as a missing `showId`, also replaces the default of
  // EMPTY_FORM.
  return {
    isReady: true,
    form: { ...EMPTY_FORM, ...form, tollFree },
    participants: [],
    loadedParticipants: [],
    formerContacts: [],
    participantsToBeModerator: [],
    dialInNumbers,
    ...people,
  };
}

/** An empty form with the account's likings. */
export function newDetails(
  { say, isWebinar = false, isPormielStudio = false }: Opening,
  show?: PlannedShow,
): SchedulingState {
  const name = Account.getPersonName();
  // A show goes before the person's name, and the name before the default text. The count of
  // episodes so far gives the number of the next one: with 12 episodes the subject says 13.
  const subject = show
    ? say('schedule.summary.formatted_subject_with_show', {
        number: show.episode_count + 1,
        name: show.name,
      })
    : name
      ? say(`schedule.summary.formatted_${isWebinar ? 'webinar_' : ''}subject_with_name`, { name })
      : say('schedule.summary.formatted_subject_default');
  // Without this feature the three security fields aren't set at all, so those of EMPTY_FORM stay.
  const hasCodes = Features.enabled('FEATURE_FLAG_ONE_TIME_ACCESS_CODE');
  // A webinar overrides several of the account's settings: recording follows the setting for
  // streaming, its type is 'both', chat is 'moderator', dial-in numbers are skipped and
  // registration is required. An account without primary numbers starts with an empty selection.
  return detailsOf(
    {
      isWebinar,
      isPormielStudio,
      subject,
      usualSubject: subject,
      ...(show && {
        showId: show.id,
        showSlug: show.slug,
        showName: show.name,
        publishAsPodcast: show.publish_as_podcast,
      }),
      startDateTime: soon(),
      timeZone: deviceZone(),
      autoRecord: isWebinar ? Account.getAutoStream() : Account.getAutoRecord(),
      autoStream: Account.getAutoStream(),
      autoTranscribe: Account.getAutoTranscribe(),
      autoRecordType: isWebinar ? 'both' : Account.getAutoRecordType(),
      conference_mode: Account.getMuteMode(),
      chat: isWebinar ? 'moderator' : Account.getChatMode(),
      skipDialInNumber: isWebinar,
      requireRegistration: isWebinar,
      ...(hasCodes && {
        oneTimeAccessCodeChecked: Account.getOneTimeAccessCode(),
        additionalSecurityType: Account.getAdditionalSecurityType(),
        sharedPasscode: Account.getSecurityCode() ?? '',
      }),
    },
    (Account.getPrimaryDialInNumbers() ?? []).map(({ phone_number_info_id }) => phone_number_info_id),
  );
}

/** A meeting that is there, as it is. */
export function loadedDetails(
  opening: Opening,
  conference: ScheduledConference,
  participants: readonly ScheduledParticipant[],
): SchedulingState {
  const { participant } = conference;
  // The organizer and entries without a person are dropped. Ids become strings here, 42 turning
  // into "42", and all the lists of people below use that form.
  const guests = participants.flatMap(({ role, person }) =>
    person && role !== 'organizer' ? { id: String(person.id), role, person } : [],
  );
  const ids = guests.map(({ id }) => id);
  // Some fields are inferred, not stored: a code other than the account's own counts as a one-time
  // code, and registration is required when there is at least one question. An empty time zone
  // falls back to that of the device. Guests missing from the address book are kept as former
  // contacts if they have a name or an address, so that they can still be shown.
  return detailsOf(
    {
      originalConferenceCall: conference,
      isWebinar: conference.is_webinar,
      isPormielStudio: opening.isPormielStudio || (conference.pormiel_studio ?? false),
      subject: asText(conference.subject),
      agenda: asText(conference.agenda),
      startDateTime: startOf(conference),
      timeZone: conference.organized_in_timezone || deviceZone(),
      duration: durationOf(conference),
      recurringSettings: recurrenceOf(conference),
      autoRecord: conference.auto_record,
      autoStream: conference.auto_stream,
      autoTranscribe: conference.auto_transcribe,
      autoRecordType: conference.auto_record_type ?? EMPTY_FORM.autoRecordType,
      publishAsPodcast: conference.publish_as_podcast ?? false,
      showId: conference.show_id ?? undefined,
      broadcastStreamUrl: conference.broadcast_stream_url ?? '',
      conference_mode: conference.conference_mode,
      oneTimeAccessCodeChecked: participant.conference_code !== Account.getAccessCode(),
      additionalSecurityType: conference.additional_security_type,
      sharedPasscode: participant.security_code ?? null,
      polls: conference.polls ?? [],
      requireRegistration: (conference.registration_questions ?? []).length > 0,
      registrationQuestions: conference.registration_questions ?? [],
      webinarOptions: conference.webinar_options ?? {},
      skipDialInNumber: conference.skip_dialin_number ?? false,
    },
    conference.primary_dialin_numbers.map(({ id }) => id),
    {
      participants: ids,
      loadedParticipants: ids,
      formerContacts: guests.flatMap(({ id, person: { name, email } }) =>
        ContactStore.find(id) || !(name || email) ? [] : { id, name: name ?? '', email },
      ),
      participantsToBeModerator: guests.filter(({ role }) => role === 'moderator').map(({ id }) => id),
    },
  );
}

/** A new meeting after the pattern of one that is there, or was: it brings along neither answers nor the past. */
export function copiedDetails(
  opening: Opening,
  conference: ScheduledConference,
  participants: readonly ScheduledParticipant[],
): SchedulingState {
  // The original meeting stays in `form.originalConferenceCall`; `isCopy`, set below, is what
  // tells a copy from an edit.
  const { form, ...lists } = loadedDetails(opening, conference, participants);
  const { startDateTime, timeZone, recurringSettings, conference_mode } = form;
  const { SHARED_PASSCODE } = AdditionalSecurityType;
  // The host's own room may have got another passcode since: the old one is in too many hands.
  const followsRoom =
    !form.oneTimeAccessCodeChecked &&
    form.additionalSecurityType === SHARED_PASSCODE &&
    Account.getAdditionalSecurityType() === SHARED_PASSCODE;
  // The overrides must come after the spreads, or the loaded values would win. The start is
  // rounded up, so 9:05 becomes 9:15, whereas an edited meeting keeps its 9:05. Polls are rebuilt
  // field by field with null ids, which leaves only the texts of the answers and the two display
  // settings.
  return {
    ...lists,
    loadedParticipants: [],
    // People who have left the address book aren't invited to a copy.
    formerContacts: [],
    form: {
      ...form,
      isCopy: true,
      ...(followsRoom && { sharedPasscode: Account.getSecurityCode() ?? null }),
      startDateTime: toQuarterHour(firstFitting(recurringSettings, startDateTime, timeZone)),
      chat: conference.chat ?? getInitialChatMode(conference_mode ?? ConferenceMode.CONVERSATION_MODE),
      polls: form.polls.map((poll) => ({
        question: poll.question,
        answers: poll.answers.map(({ answer }) => ({ id: null, answer })),
        id: null,
        active: null,
        show_everyone_results: poll.show_everyone_results,
        anonymous_voting: poll.anonymous_voting,
      })),
    },
  };
}
