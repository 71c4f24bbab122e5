/*
 * Checks what the form for planning a meeting sends and turns it into the values a meeting or a
 * series is stored with. ScheduleRequest refuses or normalizes the input; plannedBy then merges
 * the parsed result with `held`, the state of the meeting when one is edited. A new meeting gets
 * its entrance, meaning code and passcode, from entranceOf, and a code of its own must come back
 * inside the token that codeToken signed. An edited one keeps its entrance, its uid and the
 * numbers of unchanged polls, while its sequence goes up by one.
 */
import { randomUUID } from 'node:crypto';
import { isEqual } from 'es-toolkit';
import { z } from 'zod';
import { ChatMode } from '../../../../src/core/constants/chats';
import { AdditionalSecurityType, ConferenceMode } from '../../../../src/core/constants/meetings';
import { RecordType } from '../../../../src/core/constants/recordings';
import { plainLine, validateSecurity, validateWebsiteURL } from '../../../../src/core/validation';
import { isTimeZone } from '../../../ground/isTimeZone';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { NewPoll, type Prepared, preparedPoll } from '../../calls/polls/NewPoll';
import type { Account } from '../../people/accounts/Account';
import { isFreeAccessCode } from '../../people/accounts/accessCodes';
import { numbersFor } from '../../people/accounts/DialInNumber';
import type { Planned } from './Series';

/**
 * Accepts one to three digits from 1 to `most` and leaves them as text: with 12, '7' and '012'
 * pass, '0', '13' and '1.5' don't.
 */
const count = (most: number) =>
  z
    .string()
    .regex(/^\d{1,3}$/)
    .refine((text) => +text >= 1 && +text <= most);
const MAX_OCCURRENCES = 12;

/**
 * Both `every` fields take any short text here, since the form also sends the period that isn't
 * chosen; the last check reads the one that counts. The monthly fields are checked strictly
 * whatever the period is. The two end dates are always emptied, so a series ends after a number of
 * meetings or not at all.
 */
const Recurrence = z
  .object({
    type: z.enum(['once', 'recurring']),
    period: z.enum(['daily', 'weekly', 'monthly']),
    daily: z.object({ every: z.string().max(3), mode: z.enum(['n_days', 'weekday']) }),
    weekly: z.object({
      every: z.string().max(3),
      day: z
        .array(z.string().regex(/^[0-6]$/))
        .max(7)
        .optional(),
    }),
    monthly: z.object({
      mode: z.enum(['day_month', 'month_day']),
      day: count(31),
      every_n_months: count(12),
      nth_day_of_month: count(5),
      day_of_month: z.string().regex(/^([0-6]|day)$/),
      n_months: count(12),
    }),
    ending: z.object({
      mode: z.enum(['none', 'n_occurrences']),
      n_occurrences: z.union([z.literal('none'), count(MAX_OCCURRENCES)]),
    }),
  })
  .transform((settings) => ({
    ...settings,
    ending: { ...settings.ending, date: '' as const, end_date: '' as const },
  }))
  .refine(({ type, period, daily, weekly, ending }) => {
    // The remaining settings still had to have the right shape, but their combination doesn't
    // matter for a single meeting.
    if (type === 'once') return true;
    // Mode and number have to agree: 'none' with '4' is refused, and so is 'n_occurrences' with
    // 'none'.
    if ((ending.mode === 'none') !== (ending.n_occurrences === 'none')) return false;
    // Working days have no interval, so `every` is read for 'n_days' alone, as 1 to 365.
    if (period === 'daily') return daily.mode === 'weekday' || count(365).safeParse(daily.every).success;
    // The monthly numbers were checked above. A week needs an interval of 1 to 52 and at least one
    // day; a missing list and an empty one both fail.
    return period === 'monthly' || (count(52).safeParse(weekly.every).success && Boolean(weekly.day?.length));
  }, 'A meeting can’t be repeated like this.');

