import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { ConferenceCall, ConferenceCallActions, ParticipantActions, ParticipantStore } from '@/meeting/state';
import { Control, ControlBar, ControlGroup } from '@/ui/control-bar';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import { Tile } from '@/ui/tile/Tile';
import './people-in-meeting.css';

function Participant({ id }: { id: number }) {
  const say = useMessage();
  const person = useStore(ParticipantStore, () => ParticipantStore.get(id));
  if (!person) return null;
  const hand = person.handRaised && (
    <span className="tile__hand" title={say('button_bar.raise_hand')}>
      <Icon name="hand" size="small" title={say('button_bar.raise_hand')} />
    </span>
  );
  return (
    <Tile
      name={person.name}
      face={person.picture_url}
      muted={person.isMuted}
      speaking={person.activeSpeaker}
      signs={hand}
    />
  );
}

/** Who is here, and the few things that one can say without words. */
export function PeopleInMeeting() {
  const say = useMessage();
  const people = useStore(ParticipantStore, () => ParticipantStore.getVisible().map(({ id }) => id));
  const [ownId, isMuted, handRaised] = useStore(ParticipantStore, () => {
    const own = ParticipantStore.getCurrent();
    return [own?.id, own?.isMuted, own?.handRaised] as const;
  });
  const subject = useStore(ConferenceCall, () => ConferenceCall.get('subject'));
  useEffect(() => ParticipantActions.joinConference(false, true), []);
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
