/*
 * Draws one line of today's programme: the hour, the name, a note and what can be done.
 * `is_active` alone opens the buttons, while `Progress` asks `useBegun` whether the note may say
 * that the meeting is running, so a meeting can be joined while its note still counts down.
 * Personal calls get `CallWays` and all others `MeetingWays`, which share their props so that the
 * line can choose between them.
 */
import { TIME_ONLY } from '@/core/constants';
import { getTime } from '@/core/formats';
import { Platform } from '@/core/platform';
import { Badge } from '@/ui/badge/Badge';
import { Button } from '@/ui/button/Button';
import { SplitButton } from '@/ui/button/SplitButton';
import { useAccount } from '@/ui/contexts';
import { ProgrammeItem } from '@/ui/frames/Programme';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import { RelativeTime } from '@/ui/time/RelativeTime';
import { type UpcomingConferenceEntry, UpcomingConferencesStore, useBegun } from '@/upcoming';
import { goToMeeting, joinByAudioDashboard, MeetingOptionsPopover, useJoinSettings } from '../join';
import { CallWays } from './CallWays';

type Props = { conference: UpcomingConferenceEntry; type: 'video' | 'audio'; isFirst: boolean };
/**
 * `isFirst` ends at the line itself, which turns it into `look`: accent for the meeting that
 * counts now, tertiary for the others.
 */
type WaysProps = Omit<Props, 'isFirst'> & { look: 'accent' | 'tertiary' };

function MeetingWays({ conference, type, look }: WaysProps) {
  const say = useMessage();
  const { connectAudio } = useJoinSettings();
  const { access_code, participant } = conference;
  const isOwn = participant.call_organizer;
  // The audio dashboard leaves the options to `joinByAudioDashboard` and the account's join
  // settings; the video dashboard just skips the join step.
  const join = () =>
    goToMeeting(access_code, type === 'audio' ? joinByAudioDashboard(connectAudio) : { skipJoin: true });
  // The button says "join" to its host too: the line says already that the meeting is in progress.
  const words = <Text id="dashboard.todays_meetings.join" />;
  // Where the platform can't share a screen there is no menu at all, so the host's view-only entry
  // is missing there too.
  if (!Platform.canShareScreen())
    return (
      <Button look={look} size="large" block onClick={join}>
        {words}
      </Button>
    );
  // `onModerate` is spread in only for the host's own meeting. Spreading `false` adds nothing, so
  // for guests the prop is absent and not merely undefined.
  return (
    <SplitButton
      look={look}
      size="large"
      label={say('aria-label.join_options')}
      onClick={join}
      menu={
        <MeetingOptionsPopover
          type={isOwn ? 'start' : 'join'}
          onScreenShare={() => goToMeeting(access_code, { joinScreenShare: true })}
          {...(isOwn && { onModerate: () => goToMeeting(access_code, { joinViewOnly: true }) })}
        />
      }
    >
      {words}
    </SplitButton>
  );
}

/** Whoever looks a little before the hour isn't late: until then it says when it begins. */
function Progress({ conference }: Pick<Props, 'conference'>) {
  // `useBegun` takes a list and gives back those that have begun, so with one meeting an empty
  // result means "not yet". As a hook it can also render this again when the hour comes, without
  // new data from the server.
  if (useBegun([conference]).length === 0)
    return <RelativeTime className="quiet" time={conference.start_time} />;
  return (
    <Badge kind="live">
      <Text id="conferences_list.item.in_progress" />
    </Badge>
  );
}

/** One line of the day. `isFirst`: the meeting that counts now. */
export function TodaysMeetingItem({ conference, type, isFirst }: Props) {
  const say = useMessage();
  const { time_format_settings } = useAccount();
  const { subject, start_time, is_active, is_webinar, broadcast_stream, personal_call } = conference;
  const { organizer, participant } = conference;
  const isCalled = UpcomingConferencesStore.isIncomingCall(conference);
  // The capital letter matters: JSX would take a lower-case name for an HTML tag. `CallWays` is
  // handed `type` as well and makes no use of it.
  const Ways = personal_call ? CallWays : MeetingWays;
  // The note and the end don't both say when a meeting starts: an active one has it in the note,
  // through `Progress`, and an inactive one at the end. A personal call that is no longer active
  // shows neither a note nor buttons, just its hour and name. The organizer is left out where the
  // viewer is the organizer.
  return (
    <ProgrammeItem
      first={isFirst}
      time={
        <time dateTime={start_time}>{getTime(start_time, TIME_ONLY, undefined, time_format_settings)}</time>
      }
      name={
        <span className="fs-exclude">
          {subject}
          {is_webinar && (
            <Icon name="desktop" space="before" color="muted" title={say('conferences_list.webinar')} />
          )}
          {broadcast_stream && (
            <Icon name="streaming" space="before" color="muted" title={say('broadcast_stream.name')} />
          )}
        </span>
      }
      note={
        isCalled && is_active ? (
          <Badge kind="live">
            <Text id="dashboard.todays_meetings.calling" values={{ name: organizer }} />
          </Badge>
        ) : (
          !personal_call && (
            <span className="line line--wrap">
              {is_active && <Progress conference={conference} />}
              {!participant.call_organizer && <span className="small quiet fs-exclude">{organizer}</span>}
            </span>
          )
        )
      }
      end={
        is_active ? (
          <Ways conference={conference} type={type} look={isFirst ? 'accent' : 'tertiary'} />
        ) : (
          !personal_call && <RelativeTime time={start_time} />
        )
      }
    />
  );
}
