/*
 * Takes a visitor from a registration link to a seat in a webinar. The page loads the webinar by
 * the id in the address and sorts out the cases without a form: still loading, failed, closed, or
 * nothing to ask, which leads straight to the viewer. Otherwise the form shows the questions that
 * the webinar has chosen, sends the answers through the slice store and, once a seat comes back,
 * gives way to the confirmation with the personal link.
 */
import { type FormEvent, useEffect, useState } from 'react';
import { useParams } from 'react-router';
import { DEFAULT_DATE_TIME_FORMAT, Paths } from '@/core/constants';
import { getTime } from '@/core/formats';
import { type Failure, RequestHelper } from '@/core/requests';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { messageFor, serverText } from '@/locales';
import { AgendaText, CopyDetailsButton } from '@/meeting/access';
import type { ConferenceCallRecord } from '@/meeting/state';
import { Alert } from '@/ui/alert/Alert';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { Button } from '@/ui/button/Button';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { FormError } from '@/ui/form/FormError';
import { TextField } from '@/ui/form/TextField';
import { Door } from '@/ui/frames/Door';
import { DoorHost } from '@/ui/frames/DoorHost';
import { NoSuchPage } from '@/ui/frames/NoSuchPage';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { Text, useMessage } from '@/ui/text';
import { AddToCalendar } from '../preview/AddToCalendar';
import { type Registration, registrationAnswers, registrationQuestions } from './registrationSlices';
import { useWebinar } from './useWebinar';
import './registration.css';

/**
 * Day and time are formatted apart because the confirmation puts them into two places of one
 * translated sentence.
 */
const DAY = 'dddd, MMMM D YYYY';
const TIME = 'h:mm A z';

/** What a browser can help to fill in. */
const FIELDS: Readonly<Record<number, { type?: string; autoComplete: string }>> = {
  1: { autoComplete: 'given-name' },
  2: { autoComplete: 'family-name' },
  3: { type: 'email', autoComplete: 'email' },
  4: { type: 'tel', autoComplete: 'tel' },
  5: { autoComplete: 'street-address' },
  6: { autoComplete: 'address-level2' },
  7: { autoComplete: 'address-level1' },
  8: { autoComplete: 'postal-code' },
  9: { autoComplete: 'country-name' },
  10: { autoComplete: 'organization' },
  12: { autoComplete: 'organization-title' },
};
/**
 * Ids of questions, the same as the keys of `FIELDS`. The form uses them to pick the name and the
 * email out of the answers, so they have to match the ids that the service gives.
 */
const [FIRST_NAME, LAST_NAME, EMAIL] = [1, 2, 3];

/**
 * Shared by the personal link and by the redirect of webinars that ask nothing, so both lead to
 * the same place.
 */
const viewerPath = ({ access_code = '' }: ConferenceCallRecord) => `${Paths.WEBINAR_VIEWER}/${access_code}`;

/** The seat is theirs: the link to it, and the way into their calendar. */
function Completed({ webinar, seat }: { webinar: ConferenceCallRecord; seat: Registration }) {
  const { subject, start_time } = webinar;
  const { key, guid_key: guid } = seat;
  // The origin makes the address complete, so that it still works when it is copied elsewhere. The
  // key is encoded: "a+b" becomes "a%2Bb", where a bare plus would be read back as a space.
  // Without a key `link` is falsy, and the text about the link sent again takes its place.
  const link = key && `${location.origin}${viewerPath(webinar)}?participant_key=${encodeURIComponent(key)}`;
  return (
    <div className="stack stack--wide" role="status">
      <div className="stack">
        <h1 className="display fs-exclude">
          <Text id="webinar_registration.thank_you" values={{ name: seat.participant.name }} />
        </h1>
        <p className="lead">
          <Text id="webinar_registration.saved_you_seat" /> {subject}
        </p>
        <p>
          <Text
            id="webinar_registration.start_date_at_start_time"
            values={{ startDate: getTime(start_time, DAY), startTime: getTime(start_time, TIME) }}
          />
        </p>
      </div>
      {link ? (
        <div className="stack">
          <p>
            <Text id="webinar_registration.heres_your_personal_link" />
          </p>
          <p className="registration__link fs-exclude">
            <ExternalLink href={link} target="_blank">
              {link}
            </ExternalLink>
          </p>
          <div className="line">
            <CopyDetailsButton
              style="primary"
              buttonMessage="buttons.copy_meeting_link"
              clipboardText={link}
            />
          </div>
        </div>
      ) : (
        <p>
          <Text id="webinar_registration.link_sent_again" />
        </p>
      )}
      {guid && <AddToCalendar guid={guid} />}
    </div>
  );
}

/**
 * Holds the answers, the state of sending and the seat. It is rendered only for a webinar that is
 * open and has questions to ask.
 */
