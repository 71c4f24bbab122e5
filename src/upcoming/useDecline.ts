import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { UpcomingConferenceActions } from './UpcomingConferenceActions';
import { UpcomingConferencesStore } from './UpcomingConferencesStore';
import type { UpcomingFailure } from './upcomingPayloads';

/** To say no to a call. When that fails, the call is still there to be declined. */
export function useDecline() {
  const [declined, setDeclined] = useState<number>();
  useStore(UpcomingConferencesStore, null, {
    event: 'ERROR',
    onEvent: (failure?: UpcomingFailure) => {
      if (failure?.operation === 'END_CONFERENCE' && failure.conferenceCallId === declined)
        setDeclined(undefined);
    },
  });
  const decline = (id: number) => {
    setDeclined(id);
    void UpcomingConferenceActions.endConference(id);
  };
  return { declined, decline };
}
