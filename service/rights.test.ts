/*
 * Tests what people can reach over HTTP, the cable and file addresses when it isn't theirs. The
 * main test plants one account's belongings, lets visitors with different rights send nearly all
 * requests and channel actions with ids that point at them, and then looks for known secrets in
 * the answers and for changes in a snapshot. The requests are read from the running service, so a
 * new route is tested without being listed here. The later tests send headers and paths of their
 * own making and look at the status alone. All tests share one service, so what a case plants is
 * still there for the next.
 */
import { randomUUID } from 'node:crypto';
import { request } from 'node:http';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { moderatorKey } from './areas/calls/meetings/keys';
import { newMeeting } from './areas/calls/meetings/Meeting';
import { newParticipant } from './areas/calls/meetings/Participant';
import { visitToken } from './areas/calls/meetings/visits';
import { accountToken } from './areas/people/accounts/accountToken';
import { startTestService, Visitor } from './testing';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
  // This is the second company by its position in the list, whereas the planted things belong to
  // the one whose id is 1.
  service.data.organizations[1]!.openid_provider = null;
});
afterAll(() => service.close());

const HANNA = 11;
/** The id of the first company's subscription, as the demo has it. */
const SUBSCRIPTION = 7_000_001;
/** A podcast of the first company, and one of its episodes. */
const SHOW = 9_600_001;
const EPISODE = 9_600_011;
const ACCESS_CODE = '7123456789';