/** What the polls of one meeting may say: each date of a series keeps them. */
const MOST_WORDS = 50_000;
/**
 * The limit applies to the JSON text of the parsed polls together, so keys and quotes count too.
 */
const Polls = z
  .array(NewPoll)
  .max(100)
  .refine((polls) => JSON.stringify(polls).length <= MOST_WORDS, 'These polls are too long.');

/**
 * Takes '514' as well as 514 and gives numbers; a missing list becomes an empty one. Duplicates
 * stay in.
 */
const ids = (most: number) => z.array(z.coerce.number().int()).max(most).default([]);

/**
 * The subject is measured as it was sent, then goes through plainLine, and must not be empty after
 * that.
 */
export const ScheduleRequest = z.object({
  one_time_access_code: z.string().nullish(),
  conference: z.object({
    subject: z.string().max(338).transform(plainLine).pipe(z.string().min(1)),
    agenda: z.string().max(20_000).default(''),
    show_id: z.number().nullish(),
    start_time: z.iso.datetime(),
    end_time: z.iso.datetime(),
    organized_in_timezone: z.string().max(60).refine(isTimeZone, 'There is no such time zone.'),
    participants: ids(500),
    participantsToBeModerator: ids(500),
    primary_dialin_number_features: ids(200),
    additional_security_type: z.enum(AdditionalSecurityType),
    security_code: z.string().nullish(),
    conference_call_settings: z.object({
      auto_record: z.boolean().default(false),
      auto_stream: z.boolean().default(false),
      auto_transcribe: z.boolean().default(false),
      auto_record_type: z.enum(RecordType).default('audio'),
      conference_mode: z.enum(ConferenceMode).optional(),
      chat: z.enum(ChatMode).optional(),
      auto_mute: z.boolean().default(false),
      soft_auto_mute: z.boolean().default(false),
      entry_chime: z.boolean().default(false),
    }),
    broadcast_stream_url: z
      .string()
      .max(255)
      .refine((url) => !validateWebsiteURL(url, { optionalProtocol: false }))
      .nullish(),
    polls: Polls.default([]),
    registration_questions: ids(50),
    webinar: z.boolean().default(false),
    webinarOptions: z
      .object({ show_attendee_list: z.boolean(), show_attendee_count: z.boolean() })
      .partial()
      .default({}),
    skipDialInNumber: z.boolean().default(false),
  }),
  schedule: Recurrence,
  /** The revision of the meeting as it stood in the form. */
  revision: z.number().optional(),
  email_updates_to_all: z.string().optional(),
  details_changed: z.string().optional(),
  remove_people: ids(1000),
  publish_as_podcast: z.boolean().default(false),
  pormiel_studio: z.boolean().default(false),
});
export type ScheduleRequest = z.infer<typeof ScheduleRequest>;

const CODE = 'access code of a new meeting';
/**
 * Binds the code to the account, so that ownCode can refuse it to anybody else. The last argument
 * is a day in seconds.
 */
export const codeToken = ({ tokens }: Service, { id }: Account, code: string) =>
  tokens.sign(CODE, [id, code], 24 * 3600);

/** The code that the organizer was given for this meeting. */
function ownCode(service: Service, account: Account, token: string): string {
  // A token that can't be read leaves both values undefined and ends in the same refusal as one of
  // another account.
  const [owner, code] = service.tokens.read<[number, string]>(CODE, token) ?? [];
  // The code is checked again at this moment, because another meeting may have taken it since the
  // token was signed.
  if (owner !== account.id || !code || !isFreeAccessCode(service.data, code))
    throw new Refusal(409, 'This access code can’t be used any more.');
  return code;
}

/**
 * Leaves out the numbers of the answers but keeps the poll's own id, so two polls are equal only
 * if that matches too.
 */
const wordsOf = ({ answers, ...poll }: Prepared) => ({
  ...poll,
  answers: answers.map(({ answer }) => answer),
});

