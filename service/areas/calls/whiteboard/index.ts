import { defineArea } from '../../../ground/area';
import type { Subscriber } from '../../../ground/Cable';
import { touch } from '../../../ground/Memory';
import { callEnds, meetingEnds } from '../meetings/attendance';
import { greeter, hears, participantChanges } from '../meetings/pushes';
import { type Visit, visitByToken } from '../meetings/visits';
import { Boards } from './Boards';
import { drawing, type Tell } from './drawing';
import { Pointers } from './pointers';
import { mayDraw } from './rights';
import { Pointing } from './shapes';

declare module '../meetings/Meeting' {
  interface Meeting {
    /** Whether the meeting's own board has the stage. */
    whiteboard_open?: boolean | undefined;
  }
}

const POINTING = ['enter', 'down', 'move', 'up', 'leave'] as const;

/** What people draw together: the service keeps every board, and decides for every command who may draw on it. */
export default defineArea({
  tables: { whiteboard_shapes: { by: ['meeting_id', 'board', 'key'] } },
  start(service) {
    const boards = new Boards(service);

    const tell: Tell = ({ meeting }, event, data, but) =>
      channel.push(
        { event, data },
        (other, subscriber) => subscriber !== but && other.meeting === meeting && hears(other),
      );

    const openMessage = ({ meeting }: Visit) => ({
      event: meeting.whiteboard_open ? 'pin_whiteboard' : 'disable_shared_whiteboard',
      data: {},
    });
    /** What is open, and where something was drawn. */
    const greet = greeter((subscriber) => {
      const { who, push } = subscriber;
      push({ event: 'boards', data: { ids: boards.used(who) } });
      push(openMessage(who));
      pointers.showTo(subscriber);
    });

    function open({ who, push }: Subscriber<Visit>, isOpen: boolean): boolean {
      const { meeting } = who;
      if (!mayDraw(who, `shared_${meeting.id}`)) {
        // their page has opened it already
        if (hears(who)) push(openMessage(who));
        return false;
      }
      touch(meeting).whiteboard_open = isOpen || undefined;
      const { event, data } = openMessage(who);
      tell(who, event, data);
      return true;
    }

    const pointers = new Pointers(tell);
    const point = (what: string) => (subscriber: Subscriber<Visit>, sent: unknown) => {
      const data = Pointing.parse(sent);
      if (what === 'leave' || !mayDraw(subscriber.who, data.whiteboard_id)) pointers.takeAway(subscriber);
      else pointers.point(subscriber, what, data);
      return false;
    };

    const channel = service.cable.channel<Visit>('WhiteboardChannel', {
      admit: ({ participant_token }) => visitByToken(service, participant_token),
      joined: greet,
      left: (subscriber) => pointers.lose(subscriber),
      performs: {
        ...drawing(service, boards, tell),
        pin_whiteboard: (subscriber) => open(subscriber, true),
        disable_shared_whiteboard: (subscriber) => open(subscriber, false),
        ...Object.fromEntries(POINTING.map((what) => [`laser_pointer_${what}`, point(what)])),
      },
    });

    // Whoever waits at the door hears of it when they are let in.
    participantChanges.of(service).add((meeting) => {
      for (const subscriber of channel.subscribers) if (subscriber.who.meeting === meeting) greet(subscriber);
    });
    // the next call in this room begins with the people
    callEnds.of(service).add((meeting) => {
      touch(meeting).whiteboard_open = undefined;
    });
    meetingEnds.of(service).add((meeting) => boards.forget(meeting));
  },
});