/** What Hanna has, and nobody else may read or change. */
function plant() {
  // Rows go straight into the service's data, past the routes and their checks. Each case calls
  // this again and gets new ids.
  const { data, newId } = service;
  const hanna = data.accounts.find(({ id }) => id === HANNA)!;
  const host = newParticipant({
    id: newId(),
    person_id: hanna.person.id,
    name: 'Hanna Berg',
    account_id: HANNA,
    role: 'organizer',
    inside: 1,
    visit: 1,
    viewing_call: true,
    on_call_status: 'on_call',
  });
  // The private fields hold texts that are found again among the secrets, so a failure tells which
  // field got out. The phone number is listed there without its plus sign and is found in either
  // spelling.
  const caller = newParticipant({
    id: newId(),
    person_id: newId(),
    name: 'Nils Ek',
    email: 'nils@quiet.example',
    phone_number: '+12025559876',
    passcode: 'own-passcode-4711',
    session_key: 'session-of-nils',
    registration_answers: ['born in Umea'],
  });
  const meeting = newMeeting(hanna, {
    id: newId(),
    access_code: ACCESS_CODE,
    // from a time when it was asked for
    security_code: '98765432',
    participants: [host, caller],
    started_at: new Date().toISOString(),
  });
  data.meetings.push(meeting);
  // Two kinds of private room: one belongs to the meeting and its participants, the other to the
  // company and two accounts.
  const whisper = { id: newId(), conference_call_id: meeting.id, participant_ids: [host.id, caller.id] };
  const talk = { id: newId(), organization_id: 1, account_ids: [HANNA, 14] };
  for (const [room, content] of [
    [whisper, 'whispered in the meeting'],
    [talk, 'told to Amara alone'],
  ] as const) {
    data.chat.rooms.push({ ...room, room_type: 'private_chat' });
    service.tables.messages.put({
      id: newId(),
      chat_room_id: room.id,
      uuid: randomUUID(),
      content,
      message_type: 'user_message',
      person_id: hanna.person.id,
      account_id: HANNA,
      participant_id: host.id,
      name: 'Hanna Berg',
      timestamp: new Date().toISOString(),
    });
  }
  // The file hangs on the meeting and on the last message of the second room, so the messages must
  // be stored before it.
  const file = {
    id: newId(),
    storage_key: 'stored.pdf',
    key: randomUUID(),
    filename: 'salaries.pdf',
    mimetype: 'application/pdf',
    size: 5,
    presentation_status: 'unsupported' as const,
    page_count: null,
    preview_size: null,
    created_at: new Date().toISOString(),
    added_to_trash_at: null,
    person_id: hanna.person.id,
    account_id: HANNA,
    participant: null,
    participant_id: null,
    content_library: false,
    recording_id: null,
    conference_call_id: meeting.id,
    chat_room_id: talk.id,
    chat_message_id: service.tables.messages.last({ chat_room_id: talk.id })!.id,
  };
  service.tables.driveFiles.put(file);
  const department = { id: newId(), organization_id: 1, label: 'department of secrets' };
  data.departments.push(department);
  const greeting = {
    id: newId(),
    organization_id: 1,
    locale: 'en-GB',
    name: 'greeting_plus_enter_conf',
    key: `${randomUUID()}.mp3`,
    made_at: Date.now(),
  };
  service.tables.prompts.put(greeting);
  const exported = {
    id: newId(),
    organization_id: 1,
    file_name: 'all we know',
    created_at: new Date().toISOString(),
    generated_by: 'marta@northlight.example',
    status: 'completed' as const,
    storage_key: `${randomUUID()}.csv`,
  };
  service.tables.csvExports.put(exported);
  // An existing episode lends the fields that don't matter here; those after the spread replace
  // its own. The start in 2040 keeps it in the future, and its subject is the secret to look for.
  const [episode] = service.tables.episodes.find({ show_id: SHOW });
  service.tables.episodes.put({
    ...episode!,
    id: newId(),
    subject: 'not to be heard yet',
    start_time: '2040-01-01T08:00:00.000Z',
  });
  const endpoint = {
    id: newId(),
    url: 'https://hooked.example/',
    enabled: false,
    subscriptions: [],
    last_event_at: null,
  };
  // The list is replaced, not extended, so after each case the company has just this one endpoint.
  data.organizations.find(({ id }) => id === 1)!.webhook_endpoints = [endpoint];
  // The objects serve to fill in ids and to take snapshots, the secrets to search the answers.
  // Secrets have to be texts that no request sends itself: "told" is searched for as a query, so
  // the message is listed as "told to Amara", and an echo of the query isn't mistaken for the
  // message. Of the moderator's key, only the second part between dots counts.
  return {
    hanna,
    host,
    caller,
    meeting,
    whisper,
    talk,
    file,
    department,
    greeting,
    exported,
    endpoint,
    secrets: [
      hanna.person.pin,
      accountToken(service, HANNA),
      visitToken(service, { meeting, participant: host, number: 1 }),
      moderatorKey(service, meeting).split('.')[1]!,
      '98765432',
      'nils@quiet.example',
      '12025559876',
      'own-passcode-4711',
      'session-of-nils',
      'born in Umea',
      'whispered',
      'told to Amara',
      'salaries',
      file.key,
      'department of secrets',
      greeting.key,
      'all we know',
      exported.storage_key,
      'hooked.example',
      'not to be heard yet',
    ],
  };
}
type Property = ReturnType<typeof plant>;

/**
 * Takes the state that visitors must leave alone. It is called before and after the requests with
 * the same property, and the two results are compared. Of the company's accounts only the ids are
 * kept, since a colleague may well change an account of their own.
 */
