/*
 * Exercises accounts from outside, through requests and channel subscriptions of signed-in
 * visitors against a running test service. All tests but the last share one service, and what they
 * change stays: names, codes, passwords and closed accounts carry over to the tests below. Their
 * order therefore matters, and so does the choice of person in each. Some tests also reach into
 * `service.data` to find ids or to set up what no request here could. The last test starts
 * services of its own because it needs a restart.
 */
import { PNG } from 'pngjs';
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { startTestService, Visitor } from '../../../testing';
import { planMeeting } from '../../../testing/planMeeting';

/**
 * The ready-made accounts share this password until a test changes it for one of them.
 */
const PASSWORD = 'Velmora-2027';

let service: Awaited<ReturnType<typeof startTestService>>;
let hanna: Visitor;
/**
 * Doesn't look at the answer to the login. When it fails, the visitor is simply not signed in,
 * which the test of a closed account relies on.
 */
const enter = async (username: string, password = PASSWORD) => {
  const visitor = await Visitor.open(service);
  await visitor.put('/login/login_page', { username, password });
  return visitor;
};
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());
// The session is new for each test, the account behind it is not.
beforeEach(async () => {
  hanna = await enter('hanna@northlight.example');
});

describe('what an account’s owner changes', () => {
  it('lays settings over the held ones, in both forms that the client sends', async () => {
    await hanna.put('/accounts/update/', { account: { conference_call_settings: { auto_record: true } } });
    // Sends no call settings at all: `auto_record` must have survived from the request before, and
    // `entry_chime`, which nobody sent, from the settings held at the start.
    const { body } = await hanna.put('/accounts/update/', { waiting_room_allowed: true });
    expect(body).toMatchObject({
      waiting_room_allowed: true,
      conference_call_settings: { auto_record: true, entry_chime: true },
    });
  });

  it('writes times as they were chosen, blanks included', async () => {
    // The blanks at both ends of the separator would be lost if it were trimmed like other texts.
    const time_format = { hm_separator: ' [h] ', md_format: 'D M', md_y_comma: false };
    const { body } = await hanna.put('/accounts/', { conference_call_settings: { time_format } });
    // `time_24hr` wasn't sent with the format; it is derived from the account's `time_display`.
    expect(body.time_format_settings).toEqual({ ...time_format, time_24hr: false });
  });

  it('writes times as a new language does, until somebody chooses otherwise', async () => {
    // Not Hanna: the test above has given her a format of her own, which no longer follows the
    // language.
    const visitor = await enter('yuki@northlight.example');
    const say = async (change: object) => (await visitor.put('/accounts/', change)).body.time_format_settings;
    expect(await say({ language: 'de' })).toMatchObject({ time_24hr: true, md_format: 'D. M' });
    expect(await say({ language: 'en' })).toMatchObject({ time_24hr: false, md_format: 'M D' });
    // 24 hours aren't usual in English, so from here on the times count as chosen, and "M D" stays
    // when French follows.
    await say({ time_display: '24hr' });
    expect(await say({ language: 'fr' })).toMatchObject({ time_24hr: true, md_format: 'M D' });
  });

  it('leads callers to a person by personal numbers, and into meetings by the others', async () => {
    // A number without a type counts as one for meetings, hence the default.
    const meeting = service.data.dialInNumbers.find(({ number_type = 0 }) => number_type === 0)!;
    const personal = service.data.dialInNumbers.find(({ number_type }) => number_type === 1)!;
    // The requests run one after another, in this order. The first two name a number by its `id`,
    // the others by its `feature_id`.
    const answers = [
      await hanna.put('/accounts/set_callme_number/', { number_id: meeting.id }),
      await hanna.put('/accounts/set_callme_number/', { number_id: personal.id }),
      await hanna.put('/accounts/change_dial_ins/', { dial_in_ids: [personal.feature_id] }),
      await hanna.put('/accounts/change_dial_ins/', { dial_in_ids: [meeting.feature_id] }),
    ];
    expect(answers.map(({ status }) => status)).toEqual([422, 200, 422, 200]);
  });

  it('streams only to where it has all that it takes', async () => {
    const save = (...streaming: object[]) =>
      hanna.put('/accounts/update/', {
        account: { conference_call_settings: { recorder_settings: { streaming } } },
      });
    // Empty texts are fine as long as the target is switched off.
    const off = { target: 'CUSTOM', enabled: false, key: '', url: '' };
    const on = { ...off, enabled: true, key: 'abc' };
    const youtube = { target: 'YOUTUBE', enabled: true, key: 'abc', share_url: '' };
    // Refused are a key of blanks only, an empty address, and a target with neither key nor
    // address. Accepted are YouTube with an empty `share_url`, which isn't required, and a
    // complete custom target next to one that needs no texts.
    const answers = [
      await save(off, { ...youtube, key: ' ' }),
      await save(on),
      await save({ target: 'CUSTOM', enabled: true }),
      await save(off, youtube),
      await save({ ...on, url: 'rtmp://live.example/in' }, { target: 'ORVIK', enabled: true }),
    ];
    expect(answers.map(({ status }) => status)).toEqual([422, 422, 422, 200, 200]);
    // The key joins target and field, so that the message can be matched to one input.
    expect(answers[1]?.body.errors).toEqual({ 'CUSTOM.url': ['Enter the address to stream to.'] });
  });

  it('keeps nothing as long as nobody writes it: all accounts lie in the memory', async () => {
    const long = 'x'.repeat(100_000);
    // Has the form of a point in time; only its length speaks against it.
    const moment = `2027-01-01T00:00:00.${'0'.repeat(100_000)}Z`;
    const target = { target: 'CUSTOM', enabled: false };
    // Each text is far below its own limit of 500, but together the fields come to nearly 15,000
    // characters of JSON, where a target may have 5000.
    const fields = Object.fromEntries(Array.from({ length: 1000 }, (_, number) => [`field${number}`, 'x']));
    const changes = [
      { gdpr_consent_date: moment },
      { person: { date_of_birth: moment } },
      { person: { email: `${long}@northlight.example` } },
      { person: { public_email_address: `${long}@northlight.example` } },
      { person: { website: `https://northlight.example/${long}` } },
      { conference_call_settings: { recorder_settings: { streaming: [{ ...target, ...fields }] } } },
    ];
    for (const change of changes) {
      // The right password goes along because a wrong one is answered with 422 as well, and the
      // test would pass for the wrong reason.
      const { status } = await hanna.put('/accounts', { current_password: 'Velmora-2027', ...change });
      // The keys are compared too, only so that a failure shows which change it was.
      expect([Object.keys(change), status]).toEqual([Object.keys(change), 422]);
    }
  });

  it('changes nothing but what is the owner’s', async () => {
    const before = (await hanna.get('/accounts/')).body;
    const after = await hanna.put('/accounts/', {
      id: 12,
      role: 'reseller_admin',
      admin_role: 'reseller_admin',
      organization_id: 3,
      password_hash: 'x',
      deleted_at: 'now',
      conference_call_settings: { hidden_elements: [1] },
    });
    // Whole documents can be compared because the token in them stays the same for a day.
    expect(after.body).toEqual(before);
  });

  it('asks for the password before the name or the address changes, and says so without ending the session', async () => {
    // The address is the one she has already. It still needs the password: what counts is that the
    // key is sent, not that the value differs.
    const details = { person: { name: 'Hanna Berg-Lund', email: 'hanna@northlight.example' } };
    const refused = await hanna.put('/accounts/', { ...details, current_password: 'no' });
    expect([refused.status, refused.body.errors.current_password]).toEqual([422, [expect.any(String)]]);
    // The same visitor goes on without a new login, which shows that the refusal left her session
    // alone.
    const { body } = await hanna.put('/accounts/', { ...details, current_password: PASSWORD });
    expect(body.person.name).toBe('Hanna Berg-Lund');
  });

  it('gives access codes only once, as texts of digits', async () => {
    // Somebody else's code, so Hanna must not get it.
    const { conference_code } = service.data.accounts.find(({ id }) => id === 12)!;
    expect((await hanna.put('/accounts/', { pin: { number: conference_code } })).status).toBe(422);
    expect((await hanna.put('/accounts/', { pin: { number: '12' } })).status).toBe(422);
    const { body } = await hanna.put('/accounts/', { pin: { number: '0012 345 678 901 23456' } });
    // 18 digits remain without the blanks. The leading zeros would be gone if the code were ever
    // treated as a number.
    expect(body.conference_code).toBe('001234567890123456');
    // Whoever enters a code may group its digits differently, here with hyphens.
    expect((await hanna.put('/login/verify_pin', { pin: '0012-3456-7890-1234-56' })).status).toBe(200);
    const renewed = (await hanna.put('/accounts/regenerate_access/')).body.conference_code;
    expect(renewed).toMatch(/^\d{10}$/);
    // The replaced code leads nowhere from now on.
    expect((await hanna.put('/login/verify_pin', { pin: body.conference_code })).status).toBe(404);
  });

  it('leaves a code that people of one company have met under to no other company', async () => {
    const meeting = planMeeting(service, { access_code: '7007007', personal: true });
    const [neighbour, colleague] = [
      await enter('priya@velmora.example'),
      await enter('ines@northlight.example'),
    ];
    const choose = async (visitor: Visitor) =>
      (await visitor.put('/accounts/', { pin: { number: meeting.access_code } })).status;
    // The meeting is still among the current ones here.
    expect(await choose(neighbour)).toBe(422);
    // Moves the meeting to the past, so that only the record of it still ties the code to a
    // company.
    service.tables.pastMeetings.put({ id: meeting.id, access_code: meeting.access_code, meeting });
    service.data.meetings = service.data.meetings.filter((one) => one !== meeting);
    // The neighbour has to try first: once the colleague holds the code, it would be refused for
    // being taken, whatever its past.
    expect([await choose(neighbour), await choose(colleague)]).toEqual([422, 200]);
  });

  it('ends the other sessions with a new password', async () => {
    // Two sessions of one person: the first changes the password, the second must end by it.
    const [amara, elsewhere] = [
      await enter('amara@northlight.example'),
      await enter('amara@northlight.example'),
    ];
    const change = (current_password: string, password: string) =>
      amara.put('/accounts/change_password/', {
        current_password,
        password,
        password_confirmation: password,
      });
    // Unlike the changes above, a wrong current password is answered with 401 here; a new one that
    // is too simple gets 422.
    expect((await change('no', 'Another-1!')).status).toBe(401);
    expect((await change(PASSWORD, 'simple')).status).toBe(422);
    expect((await change(PASSWORD, 'Another-1!')).status).toBe(200);
    expect((await amara.get('/accounts/')).body.person.name).toBe('Amara Okafor');
    expect((await elsewhere.get('/accounts/')).body).toEqual({});
  });

  it('goes away with the account, which nobody can open again', async () => {
    // Yuki's account is closed from here on, so tests that need her must stand above.
    const yuki = await enter('yuki@northlight.example');
    expect((await yuki.get('/beta/opt_out/')).status).toBe(200);
    expect((await yuki.get('/accounts/')).body).toEqual({});
    // The login fails without an error in `enter`, and a visitor who isn't signed in gets an empty
    // object.
    expect((await (await enter('yuki@northlight.example')).get('/accounts/')).body).toEqual({});
  });

  it('stays while nobody else looks after the company, or the brand', async () => {
    for (const email of ['marta@northlight.example', 'priya@velmora.example']) {
      const last = await enter(email);
      expect((await last.get('/beta/opt_out/')).status).toBe(422);
      expect((await last.get('/accounts/')).body.person.email).toBe(email);
    }
    // Made an administrator directly in the held data: now somebody remains to look after the
    // company, and Marta may leave.
    const colleague = service.data.accounts.find(({ id }) => id === 20)!;
    colleague.role = 'organization_admin';
    expect((await (await enter('marta@northlight.example')).get('/beta/opt_out/')).status).toBe(200);
  });
});

