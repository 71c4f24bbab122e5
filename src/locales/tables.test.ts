/*
 * Holds the English tables against the code that uses them. The files of en/app and en/common are
 * read as pairs of id and text, so that a repeated id stays visible, and then laid into one map
 * for looking texts up. The tests parse the texts, compare their ids with what the first and rest
 * catalogues load, look for repeated ids and stray blanks, and fill some texts with values. The
 * last one matches the values that readScreens finds in the sources with those that the parsed
 * texts need.
 */
import { readdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { type MessageFormatElement, parse, TYPE } from '@formatjs/icu-messageformat-parser';
import { describe, expect, test } from 'vitest';
import { fillText } from '@/ui/text/fillText';
import { createLanguage } from '@/ui/text/useIntl';
import first from './en/first';
import rest from './en/rest';
import { mergeTables } from './mergeTables';
import { readScreens, type Saying } from './readScreens';
import { readTable } from './readTable';

const here = fileURLToPath(new URL('.', import.meta.url));
const read = (table: string) =>
  readdirSync(`${here}en/${table}`)
    .filter((file) => file.endsWith('.json'))
    .flatMap((file) => readTable(`en/${table}/${file}`));
const tables = { app: read('app'), common: read('common') };
/**
 * App comes after common, so for an id in both the map keeps the app's text.
 */
const texts = new Map([...tables.common, ...tables.app]);
/** What pages of their own say. */
const apart = [...read('console'), ...readTable('podcastSite/texts.json')];

const NO_PIN = { accessCode: '123', moderatorPin: null, securityCode: null };

/** What the text component brings itself. */
const GIVEN = ['br', 'b', 'i', 'u', 'em', 'strong', 'sup', 'code', 'p', 'ul', 'li', 'nowrap'];

/**
 * Walks the parsed text and lists the names of its values and tags, also those inside tags and
 * cases. "{count, plural, one {# result} other {<b>#</b> results}}" gives count and b. Names may
 * repeat; the caller puts them into a set.
 */
function needs(parts: readonly MessageFormatElement[]): string[] {
  return parts.flatMap((part) => {
    // "#" repeats the number of the plural around it, whose name is already listed.
    if (part.type === TYPE.literal || part.type === TYPE.pound) return [];
    if (part.type === TYPE.tag) return [part.value, ...needs(part.children)];
    if (part.type !== TYPE.select && part.type !== TYPE.plural) return [part.value];
    return [part.value, ...Object.values(part.options).flatMap(({ value }) => needs(value))];
  });
}

describe('the English tables', () => {
  test('hold texts that can be read', () => {
    // Collects the failures instead of stopping at the first, so one run names each broken text.
    const broken = [...texts, ...apart].flatMap(([id, text]) => {
      try {
        parse(text);
        return [];
      } catch (error) {
        return [`${id}: ${error}`];
      }
    });
    expect(broken).toEqual([]);
  });

  test('are all loaded', () => {
    const loaded = mergeTables(first.common, first.app, rest.common, rest.app);
    // Empty texts are left out because mergeTables drops them: they would look as if they weren't
    // loaded.
    const said = [...texts].filter(([, text]) => text).map(([id]) => id);
    expect(said.filter((id) => !(id in loaded))).toEqual([]);
  });

  test('say everything once', () => {
    // Keeps each occurrence after the first: of a, b, a it returns the second a.
    const twice = (ids: string[]) => ids.filter((id, index) => ids.indexOf(id) !== index);
    expect(twice(tables.app.map(([id]) => id))).toEqual([]);
    expect(twice(tables.common.map(([id]) => id))).toEqual([]);
    // The administration console says these too, the first of them in other words.
    const common = new Set(tables.common.map(([id]) => id));
    expect(
      tables.app
        .map(([id]) => id)
        .filter((id) => common.has(id))
        .sort(),
    ).toEqual([
      'document_removal_confirmation_modal.message',
      'document_removal_confirmation_modal.title',
      'error_page.contact_support',
      'error_page.description',
      'error_page.heading',
      'live_stream.about',
      'live_stream.live',
      'show_manager.title',
    ]);
  });

  test('begin or end with a blank only where the screen goes on', () => {
    const joined = [
      /^bandwidth\.(waiting_for_\w+|\w+_speed)$/,
      /^breakout_admin_modal\.(room_closing|participant_in_breakout)$/,
      /^dashboard\.meeting_details\.dialin-info\./,
      /^device_errors\.(mic|camera|mic_and_cam)\.(not_found|permission_denied|not_readable|generic_error)$/,
      /^git_tag_version$/,
      /^schedule\.summary\.(participants|dial_in_numbers)$/,
      /^settings\.phone_number\.sms_description$/,
      /^streaming_target\.(CUSTOM|ORVIK)\.instructions$/,
      /^unsupported_browser\.body\.(instructions\.access_code|description\.join_with)$/,
    ];
    // Fails both ways: a text with a blank at an end that no pattern names, and a text that a
    // pattern names but that has none.
    const wrong = [...texts].filter(
      ([id, text]) => (text !== text.trim()) !== joined.some((pattern) => pattern.test(id)),
    );
    expect(wrong).toEqual([]);
  });
});

test.each([
  ['search.results_count', { page: 1, count: 1 }, '1 result'],
  ['search.results_count', { page: 2, count: 30 }, 'Page 2 of 30 results'],
  ['call_ended.participant_count', { count: 0 }, 'No participants'],
  ['call_ended.participant_count', { count: 1 }, '1 participant'],
  ['episode_recordings.duration_and_size', { duration: null, filesize: '2 MB' }, '2 MB'],
  ['schedule.summary.participants.count', { count: 1200 }, '(1,200)'],
  ['connect_by_phone.access_code.copy_text', NO_PIN, 'Access code: 123\n\n'],
  ['validations.users.name_special_characters', {}, 'Name cannot contain "<", ">" or emojis.'],
])('%s with %j reads %j', (id, values, expected) => {
  const language = createLanguage('en', { [id]: parse(texts.get(id) ?? '') });
  expect(fillText(language, id, values)).toBe(expected);
});

test('screens pass the values and marks that their texts have', () => {
  // Turns "*" into ".+", so "stats.connection.*" finds each id that begins with
  // "stats.connection." and goes on, even over further dots. An id without "*" finds only itself.
  const matching = (pattern: string) => {
    const parts = pattern.split('*').map((part) => part.replace(/[.]/g, '\\.'));
    const whole = new RegExp(`^${parts.join('.+')}$`);
    return [...texts.keys()].filter((id) => whole.test(id));
  };
  const wrong = readScreens(fileURLToPath(new URL('..', import.meta.url))).flatMap((saying: Saying) => {
    const { where, ids, passes } = saying;
    const said = ids.flatMap(matching);
    // Nothing can be compared where the values are put together elsewhere, or where the id isn't
    // in the app or common tables, such as one of the console's.
    if (!passes || !said.length) return [];
    // Joins the needs of all the texts that this place may say: a value is wanted if one of them
    // uses it, and idle only if none does.
    const wanted = new Set(said.flatMap((id) => needs(parse(texts.get(id) ?? ''))));
    const lacking = [...wanted].filter((name) => !passes.includes(name) && !GIVEN.includes(name));
    const idle = passes.filter((name) => !wanted.has(name));
    return [
      ...lacking.map((name) => `${where} ${ids.join(' or ')} lacks ${name}`),
      ...idle.map((name) => `${where} ${ids.join(' or ')} has no ${name}`),
    ];
  });
  expect(wrong).toEqual([]);
});
