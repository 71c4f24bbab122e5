/*
 * Two pages around one EpisodeForm: one creates an episode, perhaps out of a live event named in
 * the query, the other edits the episode named in the route. Both load their record through
 * useAsked and episodeOf and show the form once it is ready. A save goes out through keepPage; if
 * it succeeds, `end` either begins the uploads and deletions or returns to the show. Since the
 * user may have left in the meantime, what rememberPlace returned before the request decides
 * afterwards whether to navigate, open the modal or report an error as a toast.
 */
import { useState } from 'react';
import { useNavigate, useParams, useSearchParams } from 'react-router';
import { changesIn } from '@/core/records';
import { type Failure, keepPage, type Outcome, RequestHelper, settle } from '@/core/requests';
import { useShallowEqualSelector } from '@/core/slices';
import { ScheduleLink } from '@/scheduling/schedule-link';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { FormError } from '@/ui/form/FormError';
import { Page, PageHead } from '@/ui/frames/Page';
import { Loading } from '@/ui/loading/Loading';
import { rememberPlace } from '@/ui/navigation/rememberPlace';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { schedulePath, showPath } from '../addresses';
import { countsOf, type Episode, PastEpisodeAPI, type Show, showEpisodes } from '../data';
import { ShowBreadcrumb } from '../show/ShowHeader';
import { useAsked } from '../useAsked';
import { quarterOf } from './dayTimes';
import { EpisodeForm, type EpisodeValues } from './EpisodeForm';
import { EpisodeUploads } from './EpisodeUploads';
import { UploadRecordingsModal } from './UploadRecordingsModal';

/**
 * Without a live event, the form proposes a start this long ago, floored to the quarter hour: at
 * 14:07 it offers 14:00 of the day before, unless the clocks changed in between.
 */
const DAY_MS = 24 * 3600_000;

/**
 * What follows once an episode is saved: its files go up, or the show's page opens. Whoever has left by then finds the
 * episode there all the same.
 */
function useEnd(show: Show, success: 'create_episode.success' | 'edit_episode.success') {
  const navigate = useNavigate();
  const [upload, setUpload] = useState<number>();
  // Replacing the form's entry in the history keeps the back button from leading to a form that
  // has been saved already.
  const back = () => navigate(showPath(show.slug), { replace: true });
  const end = (
    episodeId: number,
    files: readonly File[],
    deleted: readonly number[],
    isStillHere: boolean,
  ) => {
    // The upload begins even if the user has left; only the modal depends on isStillHere. This
    // branch ends without the success toast, and the modal calls `back` later, when it is closed
    // or the upload is done.
    if (files.length || deleted.length) {
      const begun = EpisodeUploads.begin({ episodeId, files, deleted });
      if (isStillHere) setUpload(begun);
      return;
    }
    Toasts.success(<Text id={success} />);
    if (isStillHere) back();
  };
  // Compared with undefined rather than tested for truth, so that a key of 0 would open the modal
  // too.
  const modal = upload !== undefined && <UploadRecordingsModal upload={upload} returnToShow={back} />;
  return { end, modal };
}

/** Tells people who no longer see the form, which says it otherwise. */
const tellFailure = (error: Failure) => Toasts.error(<FormError error={error} />);

/** One that was asked for by its id; without an id there is nothing to wait for. */
const episodeOf = (id: string | null | undefined): Promise<Outcome<Episode | undefined>> =>
  id
    ? settle(() => RequestHelper.getJSON<Episode>(`/episodes/${encodeURIComponent(id)}`))
    : Promise.resolve({ data: undefined });

/**
 * Without `live_event_id` the query yields null, episodeOf resolves at once without data, and the
 * form opens with a proposed subject, an empty agenda and a start in the past. With it, the
 * event's subject, agenda and start are taken over, the start floored to the quarter hour: 10:07
 * becomes 10:00.
 */
