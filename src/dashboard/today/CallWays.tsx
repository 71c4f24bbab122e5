/*
 * Offers what can be done with a personal call, each way of taking it being a call of
 * `goToMeeting` with other options. A call that the account itself placed (`outbound_call`) has
 * just one button, which says "join"; an incoming one can also be answered with video or declined.
 */
import { Button } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { Text, useMessage } from '@/ui/text';
import { type UpcomingConferenceEntry, useDecline } from '@/upcoming';
import { goToMeeting } from '../join';

type Props = {
  conference: UpcomingConferenceEntry;
  look: 'accent' | 'tertiary';
  size?: 'small' | 'large';
};

/** The two buttons of an incoming call: answer, or decline. */
export function CallWays({ conference: { id, access_code, outbound_call }, look, size = 'large' }: Props) {
  const say = useMessage();
  // `declined` holds the id of a call, not a flag, so the button is disabled only on the line
  // whose call was declined.
  const { declined, decline } = useDecline();
  // Both ways skip the join step; this one also asks for computer audio, which is all that sets it
  // apart from `answerWithVideo`.
  const answer = () => goToMeeting(access_code, { computerAudio: true, skipJoin: true });
  const answerWithVideo = () => goToMeeting(access_code, { skipJoin: true });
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
        <Button look="tertiary" size={size} disabled={declined === id} onClick={() => decline(id)}>
          <Text id="dashboard.todays_meetings.decline" />
        </Button>
      )}
    </div>
  );
}
