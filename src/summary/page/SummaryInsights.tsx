/*
 * Gathers what stands out of a meeting: the longest speakers, topics, tone, the dates, names and
 * places mentioned, and the agenda. Most of it comes ready in the summary, but `DatesNamesPlaces`
 * fetches its three lists itself into stores of their own and clears them when it goes. A press on
 * a topic or a term goes through `searcher`, which opens the transcript and searches it.
 * Everything drawn from transcripts depends on the feature or on existing transcripts; speakers
 * and agenda don't.
 */
import { useEffect, useState } from 'react';
import { CallSummaryTab } from '@/core/constants/recordings';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { AgendaText } from '@/meeting/access';
import { Alert } from '@/ui/alert/Alert';
import { Person } from '@/ui/avatar/Person';
import { Card } from '@/ui/card/Card';
import { Loading } from '@/ui/loading/Loading';
import { TagsList } from '@/ui/tags/TagsList';
import { Text, useMessage } from '@/ui/text';
import {
  type Attendee,
  type CallSummary,
  CallSummaryActions,
  CallSummaryStore,
  TranscriptionDatesActions,
  TranscriptionDatesStore,
  TranscriptionNamesActions,
  TranscriptionNamesStore,
  TranscriptionPlacesActions,
  TranscriptionPlacesStore,
} from '../state';

const MOST_TAGS = 10;
/**
 * The order is binding: `DatesNamesPlaces` puts its lists in the same order and takes their keys
 * and element ids from here by position.
 */
const TERMS = [
  ['datesList', TranscriptionDatesActions, TranscriptionDatesStore],
  ['namesList', TranscriptionNamesActions, TranscriptionNamesStore],
  ['placesList', TranscriptionPlacesActions, TranscriptionPlacesStore],
] as const;

/** The people who spoke longest. */
function MostActiveSpeakers({ attendees, limit }: { attendees: readonly Attendee[]; limit: number }) {
  const say = useMessage();
  // Somebody without a time counts as 0 and drops out. Times of 40, none, 90, 10 and 60 with a
  // limit of 3 leave 90, 60 and 40. The sorting makes a new array, so the order of the summary's
  // attendees stays untouched.
  const speakers = attendees
    .filter(({ spoken = 0 }) => spoken > 0)
    .toSorted((a, b) => (b.spoken ?? 0) - (a.spoken ?? 0))
    .slice(0, limit);
  if (speakers.length === 0) return null;
  return (
    <Card title={<Text id="call_summary.most_active_participants" />}>
      <ul className="summary__active fs-exclude">
        {speakers.map(({ id, name, picture_url, is_you }) => (
          <li key={id}>
            <Person
              name={name}
              called={is_you ? say('conference_item.organizer_you') : undefined}
              src={picture_url}
            />
          </li>
        ))}
      </ul>
    </Card>
  );
}

function SentimentSummary() {
  const sentiment = useStore(CallSummaryStore, CallSummaryStore.getSentiment);
  if (!sentiment) return null;
  const { positive_segments: good, negative_segments: bad } = sentiment;
  // Compares the bare numbers of segments: 5 good and 3 bad are positive, 4 and 4 neutral, however
  // many neutral segments there may be.
  const tone = good > bad ? 'positive_tone' : good < bad ? 'negative_tone' : 'neutral_tone';
  return (
    <Card title={<Text id="call_summary.sentiment" />}>
      <p>
        <Text id="call_summary.sentiment.overall_tone" /> <Text id={`call_summary.sentiment.${tone}`} />
      </p>
      <p className="small quiet">
        <Text id="call_summary.sentiment.positive_segments" /> {good}
        <br />
        <Text id="call_summary.sentiment.negative_segments" /> {bad}
      </p>
    </Card>
  );
}

type Search = { searchTranscript: (query: string) => void };

/** Searches the transcript for what was pressed. */
const searcher =
  ({ searchTranscript }: Search) =>
  (words: string) => {
    // Opens the tab first, so the reader is already at the transcript when the search begins.
    CallSummaryActions.setCurrentTab(CallSummaryTab.TRANSCRIPT);
    searchTranscript(words);
  };

