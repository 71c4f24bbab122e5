/*
 * Connects imports to the outside: a cable channel starts one, an HTTP route settles what failed,
 * and an extra account field tells which one is running. A request passes the feature check first,
 * then either adds the built-in example or goes to the importer. The caller hears back once the
 * show exists or the request is refused, and later progress reaches the host through `tell`.
 */
import { z } from 'zod';
import { FeatureType } from '../../../../../src/core/constants/featureTypes';
import { Refusal } from '../../../../ground/Refusal';
import type { Service } from '../../../../ground/service';
import { refusalIn } from '../../../../refusals';
import type { Account } from '../../../people/accounts/Account';
import { moreAccountFields } from '../../../people/accounts/accountDocument';
import { admitAccount } from '../../../people/accounts/accountToken';
import { findAccount } from '../../../people/accounts/rights';
import { mayHave, notInPlan } from '../../../people/features';
import { linkTo } from '../../../people/site/addresses';
import { addEpisode } from '../addEpisode';
import { createShow, FULL, isFull } from '../changeShow';
import { EXAMPLE, example } from '../example';
import { ownShow, showDocument } from '../shows';
import { feedImporter } from './importShow';

/** When all areas have started: some of them hear of new files. */
const START_MS = 2_000;

/**
 * Compares host and path alone, so the scheme or a query makes no difference. Text that is no
 * address is sorted out first, as `new URL` would throw on it.
 */
function isExample(service: Service, url: string): boolean {
  if (!URL.canParse(url.trim())) return false;
  const { host, pathname } = new URL(url.trim());
  return host === new URL(linkTo(service, '/')).host && pathname === `/feeds/${EXAMPLE}.xml`;
}

/** The example lies here already, where no feed is ever asked for. */
function addExample(service: Service, account: Account): void {
  if (isFull(service, account)) throw new Refusal(422, FULL);
  const { slug: _, category_id, ...fields } = example.show;
  const show = createShow(service, account, {
    ...fields,
    ...{ show_category_relationships_attributes: [{ show_category_id: category_id }] },
  });
  for (const episode of example.episodes)
    addEpisode(service, show, { ...episode, end_time: episode.start_time });
}

/** Podcasts that come in from their feeds elsewhere. `tell` shows the host's pages what is new. */
export function serveImports(service: Service, tell: (id: number) => void): void {
  const { http, data, tables, cable } = service;
  const importer = feedImporter(service, tell);
  const timer = setTimeout(importer.resume, START_MS);
  // A service that closes within these two seconds must not begin to fetch again.
  service.onClose(() => clearTimeout(timer));

  // Filled only while parts are waiting: an import that has ended with failures gives null here,
  // though its show still lists them.
  moreAccountFields.of(service).add(({ id }) => {
    const running = importer.runningOf(id);
    return { active_rss_import: running ? { status: 'validated', url: running.url } : null };
  });

  async function bring(accountId: number, url: unknown): Promise<void> {
    const account = findAccount(data, accountId);
    if (!account || !mayHave(service, account, FeatureType.IMPORT_RSS)) throw notInPlan();
    // The value comes from the page and may be anything. What isn't a string of at most 2000
    // characters falls back to an empty address and doesn't raise a parsing error.
    const address = z.string().max(2000).catch('').parse(url);
    if (isExample(service, address)) addExample(service, account);
    else await importer.start(account, address);
  }
  cable.channel<number>('ShowImportChannel', {
    admit: admitAccount(service),
    performs: {
      import: (subscriber, { url }) => {
        // The handler doesn't wait for `bring`. Success and failure are both pushed, and to the
        // subscriber who asked, not to the whole channel.
        bring(subscriber.who, url).then(
          () => subscriber.push({ event: 'validated' }),
          (error: Error) => {
            if (!(error instanceof Refusal)) console.error('A podcast could not be imported:', error);
            const text = error instanceof Refusal ? error.message : 'Something went wrong';
            // Looked up when the error arrives, since reading a feed can take a while and the
            // account may have changed or gone.
            const language = findAccount(data, subscriber.who)?.language;
            subscriber.push({ event: 'errors', error: refusalIn(data, language, text) });
          },
        );
      },
    },
  });

  /** What an import couldn't bring: tried once more, or left. */
  http.put<{ Params: { slug: string } }>('/shows/:slug/import', ({ session, params, body }) => {
    const { again } = z.object({ again: z.boolean() }).parse(body);
    // Finds the show by its slug for this session before anything is settled, so the importer is
    // given only the id that passed here.
    const show = ownShow(service, session, params.slug);
    importer.settle(show.id, again);
    // `settle` changes the rows before it returns and fetches afterwards, so this answer already
    // shows the import as running again, or as forgotten.
    return showDocument(service, tables.shows.get(show.id)!);
  });
}
