/*
 * Asks for the past meetings that fit the address and shows them as a paged list, with the opened
 * one beside it. Data runs in a circle: the address gives search, page, sort and meeting, an
 * effect sends the question, the hits arrive through MeetingSearchStore, and presses write a new
 * address instead of setting state. A turn counter makes the effect ask the same again, for a
 * retry, after a deletion that empties the page, or when the current month is updated.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { useLocation } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Alert } from '@/ui/alert/Alert';
import { Empty } from '@/ui/empty/Empty';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { Beside } from '@/ui/frames/Beside';
import { Loading } from '@/ui/loading/Loading';
import { StorePagination } from '@/ui/paging';
import { Text, useMessage } from '@/ui/text';
import { CURRENT_MONTH, UpcomingConferencesStore } from '@/upcoming';
import { MeetingSearchActions, MeetingSearchStore, type SearchSort } from '../past/MeetingSearch';
import type { SearchNote } from '../past/SearchQuery';
import { SearchQueryParser } from '../past/SearchQueryParser';
import { ConferenceList } from './ConferenceList';
import { PastConferenceItem } from './PastConferenceItem';
import { PastPreview } from './PastPreview';
import { correctPast, openPast, readPastView } from './pastAddress';
import './lists.css';

type Props = {
  /** Lists webinars only; else everything but webinars. */
  webinar?: boolean;
  isPormielStudio?: boolean;
};

/**
 * The key joins the id with the values, so that one kind of note can stand several times for
 * different words.
 */
const Notes = ({ notes, type }: { notes: readonly SearchNote[]; type: 'error' | 'warning' }) =>
  notes.map(({ id, values }) => (
    <Alert
      key={`${id} ${Object.values(values)}`}
      open
      type={type}
      message={<Text id={id} values={values} />}
    />
  ));