function DatesNamesPlaces({
  id,
  conf_key,
  ...search
}: Search & { id: number; conf_key: string | undefined }) {
  const [hasFailed, setFailed] = useState(false);
  useEffect(() => {
    // Belongs to one run of the effect. An answer that arrives after the meeting has changed or
    // the card has gone finds it true and is ignored.
    let isGone = false;
    setFailed(false);
    // Waits for all three requests, so there is one outcome to judge: a single failure replaces
    // the whole card with the alert.
    void Promise.all(TERMS.map(([, actions]) => actions.index({ id, conf_key }))).then((outcomes) => {
      if (isGone) return;
      // Without a failure the summary is asked for again in one case: it has a tone but no topics
      // yet, so the topics may have been worked out since.
      if (outcomes.some(({ error }) => error)) setFailed(true);
      else if (CallSummaryStore.get('tags')?.length === 0 && CallSummaryStore.getSentiment())
        void CallSummaryActions.refresh(id, conf_key);
    });
    // Clears the three stores as well, so that the terms of this meeting don't stand under the
    // next one.
    return () => {
      isGone = true;
      for (const [, actions] of TERMS) actions.reset();
    };
  }, [id, conf_key]);
  const dates = useStore(
    TranscriptionDatesStore,
    () => [TranscriptionDatesStore.isLoaded(), TranscriptionDatesStore.all()] as const,
  );
  const names = useStore(
    TranscriptionNamesStore,
    () => [TranscriptionNamesStore.isLoaded(), TranscriptionNamesStore.all()] as const,
  );
  const places = useStore(
    TranscriptionPlacesStore,
    () => [TranscriptionPlacesStore.isLoaded(), TranscriptionPlacesStore.all()] as const,
  );
  // Has to match the order of `TERMS`, since the position is all that links a list to its name.
  const lists = [dates, names, places];
  const searchFor = searcher(search);
  // Closing the alert resets the failure, and the card then goes by what the stores hold.
  if (hasFailed)
    return (
      <Alert
        open
        type="error"
        message={<Text id="callSummary.dates_names_places.get.failed" />}
        closable
        onClosed={() => setFailed(false)}
      />
    );
  // Nothing is shown until all three are loaded, so the card doesn't grow list by list.
  if (!lists.every(([isLoaded]) => isLoaded)) return <Loading centered />;
  // With at least one term anywhere the card appears, and a list that is empty still gets its
  // element.
  if (lists.every(([, terms]) => terms.length === 0)) return null;
  return (
    <Card title={<Text id="call_summary.dates_names_places" />}>
      {lists.map(([, terms], place) => (
        <div key={TERMS[place]![0]} id={TERMS[place]![0]}>
          <TagsList
            tags={terms}
            labelType="text"
            prefix=""
            style={false}
            onTagClick={({ text }) => searchFor(text)}
          />
        </div>
      ))}
    </Card>
  );
}

type Props = Search & { data: CallSummary; hasTranscripts: boolean; conf_key: string | undefined };

/** What stands out of the meeting: who spoke most, and what it was about. */
export function SummaryInsights({ data, hasTranscripts, conf_key, searchTranscript }: Props) {
  // The hook stands to the left of the "or", so it runs at each rendering. Where the feature is
  // off, existing transcripts are enough to show these parts.
  const isEnabled =
    useStore(Features, () => Features.enabled('FEATURE_FLAG_TRANSCRIPTIONS')) || hasTranscripts;
  const searchFor = searcher({ searchTranscript });
  const { id, attendees, tags, agenda, recordings } = data;
  // Serves as the key of `DatesNamesPlaces`. When a second recording is finished, the key goes
  // from 1 to 2, React mounts the component anew, and the lists are fetched again; its effect,
  // which watches only the id and the key of the conference, wouldn't notice.
  const written = recordings.filter(({ finished_transcribing }) => finished_transcribing).length;
  return (
    <>
      <MostActiveSpeakers attendees={attendees} limit={3} />
      {isEnabled && (
        <>
          {tags.length > 0 && (
            <Card title={<Text id="call_summary.topics" />}>
              <div id="tagsList">
                <TagsList
                  tags={tags}
                  limit={MOST_TAGS}
                  hideMoreCount
                  scale
                  randomize
                  prefix=""
                  onTagClick={({ label }) => searchFor(label)}
                />
              </div>
            </Card>
          )}
          <SentimentSummary />
          <DatesNamesPlaces key={written} id={id} conf_key={conf_key} searchTranscript={searchTranscript} />
        </>
      )}
      {agenda && (
        <Card title={<Text id="call_summary.agenda" />}>
          <AgendaText agenda={agenda} />
        </Card>
      )}
    </>
  );
}
