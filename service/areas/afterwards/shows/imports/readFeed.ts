import { DomUtils, parseDocument } from 'htmlparser2';
import { plainLine } from '../../../../../src/core/validation';
import { plainNotes } from './plainNotes';

// Runs in the workshop, as all that opens strangers' files.

/** The most episodes that are taken over: the podcast's own feed lists no more afterwards. */
const MOST_EPISODES = 300;

export interface FeedEpisode {
  readonly subject: string;
  readonly agenda: string;
  readonly start_time: string;
  /** Players know an episode by it, wherever its feed lies. */
  readonly guid: string | null;
  readonly sound: string;
}

export interface FeedShow {
  readonly name: string;
  readonly description: string;
  readonly author: string;
  readonly language: string;
  readonly categories: readonly string[];
  readonly isExplicit: boolean;
  readonly cover: string | null;
  /** The newest first. */
  readonly episodes: readonly FeedEpisode[];
  /** How many older ones there are. */
  readonly older: number;
}

type Nodes = ReturnType<typeof parseDocument>['children'];
type Tag = ReturnType<typeof DomUtils.getElementsByTagName>[number];

const all = (name: string, within: Nodes) => DomUtils.getElementsByTagName(name, within, false);
const first = (name: string, { children }: { children: Nodes }): Tag | undefined => all(name, children)[0];
const textOf = (tag: Tag | undefined) => (tag ? DomUtils.textContent(tag).trim() : '');

/** Cuts a text to the length that people can type in the same place. */
function cut(text: string, most: number): string {
  return text.length <= most ? text : `${text.slice(0, most - 1).replace(/[\ud800-\udbff]$/, '')}…`;
}

function decode(bytes: Uint8Array): string {
  const start = new TextDecoder('latin1').decode(bytes.subarray(0, 200));
  const named = /^\s*<\?xml[^>]*\bencoding=["']([\w.:-]+)["']/.exec(start)?.[1] ?? 'utf-8';
  const isWide = /^(\xff\xfe|\xfe\xff)/.exec(start)?.[0];
  return new TextDecoder(isWide ? (isWide === '\xff\xfe' ? 'utf-16le' : 'utf-16be') : named).decode(bytes);
}

/**
 * A podcast as its feed tells of it; nothing where the file is no such feed. The parser knows the five entities of XML
 * alone: what the file itself defines, or names elsewhere, is never looked at.
 */
export function readFeed(bytes: Uint8Array, address: string): FeedShow | undefined {
  const rss = first('rss', parseDocument(decode(bytes), { xmlMode: true }));
  const channel = rss && first('channel', rss);
  if (!channel) return undefined;
  const linkTo = (link: string | undefined) =>
    link?.trim() && URL.canParse(link.trim(), address) ? new URL(link.trim(), address).href : null;

  const name = cut(plainLine(textOf(first('title', channel))), 200);
  const episodes = all('item', channel.children).flatMap((item): FeedEpisode | [] => {
    const sound = linkTo(first('enclosure', item)?.attribs.url);
    if (!sound) return [];
    const title = textOf(first('title', item)) || textOf(first('itunes:title', item));
    const notes = ['description', 'content:encoded', 'itunes:summary'].map((one) => textOf(first(one, item)));
    const time = Date.parse(textOf(first('pubDate', item)));
    return {
      subject: cut(plainLine(title) || name, 320),
      agenda: cut(plainNotes(notes.find(Boolean) ?? ''), 2500),
      start_time: new Date(Number.isNaN(time) ? Date.now() : time).toISOString(),
      guid: cut(textOf(first('guid', item)), 1000) || null,
      sound,
    };
  });
  episodes.sort((one, other) => other.start_time.localeCompare(one.start_time));

  const categories = all('itunes:category', channel.children).map(({ attribs }) => attribs.text ?? '');
  const picture = first('image', channel);
  return {
    name,
    description: cut(
      plainNotes(textOf(first('description', channel)) || textOf(first('itunes:summary', channel))),
      4000,
    ),
    author: cut(plainLine(textOf(first('itunes:author', channel))), 200),
    language: /^[a-z]{2,3}(-[a-z0-9]{2,8})*$/i.exec(textOf(first('language', channel)))?.[0] ?? '',
    categories,
    isExplicit: /^(yes|true|explicit)$/i.test(textOf(first('itunes:explicit', channel))),
    cover: linkTo(first('itunes:image', channel)?.attribs.href ?? textOf(picture && first('url', picture))),
    episodes: episodes.slice(0, MOST_EPISODES),
    older: Math.max(0, episodes.length - MOST_EPISODES),
  };
}
