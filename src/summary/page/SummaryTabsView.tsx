/*
 * Lays out the page of a finished meeting: a heading with the recording counter and actions, a
 * main column, and beside it a panel with transcript, chat or documents. The meeting comes in
 * through props, while the selected recording and the search are read from the shared stores. One
 * element travels sideways: `AttendeeScore` hands up the end of its bar, state here keeps it, and
 * `SummaryRecordings` gets it on the render that follows. A pressed tab goes out through
 * `CallSummaryActions`, and the panel shows it once it comes back as `currentTab`.
 */
import { useRef, useState } from 'react';
import { CallSummaryTab } from '@/core/constants/recordings';
import { useStore } from '@/core/dispatcher';
import { secondsToTime } from '@/core/formats';
import { RequestHelper } from '@/core/requests';
import { MeetingSpan } from '@/scheduling/preview';
import { Button, buttonClasses } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { useCopy } from '@/ui/copy';
import { Beside } from '@/ui/frames/Beside';
import { Page, PageHead } from '@/ui/frames/Page';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Tab, Tabs } from '@/ui/tabs';
import { Text, useMessage } from '@/ui/text';
import { AttendeeScore } from '../player/AttendeeScore';
import { RecordingMenu } from '../player/RecordingMenu';
import { SummaryRecordings } from '../player/SummaryRecordings';
import {
  type CallSummary,
  CallSummaryActions,
  RecordingPlayerActions,
  RecordingPlayerStore,
  TranscriptionSegmentStore,
} from '../state';
import { TranscriptView } from '../transcript';
import { RateCall } from './RateCall';
import { SummaryChat } from './SummaryChat';
import { SummaryDocuments } from './SummaryDocuments';
import { SummaryInsights } from './SummaryInsights';
import { SummaryPolls } from './SummaryPolls';
import './summary.css';

type Props = {
  data: CallSummary;
  /**
   * Fills in for the link only when `data` has no key of its own; the transcript, recordings and
   * insights get this one as it is.
   */
  conf_key: string | undefined;
  /**
   * May name a tab that isn't in `TABS`; the view then picks one itself.
   */
  currentTab: CallSummaryTab;
  isOrganizer: boolean;
  /** Whoever manages the meeting takes its lists away. */
  showExportCSV: boolean;
  searchTranscript: (query: string) => void;
  /** The transcript didn't come, and can be asked for again. */
  hasFailed: boolean;
  onRetry: () => void;
};

/**
 * The order here is the order on the page, and the list also decides whether `currentTab` counts
 * as chosen. A tab added here needs its own branch in the panel below, or it opens onto nothing.
 */
const TABS = [
  [CallSummaryTab.TRANSCRIPT, 'call_summary.tabs.transcript'],
  [CallSummaryTab.CHAT, 'call_summary.tabs.chat'],
  [CallSummaryTab.DOCUMENTS, 'call_summary.tabs.documents'],
] as const;

/** With its ending: browsers would take for one what follows a dot in the subject. */
const filenameOf = (subject: string, address: string) => subject + (/\.\w+(?=\?|$)/.exec(address)?.[0] ?? '');

/** The ways to the recordings before and after this one. */
function OtherRecordings() {
  const say = useMessage();
  const [canGoPrevious, canGoNext] = useStore(RecordingPlayerStore, () => [
    RecordingPlayerStore.canGoPrevious,
    RecordingPlayerStore.canGoNext,
  ]);
  // The selection moves first, so that the seek to 0 is meant for the recording stepped to and not
  // for the one being left. The wrapper also keeps the click event from reaching `step` as an
  // argument.
  const go = (step: () => void) => () => {
    step();
    RecordingPlayerActions.seekTo(0, false);
  };
  return (
    <>
      <IconButton
        icon="chevron-left"
        size="small"
        label={say('media_player.previous')}
        disabled={!canGoPrevious}
        onClick={go(RecordingPlayerActions.previous)}
      />
      <IconButton
        icon="chevron-right"
        size="small"
        label={say('media_player.next')}
        disabled={!canGoNext}
        onClick={go(RecordingPlayerActions.next)}
      />
    </>
  );
}

/**
 * The copy button is there for each meeting, the download only when the selected recording has a
 * `download_link`, and the menu decides for itself whether it has anything to show.
 */
