/*
 * Loads the summary of one meeting and decides what stands in its place: a loading sign, an error,
 * the view for joining, or the tabs. The id comes from a prop or the address, and each new id or
 * key starts the request for the summary and the one for the transcript. The answers arrive
 * through `CallSummaryStore`, whose events end the loading and report errors. While a meeting is
 * on or to come, a timer refreshes it, so the page changes over by itself. The words searched
 * travel the other way round, from the address into the transcript's store.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { useLocation, useNavigate, useParams } from 'react-router';
import { Paths } from '@/core/constants';
import { CallSummaryTab } from '@/core/constants/recordings';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Account } from '@/session/account';
import { Button, buttonClasses } from '@/ui/button/Button';
import { ErrorPage } from '@/ui/error/ErrorPage';
import { Link } from '@/ui/link/Link';
import { Loading } from '@/ui/loading/Loading';
import { signInAndReturn } from '@/ui/navigation';
import { Text } from '@/ui/text';
import { LiveUpcomingView } from '../live/LiveUpcomingView';
import { ShowRatingGate } from '../live/ShowRatingGate';
import { CallSummaryActions, CallSummaryStore, TranscriptionSegmentActions } from '../state';
import { SummaryTabsView } from './SummaryTabsView';

/** How often one looks whether a meeting is on, or over. */
const LIVE_MS = 30_000;

/** Why there is nothing to see. */
const REASONS = [
  'call_summary.error.not_found',
  'call_summary.error.not_authorized',
  'call_summary.error.login',
] as const;

/** Whether the reader can't do anything about the failure here. */
const isFinal = (reason: string | undefined) => reason !== undefined && reason !== 'call_summary.error.login';

type Props = {
  /** Opens this meeting instead of the address's. */
  conferenceCallId?: number;
};

/** What is searched stands in the address, so that it can be linked. */
function useAddressSearch() {
  const { search } = useLocation();
  const navigate = useNavigate();
  // A missing parameter and an empty one are treated alike, both as no search.
  const query = new URLSearchParams(search).get('search') ?? '';
  useEffect(() => {
    // Runs for an empty query too, which is how clearing the search in the address clears it in
    // the store.
    TranscriptionSegmentActions.search(query);
    // Only actual words bring the transcript to the front; clearing the search leaves the reader
    // on the present tab.
    if (query && CallSummaryStore.getCurrentTab() !== CallSummaryTab.TRANSCRIPT)
      CallSummaryActions.setCurrentTab(CallSummaryTab.TRANSCRIPT, true);
  }, [query]);
  // The next summary starts without it; the address goes with its page.
  useEffect(() => () => void TranscriptionSegmentActions.search(''), []);
  return useCallback(
    (words: string) => {
      // Starts from the present parameters, so that others, such as `conf_key`, survive a search.
      const params = new URLSearchParams(search);
      // Words that already stand in the address cause no navigation. With no parameter and nothing
      // searched, both sides are equal as well.
      if ((params.get('search') ?? '') === words) return;
      if (words) params.set('search', words);
      else params.delete('search');
      // Replaces the entry in the history, so that going back leaves the page instead of stepping
      // through earlier searches.
      void navigate({ search: params.toString() }, { replace: true });
    },
    [search, navigate],
  );
}

/** Asks for the transcript, and again when more of it has been written down. */
function useTranscript(id: number | string | undefined, conf_key: string | undefined) {
  const [hasFailed, setFailed] = useState(false);
  // Condenses the state of the recordings into a string: two of them, the first still being
  // transcribed and the second finished, give "truefalse,truetrue". Strings compare by value, so a
  // refresh that changes nothing here doesn't set off the effect below.
  const state = useStore(CallSummaryStore, () =>
    CallSummaryStore.get('recordings')
      ?.map(
        ({ has_transcriptions, finished_transcribing }) => `${has_transcriptions}${finished_transcribing}`,
      )
      .join(),
  );
  // The last state that was dealt with. It is a ref, since changing it should not render the page
  // again.
  const known = useRef<string>(undefined);
  // Changes its identity with the id and the key, and the effects below rely on that to start over
  // for another meeting.
  const fetch = useCallback(async () => {
    if (id === undefined) return;
    setFailed(false);
    const { error } = await TranscriptionSegmentActions.get({ conference_call_id: id, conf_key });
    setFailed(Boolean(error));
  }, [id, conf_key]);
  // Has to stand before the next effect, as React runs them in this order. For another meeting it
  // first forgets the known state, so the next effect just notes the new one instead of fetching a
  // second time.
  useEffect(() => {
    known.current = undefined;
    TranscriptionSegmentActions.reset();
    void fetch();
  }, [fetch]);
  useEffect(() => {
    if (state === undefined || state === known.current) return;
    // The first state is only noted, because the effect above has already asked. When "truefalse"
    // later becomes "truetrue", more has been written down, and the transcript and the summary are
    // both fetched again.
    if (known.current !== undefined) {
      void fetch();
      // how long everybody spoke, the tone and the topics follow from it
      if (id !== undefined) void CallSummaryActions.refresh(id, conf_key);
    }
    known.current = state;
  }, [state, fetch, id, conf_key]);
  return { hasFailed, onRetry: () => void fetch() };
}

