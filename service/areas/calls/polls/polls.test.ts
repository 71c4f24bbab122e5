/*
 * Drives a started service through visitors' pages that follow `PollChannel`, and checks what each
 * page is pushed after polls are launched, answered, shared, ended or planned. `Person` joins a
 * visit, a subscription and the polls its page holds, so a test reads what one participant knows.
 * Pushes wait in order on each subscription, so a test has to take in those it doesn't check
 * before the next `hear` means what it expects. The tests share one service, and the first two
 * also share a meeting, so polls of one are still held there in the next.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Subscription, startTestService, Visitor } from '../../../testing';
import type { Meeting } from '../meetings/Meeting';

const ROOM = '4829153301';
const DAYS = { question: 'Which day?', answers: ['Monday', 'Friday'], show_everyone_results: false };
const SHARED = { show_everyone_results: true };
let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

class Person {
  id = 0;
  meeting!: Meeting;
  visitor!: Visitor;
  channel!: Subscription;
  /** The polls that this page holds. */
  polls = new Map<number, ReturnType<typeof JSON.parse>>();

  /**
   * Without a code everybody lands in the same `ROOM`. The push that answers the subscription has
   * been taken in when this resolves.
   */
  static async come(email?: string, code = ROOM) {
    const person = new Person();
    person.visitor = await Visitor.open(service, email);
    await person.open(`/conf/fetch/${code}`);
    return person;
  }
  /**
   * Can be called again to move the same page to another meeting: id, meeting and channel are
   * replaced, while `polls` keeps what it held. The last step takes in the `ALL` push, which comes
   * on joining even when there are no polls.
   */
  async open(address: string) {
    const { body } = await this.visitor.get(address);
    this.id = body.participant.participant_id;
    this.meeting = service.data.meetings.find(({ id }) => id === body.id)!;
    this.sit(true);
    this.channel = this.visitor.subscribe('PollChannel', { participant_token: body.participant.token });
    await this.hear();
  }
  /** Comes into the meeting, or leaves it with the page still there. */
  sit(isInside: boolean) {
    // Written straight into the service's data, so no page is told of it. A vote needs `inside`
    // above 0 unless the participant is watching.
    this.meeting.participants.find(({ id }) => id === this.id)!.inside = isInside ? 1 : 0;
  }
  /** Takes in the next push, as pages do. */
  async hear() {
    // Takes exactly one push. A `DELETE` carries bare ids, while `ALL` and changes carry whole
    // polls, which are merged into what the page holds.
    const { event, records } = await this.channel.next();
    for (const record of records) {
      if (event === 'DELETE') this.polls.delete(record.id);
      else this.polls.set(record.id, record);
    }
    // A `Map` keeps the place of a key that is set again, so this is the poll that was added last,
    // not the one that changed last.
    return [...this.polls.values()].at(-1);
  }
  /**
   * Nothing here waits for the outcome. A refused action shows in the tests through the state or
   * the pushes that follow.
   */
  say = (action: string, data: object) => this.channel.perform(action, data);
  vote = (answer: { id: number }) =>
    this.say('submit_participant_poll_answer', { poll_answer_id: answer.id });
}
/** What a page learns of each answer: who chose it, and how many. */
const results = (poll: { answers: { participant_ids: number[]; vote_count?: number }[] }) =>
  poll.answers.map(({ participant_ids, vote_count }) => [participant_ids, vote_count]);