function Actions({
  data,
  conf_key,
  isOrganizer,
  showExportCSV,
}: Pick<Props, 'data' | 'conf_key' | 'isOrganizer' | 'showExportCSV'>) {
  const [isCopied, copy] = useCopy();
  const recording = useStore(RecordingPlayerStore, () => RecordingPlayerStore.selected);
  // The whole segment is looked up because the link needs its id and the button its time. When
  // none bears the looked-at id, both fall back to the plain link.
  const lookedAt = useStore(TranscriptionSegmentStore, () =>
    TranscriptionSegmentStore.all().find(({ id }) => id === TranscriptionSegmentStore.lookedAt),
  );
  const { id, subject, is_webinar } = data;
  // Without a key, which the organizer has and gives away, the link opens to those who were in the meeting.
  const key = data.conf_key ?? conf_key;
  // Runs at the press, so the link takes the search as it stands at that moment.
  const link = () => {
    const { query } = TranscriptionSegmentStore;
    // Spreading an undefined or empty value adds nothing, so parts that are missing leave no trace
    // in the address. For meeting 7, without a key, the query `budget` and segment 42 give
    // `/summary/7?search=budget&said=42`.
    const params = new URLSearchParams({
      ...(key && { conf_key: key }),
      ...(query && { search: query }),
      ...(lookedAt && { said: String(lookedAt.id) }),
    });
    // Without parameters the address would end in a bare `?`, which is cut off. A question mark
    // that somebody searched for stays, since URLSearchParams writes it as `%3F`.
    return RequestHelper.getFullUrl(`/summary/${id}?${params}`.replace(/\?$/, ''));
  };
  // Serves two of the exports, the second with a query added. `RecordingMenu` puts the API's
  // prefix before it.
  const list = `/call_summary/${id}/attendees.csv`;
  return (
    <>
      <Button look="tertiary" onClick={() => void copy(link())}>
        {isCopied ? (
          <Text id="buttons.copied" />
        ) : lookedAt ? (
          <Text id="recordings.copy_link_to" values={{ time: secondsToTime(lookedAt.beginSec) }} />
        ) : (
          <Text id="recordings.copy_link" />
        )}
      </Button>
      {recording?.download_link && (
        <ExternalLink
          className={buttonClasses({ look: 'tertiary' })}
          href={recording.download_link}
          download={filenameOf(subject, recording.download_link)}
        >
          <Text id="recordings.download" />
        </ExternalLink>
      )}
      <RecordingMenu
        recording={recording}
        isOrganizer={isOrganizer}
        exports={
          showExportCSV
            ? [
                ['call_summary.attendee.export_csv', list],
                ['call_summary.cdrs.export_csv', `${list}?by=connection`],
                ...(is_webinar && isOrganizer
                  ? [
                      [
                        'call_summary.registration.export_csv',
                        `/conf/webinar_registrants_to_csv/${id}`,
                      ] as const,
                    ]
                  : []),
              ]
            : []
        }
      />
    </>
  );
}

/** A meeting that is over: what was seen, who was there, what was said. */
export function SummaryTabsView(props: Props) {
  const { data, conf_key, currentTab, searchTranscript } = props;
  const say = useMessage();
  const [index, total] = useStore(RecordingPlayerStore, () => [
    RecordingPlayerStore.index,
    RecordingPlayerStore.total,
  ]);
  const { recordings, chat, uploaded_documents, attendees, start_time, end_time } = data;
  // One recording with a transcript is enough, even if another is selected.
  const hasTranscripts = recordings.some(({ has_transcriptions }) => has_transcriptions);
  // The attendees always stand beside it: then the panel shows the first thing that there is.
  const isChosen = TABS.some(([tab]) => tab === currentTab);
  // Documents come last and need no check: with no recordings and three chat messages this is the
  // chat, with neither it is the documents, even if there are none.
  const first =
    total > 0 ? CallSummaryTab.TRANSCRIPT : chat.length > 0 ? CallSummaryTab.CHAT : CallSummaryTab.DOCUMENTS;
  const tab = isChosen ? currentTab : first;
  // State and not a ref, since `SummaryRecordings` has to render again once the element exists. It
  // is null before that, and again when the bar goes away.
  const [barEnd, setBarEnd] = useState<HTMLElement | null>(null);
  // on a phone the transcript lies further down
  const panel = useRef<HTMLElement>(null);
  // The insights search through this, the transcript directly: only a press in the main column may
  // need the panel brought into view. With `nearest` nothing scrolls if the panel is already in
  // sight.
  const lookUp = (words: string) => {
    searchTranscript(words);
    panel.current?.scrollIntoView({ block: 'nearest' });
  };
  // Going to the chat or the documents ends the search, going to the transcript leaves it alone.
  // The cast holds because the names that `Tabs` gives back are those from `TABS`.
  const choose = (name: string) => {
    if (name !== CallSummaryTab.TRANSCRIPT) searchTranscript('');
    CallSummaryActions.setCurrentTab(name as CallSummaryTab);
  };
  // `index` counts from 0, so the first of three shows as 1. `RateCall` has the meeting's id as
  // its key: another meeting mounts it anew, with no state left from the one before.
  return (
    <Page className="summary">
      <div className="page__wide">
        <PageHead
          title={<span className="fs-exclude">{data.subject}</span>}
          note={
            <>
              <MeetingSpan conference={{ start_time, end_time }} />
              {total > 0 && (
                <>
                  {' · '}
                  <span className="summary__which">
                    <Text id="call_summary.recordings.counter" values={{ selected: index + 1, total }} />
                    {total > 1 && <OtherRecordings />}
                  </span>
                </>
              )}
            </>
          }
        >
          <Actions {...props} />
        </PageHead>
        <Beside
          opened={
            <aside ref={panel} className="panel summary__panel" aria-label={say('call_summary.tabs.summary')}>
              <Tabs initialTab={tab} onChange={choose} aria-label={say('call_summary.tabs.summary')}>
                {TABS.map(([name, text]) => (
                  <Tab key={name} name={name}>
                    <Text id={text} />
                  </Tab>
                ))}
              </Tabs>
              {tab === CallSummaryTab.TRANSCRIPT && (
                <TranscriptView
                  recordings={recordings}
                  callId={data.id}
                  confKey={conf_key}
                  attendees={attendees}
                  searchTranscript={searchTranscript}
                  hasFailed={props.hasFailed}
                  onRetry={props.onRetry}
                  autoFocus={isChosen}
                />
              )}
              {tab === CallSummaryTab.CHAT && <SummaryChat chat={chat} />}
              {tab === CallSummaryTab.DOCUMENTS && <SummaryDocuments documents={uploaded_documents} />}
            </aside>
          }
        >
          <SummaryRecordings conf_key={conf_key} controlsIn={barEnd} />
          <AttendeeScore data={data} barEnd={setBarEnd} />
          <SummaryPolls polls={data.polls} />
          <SummaryInsights
            data={data}
            hasTranscripts={hasTranscripts}
            conf_key={conf_key}
            searchTranscript={lookUp}
          />
          <RateCall key={data.id} feedback={data.feedback} />
        </Beside>
      </div>
    </Page>
  );
}
