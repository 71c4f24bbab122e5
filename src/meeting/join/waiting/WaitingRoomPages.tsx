/*
 * Shows one of three pages to somebody who isn't let in: waiting, refused or turned away.
 * WaitingRoom picks the page from the view it is given, and each page hands the same onLeave to
 * its button. Only the waiting page has more running beside it: music if the feature is on, call
 * notifications, and the follower that takes the viewer along into a breakout room. All of that
 * unmounts as soon as the view changes.
 */
import { useEffect } from 'react';
import { ChatActions } from '@/chat';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { useHost } from '@/meeting/access/useHost';
import { CallNotifications } from '@/meeting/chat-notices';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Button } from '@/ui/button/Button';
import { DoorPage } from '@/ui/frames/DoorPage';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Text } from '@/ui/text';
import type { JoinView } from '../joinView';
import { BreakoutInvitationFollower } from './BreakoutInvitationFollower';
import { HoldMusicPlayer } from './HoldMusicPlayer';
import './waiting-room.css';

/**
 * Handed to the music player as its autoplay timeout.
 */
const MUSIC_BEGINS_MS = 3_000;

type Props = { onLeave: () => void };
/**
 * Narrows the views of the join page to those drawn here. Extract drops a name that JoinView
 * doesn't contain, so a view renamed there has to be renamed here too.
 */
type WaitingView = Extract<JoinView, 'waiting' | 'left' | 'denied'>;

/**
 * Falls back to an empty string while the viewer isn't in the participant list, so the headings
 * always get a value.
 */
const useOwnName = () => useStore(ParticipantStore, () => ParticipantStore.getCurrent()?.name ?? '');

/**
 * Where leaving is the one thing left to do it gets the primary look; beside the waiting page's
 * other content it stays in the background.
 */
const LeaveButton = ({ isOnlyWay = false, onLeave }: Props & { isOnlyWay?: boolean }) => (
  <Button look={isOnlyWay ? 'primary' : 'tertiary'} size="large" onClick={onLeave}>
    <Text id="waiting_room.leave" />
  </Button>
);

/** In front of the door until a host opens it. */
function WaitingRoomPage({ onLeave, deferredCamera }: Props & { deferredCamera: boolean }) {
  const name = useOwnName();
  const host = useHost();
  // Stands in when the participant list gives no organizer's name. The fallback works on null and
  // undefined only, so a name that is an empty string would be kept.
  const invitedBy = useStore(ConferenceCall, () => ConferenceCall.get('organizer'));
  const [organizerName, isHostThere] = useStore(ParticipantStore, () => [
    ParticipantStore.getOrganizer()?.name,
    ParticipantStore.isModeratorPresent(),
  ]);
  // who hasn't been here yet is known by the meeting alone
  const organizer = organizerName ?? invitedBy ?? '';
  const hasMusic = useStore(Features, () => Features.enabled('FEATURE_FLAG_WAITING_ROOM_HOLD_MUSIC'));
  // The empty dependency list asks at mount and not on each render. The void keeps the call's
  // result from React, which would take a returned value for a cleanup function.
  useEffect(() => void ChatActions.enableNotifications(), []);
  return (
    <>
      <DoorPage
        id="waiting-room"
        host={host}
        title={<Text id="waiting_room.header" values={{ name }} />}
        description={
          <Text
            id={isHostThere ? 'waiting_room.waiting.has_host' : 'waiting_room.waiting.no_host'}
            values={{ organizer }}
          />
        }
      >
        <p id="organizerName" className="strong fs-exclude">
          <Text id="waiting_room.hosts_room" values={{ organizer }} />
        </p>
        {hasMusic && <HoldMusicPlayer minimal autoplay autoplayTimeout={MUSIC_BEGINS_MS} />}
        <UiMapElement id={UI_MAP_IDS.WAITING_ROOM__LEAVE_BUTTON}>
          <LeaveButton onLeave={onLeave} />
        </UiMapElement>
      </DoorPage>
      <CallNotifications inWaitingRoom participantToken={ConferenceCall.getParticipantToken()} />
      <BreakoutInvitationFollower autoOnCall autoUnmute deferredCamera={deferredCamera} />
    </>
  );
}

/** A host has refused them. */
function WaitingRoomDeniedPage({ onLeave }: Props) {
  const name = useOwnName();
  return (
    <DoorPage
      sign={
        <p className="lead fs-exclude">
          <Text id="waiting_room.header" values={{ name }} />
        </p>
      }
      title={
        <span role="status">
          <Text id="waiting_room.denied" />
        </span>
      }
    >
      <LeaveButton isOnlyWay onLeave={onLeave} />
    </DoorPage>
  );
}

/** A page for people who have turned away from the door. */
function WaitingRoomLeftPage({ onLeave }: Props) {
  const name = useOwnName();
  return (
    <DoorPage title={<Text id="waiting_room.header.left" values={{ name }} />}>
      <LeaveButton isOnlyWay onLeave={onLeave} />
    </DoorPage>
  );
}

/** In front of a closed door, whatever the people behind it have said. */
export function WaitingRoom({
  view,
  ...props
}: Parameters<typeof WaitingRoomPage>[0] & { view: WaitingView }) {
  if (view === 'waiting') return <WaitingRoomPage {...props} />;
  // Neither of these pages needs deferredCamera, so only onLeave is passed on.
  const Page = view === 'left' ? WaitingRoomLeftPage : WaitingRoomDeniedPage;
  return <Page onLeave={props.onLeave} />;
}
