/*
 * Lays out the meeting as a heading, one Person for each visible participant and a bar of
 * controls. The stores are the single source of what is shown: a press calls an action, and the
 * controls change when the store reports the new state. The room also tells the video layer whose
 * pictures are wanted, so that list has to follow the people drawn.
 */
import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { MediaActions, VideoActions } from '@/media';
import { ConferenceCall, ConferenceCallActions, ParticipantActions, ParticipantStore } from '@/meeting/state';
import { Control, ControlBar, ControlGroup } from '@/ui/control-bar';
import { Text, useMessage } from '@/ui/text';
import '@/ui/frames/room.css';
import { Person } from './Person';
import { useOwnMicrophone } from './useOwnMicrophone';
import './in-call-room.css';

/** Everybody's picture, one's own microphone, camera and hand, and the way out. */
export function InCallRoom(_: { joinScreenShare?: boolean }) {
  const say = useMessage();
  useOwnMicrophone();
  // Just the ids are taken; Person reads the rest by id for itself.
  const people = useStore(ParticipantStore, () => ParticipantStore.getVisible().map(({ id }) => id));
  const [ownId, isMuted, handRaised] = useStore(ParticipantStore, () => {
    const self = ParticipantStore.getCurrent();
    return [self?.id, self?.isMuted, self?.handRaised] as const;
  });
  const hasCamera = useStore(ParticipantStore, ParticipantStore.isCurrentCameraActive);
  const subject = useStore(ConferenceCall, () => ConferenceCall.get('subject'));
  // This runs after the first render and whenever people is another array. It stands before the
  // early return, so pictures are selected even while the viewer's own record is not there yet.
  useEffect(() => {
    VideoActions.selectParticipants({ selected: people }, { totalTiles: people.length });
  }, [people]);
  // The controls for the microphone and the hand need the viewer's id, so nothing is drawn without
  // it. The test is against undefined, not for a falsy value, and has to stay below the hooks.
  if (ownId === undefined) return null;
  // Icons and states show how things are now, while labels name what a press will do: a muted
  // viewer sees the slashed microphone beside the text for unmuting.
  return (
    <main className="room">
      <div className="room__head">
        <h1 className="in-call-room__subject fs-exclude">{subject}</h1>
      </div>
      <div className="room__stage in-call-room__people">
        {people.map((id) => (
          <Person key={id} id={id} />
        ))}
      </div>
      <ControlBar label={subject ?? ''}>
        <ControlGroup />
        <ControlGroup>
          <Control
            icon={isMuted ? 'microphone-slash' : 'microphone'}
            state={isMuted ? 'off' : 'live'}
            label={<Text id={isMuted ? 'button_bar.unmute_mobile' : 'button_bar.mute_mobile'} />}
            onClick={() => void (isMuted ? ParticipantActions.unmute(ownId) : ParticipantActions.mute(ownId))}
          />
          <Control
            icon={hasCamera ? 'video-camera' : 'video-camera-slash'}
            state={hasCamera ? 'live' : 'off'}
            label={<Text id={hasCamera ? 'button_bar.stop_video_mobile' : 'button_bar.start_video_mobile'} />}
            onClick={hasCamera ? MediaActions.disableCamera : MediaActions.enableCamera}
          />
          <Control
            icon="hand"
            state={handRaised ? 'hand' : undefined}
            label={say(handRaised ? 'button_bar.lower_hand' : 'button_bar.raise_hand')}
            onClick={() =>
              handRaised ? ParticipantActions.lowerHand(ownId) : ParticipantActions.raiseHand()
            }
          />
          <Control
            icon="phone-hangup"
            state="leave"
            label={<Text id="waiting_room.leave" />}
            onClick={ConferenceCallActions.exit}
          />
        </ControlGroup>
        <ControlGroup />
      </ControlBar>
    </main>
  );
}