/** What the request asks for; an edited meeting keeps its code and its security. */
export function plannedBy(
  service: Service,
  account: Account,
  request: ScheduleRequest,
  held?: Planned,
): Planned {
  const { conference } = request;
  const settings = conference.conference_call_settings;
  // Ids that aren't among these numbers are dropped from the request without an error.
  const numbers = numbersFor(service, account, held?.dial_in_ids);
  const features = new Set(numbers.map(({ feature_id }) => feature_id));
  // Deleting an id from this set succeeds once: if two polls of the request carry id 7, the first
  // keeps it and the second gets a new one.
  const known = new Set(held?.plan.polls.map(({ id }) => id));
  const { conference_mode = held?.conference_mode ?? 'CONVERSATION_MODE' } = settings;
  // one that nobody has touched keeps the numbers of its answers
  const kept = (poll: Prepared) =>
    held?.plan.polls.find((before) => isEqual(wordsOf(before), wordsOf(poll))) ?? poll;
  // Without a conference_mode in the request, an edited meeting keeps its muting too, whatever
  // auto_mute says. The spread conditions matter: entranceOf runs for new meetings alone, so an
  // edit can't be refused over a code or passcode. A sequence of 1 becomes 2.
  return {
    subject: conference.subject,
    agenda: conference.agenda || null,
    conference_mode,
    chat: settings.chat ?? held?.chat ?? 'open',
    ...(held && !settings.conference_mode
      ? { muted: held.muted, soft_muted: held.soft_muted }
      : { muted: settings.auto_mute, soft_muted: settings.soft_auto_mute }),
    entry_chime: settings.entry_chime,
    waiting_room: held?.waiting_room ?? account.waiting_room_allowed,
    dial_in_ids: conference.primary_dialin_number_features.filter((id) => features.has(id)),
    is_webinar: held?.is_webinar ?? conference.webinar,
    ...(held
      ? {
          access_code: held.access_code,
          additional_security_type: held.additional_security_type,
          security_code: held.security_code,
        }
      : entranceOf(service, account, request)),
    plan: {
      time_zone: conference.organized_in_timezone,
      auto_record: settings.auto_record,
      auto_stream: settings.auto_stream,
      auto_transcribe: settings.auto_transcribe,
      auto_record_type: settings.auto_record_type,
      // one that was copied from another meeting gets numbers of its own
      polls: conference.polls.map((poll) =>
        kept(preparedPoll(known.delete(poll.id ?? 0) ? poll : { ...poll, id: null }, service.newId)),
      ),
      registration_questions: conference.registration_questions,
      webinar_options: conference.webinarOptions,
      skip_dialin_number: conference.skipDialInNumber,
      broadcast_stream_url: conference.broadcast_stream_url || null,
      show_id: conference.show_id ?? null,
      publish_as_podcast: request.publish_as_podcast,
      pormiel_studio: request.pormiel_studio,
      own_room: held?.plan.own_room ?? !request.one_time_access_code,
      uid: held?.plan.uid ?? `${randomUUID()}@${service.data.site.domain}`,
      sequence: held ? held.plan.sequence + 1 : 0,
    },
  };
}

function entranceOf(service: Service, account: Account, request: ScheduleRequest) {
  const { one_time_access_code: token, conference } = request;
  // Without a token the meeting would open under the account's conference_code, which a webinar
  // may not share.
  if (!token && conference.webinar) throw new Refusal(422, 'A webinar needs an access code of its own.');
  const security = validateSecurity(
    Boolean(token),
    conference.additional_security_type,
    conference.security_code,
  );
  // The second half also tells TypeScript that the fields read below exist.
  if (security.error || !('additionalSecurityType' in security))
    throw new Refusal(422, { security_code: ['This passcode can’t be used.'] });
  return {
    access_code: token ? ownCode(service, account, token) : account.conference_code,
    additional_security_type: security.additionalSecurityType,
    security_code: security.sharedPasscode,
  };
}