function RegistrationForm({ webinar, id }: { webinar: ConferenceCallRecord; id: string }) {
  const say = useMessage();
  const wanted = webinar.registration_questions ?? [];
  const all = useShallowEqualSelector(registrationQuestions.getAll());
  // The webinar lists only ids; the wording comes from the store. Filtering the store's list keeps
  // the order of that list: with 1, 2, 3 in the store, a webinar that wants [3, 1] shows 1 and
  // then 3.
  const questions = all.filter((question) => wanted.includes(question.id));
  const status = useShallowEqualSelector(registrationQuestions.getRequestStatus('fetch'));
  // Keyed by the id of the question. One that hasn't been touched has no entry, so readers have to
  // supply an empty text.
  const [answers, setAnswers] = useState<Readonly<Record<number, string>>>({});
  const [isSending, setSending] = useState(false);
  const [error, setError] = useState<Failure>();
  const [seat, setSeat] = useState<Registration>();
  // The questions are fetched once, when the form appears.
  useEffect(() => {
    void sliceStore.dispatch(registrationQuestions.fetch());
    // Whoever registers next in this browser starts anew.
    return () => void sliceStore.dispatch(registrationAnswers.clear());
  }, []);

  // What counts as an answer: spaces alone are none, and the same trimmed text is both checked and
  // sent.
  const given = (question: number) => answers[question]?.trim() ?? '';
  // `every` is true for an empty list, so without the check of the length the button would be
  // enabled before the questions have arrived.
  const isComplete = questions.length > 0 && questions.every((question) => given(question.id));
  const submit = async (event: FormEvent) => {
    event.preventDefault();
    // The button is disabled in the same cases, but the handler doesn't rely on that: a submit
    // that comes while a request is running is dropped, so it can't ask for a second seat.
    if (!isComplete || isSending) return;
    setSending(true);
    // An earlier error goes away as soon as the next attempt starts.
    setError(undefined);
    // Each question is sent whole, with its answer added. Name and email are also sent on their
    // own, taken from the same answers; a question that this webinar doesn't ask counts as an
    // empty text there.
    const outcome = await sliceStore.dispatch(
      registrationAnswers.create({
        answers: questions.map((question) => ({ ...question, answer: given(question.id) })),
        conference_call_id: webinar.id,
        encrypted_id: id,
        name: `${given(FIRST_NAME)} ${given(LAST_NAME)}`,
        email: given(EMAIL),
      }),
    );
    setSending(false);
    // The outcome is read for data first and for an error second. With neither, the general
    // message appears, so an attempt never ends without a word.
    if (outcome?.data) setSeat(outcome.data as Registration);
    else setError(outcome?.error ?? 'errors.generic_error');
  };

  // A seat replaces the whole form. This return has to stay below the hooks, which React needs to
  // be called in the same order on each render.
  if (seat) return <Completed webinar={webinar} seat={seat} />;
  const { subject, agenda, start_time, end_time } = webinar;
  // From 10:00 to 10:45 there are 2,700,000 ms, which makes 45 minutes. A missing or unreadable
  // time gives NaN, and since NaN is not above 0 the duration is left out.
  const minutes = Math.round((Date.parse(end_time ?? '') - Date.parse(start_time ?? '')) / 60_000);
  return (
    <>
      <header className="stack">
        <p className="strong quiet">
          <Text id="webinar_registration.title" />
        </p>
        <h1 className="display">{subject}</h1>
        <p>
          <b className="strong">{getTime(start_time, DEFAULT_DATE_TIME_FORMAT)}</b>
          {minutes > 0 && (
            <>
              , <Text id="conference_duration.minutes" values={{ minutes }} />
            </>
          )}
        </p>
        {agenda && <AgendaText agenda={agenda} />}
      </header>
      <form id="registration_form" className="stack" onSubmit={(event) => void submit(event)}>
        {status === 'rejected' && questions.length === 0 && (
          <FetchFailed onRetry={() => void sliceStore.dispatch(registrationQuestions.fetch())} />
        )}
        {questions.map((question) => (
          <TextField
            key={question.id}
            label={say(
              messageFor('call_preview.webinar.questions.', question.id, serverText(question.question)),
            )}
            name={String(question.id)}
            value={answers[question.id] ?? ''}
            onChange={({ target }) => setAnswers({ ...answers, [question.id]: target.value })}
            {...FIELDS[question.id]}
          />
        ))}
        <Alert open={Boolean(error)} type="error" message={error && <FormError error={error} />} />
        <Button id="register" type="submit" size="large" block disabled={!isComplete || isSending}>
          <Text id={isSending ? 'buttons.processing' : 'button_bar.register'} />
        </Button>
      </form>
    </>
  );
}

/** Where visitors get a seat in a webinar. */
export function WebinarRegistrationPage() {
  const { id = '' } = useParams();
  // The object is new on each render, but `useWebinar` compares its JSON text, so the request is
  // repeated only when the id changes.
  const { webinar, failure } = useWebinar('/conf/fetch', {
    conference_call_id: id,
    webinar_registration: true,
    encrypted_id: true,
  });
  // Falsy in three cases: no webinar yet, a meeting of another kind, or a webinar that is over.
  const isOpen = webinar?.is_webinar && !webinar.is_past;
  // Nothing is asked: whoever has the link can watch.
  const isFree = isOpen && !webinar.registration_questions?.length;
  // Leaving the page is a side effect, so it waits until after the render instead of happening
  // within it.
  useEffect(() => {
    if (isFree) RequestHelper.goToUrl(viewerPath(webinar));
  }, [isFree, webinar]);

  // A free webinar keeps the loading screen while the browser moves on; otherwise a form without
  // questions would show up for a moment. The checks build on each other: past this one there is
  // either a failure or a webinar with something to show.
  if (!failure && (!webinar || isFree)) return <LoadingScreen />;
  if (failure === 'unknown')
    return (
      <Door brand={<BrandLogo />}>
        <FetchFailed />
      </Door>
    );
  // What arrives here without being open either doesn't exist, is no webinar or is over. Only the
  // last has a record that says so, and it gets a heading of its own.
  if (!isOpen)
    return (
      <NoSuchPage
        heading={
          webinar?.is_past
            ? 'live_stream.webinar.webinar_has_ended'
            : 'webinar_registration.cannot_find_webinar'
        }
      />
    );
  // From here on the webinar is known to be there, open and with at least one question.
  const { subject, organizer, organizer_picture_url: picture } = webinar;
  return (
    <Door
      brand={<BrandLogo />}
      beside={organizer ? <DoorHost name={organizer} picture={picture} /> : undefined}
    >
      {subject && <title>{subject}</title>}
      <RegistrationForm webinar={webinar} id={id} />
    </Door>
  );
}