test('people vote, and each learns only what they may', async () => {
  const [host, guest, other] = [
    await Person.come('hanna@northlight.example'),
    await Person.come(),
    await Person.come(),
  ];
  // nobody else can ask
  guest.say('create_and_start_poll', { ...DAYS, question: 'Mine?', anonymous_voting: false });
  // Had the guest's poll been launched, it would be the running one and this launch would be
  // refused, so the question that arrives below tells which of the two went through.
  host.say('create_and_start_poll', { ...DAYS, anonymous_voting: false });
  let poll = await guest.hear();
  expect(poll).toMatchObject({ question: 'Which day?', active: true });
  await Promise.all([host.hear(), other.hear()]);
  const [monday, friday] = poll.answers;

  // nobody votes whom the others don't see
  guest.sit(false);
  guest.vote(friday);
  // The listener is set before the ping goes out, so the pong can't be missed. It follows the vote
  // on the same socket, which gives the service time to handle the vote before the empty `votes`
  // are read.
  const answered = new Promise((resolve) => guest.channel.socket.once('pong', resolve));
  guest.channel.socket.ping();
  await answered;
  expect(guest.meeting.polls!.at(-1)!.votes).toEqual({});
  guest.sit(true);

  guest.vote(monday);
  expect(results(await guest.hear())).toEqual([
    [[guest.id], undefined],
    [[], undefined],
  ]);
  // Votes are kept by participant, so this one replaces Monday. The guest sees each vote at once,
  // while the others wait for the 200 ms step.
  guest.vote(friday);
  await guest.hear();
  // moderators don't vote, and nobody for an answer that isn't there
  host.vote(monday);
  other.vote({ id: 1 });
  // One push covers what happened within the step: Monday 0, Friday 1, one participant. The votes
  // of the host and for id 1 left no trace.
  poll = await host.hear();
  expect([results(poll), poll.participant_count]).toEqual([
    [
      [[], 0],
      [[guest.id], 1],
    ],
    1,
  ]);

  // another one waits until this is over
  host.say('create_and_start_poll', { ...DAYS, question: 'Too soon?', anonymous_voting: false });
  guest.say('end_poll', { question_id: poll.id });
  // For a launched poll just `show_everyone_results` is taken from the body, so the other wording
  // must not come back in the reply.
  const shared = { ...poll, show_everyone_results: true, question: 'Other words' };
  expect((await guest.visitor.put(`/poll_questions/${poll.id}`, shared)).status).toBe(403);
  expect((await host.visitor.put(`/poll_questions/${poll.id}`, shared)).body.question).toBe('Which day?');
  // The votes changed nothing that this page may know, so its next push is the sharing: counts
  // without names. `active` is still true because the guest's `end_poll` was refused.
  poll = await other.hear();
  expect([poll.active, results(poll)]).toEqual([
    true,
    [
      [[], 0],
      [[], 1],
    ],
  ]);
  await Promise.all([host.hear(), guest.hear()]);
  host.say('end_poll', { question_id: poll.id });
  expect(await guest.hear()).toMatchObject({ active: false, participant_count: 1 });
  await Promise.all([host.hear(), other.hear()]);

  // in a secret vote nobody is named, not even to moderators
  host.say('create_and_start_poll', { ...DAYS, anonymous_voting: true });
  const secret = await guest.hear();
  await host.hear();
  guest.vote(secret.answers[0]);
  expect(results(await guest.hear())).toEqual([
    [[guest.id], undefined],
    [[], undefined],
  ]);
  // The host gets the count after the step, but no id, although the guest's own page names the
  // guest.
  expect(results(await host.hear())).toEqual([
    [[], 1],
    [[], 0],
  ]);
  // each finds their own vote, also among others like it
  await other.hear();
  other.vote(secret.answers[0]);
  await other.hear();
  await host.hear();
  // Sharing shows both votes to everybody. The common document is made once for pages with the
  // same rights, and each page's own vote is added to it, hence the same count of 2 beside
  // different ids.
  expect((await host.visitor.put(`/poll_questions/${secret.id}`, { ...secret, ...SHARED })).status).toBe(200);
  expect(results(await guest.hear())[0]).toEqual([[guest.id], 2]);
  expect(results(await other.hear())[0]).toEqual([[other.id], 2]);
  expect(results(await host.hear())[0]).toEqual([[], 2]);
  host.say('end_poll', { question_id: secret.id });
  await Promise.all([host.hear(), guest.hear()]);

  const answers = Array.from({ length: 60 }, (_, week) => `Week ${week}`);
  host.say('create_and_start_poll', { ...DAYS, answers, anonymous_voting: false });
  const long = await guest.hear();
  expect(long.answers).toHaveLength(60);
  host.say('end_poll', { question_id: long.id });
  // The launch and the end, in that order. The next test uses the same meeting, and a poll still
  // running there would block its launch.
  await Promise.all([host.hear(), host.hear()]);
});

test('whoever sits in a room beside the meeting is asked too', async () => {
  const [host, guest] = [await Person.come('hanna@northlight.example'), await Person.come()];
  const { person_id } = host.meeting.participants.find(({ id }) => id === guest.id)!;
  const rooms = [{ name: 'Prices', person_ids: [person_id] }];
  const admin = `/breakout_admin/${host.meeting.id}`;
  const { body } = await host.visitor.post(`${admin}/create_or_update`, { rooms });
  // From here on `guest.id` and `guest.meeting` are those of the room, no longer those of the
  // meeting beside it.
  await guest.open(`/conf/fetch?conference_call_id=${body[0].id}`);
  expect(guest.meeting).not.toBe(host.meeting);
  // there they lead, and learn no more of the meeting's votes for it
  guest.meeting.participants.find(({ id }) => id === guest.id)!.role = 'moderator';

  host.say('create_and_start_poll', { ...DAYS, question: 'Back at noon?', anonymous_voting: false });
  const poll = await guest.hear();
  expect(poll).toMatchObject({ question: 'Back at noon?', active: true });
  await host.hear();
  guest.vote(poll.answers[0]);
  // The vote is kept under the guest's participant in the main meeting, but shown under the one in
  // the room, which is the id this page knows. The count stays hidden because rights are taken
  // from the meeting where the poll runs.
  expect(results(await guest.hear())[0]).toEqual([[guest.id], undefined]);
  expect((await host.hear()).participant_count).toBe(1);
  guest.say('end_poll', { question_id: poll.id });
  // The guest's attempt before this fails for the same reason: `end_poll` asks for a leader of the
  // meeting in which the poll was found.
  host.say('end_poll', { question_id: poll.id });
  expect(await guest.hear()).toMatchObject({ active: false });
});

