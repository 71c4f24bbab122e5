/*
 * Confirms the cancelling of a meeting through ActModal, which runs the request and reports on it.
 * For a recurring meeting the body holds a choice between this one and the series, and the choice
 * decides which id is sent.
 */
import { useState } from 'react';
import { Text } from '@/ui/text';
import { UpcomingConferenceActions, type UpcomingConferenceEntry } from '@/upcoming';
import { ActModal } from './ActModal';
import { MeetingDay } from './MeetingTimes';
import { type Which, WhichMeetings } from './WhichMeetings';

/** Cancels a meeting before it begins; of a series that one, or all. */
export function CancelConferenceModal({ conference }: { conference: UpcomingConferenceEntry }) {
  const { id, master_id, recurring, subject } = conference;
  // Starting with 'one' makes the narrower answer the default, and a meeting that doesn't recur
  // never leaves it, since no choice is drawn. With id 12 and master_id 7, 'one' cancels 12 and
  // 'series' cancels 7.
  const [which, setWhich] = useState<Which>('one');
  return (
    <ActModal
      title={<Text id="upcoming_conferences.cancel_conference.title" />}
      confirm={<Text id="upcoming_conferences.cancel_conference.cancel_button" />}
      act={() => UpcomingConferenceActions.cancelConference(which === 'series' ? master_id : id)}
      success="upcoming_conferences.cancel_conference.success"
      failed="upcoming_conferences.cancel_conference.failed"
    >
      <div className="stack">
        <p className="strong fs-exclude">{subject}</p>
        {recurring ? (
          <WhichMeetings
            legend={<Text id="upcoming_conferences.cancel_conference.message_for_recurring" />}
            chosen={which}
            onChange={setWhich}
            answers={{
              one: {
                name: <Text id="upcoming_conferences.cancel_conference.cancel_button_this_call" />,
                note: <MeetingDay conference={conference} />,
              },
              series: { name: <Text id="upcoming_conferences.cancel_conference.cancel_button_series" /> },
            }}
          />
        ) : (
          <p>
            <Text id="upcoming_conferences.cancel_conference.message" />
          </p>
        )}
      </div>
    </ActModal>
  );
}