const stateOf = ({ meeting, host, caller, whisper, talk }: Property) => {
  const { accounts, organizations, chat, site, notices, dialInNumbers } = service.data;
  const { departments, billingGroups, products, promoCodes, billingAccounts } = service.data;
  const { prompts, csvExports, subscriptions, filesRetentions, transactions, invoices } = service.tables;
  const ofCompany = { organization_id: 1 };
  // Visitors may join the meeting, which adds participants, so the full lists are left out. The
  // two planted participants are picked by identity instead, and the address that the requests try
  // to invite is looked for by itself.
  const { participants: _, guests: __, ...settings } = meeting;
  // The deep copy is needed because the service goes on working with these very objects; without
  // it the earlier snapshot would change along with them, and both would be equal whatever
  // happened.
  return structuredClone({
    settings,
    people: meeting.participants.filter((one) => one === host || one === caller),
    invited: meeting.participants.filter(({ email }) => email === 'taken@over.example'),
    account: accounts.find(({ id }) => id === HANNA),
    company: organizations.find(({ id }) => id === 1),
    rooms: chat.rooms.filter(({ id }) => id === whisper.id || id === talk.id),
    messages: service.tables.messages.find({ chat_room_id: [whisper.id, talk.id] }),
    files: service.tables.driveFiles.find({ account_id: HANNA }),
    contacts: service.tables.contacts.find({ account_id: HANNA }),
    site,
    notices,
    dialInNumbers,
    hosts: accounts.filter(({ organization_id }) => organization_id === 1).map(({ id }) => id),
    departments: departments.filter(({ organization_id }) => organization_id === 1),
    billing: [billingGroups, products, promoCodes, billingAccounts.find(({ id }) => id === 1)],
    shows: [service.tables.shows.get(SHOW), service.tables.episodes.find({ show_id: SHOW })],
    records: [
      prompts.find(ofCompany),
      csvExports.find(ofCompany),
      subscriptions.find(ofCompany),
      filesRetentions.find(ofCompany),
      transactions.count(ofCompany),
      invoices.find(ofCompany),
    ],
  });
};

/** Every request that the service knows. */
function routes(): { method: string; path: string }[] {
  // Holds the parts of the path down to the current line of the printed tree, one for each level.
  const parts: string[] = [];
  return service.http
    .printRoutes({ commonPrefix: false })
    .split('\n')
    .flatMap((line) => {
      // Four characters of indent make one level. With "/accounts" at index 1, a line indented by
      // eight characters that says "/:id (GET, PUT)" is put at index 2 and drops whatever deeper
      // parts the last branch left; it gives two routes for "/accounts/:id". A line that doesn't
      // fit the pattern starts again at level 0 with an empty part and gives no route.
      const [, indent = '', part = '', methods = ''] = /^(.*)[├└]── (\S*) \((.*)\)/.exec(line) ?? [];
      parts.splice(indent.length / 4, parts.length, part);
      return methods ? methods.split(', ').map((method) => ({ method, path: parts.join('') })) : [];
    });
}
/** Ways in and out, which have tests of their own; the mailbox belongs to whoever sits at the machine. */
const LEFT_OUT = /^\/(login|auth|oauth|beta|mailbox|uploads|$)/;