test('prepared polls come along, for those who lead alone', async () => {
  const organizer = await Visitor.open(service, 'hanna@northlight.example');
  const start_time = new Date(Date.now() + 60_000).toISOString();
  const plan = (...questions: string[]) => ({
    conference: {
      subject: 'Weekly',
      start_time,
      end_time: new Date(Date.parse(start_time) + 1800_000).toISOString(),
      organized_in_timezone: 'UTC',
      additional_security_type: 0,
      conference_call_settings: {},
      polls: questions.map((question) => ({
        question,
        answers: [{ answer: 'Yes' }, { answer: 'No' }],
        show_everyone_results: true,
        anonymous_voting: false,
      })),
    },
    schedule: ONCE,
  });
  const { access_code } = (await organizer.post('/conf/conference_info', plan())).body;
  const host = await Person.come('hanna@northlight.example', access_code);
  const { meeting, visitor } = host;
  const planned = async () =>
    (await visitor.get(`/conf/show_conference?id=${meeting.id}&include_call_schedule=true`)).body;
  expect((await planned()).polls).toEqual([]);
  // Saves the whole plan again with just these questions, so a poll that isn't named is no longer
  // planned.
  const prepare = (...questions: string[]) =>
    visitor.post(`/conf/conference_info/${meeting.id}`, plan(...questions));
  const guest = await Person.come(undefined, access_code);
  expect((await prepare('First?', 'Second?')).status).toBe(200);
  await host.hear();
  // `active` is null while a poll is prepared, true while it runs and false once it has ended.
  const [first, second] = [...host.polls.values()].filter(({ active }) => active === null);
  expect(first).toMatchObject({ question: 'First?', conference_call_id: meeting.id });

  // The poll goes along as the body, even to delete it, because the service reads
  // `conference_call_id` from there to find the meeting and check who leads it.
  expect((await guest.visitor.delete(`/poll_questions/${first.id}`, first)).status).toBe(403);
  const changed = { ...first, question: 'Really?' };
  expect((await visitor.put(`/poll_questions/${first.id}`, changed)).body).toMatchObject({
    question: 'Really?',
    active: null,
  });
  await host.hear();
  await visitor.delete(`/poll_questions/${second.id}`, second);
  await host.hear();
  expect(host.polls.has(second.id)).toBe(false);
  // a page with old words launches what is there now
  host.say('start_poll', first);
  // `start_poll` reads just the id from the old copy. This is the guest's first push since
  // joining, as prepared polls are not shown to those who don't lead.
  expect(await guest.hear()).toMatchObject({ question: 'Really?', active: true });
  // Once launched, a poll no longer counts as prepared, so it can't be deleted.
  expect((await visitor.delete(`/poll_questions/${first.id}`, first)).status).toBe(404);
  // whoever plans on sees what has been asked already
  expect((await planned()).polls).toMatchObject([{ id: first.id, active: true, participant_count: 0 }]);
  expect([...guest.polls.values()].filter(({ active }) => active === null)).toEqual([]);

  // whoever leads from now on learns more
  meeting.participants.find(({ id }) => id === guest.id)!.role = 'moderator';
  // The new role was set without telling anybody, so the guest's page learns of it with the push
  // that this change of plan brings.
  await prepare('Later?');
  await guest.hear();
  expect([...guest.polls.values()].some(({ question }) => question === 'Later?')).toBe(true);
});

/**
 * Stands below its use, which works because `plan` reads it when a test runs, after the whole
 * module has been evaluated.
 */
const ONCE = {
  type: 'once',
  period: 'daily',
  daily: { every: '1', mode: 'n_days' },
  weekly: { every: '1' },
  monthly: {
    mode: 'day_month',
    day: '1',
    every_n_months: '1',
    nth_day_of_month: '1',
    day_of_month: '1',
    n_months: '1',
  },
  ending: { mode: 'none', n_occurrences: 'none' },
};
