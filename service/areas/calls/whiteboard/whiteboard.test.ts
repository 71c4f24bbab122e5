/*
 * Runs the whiteboard area inside a test service and checks, through the subscriptions of several
 * people, what each command pushes to whom. A test lets people come, has them perform commands on
 * the channel, and waits for pushes; where nothing is pushed, it looks at the board or the
 * meeting's record afterwards. One service lives through all the tests, so meeting mode, open
 * board and drawn shapes carry over, and the order of the tests matters. The second one, for
 * example, finds the board open because the first one pinned it.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { type Subscription, startTestService, Visitor } from '../../../testing';
import { endMeeting } from '../meetings/attendance';
import { participantChanges } from '../meetings/pushes';

const ROOM = '4829153301';
/** Another one of Hanna's. */
const GUARDED_ROOM = '6183279767';
let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

/**
 * Somebody in a meeting, with their participant number, the name of the meeting's own board and
 * their open subscription. Only come() fills these in.
 */
class Person {
  id = 0;
  meeting = 0;
  board = '';
  channel!: Subscription;

  static async come(email?: string, room = ROOM) {
    const person = new Person();
    const visitor = await Visitor.open(service, email);
    const { body } = await visitor.get(`/conf/fetch/${room}`);
    person.id = body.participant.participant_id;
    person.meeting = body.id;
    person.board = `shared_${body.id}`;
    const { participants } = service.data.meetings.find(({ id }) => id === body.id)!;
    // The test enters no call, so this is set by hand in the service's own record. With inside at
    // 0, mayDraw would refuse every shape.
    participants.find(({ id }) => id === person.id)!.inside = 1;
    person.channel = visitor.subscribe('WhiteboardChannel', { participant_token: body.participant.token });
    await person.channel.confirmed;
    return person;
  }
  say = (action: string, data: object = {}) => this.channel.perform(action, data);
  /**
   * What is given in more comes last, so it replaces a default such as points, or adds a field
   * that clients shouldn't send, such as participant_id.
   */
  draw = (shape_id: string, more: object = {}) =>
    this.say('add_shape', {
      ...{ whiteboard_id: this.board, shape_id, shape: 'line', x: 0, y: 0, colour: '#000000' },
      ...{ stroke_type: 'source-over', points: [1, 2, 3, 4], width: 5, ...more },
    });
  /** The next push of this name; what comes before it is passed over. */
  async hear(event: string) {
    // Messages passed over are used up, so pushes have to be awaited in the order in which they
    // arrive: a newcomer's 'boards' before their 'pin_whiteboard'.
    for (;;) {
      const message = await this.channel.next();
      if (message.event === event) return message.data;
    }
  }
  /** What is on a board, as this person gets it. */
  async see(whiteboard_id = this.board): Promise<string[]> {
    // The next 'board' push counts as the answer, so an earlier one that is still unread would be
    // taken for it.
    this.say('fetch_shapes', { whiteboard_id });
    const { shapes } = await this.hear('board');
    return shapes.map(
      (shape: { id: string; participant_id: number }) => `${shape.id} of ${shape.participant_id}`,
    );
  }
}

test('people draw on one board, and who comes late gets it as it is', async () => {
  const [host, guest] = [await Person.come('hanna@northlight.example'), await Person.come()];
  host.say('pin_whiteboard', { id: host.board });
  await guest.hear('pin_whiteboard');
  // whoever says that it is somebody else's is not believed
  host.draw('a', { participant_id: guest.id });
  // Colour and width come back as stroke and stroke_width, as received() renames them for a line.
  expect(await guest.hear('update_shape')).toMatchObject({
    ...{ id: 'a', stroke: '#000000', stroke_width: 5, participant_id: host.id },
  });
  guest.draw('b');
  await host.hear('update_shape');

  // half a point can't be drawn
  guest.draw('odd', { points: [1, 2, 3] });
  // Points are pairs of x and y, so NewShape turns down a list of three. The author learns of a
  // refusal by a destroy_shape with the id they sent.
  expect(await guest.hear('destroy_shape')).toMatchObject({ id: 'odd' });

  // one's own alone can be moved and taken back
  guest.say('destroy_shape', { whiteboard_id: guest.board, shape_id: 'a' });
  // Instead of vanishing, the host's shape is sent to the guest again as it stands. The same
  // happens after the attempt to move it, with x still 0 and not 500.
  expect(await guest.hear('update_shape')).toMatchObject({ id: 'a' });
  guest.say('update_shape', { whiteboard_id: guest.board, shape_id: 'a', x: 500 });
  expect(await guest.hear('update_shape')).toMatchObject({ id: 'a', x: 0 });
  // An id that is taken can't be taken over: the next update_shape that the guest gets is the
  // host's own move to 30, still under the host's number.
  guest.draw('a');
  host.say('update_shape', { whiteboard_id: host.board, shape_id: 'a', x: 30, participant_id: 1 });
  expect(await guest.hear('update_shape')).toMatchObject({ id: 'a', x: 30, participant_id: host.id });

  const late = await Person.come();
  expect(await late.hear('boards')).toEqual({ ids: [host.board] });
  await late.hear('pin_whiteboard');
  // The order is that of drawing. Moving a after b was drawn doesn't put it behind b.
  const all = [`a of ${host.id}`, `b of ${guest.id}`];
  expect(await late.see()).toEqual(all);
  expect(await host.see()).toEqual(all);

  guest.say('destroy_shape', { whiteboard_id: guest.board, shape_id: 'b' });
  expect(await host.hear('destroy_shape')).toEqual({ whiteboard_id: host.board, id: 'b' });
  // put back at once it stays: nobody hears late of what they removed themselves
  guest.draw('b');
  // This takes the very next push and not hear(), which would pass over a late destroy_shape for b
  // without a word.
  expect((await guest.channel.next()).event).toBe('placed_shape');
  // This command names the board as id, not whiteboard_id. It also empties the board for the next
  // test, which expects a single shape there.
  late.say('clear_shapes', { id: late.board });
  expect((await host.hear('board')).shapes).toEqual([]);
});

