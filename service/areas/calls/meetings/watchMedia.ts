import { touch } from '../../../ground/Memory';
import type { Service } from '../../../ground/service';
import { guardMediaRooms, type MediaIdentity } from '../signalling';
import { mayEnter } from './admission';
import { mediaRoom, showListener } from './attendance';
import { isModerator } from './Participant';
import { isValid } from './pushes';
import type { Visit } from './visits';

/** The media of a meeting are for those who take part in it, and whoever hears the others is seen by them. */
export function watchMedia(service: Service): void {
  const meetingOf = (room: string) => service.data.meetings.find((one) => mediaRoom(one) === room);
  const visitOf = ({ room, participantId, visit }: MediaIdentity): Visit | undefined => {
    const meeting = meetingOf(room);
    const participant = meeting?.participants.find(({ id }) => id === participantId);
    return meeting && participant && { meeting, participant, number: visit ?? 0 };
  };
  guardMediaRooms(service, {
    // without a participant it is a service of ours, or the connection test in a room of its own
    mayEnter(identity) {
      const visit = visitOf(identity);
      if (identity.participantId === null) return true;
      return Boolean(visit && isValid(visit) && mayEnter(visit.meeting, visit.participant));
    },
    isSeen(identity) {
      return identity.participantId === null || (visitOf(identity)?.participant.inside ?? 0) > 0;
    },
    isMuted: (identity) => Boolean(visitOf(identity)?.participant.muted),
    roleOf(identity) {
      const { participant } = visitOf(identity) ?? {};
      return participant ? (isModerator(participant) ? 'moderator' : 'participant') : identity.role;
    },
    // whoever must be silent could speak through the sound of a screen
    mayShare(identity) {
      const { meeting, participant } = visitOf(identity) ?? {};
      return !participant || isModerator(participant) || meeting?.conference_mode === 'CONVERSATION_MODE';
    },
    show(identity) {
      const { meeting, participant } = visitOf(identity)!;
      showListener(service, meeting, participant);
    },
    encryption(room) {
      const meeting = meetingOf(room);
      if (!meeting) return undefined;
      return {
        get on() {
          return meeting.is_encrypted === true;
        },
        set on(isOn) {
          touch(meeting).is_encrypted = isOn;
          service.save();
        },
      };
    },
  });
}