/** The meetings behind somebody, or those among them in which something was found. */
export function PastConferences({ webinar = false, isPormielStudio = false }: Props) {
  const say = useMessage();
  const { pathname, search: address } = useLocation();
  const view = readPastView(address);
  const { search, page, sort, meeting } = view;
  // The effect below depends on this object. Without the memo, each render would parse a new one,
  // and each answer that changes the state would set off another request.
  const query = useMemo(() => SearchQueryParser.forConferences(say).parse(search), [say, search]);
  const [state, setState] = useState<'loading' | 'ready' | 'failed'>('loading');
  const [turn, setTurn] = useState(0);
  const isWrong = query.errors.length > 0;
  /** The next question leaves what is shown until it is answered, and also when it isn't. */
  const isQuiet = useRef(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new turn asks the same again
  useEffect(() => {
    // A query with errors is never sent; the errors are shown in place of the list.
    if (isWrong) return undefined;
    let isWanted = true;
    // The flag is read and cleared together, so it holds for one request only: a change of page or
    // sort after that shows the loading state again.
    const stays = isQuiet.current;
    isQuiet.current = false;
    if (!stays) setState('loading');
    const wish = { ...query.specific, query: query.general.join(' ') };
    void MeetingSearchActions.index({
      ...wish,
      page,
      sort,
      webinar,
      pormiel_studio: isPormielStudio,
    }).then(({ error }) => {
      // The cleanup has cleared isWanted if a newer question was asked or the list has gone, so a
      // late answer can change neither the state nor the address.
      if (!isWanted) return;
      // The address of a page that isn't there, or isn't any more.
      const last = Math.max(MeetingSearchStore.getPages() ?? 1, 1);
      // With 3 pages, page 5 is corrected to 3; with none, the last page counts as 1. The state is
      // left alone here, since the new page makes the effect ask again. A quiet request that fails
      // ends as ready, so that no error takes the place of the list.
      if (!error && page > last) correctPast(pathname, { search, sort, page: last });
      else setState(error && !stays ? 'failed' : 'ready');
    });
    return () => {
      isWanted = false;
    };
  }, [query, isWrong, page, sort, webinar, isPormielStudio, turn]);
  useStore(MeetingSearchStore, null, {
    event: 'DELETE',
    // If the only meeting on page 2 is deleted, page 2 is asked for again; when the answer then
    // counts one page, the check above moves the address to page 1.
    onEvent() {
      // Behind the last meeting of a page that was deleted, there may be others.
      if (MeetingSearchStore.isEmpty()) setTurn(turn + 1);
      // A deleted meeting that was open is taken out of the address, while search, page and sort
      // stay as they are.
      if (meeting && !MeetingSearchStore.all().some(({ _id }) => _id === meeting))
        correctPast(pathname, { search, page, sort });
    },
  });
  // A meeting that ends in another window comes here.
  useStore(UpcomingConferencesStore, null, {
    event: 'UPCOMING_CONFERENCES_UDPATED',
    // Updates of other months are ignored, and so are all updates while a search is shown.
    onEvent({ monthIdx }) {
      if (monthIdx !== CURRENT_MONTH || search) return;
      // an answer that is on its way may be without it
      isQuiet.current = state === 'ready';
      // Only a list that is already shown is renewed quietly. During the first loading or after a
      // failure, the new request shows the loading state.
      setTurn((last) => last + 1);
    },
  });
  const [hits, count = 0] = useStore(MeetingSearchStore, () => [
    MeetingSearchStore.all(),
    MeetingSearchStore.getCount(),
  ]);

  // This stands before the check for loading: a wrong query sends no request, so the state could
  // stay at loading for good.
  if (isWrong)
    return (
      <>
        <Notes notes={query.errors} type="error" />
        <Notes notes={query.warnings} type="warning" />
      </>
    );
  if (state === 'failed')
    return (
      <Alert
        open
        type="error"
        message={<Text id={search ? 'search.error' : 'past_conferences.get.failed'} />}
        button={<Text id="buttons.retry" />}
        onButtonClick={() => setTurn(turn + 1)}
      />
    );
  if (state === 'loading') return <Loading centered delay={300} />;
  // A meeting that isn't among the hits of this page leaves this undefined, and the list then
  // stands without a preview.
  const opened = hits.find(({ _id }) => _id === meeting);
  return (
    <>
      <Notes notes={query.warnings} type="warning" />
      {search && (
        <div className="tally">
          <span role="status">
            {count > 0 ? (
              <Text id="search.results_count" values={{ count, page }} />
            ) : (
              <Text id="search.no_results" values={{ query: search }} />
            )}
          </span>
          {count > 1 && (
            <NativeSelect
              id="search-sort-select"
              aria-label={say('search.sort.label')}
              value={sort}
              onChange={({ target }) => openPast(pathname, { search, sort: target.value as SearchSort })}
            >
              <option value="start_time">{say('search.sort.date')}</option>
              <option value="_score">{say('search.sort.relevance')}</option>
            </NativeSelect>
          )}
        </div>
      )}
      {!search && count === 0 && (
        <Empty
          icon="history"
          title={<Text id={webinar ? 'webinar.past.none' : 'past_conferences.no_conferences'} />}
        />
      )}
      {hits.length > 0 && (
        <Beside
          opened={
            opened && (
              <PastPreview
                conference={opened._source}
                close={() => openPast(pathname, { ...view, meeting: undefined })}
              />
            )
          }
        >
          <ConferenceList conferences={hits} timesOf={({ _source }) => _source} past>
            {(hit) => (
              <PastConferenceItem
                key={hit._id}
                hit={hit}
                isOpen={hit === opened}
                open={() => openPast(pathname, { ...view, meeting: hit._id })}
              />
            )}
          </ConferenceList>
        </Beside>
      )}
      <StorePagination
        store={MeetingSearchStore}
        actions={MeetingSearchActions}
        fetchOnChange={false}
        onPageChange={(chosen) => openPast(pathname, { search, sort, page: chosen })}
      />
    </>
  );
}
