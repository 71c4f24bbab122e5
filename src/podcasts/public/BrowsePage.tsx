/*
 * Turns the address into a list of shows. The route's place and the query's search and category
 * become the parameters of one request, and the tabs, category links and search box change the
 * address rather than the list, so a shared link or a step back gives the same view. Text still
 * being typed is the exception: it stays in local state until it is submitted. The answer is
 * sorted on a copy, shows with an active episode first, and an empty one gives a message.
 */
import { useState } from 'react';
import { NavLink, useParams, useSearchParams } from 'react-router';
import { Paths } from '@/core/constants';
import { classes } from '@/ui/classes';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { SearchInput } from '@/ui/form/SearchInput';
import { PageHead } from '@/ui/frames/Page';
import { Link } from '@/ui/link/Link';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';
import { publicPath } from '../addresses';
import type { Show, ShowCategory } from '../data';
import { Tiles } from '../manager/Tiles';
import { useAsked } from '../useAsked';
import { PublicPage, read } from './PublicPage';
import '@/ui/tabs/tabs.css';

/**
 * The first part is matched against the route and also appended to the browse path for the tab's
 * link, so it keeps its leading slash. The empty one is the plain browse page.
 */
const PLACES = [
  ['', 'explore_navbar.browse'],
  ['/featured', 'explore_navbar.featured'],
  ['/live', 'explore_navbar.live_now'],
  ['/upcoming', 'explore_navbar.upcoming'],
] as const;

/**
 * A show without a next episode counts as 0. With a at 1 and b at 0, liveFirst gives 0 - 1 = -1,
 * which puts a first; equal shows keep the server's order, as the sort is stable.
 */
const isLive = ({ next_episode }: Show) => Number(next_episode?.active ?? false);
/** Shows that stream now come first: an episode can be heard later. */
const liveFirst = (a: Show, b: Show) => isLive(b) - isLive(a);

/** Everybody's podcasts, to look for one. */
export function BrowsePage() {
  const { place } = useParams();
  const [query, setQuery] = useSearchParams();
  const [search, category] = [query.get('query') ?? '', query.get('category') ?? ''];
  const [words, setWords] = useState(search);
  const [asked, setAsked] = useState(search);
  // Another place or a step back looks for something else, or for nothing.
  if (asked !== search) {
    // Setting state while rendering makes React render again at once, before the old words are
    // painted. Recording the new search in asked is what ends the loop.
    setAsked(search);
    setWords(search);
  }
  const say = useMessage();
  // The place "live" becomes "/live" and finds its row. An unknown place finds none, and the title
  // falls back to the browse one.
  const current = PLACES.find(([path]) => path === (place ? `/${place}` : ''));
  // Empty values are left out, so the plain page sends no parameters at all.
  const params = {
    ...(place && { place }),
    ...(search && { query: search }),
    ...(category && { category }),
  };
  // The key is made from the very parameters that are sent, so it differs whenever the request
  // does.
  const { phase, again } = useAsked(JSON.stringify(params), () =>
    read<readonly Show[]>('/shows/browse', params),
  );
  const categories = useAsked('', () => read<readonly ShowCategory[]>('/shows/categories'));
  return (
    <PublicPage title={say(current?.[1] ?? 'explore_navbar.browse')}>
      <PageHead title={<Text id={current?.[1] ?? 'explore_navbar.browse'} />}>
        <SearchInput
          placeholder={say('browse_page.search_bar.placeholder')}
          value={words}
          onChange={(next) => {
            setWords(next);
            // Emptying the box ends the search without a submit. The whole query is replaced, here
            // and on submit, so a chosen category goes too.
            if (!next) setQuery({});
          }}
          onSubmit={(next) => setQuery(next.trim() ? { query: next.trim() } : {})}
        />
      </PageHead>
      <nav className="tabs">
        <div className="tabs__nav">
          {PLACES.map(([path, label]) => (
            <NavLink key={path} end to={Paths.BROWSE + path} className="tabs__item">
              <Text id={label} />
            </NavLink>
          ))}
        </div>
      </nav>
      {!place && categories.phase.is === 'ready' && (
        <nav className="links categories" aria-label={say('browse_page.categories.heading')}>
          {categories.phase.data
            .filter(({ unlisted }) => !unlisted)
            .map(({ id, name }) => (
              <Link
                key={id}
                to={category === String(id) ? Paths.BROWSE : `${Paths.BROWSE}?category=${id}`}
                className={classes(category === String(id) && 'strong')}
              >
                {name}
              </Link>
            ))}
        </nav>
      )}
      {phase.is === 'loading' && <Loading />}
      {phase.is === 'failed' && <FetchFailed onRetry={() => void again()} />}
      {phase.is === 'ready' &&
        (phase.data.length > 0 ? (
          <Tiles shows={phase.data.toSorted(liveFirst)} pathOf={publicPath} />
        ) : (
          <p className="lead">
            <Text id="browse_page.nothing" />
          </p>
        ))}
    </PublicPage>
  );
}
