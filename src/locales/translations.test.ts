/*
 * Holds each translation against the English tables, file by file. The languages come from
 * extraLocales and the files from the English folder, so a new one of either is tested without a
 * change here. For each pair of files, faultOf compares the texts by their structure and spacing,
 * and the test also looks for ids that are missing or stand twice. The last test checks that three
 * screens use the same words for the same speaking mode.
 */
import { readdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { type MessageFormatElement, parse, TYPE } from '@formatjs/icu-messageformat-parser';
import { describe, expect, test } from 'vitest';
import { extraLocales } from './extraLocales';
import { readTable } from './readTable';

/** The tables of a language: "app/room.json". */
const filesOf = (locale: string) =>
  readdirSync(fileURLToPath(new URL(locale, import.meta.url)), { recursive: true, encoding: 'utf8' }).filter(
    (name) => name.endsWith('.json'),
  );

/** Texts that say less than the English ones, and so leave out some of their values and marks. */
const SHORTER: Record<string, readonly string[]> = {
  es: [
    'errors.browser_permission_denied',
    'live_stream.hls_player.muted',
    'streaming_target.ORVIK.name',
    'streaming_target.YOUTUBE.instructions',
    'streaming_target.YOUTUBE.name',
  ],
  fr: ['live_stream.hls_player.muted', 'notification.prompt.content', 'set_up.invite_users.description'],
};

/** Families that may stay English: the switches that developers see, and the names and addresses of networks. */
const ENGLISH = [/^feature_flags\./, /^(facebook|twitter|linkedin)$/, /^show_publish\.\w+\.(header|link)$/];

/**
 * Tells which English texts a translation must have; blank ones and the families above may be
 * absent.
 */
const needsWords = ([id, text]: [id: string, text: string]) =>
  text.trim() !== '' && !ENGLISH.some((family) => family.test(id));

/** What whoever says a text has to give it, and where its marks and cases stand. */
function structure(parts: readonly MessageFormatElement[], within = ''): string[] {
  // Only tags lengthen the path, not cases: "<b>{name}</b>" gives "<b>" and "<b>{name}", so a
  // value that moves out of its tag shows as a difference.
  return parts.flatMap((part) => {
    switch (part.type) {
      case TYPE.literal:
      case TYPE.pound:
        return [];
      case TYPE.tag:
        return [`${within}<${part.value}>`, ...structure(part.children, `${within}<${part.value}>`)];
      case TYPE.plural:
      case TYPE.select: {
        // The keys are sorted, so the order of the cases is free, but a translation must have the
        // same ones as the English text.
        const cases = Object.entries(part.options);
        const keys = cases.map(([key]) => key).sort();
        return [
          `${within}{${part.value}: ${keys.join(' ')}}`,
          ...cases.flatMap(([, { value }]) => structure(value, within)),
        ];
      }
      default:
        return [`${within}{${part.value}${part.type === TYPE.number ? ', number' : ''}}`];
    }
  });
}

/**
 * Order and repetition don't count, as word order differs between languages: "{b} {a} {a}" becomes
 * "{a} {b}". Throws if the text can't be parsed.
 */
const structureOf = (text: string) => [...new Set(structure(parse(text)))].sort().join(' ');
/** Lines count, and so do blanks at the ends: the screen goes on from there. */
const spacing = (text: string) =>
  JSON.stringify([/^\s*/.exec(text)?.[0], text.split('\n').length, /\s*$/.exec(text)?.[0]]);

/**
 * Returns the first fault found, or undefined if there is none. The check for an unknown id comes
 * first, since the others need the English text.
 */
function faultOf(text: string, english: string | undefined, isShorter: boolean | undefined) {
  if (english === undefined) return 'is no text of the English file';
  if (!text) return 'is empty';
  try {
    const [found, wanted] = [structureOf(text), structureOf(english)];
    // Being shorter excuses only a different structure; the blanks and lines are still compared
    // below.
    if (found !== wanted && !isShorter) return `has ${found || 'nothing'}, English ${wanted || 'nothing'}`;
  } catch (error) {
    return `can't be read: ${error}`;
  }
  return spacing(text) === spacing(english) ? undefined : 'has other blanks at its ends or other lines';
}

describe.each(Object.keys(extraLocales))('the texts in "%s"', (locale) => {
  test.each(filesOf('en'))('%s', (file) => {
    const english = new Map(readTable(`en/${file}`));
    // A file that the language lacks reads as empty, so its texts are reported as missing by the
    // last check.
    const texts = readTable(`${locale}/${file}`);
    const ids = texts.map(([id]) => id);
    const missing = [...english].filter((text) => needsWords(text) && !ids.includes(text[0]));
    const faults = texts.flatMap(([id, text]) => {
      // A language without an entry in SHORTER, such as "de", gives undefined here and is held to
      // the full structure.
      const fault = faultOf(text, english.get(id), SHORTER[locale]?.includes(id));
      return fault ? [`${id} ${fault}`] : [];
    });
    expect(faults).toEqual([]);
    expect(ids.filter((id, at) => ids.indexOf(id) !== at)).toEqual([]);
    expect(missing, `texts that "${locale}" lacks`).toEqual([]);
  });

  test('lie in files that mirror the English ones', () => {
    // Looks only for surplus files; the tests above see what is missing.
    expect(filesOf(locale).filter((file) => !filesOf('en').includes(file))).toEqual([]);
  });
});

/** Where hosts plan a meeting, where they keep their settings, and in the room. */
const SPEAKERS = [
  [
    'schedule.speaking.everyone',
    'settings.moderator_controls.conversation_mode',
    'mod_controls.conversation',
  ],
  ['schedule.speaking.who_unmutes', 'settings.moderator_controls.q_and_a_mode', 'mod_controls.q_and_a'],
  [
    'schedule.speaking.moderators',
    'settings.moderator_controls.presentation_mode',
    'mod_controls.presentation',
  ],
  ['schedule.speaking.focus', 'settings.moderator_controls.focus_mode', 'mod_controls.focus'],
] as const;

test.each(['en', ...Object.keys(extraLocales)])(
  '"%s" names who may speak in one way everywhere',
  (locale) => {
    const texts = new Map(
      ['scheduling', 'settings', 'room'].flatMap((file) => readTable(`${locale}/app/${file}.json`)),
    );
    // One set for each speaking mode: three equal texts leave a size of 1, and one that differs
    // makes it 2.
    const names = SPEAKERS.map((ids) => new Set(ids.map((id) => texts.get(id))));
    expect(names.map(({ size }) => size)).toEqual([1, 1, 1, 1]);
  },
);