test('the service decides who draws, points, clears and opens', async () => {
  const [host, guest] = [await Person.come('hanna@northlight.example'), await Person.come()];
  host.draw('kept');
  await guest.hear('update_shape');
  // This is the live record: mayDraw reads the mode from it at every command, so a change counts
  // from the next one on.
  const meeting = service.data.meetings.find(({ id }) => id === host.meeting)!;
  meeting.conference_mode = 'PRESENTATION_MODE';
  guest.draw('refused');
  expect(await guest.hear('destroy_shape')).toMatchObject({ id: 'refused' });
  // The guest is no moderator, so these do nothing. That 'kept' is still on the board and
  // whiteboard_open still true is checked below.
  guest.say('clear_shapes', { id: guest.board });
  guest.say('clear_video_annotations');
  guest.say('disable_shared_whiteboard');
  guest.say('laser_pointer_move', { whiteboard_id: guest.board, x: 1, y: 1 });
  // on what they show themselves people always draw
  const own = `video-desktop-${guest.id}-${guest.meeting}`;
  // For participant 7 in meeting 3 the name is video-desktop-7-3. isBoardOf compares both numbers,
  // and mayDraw then lets the person in the name draw in whatever mode.
  guest.draw('on my screen', { whiteboard_id: own });
  expect(await host.hear('update_shape')).toMatchObject({ id: 'on my screen' });
  expect(await guest.see()).toEqual([`kept of ${host.id}`]);
  expect(meeting.whiteboard_open).toBe(true);

  // Pointing drops the participant_id sent along, and Pointers adds the number of whoever is
  // subscribed.
  host.say('laser_pointer_move', { whiteboard_id: host.board, x: 3, y: 4, participant_id: guest.id });
  expect(await guest.hear('laser_pointer_move')).toMatchObject({ x: 3, participant_id: host.id });
  host.say('clear_video_annotations');
  expect(await guest.hear('board')).toEqual({ whiteboard_id: own, shapes: [] });
  // nobody reaches the board of another meeting
  host.draw('elsewhere', { whiteboard_id: 'shared_1' });
  // isBoardOf is asked before isModerator, so being a moderator doesn't help on a board that isn't
  // this meeting's.
  expect(await host.hear('destroy_shape')).toMatchObject({ id: 'elsewhere' });
});

test('only people whom the others see draw, and whoever is out learns nothing of what is drawn', async () => {
  const [host, guest] = [await Person.come('hanna@northlight.example'), await Person.come()];
  const meeting = service.data.meetings.find(({ id }) => id === host.meeting)!;
  meeting.conference_mode = 'CONVERSATION_MODE';
  const self = meeting.participants.find(({ id }) => id === guest.id)!;
  host.draw('ours');
  await guest.hear('update_shape');

  // The mode lets everybody draw, so being outside is the only reason for the refusal.
  self.inside = 0;
  guest.draw('from nowhere');
  expect(await guest.hear('destroy_shape')).toMatchObject({ id: 'from nowhere' });
  self.blocked = true;
  const ours = { whiteboard_id: guest.board, shape_id: 'ours' };
  // Somebody else's shape is otherwise sent back as it stands, which would tell a blocked person
  // what is on the board. Here no answer may come, so the next push has to be the one about
  // 'last'.
  guest.say('update_shape', ours);
  guest.say('destroy_shape', ours);
  // the answer to this one comes after theirs
  guest.draw('last');
  expect(await guest.channel.next()).toMatchObject({ event: 'destroy_shape', data: { id: 'last' } });
  host.say('clear_shapes', { id: host.board });
});

