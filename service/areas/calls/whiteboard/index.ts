import type { ReceivedShape } from '../../../../src/meeting/whiteboard/wire';
import { defineArea } from '../../../ground/area';
import type { Subscriber } from '../../../ground/Cable';
import { touch } from '../../../ground/Memory';
import { callEnds, meetingEnds } from '../meetings/attendance';
import { isModerator } from '../meetings/Participant';
import { greeter, hears, participantChanges } from '../meetings/pushes';
import { type Visit, visitByToken } from '../meetings/visits';
import { Pointers } from './pointers';
import { isBoardOf, mayDraw } from './rights';
import { BoardId, ChangedShape, NamedShape, NewShape, Pointing, received } from './shapes';

declare module '../meetings/Meeting' {
  interface Meeting {
    /** Whether the meeting's own board has the stage. */
    whiteboard_open?: boolean | undefined;
  }
}

/** A shape, with its place in the drawing order as its number. */
interface DrawnShape {
  id: number;
  meeting_id: number;
  /** Meeting and board. */
  board: string;
  /** Meeting, board and shape. */
  key: string;
  shape: ReceivedShape;
}

declare module '../../../ground/area' {
  interface Tables {
    whiteboard_shapes: DrawnShape;
  }
}

/**
 * More than people draw in a day, on all boards of a meeting: 12,000 strokes of a hundred points. Whoever goes on by
 * hand ends there, before the boards fill the memory of all who look at them.
 */
const MOST_INK = 6_000_000;
/** What a shape takes: its numbers and letters, and all that each one has. */
const inkOf = ({ points = [], text = '' }: ReceivedShape) => 300 + points.length + text.length;

/** The answer to people who draw on a full board, and see their shape go. */
const FULL = { event: 'full', data: {} };

const POINTING = ['enter', 'down', 'move', 'up', 'leave'] as const;

