/*
 * Takes webinar guests through their whole path against one running service: registering, the seat
 * that comes by mail, watching, the stage's waiting room, the list of registrants, calendar
 * entries and a series that is planned anew. Requests go through Visitor, while the tests also
 * read service.data and sometimes set it directly. The first three tests pick the same webinar out
 * of that shared data, so what one leaves on it, such as started_at or more participants, is still
 * there for the next.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { WaitingRoomStatus } from '../../../../src/core/constants/meetings';
import { DEFAULT_RECURRING_SETTINGS } from '../../../../src/scheduling/recurrence/RecurringSettings';
import { startTestService, Visitor } from '../../../testing';
import { admit } from '../../calls/meetings/commands';
import { invite, mailInvitation } from '../../calls/meetings/invite';
import { newParticipant } from '../../calls/meetings/Participant';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const person = (name: string) => Visitor.open(service, `${name}@northlight.example`);

test('a visitor registers for a webinar, finds their seat by mail, and the host reads who comes', async () => {
  const [hanna, amara, visitor] = [await person('hanna'), await person('amara'), await Visitor.open(service)];
  // A meeting without a plan, or with an empty list of questions, is passed over, so this is the
  // first one that people can register for.
  const webinar = service.data.meetings.find(({ plan }) => plan?.registration_questions.length)!;
  const addressOf = (who: Visitor) => who.get(`/conf/webinar_registration_url?id=${webinar.id}`);
  // Amara is refused the address that Hanna gets. The last part of its path is the encrypted id
  // that registering needs.
  expect((await addressOf(amara)).status).toBe(404);
  const encrypted_id = (await addressOf(hanna)).body.webinar_registration_url.split('/').at(-1);

  // The plain id is answered with 404 even here, so knowing a meeting's number isn't enough to
  // read about it.
  const fetchBy = (id: unknown) =>
    visitor.get(`/conf/fetch?webinar_registration=true&encrypted_id=true&conference_call_id=${id}`);
  expect((await fetchBy(webinar.id)).status).toBe(404);
  expect((await fetchBy(encrypted_id)).body).toMatchObject({
    subject: webinar.subject,
    organizer: 'Hanna Berg',
    registration_questions: [1, 2, 3, 10],
  });

  const answer = (id: number, text: string) => ({ id, answer: text });
  // The odd answers are there for the export at the end: one begins with an equals sign and one
  // holds quotes. Answers 1 and 2 make up the name "=1+1 Visser", and 3 is where the mail goes.
  const answers = [answer(1, '=1+1'), answer(2, 'Visser'), answer(3, 'nv@x.example'), answer(10, 'A "B"')];
  const register = (body: object) => visitor.post('/registration_answers', body);
  // Refused in turn: the plain id, a missing answer to question 1, and a second answer to question
  // 3.
  expect((await register({ encrypted_id: String(webinar.id), answers })).status).toBe(404);
  expect((await register({ encrypted_id, answers: answers.slice(1) })).status).toBe(422);
  expect((await register({ encrypted_id, answers: [...answers, answer(3, 'nobody')] })).status).toBe(422);
  // The key opens the seat, and guid_key leads to the calendar entry. The mail carries the key
  // inside an address, hence the encoding.
  const { key, guid_key } = (await register({ encrypted_id, answers })).body;
  expect(service.mailbox.latest('nv@x.example')?.text).toContain(encodeURIComponent(key));

  const seat = `/livestream/${webinar.access_code}/fetch`;
  // Without the key, the way to registration is shown; with it, the state of a webinar that hasn't
  // started. Setting started_at here starts it without a host.
  expect((await visitor.get(seat)).body.webinar_registration_url).toContain('/webinar_registration/');
  expect((await visitor.get(`${seat}?participant_key=${key}`)).body).toMatchObject({ is_active: false });
  webinar.started_at = new Date().toISOString();
  expect((await visitor.get(seat)).body).toMatchObject({ is_active: true });
  const { participant } = (await visitor.get(`/conf/fetch/${webinar.access_code}`)).body;
  const channel = visitor.subscribe('ParticipantsChannel', { participant_token: participant.token });
  await channel.next();
  // they know the code, as everybody does who watches: it leads to the stage's door, where a host may open
  const seatHeld = webinar.participants.find(({ id }) => id === participant.id)!;
  // Called twice: the first call leaves them outside, with inside still 0, and only the one after
  // admit gets them into the call.
  const join = () => channel.perform('join_call', { audio: true, muted: false });
  join();
  channel.perform('enter_waiting_room');
  // The channel gives no answer to wait for, so the participant's own state is polled until the
  // message has taken effect.
  await vi.waitFor(() => expect(seatHeld).toMatchObject({ waits: true, inside: 0 }));
  admit(service, webinar, [seatHeld]);
  join();
  // and they can't take the word by themselves
  await vi.waitFor(() => expect(seatHeld).toMatchObject({ on_call_status: 'on_call', muted: 2 }));
  channel.close();
  expect(webinar.participants.find(({ id }) => id === participant.id)?.name).toBe('=1+1 Visser');

  // the audience doesn't see who else watches, until the host allows it
  const others: Record<number, string> = { 2: 'Moreau', 3: 'moreau@x.example' };
  // Only answers 2 and 3 are replaced, which makes a second registrant, "=1+1 Moreau", with an
  // address of their own.
  const other = answers.map(({ id, answer: text }) => answer(id, others[id] ?? text));
  await register({ encrypted_id, answers: other });
  // one address has one seat, and whoever types another's doesn't get the way to theirs
  const shouted = answers.map(({ id, answer: text }) => answer(id, id === 3 ? text.toUpperCase() : text));
  expect((await register({ encrypted_id, answers: shouted })).body).toMatchObject({ key: null });
  expect(service.data.mails.filter(({ to }) => to === 'nv@x.example')).toHaveLength(2);
  expect(webinar.participants.filter(({ name }) => name === '=1+1 Visser')).toHaveLength(1);
  const names = async (who: Visitor) => {
    const { body } = await who.get(`/participants?conference_call_id=${webinar.id}`);
    return (body as { name: string }[]).map(({ name }) => name);
  };
  expect(await names(visitor)).toEqual(expect.arrayContaining(['Hanna Berg', '=1+1 Visser']));
  expect(await names(visitor)).not.toContain('=1+1 Moreau');
  expect(await names(hanna)).toContain('=1+1 Moreau');
  // Set on the plan directly; the next request already goes by it.
  webinar.plan!.webinar_options = { show_attendee_list: true };
  expect(await names(visitor)).toContain('=1+1 Moreau');

  const csv = `/conf/webinar_registrants_to_csv/${webinar.id}`;
  expect((await amara.fetch(csv)).status).toBe(404);
  const rows = (await (await hanna.fetch(csv)).text()).trim().split('\r\n');
  // Moreau registered last, so Visser's row is the last but one. The apostrophe keeps a
  // spreadsheet from reading =1+1 as a formula, and quotes within a value are doubled.
  expect(rows.at(-2)).toBe(`"'=1+1","Visser","nv@x.example","A ""B"""`);

  const calendar = (name: string) => visitor.fetch(`/conf/add_to_calendar/${guid_key}/${name}`);
  // No calendar on the web is called "mac", so the answer is a file, with the address of the seat
  // in it. For "google" it is a redirect.
  expect(await (await calendar('mac')).text()).toContain(`/webinar/${webinar.access_code}`);
  expect((await calendar('google')).headers.get('location')).toContain('calendar.google.com');
});

test('nobody has the service send their own links to others, as a name', async () => {
  const hanna = await person('hanna');
  const webinar = service.data.meetings.find(({ plan }) => plan?.registration_questions.length)!;
  const { body } = await hanna.get(`/conf/webinar_registration_url?id=${webinar.id}`);
  const encrypted_id = body.webinar_registration_url.split('/').at(-1);
  // Registers a new visitor under the given first name, and gives the name that was stored along
  // with the first line of their mail.
  const greeted = async (name: string) => {
    const answers = Object.entries({ 1: name, 2: 'Visser', 3: 'someone@x.example', 10: 'Mill' });
    const visitor = await Visitor.open(service);
    await visitor.post('/registration_answers', {
      encrypted_id,
      answers: answers.map(([id, answer]) => ({ id: Number(id), answer })),
    });
    const held = webinar.participants.at(-1)!;
    // Taken out again so that the same address can register in the next round; otherwise it would
    // already have a seat. This counts on the new participant being the last in the list.
    webinar.participants.pop();
    return [held.name, service.mailbox.latest('someone@x.example')!.text.split('\n')[0]];
  };
  // Dots alone don't make a name look like a link. Those below are stored as typed, but the
  // greeting leaves them out.
  expect(await greeted('Dr. J. R.')).toEqual(['Dr. J. R. Visser', 'Hello Dr. J. R. Visser,']);
  for (const link of ['Sign in at https://evil.example', 'Go to evil.example/now'])
    expect(await greeted(link)).toEqual([`${link} Visser`, 'Hello,']);
});

test('who was invited onto the stage comes in by their mail, and whoever has nothing but the code waits', async () => {
  const hanna = await person('hanna');
  const webinar = service.data.meetings.find(({ plan }) => plan?.registration_questions.length)!;
  const panelist = invite(service, webinar, { name: 'Ada Moreau', email: 'ada@x.example' });
  mailInvitation(service, webinar, panelist);
  // The first element, the whole match, is skipped. The path found is resolved against the
  // service's own address, so that its query can be read.
  const [, address] = /(\/conf\/call\/\S+)/.exec(service.mailbox.latest('ada@x.example')!.text)!;
  const key = new URL(address!, service.url).searchParams.get('joinToken')!;
  // people put such links where everybody reads them
  expect(Buffer.from(key.split('.')[0]!, 'base64url').toString()).not.toContain('ada@x.example');
  // Opens the webinar by its code and gives the waiting room status of the participant that this
  // visitor has become.
  const open = async (visitor: Visitor, query = '') => {
    const { body } = await visitor.get(`/conf/fetch/${webinar.access_code}${query}`);
    return webinar.participants.find(({ id }) => id === body.participant.id)!.waiting_room_status;
  };
  const { WAITING, ADMITTED } = WaitingRoomStatus;
  const byMail = `?join_token=${encodeURIComponent(key)}`;
  expect(await open(await Visitor.open(service), byMail)).toBe(ADMITTED);
  expect(await open(await Visitor.open(service))).toBe(WAITING);
  // The organizer has no waiting room status at all, neither waiting nor admitted.
  expect(await open(hanna)).toBeNull();
  // an invitation that was taken back opens nothing, until they are asked again
  panelist.rsvp = null;
  expect(await open(await Visitor.open(service), byMail)).toBe(WAITING);
  // Asking again gives back the very same participant instead of a second one, which is why the
  // link from the first mail works once more.
  expect(invite(service, webinar, { name: 'Ada Moreau', email: 'ada@x.example' })).toBe(panelist);
  expect(await open(await Visitor.open(service), byMail)).toBe(ADMITTED);

  // Anybody can register with somebody's address: the seat is not the one who is asked onto the stage.
  const seat = newParticipant({
    id: service.newId(),
    person_id: service.newId(),
    name: 'Somebody',
    email: 'bea@x.example',
    webinar_registration: { 3: 'bea@x.example' },
  });
  webinar.participants.push(seat);
  // The seat has the same address, yet a participant of its own is invited, and the seat's rsvp
  // stays null.
  expect(invite(service, webinar, { name: 'Bea', email: 'bea@x.example' })).toMatchObject({
    rsvp: 'invited',
  });
  expect(seat.rsvp).toBeNull();
});

test('visitors keep their seats when a series of webinars is planned anew, and hear of it', async () => {
  const [hanna, visitor] = [await person('hanna'), await Visitor.open(service)];
  const HOUR = 3600_000;
  const at = (hours: number) => new Date(Date.now() + hours * HOUR).toISOString();
  const { body: code } = await hanna.get('/conf/generate_onetime_pin');
  // The same body serves to plan the series and to plan it anew, with nothing but the hours
  // changed: three occurrences of one hour each, with the one-time code as access code both times.
  const planned = (start: number) => ({
    one_time_access_code: code.encrypted_id,
    conference: {
      subject: 'Open studio',
      start_time: at(start),
      end_time: at(start + 1),
      organized_in_timezone: 'Europe/Stockholm',
      additional_security_type: 0,
      conference_call_settings: {},
      registration_questions: [1, 3],
      webinar: true,
    },
    schedule: {
      ...DEFAULT_RECURRING_SETTINGS,
      type: 'recurring',
      ending: { ...DEFAULT_RECURRING_SETTINGS.ending, mode: 'n_occurrences', n_occurrences: '3' },
    },
  });
  const PATH = '/conf/conference_info';
  const { body: webinar } = await hanna.post(PATH, planned(26));
  const { body: address } = await hanna.get(`/conf/webinar_registration_url?id=${webinar.id}`);
  const answers = [
    { id: 1, answer: 'Nora' },
    { id: 3, answer: 'nora@x.example' },
  ];
  const encrypted_id = address.webinar_registration_url.split('/').at(-1);
  const { key } = (await visitor.post('/registration_answers', { encrypted_id, answers })).body;
  const mail = () => service.mailbox.latest('nora@x.example')!;
  // Reads the UID from the calendar file of the latest mail, so it has to be called after each
  // step that sends one.
  const uid = () => /UID:\S+/.exec(mail().files![0]!.content)![0];
  const first = uid();

  // Posting to the id of the series plans it anew, four hours later than before.
  await hanna.post(`${PATH}/${webinar.master_id}`, planned(30));
  expect(mail()).toMatchObject({ subject: '"Open studio" has changed' });
  expect(mail().text).toContain(`/webinar/${code.to_s}?participant_key=`);
  // With the same UID, a calendar changes the entry it has instead of adding another.
  expect(uid()).toBe(first);
  // The key from before the change still opens the seat: nobody is sent to register again.
  const seat = await visitor.get(`/livestream/${code.to_s}/fetch?participant_key=${key}`);
  expect(seat.body.webinar_registration_url).toBeUndefined();

  await hanna.delete(`/conf/upcoming_conferences/${webinar.master_id}`);
  expect(mail().subject).toBe('"Open studio" is cancelled');
  expect(uid()).toBe(first);
});
