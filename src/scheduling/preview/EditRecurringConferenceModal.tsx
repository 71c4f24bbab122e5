/*
 * Asks which part of a recurring meeting is meant and then opens the schedule form for it. Nothing
 * is sent from here, so unlike the cancelling dialog it has no loading state and no toast.
 * conferenceModals shows it for recurring meetings alone; others go straight to the form.
 */
import { useState } from 'react';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import type { UpcomingConferenceEntry } from '@/upcoming';
import { goToScheduleOf } from '../schedule-link';
import { MeetingDay } from './MeetingTimes';
import { type Which, WhichMeetings } from './WhichMeetings';

/** Asks whether one meeting of a series is to be edited, or all. */
export function EditRecurringConferenceModal({ conference }: { conference: UpcomingConferenceEntry }) {
  const { id, master_id, is_webinar, subject } = conference;
  // Confirming without touching the choice edits the single meeting.
  const [which, setWhich] = useState<Which>('one');
  const edit = () => {
    // The dialog is hidden before the move to the form, so that it isn't left standing over the
    // new page.
    ModalActions.hide();
    // The series is edited through its master's id: with id 12 and master_id 7, 'one' opens 12 and
    // 'series' opens 7.
    goToScheduleOf(which === 'series' ? master_id : id, is_webinar);
  };
  return (
    <ConfirmModal
      size="small"
      title={<Text id="upcoming_conferences.edit_recurring_conference.title" />}
      cancel={<Text id="buttons.cancel" />}
      onCancel={() => ModalActions.hide()}
      confirm={<Text id="buttons.edit" />}
      onConfirm={edit}
    >
      <div className="stack">
        <p className="strong fs-exclude">{subject}</p>
        <WhichMeetings
          legend={<Text id="upcoming_conferences.edit_recurring_conference.which_calls" />}
          chosen={which}
          onChange={setWhich}
          answers={{
            one: {
              name: <Text id="upcoming_conferences.edit_recurring_conference.edit_instance" />,
              note: <MeetingDay conference={conference} />,
            },
            series: {
              name: <Text id="upcoming_conferences.edit_recurring_conference.edit_series" />,
              note: <Text id="upcoming_conferences.edit_recurring_conference.warning" />,
            },
          }}
        />
      </div>
    </ConfirmModal>
  );
}