test('whoever points is seen by those who come late, and takes the pointer along', async () => {
  const [host, guest] = [await Person.come('hanna@northlight.example'), await Person.come()];
  const look = { whiteboard_id: guest.board, colour: '#f7412d', width: 20 };
  const meeting = service.data.meetings.find(({ id }) => id === host.meeting)!;
  meeting.conference_mode = 'CONVERSATION_MODE';
  guest.say('laser_pointer_enter', look);
  await host.hear('laser_pointer_enter');
  const late = await Person.come();
  // There is no x or y: Pointers holds only board, colour and width, and showTo sends these with
  // the participant's number.
  expect(await late.hear('laser_pointer_enter')).toEqual({ ...look, participant_id: guest.id });

  // they may draw no longer
  meeting.conference_mode = 'PRESENTATION_MODE';
  // A leave is carried out before mayDraw is asked. Otherwise the pointer of somebody who lost the
  // right would stay on the others' boards.
  guest.say('laser_pointer_leave', { whiteboard_id: guest.board });
  const gone = { whiteboard_id: guest.board, participant_id: guest.id };
  expect(await host.hear('laser_pointer_leave')).toEqual(gone);

  meeting.conference_mode = 'CONVERSATION_MODE';
  // A down is held like an enter, so there is a pointer to take away when the connection closes.
  guest.say('laser_pointer_down', { ...look, x: 1, y: 2 });
  await host.hear('laser_pointer_down');
  guest.channel.close();
  expect(await host.hear('laser_pointer_leave')).toEqual(gone);
});

test('everybody knows whether the board is open, and none is after the meeting', async () => {
  const [host, guest] = [await Person.come('hanna@northlight.example'), await Person.come()];
  const meeting = service.data.meetings.find(({ id }) => id === host.meeting)!;
  host.say('disable_shared_whiteboard');
  await guest.hear('disable_shared_whiteboard');
  meeting.conference_mode = 'PRESENTATION_MODE';
  guest.say('pin_whiteboard', { id: guest.board });
  // The refused guest is told the state as it is, since their page has opened the board already.
  await guest.hear('disable_shared_whiteboard');

  // who was outside meanwhile hears of it when they are let in again
  const self = meeting.participants.find(({ id }) => id === guest.id)!;
  // Setting the field tells nobody, so the listeners are called by hand. The area's own one greets
  // every subscriber of the meeting anew, with the state of the board.
  const block = (blocked: boolean) => {
    self.blocked = blocked;
    for (const follow of participantChanges.of(service)) follow(meeting, [self]);
  };
  block(true);
  host.say('pin_whiteboard', { id: host.board });
  await host.hear('pin_whiteboard');
  block(false);
  await guest.hear('pin_whiteboard');

  endMeeting(service, meeting);
  expect(meeting.whiteboard_open).toBeUndefined();
});

test('nobody fills the service with ink', async () => {
  const { id: meeting_id } = service.data.meetings.find(({ access_code }) => access_code === GUARDED_ROOM)!;
  const whiteboard_id = `shared_${meeting_id}`;
  // Stored boards are named by meeting and board, so meeting 5 has 5/shared_5.
  const board = `${meeting_id}/${whiteboard_id}`;
  const text = 'a'.repeat(6_000_000);
  // The shape is put straight into the table, because a text sent over the channel may have 5,000
  // characters at most.
  service.tables.whiteboard_shapes.put({
    ...{ id: service.newId(), meeting_id, board, key: `${board}/much` },
    shape: {
      ...{ id: 'much', whiteboard_id, x: 0, y: 0, stroke: '#000000', participant_id: 1 },
      ...{ shape: 'text', stroke_type: 'source-over', text },
    },
  });
  const host = await Person.come('hanna@northlight.example', GUARDED_ROOM);
  host.draw('too much');
  expect(await host.hear('destroy_shape')).toMatchObject({ id: 'too much' });
  await host.hear('full');
  // Clearing makes room again, so the next shape is placed.
  host.say('clear_shapes', { id: whiteboard_id });
  host.draw('again');
  expect(await host.hear('placed_shape')).toMatchObject({ id: 'again' });

  // nor does anybody draw for themselves alone when the disk is full
  const put = vi.spyOn(service.tables.whiteboard_shapes, 'put').mockImplementation(() => {
    throw new Error('database or disk is full');
  });
  // When storing throws, the author gets the same destroy_shape as for a refusal, and the channel
  // goes on working: 'at last' is placed once put is restored.
  host.draw('lost');
  expect(await host.hear('destroy_shape')).toMatchObject({ id: 'lost' });
  put.mockRestore();
  host.draw('at last');
  expect(await host.hear('placed_shape')).toMatchObject({ id: 'at last' });
});
