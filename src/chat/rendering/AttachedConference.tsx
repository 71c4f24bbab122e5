/*
 * Draws the meeting that a chat message refers to. The meeting is looked up by id among the
 * conferences that the store already holds; nothing here asks for it to be fetched. The type of
 * the message then picks the card: a way in for a meeting that has started, a link to the summary
 * for one that has ended. With another type the frame stays empty.
 */
import { Paths } from '@/core/constants';
import { RequestHelper } from '@/core/requests';
import { useShallowEqualSelector } from '@/core/slices';
import { Button } from '@/ui/button/Button';
import { classes } from '@/ui/classes';
import { Icon } from '@/ui/icon/Icon';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { ChatMessageType } from '../messages/ChatMessage';
import { type AttachedConference as Conference, conferenceCalls } from '../rooms/conferenceCalls';

/**
 * Once the meeting is past, the words stay and just the button goes, so an old message still says
 * who began the call.
 */
const StartedConferenceInfo = ({ isOwner, conference }: { isOwner: boolean; conference: Conference }) => (
  <>
    <Icon name="video-camera" />
    <p className="attached-conference__words">
      <span className="small quiet">
        <Text
          id={
            isOwner
              ? 'chat.attached_conference.you_started_a_meeting'
              : 'chat.attached_conference.incoming_call'
          }
        />
      </span>
      <b className="strong">{conference.subject}</b>
    </p>
    {!conference.is_past && (
      <Button
        look="accent"
        onClick={() => RequestHelper.goToCall(conference.access_code, { skipJoin: true })}
      >
        <Text id="chat.attached_conference.join" />
      </Button>
    )}
  </>
);

const EndedConferenceInfo = ({ conference: { id, subject } }: { conference: Conference }) => (
  <>
    <Icon name="video-camera" />
    <p className="attached-conference__words">
      <span>
        <Text id="chat.attached_conference.conference_ended.subject" values={{ subject }} />
      </span>
      <ExternalLink className="small" href={`${Paths.SUMMARY}/${id}`} target="_blank">
        <Text id="chat.attached_conference.conference_ended.call_summary_link" />
      </ExternalLink>
    </p>
  </>
);

type Props = { isOwner: boolean; messageType: ChatMessageType; conferenceCallID: number };

/** The meeting that a message tells of: how to get there, or what is left of it. */
export function AttachedConference({ isOwner, messageType, conferenceCallID }: Props) {
  const conference = useShallowEqualSelector((state) =>
    conferenceCalls
      .getAll()(state)
      .find(({ id }) => id === conferenceCallID),
  );
  // This status belongs to the fetch of conferences as a whole, not to this id. A meeting that
  // isn't held shows the spinner while such a fetch is pending, and an empty frame otherwise.
  const isFetching = useShallowEqualSelector(
    (state) => conferenceCalls.getRequestStatus('fetch')(state) === 'pending',
  );
  // The type of the message alone doesn't tell whether a call goes on: a CONFERENCE_STARTED
  // message whose conference has is_past set gets its card without the live look.
  const isRunning = conference && !conference.is_past && messageType === ChatMessageType.CONFERENCE_STARTED;
  return (
    <div className={classes('attached-conference', isRunning && 'attached-conference--live')}>
      {!conference && isFetching && <Loading size="small" />}
      {conference && messageType === ChatMessageType.CONFERENCE_STARTED && (
        <StartedConferenceInfo isOwner={isOwner} conference={conference} />
      )}
      {conference && messageType === ChatMessageType.CONFERENCE_ENDED && (
        <EndedConferenceInfo conference={conference} />
      )}
    </div>
  );
}