describe('the account’s picture', () => {
  const upload = async (content: Uint8Array | string) => {
    const form = new FormData();
    // nobody reads this one, and what follows arrives all the same
    form.append('else', new File(['else'], 'else.txt'));
    form.append('person[image_file]', new File([content as BlobPart], 'me.png'));
    // The form goes through the plain `fetch`, so the token is put into the headers by hand.
    const headers = { 'x-csrf-token': hanna.token };
    return (await hanna.fetch('/accounts/update/', { method: 'POST', headers, body: form })).json();
  };
  // A real picture, small enough to be kept byte for byte.
  const png = PNG.sync.write(new PNG({ width: 2, height: 2 }));

  it('is kept when it is one, whatever its name says', async () => {
    const { token } = (await hanna.get('/accounts/')).body;
    const channel = hanna.subscribe('AccountChannel', { account_token: token });
    // Without waiting for this, the upload's message could go out before the subscription stands.
    expect(await channel.confirmed).toBe(true);

    const { picture_url } = (await upload(png)).person;
    const shown = await hanna.fetch(picture_url);
    expect(Buffer.from(await shown.arrayBuffer())).toEqual(png);
    expect(await channel.next()).toMatchObject({ event: 'UPDATE', data: { person: { picture_url } } });

    // The file is called me.png again, but its content decides. The answer still shows the former
    // picture; the reason arrives over the channel.
    expect((await upload('<svg onload="alert(1)"/>')).person.picture_url).toBe(picture_url);
    expect(await channel.next()).toEqual({
      event: 'avatar_error',
      error: 'settings.avatar.unsupported_file',
    });
    channel.close();
  });

  it('has no more pixels than a page can bear that shows many', async () => {
    const { picture_url } = (await upload(PNG.sync.write(new PNG({ width: 3000, height: 1500 })))).person;
    const shown = await (await hanna.fetch(picture_url)).arrayBuffer();
    // The longer side shrinks from 3000 to 1024, and the other in proportion: 1500 × 1024 / 3000 =
    // 512.
    expect(PNG.sync.read(Buffer.from(shown))).toMatchObject({ width: 1024, height: 512 });
  });
});

