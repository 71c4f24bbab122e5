import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import {
  UpcomingConferenceActions,
  type UpcomingConferenceEntry,
  UpcomingConferencesStore,
  type UpcomingFailure,
} from '@/scheduling/upcoming';
import { Button } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { Text, useMessage } from '@/ui/text';
import { goToMeeting } from '../join';

type Props = {
  conference: UpcomingConferenceEntry;
  look: 'accent' | 'tertiary';
  size?: 'small' | 'large';
};

/** Somebody calls directly: one answers, or doesn't. */
export function CallWays({ conference: { id, access_code, outbound_call }, look, size = 'large' }: Props) {
  const say = useMessage();
  const [isDeclined, setDeclined] = useState(false);
  // When that fails, the call is still there to be declined.
  useStore(UpcomingConferencesStore, null, {
    event: 'ERROR',
    onEvent: (failure?: UpcomingFailure) => {
      if (failure?.operation === 'END_CONFERENCE' && failure.conferenceCallId === id) setDeclined(false);
    },
  });
  const answer = () => goToMeeting(access_code, { computerAudio: true, skipJoin: true });
  const answerWithVideo = () => goToMeeting(access_code, { skipJoin: true });
  const decline = () => {
    setDeclined(true);
    void UpcomingConferenceActions.endConference(id);
  };
  return (
    <div className="todays-meetings__call">
      <Button look={look} size={size} onClick={answer}>
        <Text id={outbound_call ? 'dashboard.todays_meetings.join' : 'dashboard.todays_meetings.answer'} />
      </Button>
      {!outbound_call && (
        <IconButton
          icon="video-camera"
          className="button--tertiary"
          size={size}
          label={say('dashboard.todays_meetings.answer_with_video')}
          onClick={answerWithVideo}
        />
      )}
      {!outbound_call && (
        <Button look="tertiary" size={size} disabled={isDeclined} onClick={decline}>
          <Text id="dashboard.todays_meetings.decline" />
        </Button>
      )}
    </div>
  );
}
