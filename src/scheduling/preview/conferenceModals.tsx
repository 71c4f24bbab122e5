/*
 * Gathers the ways in which the preview's buttons lead to a dialog or to the schedule form. Each
 * function takes the list entry of a meeting, and the dialogs go through ModalActions.show, so
 * callers need not render anything themselves.
 */
import { ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import { UpcomingConferenceActions, type UpcomingConferenceEntry } from '@/upcoming';
import { goToScheduleOf } from '../schedule-link';
import { ActModal } from './ActModal';
import { CancelConferenceModal } from './CancelConferenceModal';
import { EditRecurringConferenceModal } from './EditRecurringConferenceModal';

/** A meeting that is repeated asks first which ones are meant. */
export function edit(conference: UpcomingConferenceEntry): void {
  // A series has an id for the single meeting and one for its master, so the dialog has to settle
  // which is used; otherwise the meeting's own id will do.
  if (conference.recurring) ModalActions.show(<EditRecurringConferenceModal conference={conference} />);
  else goToScheduleOf(conference.id, conference.is_webinar);
}

export const askToCancel = (conference: UpcomingConferenceEntry) =>
  ModalActions.show(<CancelConferenceModal conference={conference} />);

/**
 * Ending concerns the running meeting alone, so it goes by id with no question about the series,
 * even for a recurring one.
 */
export const askToEnd = ({ id, subject }: UpcomingConferenceEntry) =>
  ModalActions.show(
    <ActModal
      title={<Text id="upcoming_conferences.end_conference.title" />}
      confirm={<Text id="buttons.end" />}
      confirmLoading={<Text id="buttons.ending" />}
      act={() => UpcomingConferenceActions.endConference(id)}
      success="upcoming_conferences.end_conference.success"
      failed="upcoming_conferences.end_conference.failed"
    >
      <p className="strong fs-exclude">{subject}</p>
      <p>
        <Text id="upcoming_conferences.end_conference.message" />
      </p>
    </ActModal>,
  );
