import { ContactActions } from '@/addressbook';
import { dispatch } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { isRefusal, RequestHelper } from '@/core/requests';
import type { Say } from '@/ui/text';
import { copiedDetails, loadedDetails, newDetails } from './initialDetails';
import type { ScheduledConference, ScheduledParticipant } from './ScheduledConference';
import type { SchedulingState } from './SchedulingForm';

/** What the wizard was opened for. */
export interface Opening {
  /** The meeting to edit or copy. */
  readonly conferenceCallId?: string | number | undefined;
  readonly isCopy?: boolean;
  readonly showSlug?: string | undefined;
  readonly isWebinar?: boolean;
  readonly isPormielStudio?: boolean;
  readonly say: Say;
}

/** The podcast whose live stream is planned. */
export interface PlannedShow {
  readonly id: number;
  readonly slug: string;
  readonly name: string;
  readonly publish_as_podcast: boolean;
  readonly episode_count: number;
}

/** The show is read each time: after a reload nothing else knows it, and the stream would be planned without it. */
const showOf = ({ showSlug }: Opening) =>
  showSlug
    ? RequestHelper.getJSON<PlannedShow>(`/shows/${encodeURIComponent(showSlug)}`, { my_show: true })
    : undefined;

/** Counts the openings: the late answer about a meeting mustn't take the place of the one that was opened since. */
let opened = 0;
/** Names the form that is being filled in. */
export const currentOpening = () => opened;

/** Fills the form: with the account's likings, or with a meeting that is there. False: it couldn't be fetched. */
export async function fetchConferenceData(opening: Opening): Promise<boolean> {
  const { conferenceCallId: id } = opening;
  const mine = ++opened;
  const fill = (details: SchedulingState) =>
    mine === opened && dispatch({ type: 'INIT_SCHEDULING_DETAILS', details });
  try {
    if (!id) {
      const show = await showOf(opening);
      fill(newDetails(opening, show));
      return true;
    }
    const [conference, participants] = await Promise.all([
      RequestHelper.getJSON<ScheduledConference>('/conf/show_conference', {
        id,
        include_call_schedule: true,
      }),
      RequestHelper.getJSON<readonly ScheduledParticipant[]>('/participant/fetch', { id }),
      ContactActions.getAll(),
    ]);
    const details = (opening.isCopy ? copiedDetails : loadedDetails)(opening, conference, participants);
    fill(details);
    return true;
  } catch (error) {
    // a meeting that was just cancelled is no fault of the client
    if (!isRefusal(error)) sendError('SchedulingDetails#fetchConferenceData', error);
    if (mine === opened) dispatch({ type: 'INIT_SCHEDULING_DETAILS_ERROR' });
    return false;
  }
}