/** What is left of a meeting; of one that is streamed and not over, how to get in. */
export function CallSummaryPage({ conferenceCallId }: Props) {
  const params = useParams<'id'>();
  // The prop wins over the address. From the address the id is a string, from the prop a number,
  // and both are passed on as they are.
  const id = conferenceCallId ?? params.id;
  const location = useLocation();
  // The key in the address belongs to the meeting in the address, so it is ignored when the prop
  // names the meeting.
  const conf_key =
    conferenceCallId === undefined
      ? (new URLSearchParams(location.search).get('conf_key') ?? undefined)
      : undefined;
  const searchTranscript = useAddressSearch();
  const transcript = useTranscript(id, conf_key);

  const [isLoaded, setLoaded] = useState(false);
  const [error, setError] = useState<string>();
  useStore(CallSummaryStore, null, {
    event: 'ERROR',
    onEvent: (reason: unknown) => setError(String(reason)),
  });
  // This event alone ends the loading; an error by itself doesn't. The error page therefore
  // appears once this event has arrived too.
  useStore(CallSummaryStore, null, { event: 'CHANGE_DONE', onEvent: () => setLoaded(true) });
  const [data, currentTab, isOrganizer] = useStore(CallSummaryStore, () => [
    CallSummaryStore.get(),
    CallSummaryStore.getCurrentTab(),
    CallSummaryStore.isOrganizer(),
  ]);
  // Serves the first request and the retry button alike. The old outcome is cleared before the
  // request goes out, so that it can't wipe out the events of the new one.
  const ask = useCallback(() => {
    if (id === undefined) return;
    setLoaded(false);
    setError(undefined);
    CallSummaryActions.get(id, conf_key);
  }, [id, conf_key]);
  useEffect(ask, [ask]);

  // Worked out at each rendering. For a start at 10:00 it is true at 9:50 because of the time, and
  // at 10:05 only if the meeting is active. A start that can't be parsed compares as false.
  const isComing = data && (data.is_active || Date.parse(data.start_time) > Date.now());
  // The timer depends on the outcome and not on `data`, so a refresh that leaves the meeting
  // active doesn't restart it. Once the meeting is over, the cleanup stops it.
  useEffect(() => {
    if (!isComing || id === undefined) return undefined;
    // it begins and ends without this page
    const timer = setInterval(() => void CallSummaryActions.refresh(id, conf_key), LIVE_MS);
    return () => clearInterval(timer);
  }, [isComing, id, conf_key]);

  const streamingEnabled = useStore(Features, () => Features.enabled('FEATURE_FLAG_ORVIK_STREAMING'));
  // A guest has no date of birth here, so the gate has to go by what the guest answers.
  const [isAccountLoaded, isGuest, isAdmin, dateOfBirth] = useStore(Account, () => [
    Account.isLoaded(),
    Account.isGuest(),
    Account.isAdmin(),
    Account.isGuest() ? undefined : Account.getPersonDateOfBirth(),
  ]);

  // Comes before the check for errors: while a new request runs, `data` may be missing without
  // anything having failed.
  if (!isLoaded) return <Loading centered expanded />;
  if (error || !data) {
    // Looks the error up among the known message ids. A known one becomes the heading, and only
    // the one about signing in gets a button for that. Anything else is undefined here and brings
    // the general heading, the icon and a retry.
    const reason = REASONS.find((text) => text === error);
    return (
      <ErrorPage
        containsIcon={!reason}
        heading={reason ?? 'callSummary.get.failed'}
        description={null}
        buttons={
          <>
            {reason === 'call_summary.error.login' && (
              <Button onClick={() => signInAndReturn()}>
                <Text id="dashboard.navbar.menu.sign_in" />
              </Button>
            )}
            {!reason && (
              <Button onClick={ask}>
                <Text id="buttons.retry" />
              </Button>
            )}
            <Link
              to={Paths.START}
              className={buttonClasses({ look: isFinal(reason) ? 'primary' : 'tertiary' })}
            >
              <Text id="error_page.start_page" />
            </Link>
          </>
        }
      />
    );
  }
  // An undefined rating opens the gate, which is how organizers get in without being asked.
  // Inside, a coming meeting gets the view for joining only with streaming enabled; otherwise the
  // tabs are shown for it too. The export is for the organizer, or for an admin whose `manages` is
  // exactly true.
  return (
    <ShowRatingGate
      rating={isOrganizer || !isAccountLoaded ? undefined : data.show?.rating}
      dateOfBirth={dateOfBirth}
    >
      {data.subject && <title>{data.subject}</title>}
      {isComing && streamingEnabled ? (
        <LiveUpcomingView data={data} isGuest={isGuest} isOrganizer={isOrganizer} />
      ) : (
        <SummaryTabsView
          data={data}
          conf_key={conf_key}
          currentTab={currentTab}
          isOrganizer={isOrganizer}
          showExportCSV={isOrganizer || (isAdmin && data.manages === true)}
          searchTranscript={searchTranscript}
          {...transcript}
        />
      )}
    </ShowRatingGate>
  );
}
