/*
 * Measures the summary page of a three-hour call while its transcript plays along and somebody
 * types into the search. The call and its segments are made once, when the module loads. Opening
 * the page first puts these in place of the answers to its requests, so no server is needed, and
 * then mounts it at an address with a search in it. Playing is imitated by reporting times to the
 * player's state, and an idle stretch beforehand shows what the machine itself adds.
 */
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { MemoryRouter } from 'react-router';
import { FEATURE_FLAGS } from '@/core/constants';
import { PublishingState } from '@/core/constants/recordings';
import { dispatch } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { CallSummaryPage } from '@/summary';
import { RecordingPlayerActions, type TranscriptionSegment } from '@/summary/state';
import { InEnglish } from '@/ui/text/InEnglish';
import '@/ui/base.css';
import { type Bench, frame, longestTask, ms, pause } from './bench';

const HOURS = 3;
const SEGMENTS = 5_000;
/**
 * 10,800 seconds over 5,000 segments make 2.16 seconds each.
 */
const STEP = (HOURS * 3600) / SEGMENTS;
const WORDS =
  'Then comes the twelfth of August and you see for yourselves what the shorter checkout did in Lisbon'.split(
    ' ',
  );

/**
 * At most eight words are cut from the front and "checkout" is the fifteenth, so every segment
 * contains it and the search has as much to mark as it can. The name changes after three segments,
 * so that one speaker has several in a row. Scores run from -1 to 1: id 20 gives (20 - 10) / 10 =
 * 1.
 */
const segments = Array.from(
  { length: SEGMENTS },
  (_, id): TranscriptionSegment => ({
    id,
    recording_id: 1,
    participant_id: id % 7,
    participant_name: `Person Number ${Math.floor(id / 3) % 7}`,
    hypothesis: WORDS.slice(id % 9).join(' '),
    beginSec: id * STEP,
    endSec: id * STEP + STEP,
    sentiment: { score: ((id % 21) - 10) / 10 },
    question_flag: id % 17 === 0,
  }),
);
const start = Date.parse('2027-01-05T10:00:00Z');
/**
 * Counts from the start of the call: 60 gives a minute past ten, in UTC.
 */
const time = (seconds: number) => new Date(start + seconds * 1000).toISOString();
/**
 * The attendees come in a minute apart, the last of the 30 after 29 minutes, and all stay to the
 * end.
 */
const summary = {
  id: 1,
  subject: 'Three hours',
  organizer_id: 1,
  start_time: time(0),
  end_time: time(HOURS * 3600),
  duration: HOURS * 3600,
  is_active: false,
  attendees: Array.from({ length: 30 }, (_, id) => ({
    id,
    name: `Person Number ${id}`,
    live_cdrs: [{ start_time: time(id * 60), end_time: time(HOURS * 3600) }],
  })),
  recordings: [
    {
      id: 1,
      conference_call_id: 1,
      start_time: time(0),
      end_time: time(HOURS * 3600),
      publishing_state: PublishingState.PUBLISHED,
      // The player itself is the browser's affair: what follows it is measured.
      download_link: 'data:audio/wav;base64,',
      has_transcriptions: true,
    },
  ],
  chat: [],
  uploaded_documents: [],
  polls: [],
  sentiment: { available: true, positive_segments: 1, negative_segments: 1 },
  tags: [{ label: 'checkout', weight: 1 }],
  agenda: null,
};

function open(address: string) {
  // Each known flag is sent as off, so the outcome doesn't hang on what was switched on before.
  dispatch({
    type: 'RECEIVE_FEATURE_FLAGS',
    featureFlags: FEATURE_FLAGS.map((name) => ({ name, active: false })),
  });
  // Has to be in place before the page is mounted, which may ask for its data straight away.
  RequestHelper.getJSON = (async (url: string) => {
    if (url.startsWith('/call_summary')) return summary;
    if (url.startsWith('/transcription_segment')) return segments;
    // Every other address gets this list of one, whatever it asks for.
    return [{ id: 1, text: 'Lisbon' }];
  }) as typeof RequestHelper.getJSON;
  const place = document.body.appendChild(document.createElement('div'));
  const root = createRoot(place);
  flushSync(() =>
    root.render(
      <InEnglish>
        <MemoryRouter initialEntries={[address]}>
          <CallSummaryPage conferenceCallId={1} />
        </MemoryRouter>
      </InEnglish>,
    ),
  );
  return {
    place,
    close() {
      root.unmount();
      place.remove();
    },
  };
}

/** The longest time between two frames. */
async function slowestFrame(during: () => Promise<void>): Promise<number> {
  // The clock starts with the call and not with the first frame, so a delay before that frame
  // counts as well.
  let [last, slowest, isOver] = [performance.now(), 0, false];
  const watch = () => {
    const now = performance.now();
    slowest = Math.max(slowest, now - last);
    last = now;
    // Each frame asks for the next until the work is over. The one still waiting then runs once
    // more and asks for no other.
    if (!isOver) requestAnimationFrame(watch);
  };
  requestAnimationFrame(watch);
  await during();
  isOver = true;
  return slowest;
}

export default {
  'a transcript of 3 hours and 5,000 segments, playing with a search, while somebody types': async () => {
    // What the machine does besides: the same while nothing happens.
    const idle = await slowestFrame(() => pause(3_000));
    const { place, close } = open('/?search=checkout');
    await pause(1_000);
    // Without marks the figures would be those of a plain transcript, so it stops here rather than
    // report them.
    if (!place.querySelector('.said mark')) throw new Error('There is nothing marked.');
    const field = place.querySelector<HTMLInputElement>('input[type=search]')!;
    let at = 0;
    let slowest = 0;
    let frames = 0;
    // The player reports four times a second; here a minute passes in each.
    const longest = await longestTask(async () => {
      frames = await slowestFrame(async () => {
        for (let turn = 0; turn < 20; turn++) {
          // A minute passes over about 28 segments, so the line that is being spoken moves far
          // with each report.
          at += 60;
          RecordingPlayerActions.reportTime(at);
          await pause(250);
        }
      });
      // The text goes to whatever has the focus, so the field needs it before the first letter.
      field.focus();
      for (const letter of ' did in Lisbon') {
        at += 2;
        RecordingPlayerActions.reportTime(at);
        const before = performance.now();
        // Goes through the browser's own editing, which fires an input event as a key does.
        // Setting the value from code would fire none.
        document.execCommand('insertText', false, letter);
        await frame();
        // Lasts from the letter to the next frame. The 80 ms between two keys stay outside.
        slowest = Math.max(slowest, performance.now() - before);
        await pause(80);
      }
      // the search itself, when they have stopped
      await pause(700);
    });
    // Read before closing, which empties the page.
    const count = place.querySelector('.transcript__count')?.textContent;
    close();
    return {
      'slowest frame while it plays': ms(frames),
      'without it': ms(idle),
      'slowest key': ms(slowest),
      'longest task': ms(longest),
      found: count ?? 'nothing',
    };
  },
} satisfies Bench;