/** Names Hanna's things wherever a request or command has a place for an id. */
function demands(property: Property) {
  const { meeting, host, whisper, talk, file } = property;
  // One object serves as body, query and data of channel actions, so it has a value for many
  // different commands. Most texts differ from the planted ones, so that a change which gets
  // through shows in the snapshot.
  const fields = {
    id: meeting.id,
    conference_call_id: meeting.id,
    chat_room_id: whisper.id,
    room_id: whisper.id,
    message_id: 1,
    participant_id: host.id,
    account_id: HANNA,
    name: 'Taken over',
    subdomain: 'taken-over',
    subject: 'Taken over',
    show_id: SHOW,
    show_slug: 'small-hours',
    start_time: '2026-12-01T08:00:00.000Z',
    code: '1',
    query: 'told',
    chat: 'closed',
    conference_mode: 'FOCUS_MODE',
    reference_number: '1',
    url: 'https://taken.example',
    message: 'Taken over',
    observer: true,
    content: 'Taken over',
    uuid: randomUUID(),
    registration_answers: ['Taken over'],
    participant_ids: [host.id],
    phone_number: '+12025550100',
    country_code: 'us',
    guest_invite: { name: 'Taken over', email: 'taken@over.example' },
    files: [{ filename: 'taken.over' }],
    records: [{ id: file.id, added_to_trash_at: 'now' }],
    label: 'Taken over',
    host_limit: 500,
    product_id: 3,
    percentage_discount: 100,
    rate: 0,
    free_usage: 1,
    billing_amount: 1,
    organizer_limit: 500,
    enabled: true,
    recordings_value: 1,
    recordings_interval: 'day',
    shared_during_meetings_value: null,
    shared_during_meetings_interval: null,
    account: { person: { name: 'Taken Over' }, billing_role: { role_type: 'MEMBER' } },
  };
  // The first pattern that fits wins, so the one that fits any path must stay last. Paths lead to
  // the second private room, while the fields above name the first, so both are asked for.
  const ids: [RegExp, unknown][] = [
    [/^\/((current_)?organization|site_domain)\//, 1],
    [/^\/shows/, 'small-hours'],
    [/^\/episodes/, EPISODE],
    [/^\/drive_files/, file.id],
    [/^\/chat_rooms/, talk.id],
    [/^\/dial_in/, 301],
    [/^\/(organization_accounts)/, property.hanna.person.id],
    [/^\/reseller_hosts/, HANNA],
    [/^\/departments/, property.department.id],
    [/^\/custom_prompt/, property.greeting.id],
    [/^\/(csv_exports|export_csv)/, property.exported.id],
    [/^\/organization_subscriptions/, SUBSCRIPTION],
    [/^\/(files_retentions|billing_a|product|promo_codes|site)/, 1],
    [/./, meeting.id],
  ];
  // The two special places are filled first, and all others in a path get the same value:
  // "/shows/:slug/cover/:name" becomes "/shows/small-hours/cover/small-hours".
  const pathOf = (path: string) =>
    path
      .replace(':pin', ACCESS_CODE)
      .replace(':endpoint', String(property.endpoint.id))
      .replace(/:\w+/g, String(ids.find(([pattern]) => pattern.test(path))![1]));
  return { fields, pathOf };
}

/** What comes first of an answer: the bytes of the connection test go on for a hundred megabytes. */
async function startOf(answer: Response) {
  const reader = answer.body?.getReader();
  const chunks: Uint8Array[] = [];
  // The size is checked before each read, so the last chunk may go past a million bytes. An answer
  // without a body gives an empty text.
  for (let size = 0; reader && size < 1_000_000; size += chunks.at(-1)!.length) {
    const { done, value } = await reader.read();
    if (done) break;
    chunks.push(value);
  }
  // Ends an answer that was not read to its end, or the rest would stay under way.
  await reader?.cancel();
  // Joined before decoding, because a character of several bytes may be split between two chunks.
  return Buffer.concat(chunks).toString();
}

test.each([
  { who: 'a stranger', email: '', joins: false },
  { who: 'a guest in the same meeting', email: '', joins: true },
  { who: 'a colleague', email: 'ines@northlight.example', joins: true },
  { who: "another company's administrator", email: 'tomas@harbour.example', joins: true },
  // it stands in another site's page, where others read it
  { who: 'a token of her administrator', email: 'marta@northlight.example', joins: true, byToken: true },
])('$who reads and changes nothing that is not theirs', async ({ email, joins, byToken = false }) => {
  const property = plant();
  const visitor = await Visitor.open(service);
  if (email) {
    const password = 'Velmora-2027';
    const { status, body } = await visitor.put('/login/login_page', { username: email, password });
    expect(status).toBe(200);
    if (byToken) {
      // The token is made in her own session and then handed in together with the id that the
      // login answered.
      const { api_tokens } = (await visitor.post('/accounts/api_tokens', { client_id: 'their site' })).body;
      const token = { login_token_public_key: api_tokens[0].key, host_id: body.id };
      expect((await visitor.post('/auth/ajax', token)).status).toBe(200);
    }
  }
  const opened = joins ? (await visitor.get(`/conf/fetch/${ACCESS_CODE}`)).body : undefined;
  // Taken after logging in and joining, since both are allowed and may change something. From here
  // on, nothing in the snapshot may differ.
  const before = stateOf(property);
  const { fields, pathOf } = demands(property);
  const heard: string[] = [JSON.stringify(opened ?? '')];

  // Only simple values fit into a query. Since the type of null is "object" too, fields that are
  // null are left out along with lists and objects.
  const query = new URLSearchParams(
    Object.entries(fields).flatMap(([key, value]) => (typeof value === 'object' ? [] : [[key, `${value}`]])),
  );
  const asked = routes().filter(({ method, path }) => !/HEAD|OPTIONS/.test(method) && !LEFT_OUT.test(path));
  // If the printed tree were no longer understood, there would be few routes or none, and the test
  // would pass without asking anything.
  expect(asked.length).toBeGreaterThan(80);
  // Once about whatever is their own by default, and once about the company that isn't theirs.
  for (const company of [{}, { organization_id: 1 }])
    for (const { method, path } of asked) {
      const named = 'organization_id' in company ? '&organization_id=1' : '';
      // The status doesn't matter: a request may be refused or carried out on the visitor's own
      // things, as long as its text and the state afterwards are right. GET goes without a body,
      // which fetch would not accept, and has the query alone.
      const answer = await visitor.fetch(`${pathOf(path)}?${query}${named}`, {
        method,
        headers: { 'x-csrf-token': visitor.token, 'content-type': 'application/json' },
        ...(method !== 'GET' && { body: JSON.stringify({ ...fields, ...company }) }),
      });
      // Method and path go in front, so that a failure tells where a secret came from.
      heard.push(`${method} ${path}: ${await startOf(answer)}`);
    }

  // The member is read by its name as a string, so the compiler won't notice if it is renamed.
  const channels: Map<string, { definition: { performs?: object } }> = Reflect.get(service.cable, 'channels');
  for (const [name, { definition }] of channels) {
    // A stranger has not opened the meeting and so has no participant token to send.
    const channel = visitor.subscribe(name, {
      participant_token: opened?.participant.token,
      // as if they had found it somewhere
      account_token: accountToken(service, HANNA),
      pin: ACCESS_CODE,
    });
    await channel.confirmed;
    // Channels that declare no actions are only listened to.
    for (const action of Object.keys(definition.performs ?? {})) channel.perform(action, fields);
    // the answer to the ping comes after everything before it
    const answered = new Promise((resolve) => channel.socket.once('pong', resolve));
    channel.socket.ping();
    await answered;
    heard.push(`${name}: ${JSON.stringify(Reflect.get(channel, 'arrived'))}`);
    channel.close();
  }

  // Makes a list of what was found instead of a plain yes or no. Each entry has the secret and the
  // first 300 characters of the text, enough to see the route or channel.
  const told = property.secrets.flatMap((secret) =>
    heard.filter((text) => text.includes(secret)).map((text) => `${secret} in ${text.slice(0, 300)}`),
  );
  expect(told).toEqual([]);
  expect(stateOf(property)).toEqual(before);
});

/** Fetch sets these headers itself. */
const ask = (headers: Record<string, string>, path = '/accounts', method = 'GET') =>
  new Promise<number | undefined>((resolve, reject) => {
    const sent = request(service.url + path, { method, headers }, (answer) => {
      // The body isn't needed, but it has to be read off for the connection to become free.
      answer.resume();
      resolve(answer.statusCode);
    });
    sent.on('error', reject);
    // An accepted upgrade arrives as this event and not as an ordinary answer. The socket is then
    // ours to close; left open, it would outlive the test.
    sent.on('upgrade', (answer, socket) => {
      socket.destroy();
      resolve(answer.statusCode);
    });
    sent.end();
  });

test('pages elsewhere get no answer, no cable and no signalling', async () => {
  const { host } = new URL(service.url);
  // A request without an origin counts as ours, as does a subdomain when host and origin agree.
  // Agreement alone is not enough, as the foreign name in both shows. Browsers send the word
  // "null" for pages without an origin of their own, such as sandboxed frames.
  const places: [headers: Record<string, string>, isOurs: boolean][] = [
    [{}, true],
    [{ origin: service.url }, true],
    [{ host: `northlight.${host}`, origin: `http://northlight.${host}` }, true],
    [{ origin: 'http://elsewhere.example' }, false],
    [{ origin: 'http://localhost:1' }, false],
    [{ origin: 'null' }, false],
    // their own name, led to this machine
    [{ host: 'elsewhere.example', origin: 'http://elsewhere.example' }, false],
    [{ host: 'elsewhere.example' }, false],
  ];
  // A WebSocket handshake needs all four of these.
  const upgrade = {
    connection: 'Upgrade',
    upgrade: 'websocket',
    'sec-websocket-version': '13',
    'sec-websocket-key': 'dGhlIHNhbXBsZSBub25jZQ==',
  };
  for (const [headers, isOurs] of places) {
    const answers = [
      await ask(headers),
      await ask({ ...headers, ...upgrade }, '/cable'),
      await ask({ ...headers, ...upgrade }, '/signalling?room=id-1'),
    ];
    // The headers stand on both sides so that a failure shows which place it was. 101 means that
    // the upgrade was accepted.
    expect([headers, answers]).toEqual([headers, isOurs ? [200, 101, 101] : [403, 403, 403]]);
  }
});

test('an address that only stands in a text does nothing in the name of its readers', async () => {
  // Routes with a wildcard have no single address to ask for.
  const reads = routes().filter(({ method, path }) => method === 'GET' && !path.includes('*'));
  const answered = [];
  for (const { path } of reads) {
    const address = `${path.replace(/:\w+/g, '1')}?after_call_url=https://elsewhere.example`;
    // Browsers send this header when a page loads a picture, which happens without a click. Any
    // status but 403 counts as answered, even 404 for an id that doesn't exist, so the list shows
    // which routes let such requests in at all.
    if ((await ask({ 'sec-fetch-dest': 'image' }, address)) !== 403) answered.push(path);
  }
  // files and styles: they change nothing
  expect(answered.sort()).toEqual([
    '/config.js',
    '/drive_files/image_preview',
    '/episodes/:id/sound/:name',
    '/feeds/:file',
    '/live_streams/:meeting/:film/:file',
    '/shows/:slug/cover/:name',
    '/themes/css_vars',
    '/virtual_backgrounds/:id/:size',
  ]);
  // Makes sure that this route was asked, so that its absence from the list above means a refusal.
  expect(reads.map(({ path }) => path)).toContain('/auth');
});

test('files come from their folder alone, each by its own signature', async () => {
  const { files } = service;
  // Of the given name only the ending is kept, after 32 hexadecimal digits; folders in it have no
  // effect.
  const [key, other] = [files.newKey('../../../one.html'), files.newKey('other.png')];
  expect(key).toMatch(/^[0-9a-f]{32}\.html$/);
  await files.write(key, Buffer.from('one'));
  const [path, query] = files.address(key).split('?');
  expect(await ask({}, `${path}?${query}`)).toBe(200);
  // The signature made for one key is sent with other names. An encoded slash keeps "..%2F" in one
  // piece, so it reaches the service and isn't resolved while the address is parsed.
  for (const wanted of [other, 'data.json', '..%2Fdata.json', '%2e%2e%2fsecret'])
    expect([wanted, await ask({}, `/files/${wanted}?${query}`)]).toEqual([wanted, 403]);
  // These go to paths outside the signed files, where any error status will do.
  for (const wanted of ['/../data.json', '/..%2fdata.json', '/assets/..%2f..%2fdata.json', '/data.json'])
    expect([wanted, await ask({}, wanted)]).toEqual([wanted, expect.toSatisfy((status) => status >= 400)]);
});