export function CreateEpisodePage({ show }: { show: Show }) {
  const say = useMessage();
  const [query] = useSearchParams();
  const eventId = query.get('live_event_id');
  const { phase, again } = useAsked(eventId ?? '', () => episodeOf(eventId));
  // Serves only the proposed subject, which is used when no live event brings its own.
  const { nextNumber } = countsOf(show, useShallowEqualSelector(showEpisodes.select));
  const { end, modal } = useEnd(show, 'create_episode.success');

  // The end is set one minute after the start, so 10:00 gives 10:01. Only with a live event are
  // its id and the ids of the removed recordings sent along; files to add wait for `end`, because
  // they need the id of the episode that this request creates.
  const save = async (event: Episode | undefined, values: EpisodeValues) => {
    const { subject, agenda, startTime, filesToAdd, removed } = values;
    // Has to come before the request: the function it returns is asked once the answer is there,
    // and compares with the place noted now.
    const isStillHere = rememberPlace();
    const answer = await keepPage(() =>
      PastEpisodeAPI.create({
        show_slug: show.slug,
        start_time: new Date(startTime).toISOString(),
        end_time: new Date(startTime + 60_000).toISOString(),
        subject,
        agenda,
        episode_type: 'podcast',
        ...(event && { live_event_id: event.id, ignore_recording_ids: removed.map(({ id }) => id) }),
      }),
    );
    // nothing is deleted here: what was left out belongs to the live event
    if (answer.error === undefined) end(answer.data.id, filesToAdd, [], isStillHere());
    else if (!isStillHere()) tellFailure(answer.error);
    return answer;
  };
  return (
    <Page kind="narrow">
      <ShowBreadcrumb show={show} />
      <PageHead
        title={<Text id="create_episode.heading" />}
        note={
          <Text
            id="create_episode.alert.live_stream"
            values={{
              a: (words: React.ReactNode) => (
                <ScheduleLink
                  id="schedule-page"
                  pathname={schedulePath(show.name)}
                  options={{ publishAsPodcast: show.publish_as_podcast, showSlug: show.slug }}
                >
                  {words}
                </ScheduleLink>
              ),
            }}
          />
        }
      />
      {phase.is === 'loading' && <Loading />}
      {phase.is === 'failed' && <FetchFailed onRetry={() => void again()} />}
      {phase.is === 'ready' && (
        <EpisodeForm
          hasTime
          {...(phase.data && { meetings: [phase.data.id] })}
          episode={{
            subject:
              phase.data?.subject ??
              say('schedule.summary.formatted_subject_with_show', { number: nextNumber, name: show.name }),
            agenda: phase.data?.agenda ?? '',
            startTime: quarterOf(phase.data ? Date.parse(phase.data.start_time) : Date.now() - DAY_MS),
          }}
          onSave={(values) => save(phase.data, values)}
        />
      )}
      {modal}
    </Page>
  );
}

/**
 * The form gets the recordings' origins as `meetings`, the live event's id first if there is one,
 * then the episode's own. A route without an id ends up ready but without data, and then no form
 * is drawn.
 */
export function EditEpisodePage({ show }: { show: Show }) {
  const { episodeId } = useParams();
  const { phase, again } = useAsked(episodeId ?? '', () => episodeOf(episodeId));
  const { end, modal } = useEnd(show, 'edit_episode.success');
  const save = async (episode: Episode, values: EpisodeValues) => {
    const { subject, agenda, filesToAdd, removed } = values;
    const isStillHere = rememberPlace();
    const { id, ignore_recording_ids = [] } = episode;
    // what came from a live event stays there, and is only left out here
    const deleted = removed.filter((one) => one.conference_call_id === id).map((one) => one.id);
    // For episode 7, removing recording 1 of call 7 and recording 2 of call 5 gives deleted [1]
    // and leftOut [2]. If 9 was left out before, the update carries [9, 2].
    const leftOut = removed.map((one) => one.id).filter((one) => !deleted.includes(one));
    // The list stands before the spread as a fallback: an episode that came without one is
    // compared from an empty list.
    const changes = changesIn(
      { ignore_recording_ids, ...episode },
      { subject, agenda, ignore_recording_ids: [...ignore_recording_ids, ...leftOut] },
    );
    const answer = await keepPage(() => PastEpisodeAPI.update(id, changes));
    // Deleting and uploading wait for the update to succeed, so a refused one leaves the
    // recordings as they were.
    if (answer.error === undefined) end(id, filesToAdd, deleted, isStillHere());
    else if (!isStillHere()) tellFailure(answer.error);
    return answer;
  };
  return (
    <Page kind="narrow">
      <ShowBreadcrumb show={show} />
      <PageHead title={<Text id="edit_episode.heading" />} />
      {phase.is === 'loading' && <Loading />}
      {phase.is === 'failed' && <FetchFailed onRetry={() => void again()} />}
      {phase.is === 'ready' && phase.data && (
        <EpisodeForm
          meetings={[...(phase.data.live_event_id ? [phase.data.live_event_id] : []), phase.data.id]}
          leftOut={phase.data.ignore_recording_ids ?? []}
          episode={{ ...phase.data, startTime: Date.parse(phase.data.start_time) }}
          onSave={(values) => save(phase.data!, values)}
        />
      )}
      {modal}
    </Page>
  );
}
