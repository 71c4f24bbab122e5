/*
 * Answers what clients send while they draw on a meeting's whiteboards. Clients show their own
 * strokes before the service agrees, so a refusal usually sends back what puts their view right:
 * the kept shape, the kept board or a removal. What is accepted goes into the boards first and is
 * then told to the others. Shapes belong to the participant who drew them, whereas clearing takes
 * whole boards, whoever drew on them.
 */
import type { ReceivedShape } from '../../../../src/meeting/whiteboard/wire';
import type { ChannelDefinition, Subscriber } from '../../../ground/Cable';
import type { Service } from '../../../ground/service';
import { isModerator } from '../meetings/Participant';
import { hears } from '../meetings/pushes';
import type { Visit } from '../meetings/visits';
import type { Boards } from './Boards';
import { isBoardOf, mayDraw } from './rights';
import { BoardId, ChangedShape, NamedShape, NewShape, received } from './shapes';

/** The answer to people who draw on a full board, and see their shape go. */
const FULL = { event: 'full', data: {} };

/** Tells everybody who is in, except for `but`, who knows it already. */
export type Tell = (visit: Visit, event: string, data: object, but?: Subscriber<Visit>) => void;

/**
 * Serves both as the correction for one client and as the data of the message to the others.
 */
const gone = (whiteboard_id: string, id: string) => ({
  event: 'destroy_shape',
  data: { whiteboard_id, id },
});

/** What clients may ask for to draw, and to see what is drawn. */
export function drawing(
  { newId }: Pick<Service, 'newId'>,
  boards: Boards,
  tell: Tell,
): NonNullable<ChannelDefinition<Visit>['performs']> {
  // Told without an exception, so whoever cleared the board gets the empty one as well.
  function clear(visit: Visit, whiteboardId: string): void {
    boards.clear(visit, whiteboardId);
    tell(visit, 'board', { whiteboard_id: whiteboardId, shapes: [] });
  }
  const boardMessage = (visit: Visit, whiteboard_id: string) => ({
    event: 'board',
    data: { whiteboard_id, shapes: boards.shapesOf(visit, whiteboard_id) },
  });

  return {
    add_shape(subscriber, sent) {
      const { who, push } = subscriber;
      const { data: drawn } = NewShape.safeParse(sent);
      // Read apart from the full shape, so that a shape that fails its own check can still be
      // named in the removal sent back. Parsing with an exception would leave it on the sender's
      // board.
      const { whiteboard_id = '', shape_id = '' } = NamedShape.safeParse(sent).data ?? {};
      // what the others can't see isn't left on the board of whoever drew it
      if (!drawn || !mayDraw(who, whiteboard_id)) {
        push(gone(whiteboard_id, shape_id));
        return false;
      }
      const held = boards.find(who, whiteboard_id, shape_id);
      // sent twice over a bad line, or somebody else's
      if (held && held.shape.participant_id !== who.participant.id) return false;
      // A shape sent again keeps its place in the drawing order and replaces the kept one, so its
      // ink isn't counted twice.
      const place = held?.id ?? newId();
      const shape = received(drawn, who.participant.id, place);
      if (!boards.keep(who, place, shape, held)) {
        push(gone(whiteboard_id, shape_id));
        push(FULL);
        return false;
      }
      // The sender learns the place that the service gave, while the others get it with the shape.
      push({ event: 'placed_shape', data: { whiteboard_id, id: shape_id, place } });
      tell(who, 'update_shape', shape, subscriber);
      return false;
    },
    update_shape(subscriber, sent) {
      const { who, push } = subscriber;
      const { whiteboard_id, shape_id, text, ...change } = ChangedShape.parse(sent);
      if (!hears(who)) return false;
      const held = boards.find(who, whiteboard_id, shape_id);
      // Changing a shape that has been removed meanwhile doesn't bring it back; the sender is told
      // to drop it.
      if (!held) {
        push(gone(whiteboard_id, shape_id));
        return false;
      }
      const isOwn = held.shape.participant_id === who.participant.id;
      // Words count only for text shapes; on any other shape they are dropped and the rest of the
      // change still holds.
      const words = held.shape.shape === 'text' && text !== undefined ? { text } : {};
      const shape: ReceivedShape = { ...held.shape, ...change, ...words };
      const isAllowed = isOwn && mayDraw(who, whiteboard_id);
      // The rights are checked before keep, which already stores the shape. A change that takes no
      // more ink passes even on a full board.
      if (!isAllowed || !boards.keep(who, held.id, shape, held)) {
        push({ event: 'update_shape', data: held.shape });
        // Somebody without the right gets only the old shape back; the message about room is for
        // those whom keep refused.
        if (isAllowed) push(FULL);
        return false;
      }
      tell(who, 'update_shape', shape, subscriber);
      return false;
    },
    destroy_shape(subscriber, sent) {
      const { who, push } = subscriber;
      const { whiteboard_id, shape_id } = NamedShape.parse(sent);
      if (!hears(who)) return false;
      const held = boards.find(who, whiteboard_id, shape_id);
      if (!held) return false;
      // The sender's view has already lost the shape, so it is sent again as it is kept.
      if (held.shape.participant_id !== who.participant.id || !mayDraw(who, whiteboard_id)) {
        push({ event: 'update_shape', data: held.shape });
        return false;
      }
      boards.remove(who, held);
      // whoever removed it may have put it back by then
      tell(who, 'destroy_shape', gone(whiteboard_id, shape_id).data, subscriber);
      return false;
    },
    clear_shapes({ who, push }, { id }) {
      const whiteboardId = BoardId.parse(id);
      // Whoever may not clear gets the board back as it stands, in case their own view is already
      // empty.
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
      // The list from used is a copy, so clearing boards inside the loop doesn't disturb it.
      // Boards without that prefix keep their shapes.
      for (const id of boards.used(who)) if (id.startsWith('video-')) clear(who, id);
      return false;
    },
  };
}
