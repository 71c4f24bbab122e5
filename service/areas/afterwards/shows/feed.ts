import { categoryName } from './categories';
import type { Episode, Show } from './Show';

const SIGNS: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&apos;',
};

/** A text inside XML. Control characters have no place there, not even escaped, and neither have halves of a pair. */
const xml = (text: string) =>
  text
    .replace(/\p{Surrogate}/gu, '')
    // biome-ignore lint/suspicious/noControlCharactersInRegex: these are what readers stumble over
    .replace(/[\0-\x08\x0b\x0c\x0e-\x1f\ufffe\uffff]/g, '')
    .replace(/[&<>"']/g, (sign) => SIGNS[sign]!);

export interface Sound {
  url: string;
  /** The last part of its lasting address. Directories tell by the ending what it is. */
  name: string;
  type: string;
  bytes: number;
  seconds: number | null;
}

export interface FeedParts {
  show: Show;
  author: string;
  /** What the host shows to everybody; directories write there to ask whose show it is. */
  email: string | null;
  /** The host's language: directories sort by it. */
  language: string;
  /** Full addresses. */
  page: string;
  self: string;
  cover: string;
  episodes: readonly { episode: Episode; page: string; sounds: readonly Sound[] }[];
}

const date = (time: string) => new Date(time).toUTCString().replace('GMT', '+0000');
const isExplicit = ({ rating }: Show) => String(rating !== 'all_audiences' && rating !== 'parental_control');

/** Players take what is told of an episode for HTML: lines stay lines there, and what was typed stays what it is. */
const notes = (text: string) =>
  xml(
    xml(text.trim())
      .split(/\n\s*\n/)
      .map((paragraph) => `<p>${paragraph.replace(/\r?\n/g, '<br>')}</p>`)
      .join(''),
  );

/** The show's feed: RSS 2.0 with what podcast players and directories want besides. */
export function feedOf({ show, author, email, language, page, self, cover, episodes }: FeedParts): string {
  const category = categoryName(show.category_id) ?? 'Society & Culture';
  const about = notes(show.description.trim() || show.name);
  // An item holds one sound: an episode of several parts has as many items.
  const parts = episodes.flatMap(({ sounds, ...rest }) =>
    sounds.map((sound, place) => ({ ...rest, sound, place, isOne: sounds.length === 1, of: sounds.length })),
  );
  const items = parts.map(({ episode, page: link, sound, place, isOne, of }) =>
    [
      '<item>',
      `<title>${xml(isOne ? episode.subject : `${episode.subject} (${place + 1}/${of})`)}</title>`,
      `<description>${notes(episode.agenda.trim() || episode.subject)}</description>`,
      `<link>${xml(link)}</link>`,
      `<guid isPermaLink="false">${xml(episode.guid ?? `episode-${episode.id}`)}${place ? `-${xml(sound.name)}` : ''}</guid>`,
      `<pubDate>${date(episode.start_time)}</pubDate>`,
      `<enclosure url="${xml(sound.url)}" length="${sound.bytes}" type="${xml(sound.type)}"/>`,
      ...(sound.seconds ? [`<itunes:duration>${Math.round(sound.seconds)}</itunes:duration>`] : []),
      `<itunes:explicit>${isExplicit(show)}</itunes:explicit>`,
      '</item>',
    ].join('\n'),
  );
  return [
    '<?xml version="1.0" encoding="UTF-8"?>',
    '<rss version="2.0" xmlns:itunes="http://www.itunes.com/dtds/podcast-1.0.dtd" xmlns:atom="http://www.w3.org/2005/Atom">',
    '<channel>',
    `<title>${xml(show.name)}</title>`,
    `<link>${xml(page)}</link>`,
    `<description>${about}</description>`,
    `<language>${xml(language)}</language>`,
    `<atom:link href="${xml(self)}" rel="self" type="application/rss+xml"/>`,
    `<image><url>${xml(cover)}</url><title>${xml(show.name)}</title><link>${xml(page)}</link></image>`,
    `<itunes:image href="${xml(cover)}"/>`,
    `<itunes:author>${xml(author)}</itunes:author>`,
    ...(email
      ? [
          `<itunes:owner><itunes:name>${xml(author)}</itunes:name><itunes:email>${xml(email)}</itunes:email></itunes:owner>`,
        ]
      : []),
    `<itunes:category text="${xml(category)}"/>`,
    `<itunes:explicit>${isExplicit(show)}</itunes:explicit>`,
    ...(show.status === 'unlisted' ? ['<itunes:block>Yes</itunes:block>'] : []),
    ...items,
    '</channel>',
    '</rss>',
    '',
  ].join('\n');
}
