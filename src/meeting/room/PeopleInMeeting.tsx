/*
 * Shows a small meeting page: a tile for each visible participant above a bar with microphone,
 * hand and leave. ParticipantStore is the shared source, read by the page for the list of ids and
 * by each tile for its own person. Presses go out as participant actions, and the buttons change
 * only when the store does. On mounting, the page starts the call, and it tells the video layer
 * which people are on display whenever that list changes.
 */
import { useEffect, useRef } from 'react';
import { useStore } from '@/core/dispatcher';
import { MediaActions, VideoActions, VideoInputStore } from '@/media';
import { ConferenceCall, ConferenceCallActions, ParticipantActions, ParticipantStore } from '@/meeting/state';
import { classes } from '@/ui/classes';
import { Control, ControlBar, ControlGroup } from '@/ui/control-bar';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import { Tile } from '@/ui/tile/Tile';
import './people-in-meeting.css';

function Camera({ stream, mirrored }: { stream: MediaStream; mirrored: boolean }) {
  const video = useRef<HTMLVideoElement>(null);
  // A stream is an object and can't be written as an attribute in the markup, so it is put on the
  // element after rendering, and again when another stream arrives.
  useEffect(() => {
    if (video.current) video.current.srcObject = stream;
  }, [stream]);
  return (
    <video
      ref={video}
      className={classes('tile__picture', mirrored && 'people-in-meeting__mirror')}
      autoPlay
      playsInline
      muted
    />
  );
}

function Participant({ id }: { id: number }) {
  const say = useMessage();
  const person = useStore(ParticipantStore, () => ParticipantStore.get(id));
  if (!person) return null;
  // Without video or a camera both values are undefined, and the tile gets no picture. A track
  // that is still buffering counts the same, so the picture appears only once there is something
  // to show.
  const { track, buffering } = person.video?.camera ?? {};
  const hand = person.handRaised && (
    <span className="tile__hand" title={say('button_bar.raise_hand')}>
      <Icon name="hand" size="small" title={say('button_bar.raise_hand')} />
    </span>
  );
  return (
    <Tile
      name={person.name}
      label={
        <>
          {person.name}
          {person.isMuted && <span className="unseen"> {say('button_bar.muted')}</span>}
        </>
      }
      face={person.picture_url}
      picture={track && !buffering ? <Camera stream={track.stream} mirrored={person.isCurrent} /> : undefined}
      muted={person.isMuted}
      speaking={person.activeSpeaker}
      signs={hand}
    />
  );
}

/** The microphone does what the service says. */
function useOwnMicrophone(): void {
  // A function, so that the id is read when an event arrives and not when the page was rendered.
  // Without an id it gives 0.
  const own = () => ConferenceCall.getParticipantId() ?? 0;
  useStore(ParticipantStore, null, {
    event: 'I_AM_MUTED',
    // The second argument marks a change that came in as an event; the button below calls the same
    // action without it.
    onEvent: () => void ParticipantActions.mute(own(), true),
  });
  useStore(ParticipantStore, null, {
    event: 'I_AM_UNMUTED',
    onEvent: () => void ParticipantActions.unmute(own(), true),
  });
}

/** Who is here, and the few things that one can say without words. */
export function PeopleInMeeting() {
  const say = useMessage();
  useOwnMicrophone();
  const people = useStore(ParticipantStore, () => ParticipantStore.getVisible().map(({ id }) => id));
  const [ownId, isMuted, handRaised] = useStore(ParticipantStore, () => {
    const own = ParticipantStore.getCurrent();
    return [own?.id, own?.isMuted, own?.handRaised] as const;
  });
  const subject = useStore(ConferenceCall, () => ConferenceCall.get('subject'));
  // Runs once per mount, so the camera choice is read at that moment and later changes to it don't
  // start the call again. React takes what the arrow returns as the cleanup, so startCall has to
  // return nothing or a function.
  useEffect(() => MediaActions.startCall({ joinWithCamera: VideoInputStore.joinWithCamera() }), []);
  useEffect(() => {
    // All visible people are selected and each counts as one tile: with three ids, totalTiles is
    // 3.
    VideoActions.selectParticipants({ selected: people }, { totalTiles: people.length });
  }, [people]);
  // This return has to stay below the hooks, which must run in the same order on every render. The
  // effects above run even while nothing is drawn for want of an own participant.
  if (ownId === undefined) return null;
  return (
    <main className="people-in-meeting">
      <h1 className="title fs-exclude">{subject}</h1>
      <div className="people-in-meeting__tiles">
        {people.map((id) => (
          <Participant key={id} id={id} />
        ))}
      </div>
      <ControlBar label={subject ?? ''}>
        <ControlGroup>
          <Control
            icon={isMuted ? 'microphone-slash' : 'microphone'}
            state={isMuted ? 'off' : 'live'}
            label={<Text id={isMuted ? 'button_bar.unmute_mobile' : 'button_bar.mute_mobile'} />}
            onClick={() => void (isMuted ? ParticipantActions.unmute(ownId) : ParticipantActions.mute(ownId))}
          />
          <Control
            icon="hand"
            state={handRaised ? 'hand' : undefined}
            label={say(handRaised ? 'button_bar.lower_hand' : 'button_bar.raise_hand')}
            onClick={() =>
              handRaised ? ParticipantActions.lowerHand(ownId) : ParticipantActions.raiseHand()
            }
          />
        </ControlGroup>
        <ControlGroup>
          <Control
            icon="phone-hangup"
            state="leave"
            label={<Text id="waiting_room.leave" />}
            onClick={ConferenceCallActions.exit}
          />
        </ControlGroup>
      </ControlBar>
    </main>
  );
}