/** What people draw together: the service keeps every board, and decides for every command who may draw on it. */
export default defineArea({
  tables: { whiteboard_shapes: { by: ['meeting_id', 'board', 'key'] } },
  start(service) {
    const { cable, newId } = service;
    const shapes = service.tables.whiteboard_shapes;
    const boardKey = ({ meeting }: Visit, whiteboardId: string) => `${meeting.id}/${whiteboardId}`;
    const find = (visit: Visit, whiteboardId: string, shapeId: string): DrawnShape | undefined =>
      shapes.find({ key: `${boardKey(visit, whiteboardId)}/${shapeId}` })[0];

    /** How much ink is on each board of a meeting. */
    const filled = new Map<number, Map<string, number>>();
    function boardsOf({ meeting }: Visit): Map<string, number> {
      let boards = filled.get(meeting.id);
      if (!boards) {
        boards = new Map();
        for (const { shape } of shapes.find({ meeting_id: meeting.id }))
          boards.set(shape.whiteboard_id, (boards.get(shape.whiteboard_id) ?? 0) + inkOf(shape));
        filled.set(meeting.id, boards);
      }
      return boards;
    }
    function count(visit: Visit, whiteboardId: string, more: number): void {
      const boards = boardsOf(visit);
      const now = (boards.get(whiteboardId) ?? 0) + more;
      if (now > 0) boards.set(whiteboardId, now);
      else boards.delete(whiteboardId);
    }
    const isFull = (visit: Visit) =>
      [...boardsOf(visit).values()].reduce((sum, one) => sum + one, 0) >= MOST_INK;

    /** Tells everybody who is in; `but` is whoever knows it already. */
    const tell = ({ meeting }: Visit, event: string, data: object, but?: Subscriber<Visit>) =>
      channel.push(
        { event, data },
        (other, subscriber) => subscriber !== but && other.meeting === meeting && hears(other),
      );
    const gone = (whiteboard_id: string, id: string) => ({
      event: 'destroy_shape',
      data: { whiteboard_id, id },
    });

    function clear(visit: Visit, whiteboardId: string): void {
      shapes.remove({ board: boardKey(visit, whiteboardId) });
      boardsOf(visit).delete(whiteboardId);
      tell(visit, 'board', { whiteboard_id: whiteboardId, shapes: [] });
    }

    const openMessage = ({ meeting }: Visit) => ({
      event: meeting.whiteboard_open ? 'pin_whiteboard' : 'disable_shared_whiteboard',
      data: {},
    });
    /** What is open, and where something was drawn. */
    const greet = greeter((subscriber) => {
      const { who, push } = subscriber;
      push({ event: 'boards', data: { ids: [...boardsOf(who).keys()] } });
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

    const channel = cable.channel<Visit>('WhiteboardChannel', {
      admit: ({ participant_token }) => visitByToken(service, participant_token),
      joined: greet,
      left: (subscriber) => pointers.lose(subscriber),
      performs: {
        add_shape(subscriber, sent) {
          const { who, push } = subscriber;
          const { data: drawn } = NewShape.safeParse(sent);
          const { whiteboard_id = '', shape_id = '' } = NamedShape.safeParse(sent).data ?? {};
          // what the others can't see isn't left on the board of whoever drew it
          const isAllowed = drawn && mayDraw(who, whiteboard_id);
          if (!isAllowed || isFull(who)) {
            push(gone(whiteboard_id, shape_id));
            if (isAllowed) push(FULL);
            return false;
          }
          const held = find(who, whiteboard_id, shape_id);
          // sent twice over a bad line, or somebody else's
          if (held && held.shape.participant_id !== who.participant.id) return false;
          const place = held?.id ?? newId();
          const shape = received(drawn, who.participant.id, place);
          const board = boardKey(who, whiteboard_id);
          shapes.put({ id: place, meeting_id: who.meeting.id, board, key: `${board}/${shape_id}`, shape });
          count(who, whiteboard_id, inkOf(shape) - (held ? inkOf(held.shape) : 0));
          push({ event: 'placed_shape', data: { whiteboard_id, id: shape_id, place } });
          tell(who, 'update_shape', shape, subscriber);
          return false;
        },
        update_shape(subscriber, sent) {
          const { who, push } = subscriber;
          const { whiteboard_id, shape_id, text, ...change } = ChangedShape.parse(sent);
          const held = find(who, whiteboard_id, shape_id);
          if (!held) {
            push(gone(whiteboard_id, shape_id));
            return false;
          }
          const isOwn = held.shape.participant_id === who.participant.id;
          const words = held.shape.shape === 'text' && text !== undefined ? { text } : {};
          const shape: ReceivedShape = { ...held.shape, ...change, ...words };
          const more = inkOf(shape) - inkOf(held.shape);
          const isAllowed = isOwn && mayDraw(who, whiteboard_id);
          if (!isAllowed || (more > 0 && isFull(who))) {
            push({ event: 'update_shape', data: held.shape });
            if (isAllowed) push(FULL);
            return false;
          }
          count(who, whiteboard_id, more);
          shapes.put({ ...held, shape });
          tell(who, 'update_shape', shape, subscriber);
          return false;
        },
        destroy_shape(subscriber, sent) {
          const { who, push } = subscriber;
          const { whiteboard_id, shape_id } = NamedShape.parse(sent);
          const held = find(who, whiteboard_id, shape_id);
          if (!held) return false;
          if (held.shape.participant_id !== who.participant.id || !mayDraw(who, whiteboard_id)) {
            push({ event: 'update_shape', data: held.shape });
            return false;
          }
          shapes.remove({ id: held.id });
          count(who, whiteboard_id, -inkOf(held.shape));
          // whoever removed it may have put it back by then
          tell(who, 'destroy_shape', gone(whiteboard_id, shape_id).data, subscriber);
          return false;
        },
        clear_shapes({ who, push }, { id }) {
          const whiteboardId = BoardId.parse(id);
          if (mayDraw(who, whiteboardId)) clear(who, whiteboardId);
          else if (hears(who)) push(boardMessage(who, whiteboardId));
          return false;
        },
        fetch_shapes({ who, push }, { whiteboard_id }) {
          const id = BoardId.parse(whiteboard_id);
          if (hears(who) && isBoardOf(who, id)) push(boardMessage(who, id));
          return false;
        },
        clear_video_annotations({ who }) {
          if (!hears(who) || !isModerator(who.participant)) return false;
          for (const id of [...boardsOf(who).keys()]) if (id.startsWith('video-')) clear(who, id);
          return false;
        },
        pin_whiteboard: (subscriber) => open(subscriber, true),
        disable_shared_whiteboard: (subscriber) => open(subscriber, false),
        ...Object.fromEntries(POINTING.map((what) => [`laser_pointer_${what}`, point(what)])),
      },
    });

    const boardMessage = (visit: Visit, whiteboard_id: string) => ({
      event: 'board',
      data: {
        whiteboard_id,
        shapes: shapes.find({ board: boardKey(visit, whiteboard_id) }).map(({ shape }) => shape),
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
    meetingEnds.of(service).add((meeting) => {
      shapes.remove({ meeting_id: meeting.id });
      filled.delete(meeting.id);
    });
  },
});