describe('channels of an account', () => {
  it.each(['AccountChannel', 'UserPresenceChannel'])('%s admits only its owner', async (name) => {
    const { token } = (await hanna.get('/accounts/')).body;
    const ines = await enter('ines@northlight.example');
    // Ines brings a genuine token that names somebody else. In the last row there is neither token
    // nor account: even if both sides of the comparison in `admitAccount` are undefined, it
    // returns the undefined `accountId` and admits nobody.
    for (const [visitor, account_token, admitted] of [
      [hanna, token, true],
      [ines, token, false],
      [hanna, 'made up', false],
      [hanna, undefined, false],
      [await Visitor.open(service), undefined, false],
    ] as const) {
      const channel = visitor.subscribe(name, { account_token });
      expect(await channel.confirmed).toBe(admitted);
      channel.close();
    }
  });
});

it('gives the demo the password that it is started with, but nobody who has chosen their own', async () => {
  const demo = await startTestService();
  const tryToEnter = async (running: typeof demo, name: string, password: string) =>
    (
      await (
        await Visitor.open(running)
      ).put('/login/login_page', { username: `${name}@northlight.example`, password })
    ).status;
  const jonas = await Visitor.open(demo, 'jonas@northlight.example');
  const own = 'My-0wn-words';
  await jonas.put('/accounts/change_password', {
    current_password: PASSWORD,
    password: own,
    password_confirmation: own,
  });
  // The folder has to outlive the service, because the next one starts from it with another demo
  // password.
  await demo.stop();
  const later = await startTestService({ folder: demo.folder, demoPassword: 'Another-2028' });
  // Hanna never chose a password, so hers follows the new start and the old one fails. Jonas did:
  // his own still works, and the demo's doesn't open his account.
  expect([
    await tryToEnter(later, 'hanna', PASSWORD),
    await tryToEnter(later, 'hanna', 'Another-2028'),
    await tryToEnter(later, 'jonas', 'Another-2028'),
    await tryToEnter(later, 'jonas', own),
  ]).toEqual([401, 200, 401, 200]);
  await later.close();
});
