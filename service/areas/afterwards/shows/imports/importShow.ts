/*
 * Turns a feed's address into a show and then fetches what belongs to it in the background. The
 * work to do lies in the tables and not in memory: `start` writes the show and one row for each
 * part, and a loop for that show takes waiting rows until none is left. A row with no reason is
 * waiting, one with a reason has failed, and one that is gone has arrived. That is why `resume`
 * can go on after a restart and `settle` can try failed parts again.
 */
import { Refusal } from '../../../../ground/Refusal';
import type { Service } from '../../../../ground/service';
import { FairLine } from '../../../../ground/workshop/FairLine';
import type { Account } from '../../../people/accounts/Account';
import { pushAccount } from '../../../people/accounts/accountChannel';
import { findAccount } from '../../../people/accounts/rights';
import { shareOf } from '../../../people/accounts/shareOf';
import { categories } from '../categories';
import { createShow, FULL, isFull } from '../changeShow';
import type { Show } from '../Show';
import { forgetImport, isImporting } from './importDocument';
import { partFetcher, readWhole } from './partFetcher';
import type { FeedShow } from './readFeed';

/**
 * The feed is held in memory as a whole, so its size is bounded here: 20 * 1024 ** 2 is 20,971,520
 * bytes.
 */
const FEED = { most: 20 * 1024 ** 2, seconds: 60 };
/** How many files are fetched at the same time, for all imports together. */
const LINES = 4;

/** Brings podcasts in from their feeds elsewhere. `tell` shows a show's host what it looks like now. */
export function feedImporter(service: Service, tell: (showId: number) => void) {
  const { data, tables, newId, limits, workshop } = service;
  const readFeed = workshop.tools<typeof import('./readFeed')>(new URL('./readFeed.ts', import.meta.url));
  const line = new FairLine(LINES);
  // One signal for reading feeds, fetching parts and the loops, so that closing the service ends
  // them together.
  const end = new AbortController();
  service.onClose(() => end.abort());
  const fetchPart = partFetcher(service, end.signal);
  /** Accounts whose feed is being read just now. */
  const reading = new Set<number>();

  /** The podcast that an account is importing. */
  const runningOf = (account_id: number) =>
    tables.feedImports.find({ account_id }).find(({ id }) => isImporting(service, id));

  async function readShow(account: Account, url: string): Promise<FeedShow> {
    const bytes = await readWhole(url, { ...FEED, signal: end.signal });
    // A parser that fails counts like a file that is no feed: both end in the refusal below, as
    // does a feed without a name.
    const feed = await readFeed(shareOf(account.id), 'readFeed', bytes, url).catch(() => undefined);
    if (!feed?.name) throw new Refusal(422, 'This address does not lead to the feed of a podcast.');
    if (feed.episodes.length === 0) throw new Refusal(422, 'This feed has no episodes with sound.');
    return feed;
  }

  /** Makes a show of what a feed tells. Its cover and its episodes follow one after the other. */
  function begin(account: Account, url: string, feed: FeedShow): Show {
    const category = categories.find(({ name }) => feed.categories.includes(name));
    // Show, parts and import are written together, so `resume` can't find a show with half of its
    // parts.
    return service.transaction(() => {
      const made = createShow(service, account, {
        name: feed.name,
        ...{
          description: feed.description,
          rating: feed.isExplicit ? 'explicit_language' : 'all_audiences',
          ...(category && { show_category_relationships_attributes: [{ show_category_id: category.id }] }),
        },
      });
      const show = tables.shows.put({ ...made, author: feed.author, language: feed.language });
      // A cover counts as a part too: with four episodes that have sound, `total` is 5.
      const parts = [
        ...(feed.cover ? [{ address: feed.cover, episode: null }] : []),
        ...feed.episodes.map(({ sound, ...episode }) => ({ address: sound, episode })),
      ];
      for (const part of parts)
        tables.feedParts.put({ id: newId(), show_id: show.id, ...part, reason: null });
      const { id } = show;
      tables.feedImports.put({ id, account_id: account.id, url, total: parts.length, older: feed.older });
      return show;
    });
  }

  async function run(show_id: number): Promise<void> {
    const account_id = tables.feedImports.get(show_id)?.account_id;
    if (account_id === undefined) return;
    for (;;) {
      // Asked anew on each round, because `fetchPart` removes the row or gives it a reason. If it
      // did neither, the same part would come up again without end.
      const [part] = tables.feedParts.find({ show_id, reason: null }, { limit: 1 });
      if (!part || end.signal.aborted) break;
      await line.take(shareOf(account_id), () => fetchPart(part));
      // The part that was cut off still has no reason, so the next start of the service finds it.
      if (end.signal.aborted) return;
      tell(show_id);
    }
    // The record stays as long as it has something to tell: failed parts, or older episodes that
    // were left out.
    const held = tables.feedImports.get(show_id);
    // what went well needs no word
    if (held && held.older === 0 && tables.feedParts.count({ show_id }) === 0) forgetImport(service, show_id);
    tell(show_id);
    const account = findAccount(data, account_id);
    if (account) pushAccount(service, account);
  }
  const running = new Set<number>();
  function goOn(show_id: number): void {
    // Two loops for one show would pick the same waiting row and fetch it twice.
    if (running.has(show_id)) return;
    running.add(show_id);
    run(show_id)
      .catch(console.error)
      .finally(() => running.delete(show_id));
  }

  return {
    runningOf,
    /** Reads the feed at once, and goes on with the rest by itself. */
    async start(account: Account, url: string): Promise<void> {
      // `reading` covers the time before there are rows, `runningOf` the time after. Nothing is
      // awaited between this check and `reading.add`, so a second request can't slip in.
      if (reading.has(account.id) || runningOf(account.id))
        throw new Refusal(409, 'Another podcast is being imported. Please wait until it is here.');
      if (isFull(service, account)) throw new Refusal(422, FULL);
      limits.count(`feeds of ${account.id}`, 30, 3600);
      reading.add(account.id);
      try {
        const show = begin(account, url, await readShow(account, url));
        pushAccount(service, account);
        goOn(show.id);
      } finally {
        reading.delete(account.id);
      }
    },
    /** Goes on where the service ended. */
    resume(): void {
      if (end.signal.aborted) return;
      for (const { id } of tables.feedImports.find()) if (isImporting(service, id)) goOn(id);
    },
    /** Tries again what couldn't be had, or leaves it. */
    settle(show_id: number, isWanted: boolean): void {
      // While parts are waiting, nothing is reset or forgotten under the running loop. Past this
      // line, the rows that are left are failed ones.
      if (isImporting(service, show_id)) return;
      if (isWanted) {
        for (const { id } of tables.feedParts.find({ show_id }))
          tables.feedParts.change(id, { reason: null });
        goOn(show_id);
      } else forgetImport(service, show_id);
    },
  };
}
