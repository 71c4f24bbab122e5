/*
 * Tests the settings of companies and of the site through requests to one running test service:
 * sign-in codes, greetings, the directory, colours, logos and frames. All tests share that service
 * and its data. Before each one only the code rules are put back and marta and tomas signed in
 * anew, so other changes stay for the tests that follow. marta mostly acts for company 1, and
 * tomas, from another company, shows where its limits are.
 */
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { startTestService, Visitor } from '../../../testing';

let service: Awaited<ReturnType<typeof startTestService>>;
let marta: Visitor;
let tomas: Visitor;
/**
 * Hands back the answer as well as the visitor, since the test of the code rules reads from it
 * whether a code is still owed.
 */
const signIn = async (username: string) => {
  const visitor = await Visitor.open(service);
  const answer = await visitor.put('/login/login_page', { username, password: 'Velmora-2027' });
  return { visitor, answer };
};
const NORTHLIGHT = 1;

beforeAll(async () => {
  service = await startTestService();
  // The company's people would sign in elsewhere.
  service.data.organizations[1]!.openid_provider = null;
});
afterAll(() => service.close());
beforeEach(async () => {
  // 1 leaves the choice open, at the site and at the company. This must come before the sign-ins:
  // the tests below leave the site's rule at 0 or 2, and with 2 marta would owe a code.
  service.data.site.otp_setting = 1;
  for (const company of service.data.organizations) company.otp_setting = 1;
  marta = (await signIn('marta@northlight.example')).visitor;
  tomas = (await signIn('tomas@harbour.example')).visitor;
});

/**
 * Posts a multipart form with the visitor's token. The answer stays text because callers need
 * different things of it: the upload answers with XML, the directory with JSON.
 */
const sendForm = async (visitor: Visitor, path: string, fields: Record<string, string | File>) => {
  const body = new FormData();
  for (const [name, value] of Object.entries(fields)) body.append(name, value);
  const answer = await visitor.fetch(path, {
    method: 'POST',
    body,
    headers: { 'x-csrf-token': visitor.token },
  });
  return { status: answer.status, text: await answer.text() };
};

// Each level decides only if the one above it is 1. In the row 1, 0, true the site passes the
// choice on and the company says no, so the owner's wish for a code is not heard; in 2, 0, false
// the site's yes overrules both.
it.each([
  // the site's rule, the company's, the owner's wish: whether a code is asked for
  [1, 2, false, true],
  [1, 1, false, false],
  [1, 1, true, true],
  [1, 0, true, false],
  [2, 0, false, true],
  [0, 2, true, false],
] as const)(
  'with rules %i and %i, and the wish %s, a code is asked for: %s',
  async (site, company, wish, isAsked) => {
    // Set in the data directly, because the route refuses a company's choice once the site's rule
    // is 2, as the next test shows.
    service.data.site.otp_setting = site;
    service.data.organizations[0]!.otp_setting = company;
    const owner = service.data.accounts.find(({ person }) => person.email === 'leila@northlight.example')!;
    owner.otp_enabled = wish;
    expect((await signIn('leila@northlight.example')).answer.body.otp_required ?? false).toBe(isAsked);
  },
);

it('lets a company choose its rule only where the site leaves it open', async () => {
  // The same request is sent twice; only the site's rule differs between the two.
  const choose = async () => (await marta.put(`/organization/${NORTHLIGHT}`, { otp_setting: 0 })).status;
  expect(await choose()).toBe(200);
  service.data.site.otp_setting = 2;
  expect(await choose()).toBe(422);
});

it('plays callers what their company has recorded, and takes nothing else for a greeting', async () => {
  const owner = { organization_id: NORTHLIGHT };
  expect((await tomas.post('/custom_prompt/generate_upload_url', owner)).status).toBe(403);
  // An upload takes two steps: ask for a URL and its form fields, then post those fields with the
  // file as the last one. Each call asks for a new URL.
  const upload = async (bytes: string) => {
    const { url, ...fields } = (await marta.post('/custom_prompt/generate_upload_url', owner)).body;
    return sendForm(marta, url, { ...fields, file: new File([bytes], 'hello.mp3') });
  };
  const sound = `ID3${'la'.repeat(50)}`;
  // Both uploads are named hello.mp3, so it is the content that is refused here. The good one
  // starts with ID3, the mark of a tag in MP3 files.
  expect((await upload('<script>'.repeat(10))).status).toBe(422);
  // The address stands in XML, where each & is written as &amp;. It has to be turned back before
  // it can be sent on as a URL.
  const location = /<Location>(.*)<\/Location>/
    .exec((await upload(sound)).text)![1]!
    .replaceAll('&amp;', '&');

  const greeting = { ...owner, url: location, locale: 'de-DE', name: 'greeting_plus_enter_conf' };
  // Another person's file is no greeting of theirs.
  expect((await tomas.post('/custom_prompt', { ...greeting, organization_id: 2 })).status).toBe(422);
  const { body: made } = await marta.post('/custom_prompt', greeting);
  expect(await (await marta.fetch(made.url)).text()).toBe(sound);
  // en-US is listed although no greeting was made for it here; de-DE comes with the new one.
  expect((await marta.get('/prompt_locales/?organization_id=1')).body).toEqual(['en-US', 'de-DE']);

  // Naming his own company gets tomas past the question of rights, but the greeting isn't found
  // there: its id alone is not enough.
  expect((await tomas.delete(`/custom_prompt/${made.id}`, { organization_id: 2 })).status).toBe(404);
  expect((await marta.delete(`/custom_prompt/${made.id}`, owner)).body).toEqual({ id: made.id });
  expect((await marta.get('/custom_prompt?organization_id=1')).body).toEqual([]);
});

it('gives all hosts the people of the company’s file, and mends those that it had', async () => {
  // Unless told otherwise this sends to company 1, so the file from tomas is meant for a company
  // that isn't his.
  const send = (visitor: Visitor, text: string, organization_id = NORTHLIGHT) =>
    sendForm(visitor, '/organization_directory', {
      uploaded_file: new File([text], 'people.csv'),
      organization_id: String(organization_id),
    });
  // Starts from an empty directory, so that the lists below hold only what the files bring.
  service.tables.contacts.remove({ organization_id: NORTHLIGHT });
  const hanna = (await signIn('hanna@northlight.example')).visitor;
  // Read through hanna's address book, who may not upload herself: what marta sends must reach the
  // other people of the company.
  const kept = async () =>
    (await hanna.get('/address_book/')).body
      .filter(({ contact_type }: { contact_type: string }) => contact_type === 'organization')
      .map(({ id, name }: { id: number; name: string }) => [id, name]);
  expect((await send(hanna, 'Name,Email\nEve,eve@example.com')).status).toBe(403);
  expect((await send(tomas, 'Name,Email\nEve,eve@example.com')).status).toBe(403);
  expect((await send(marta, 'nothing to be read')).status).toBe(422);
  const wrong = await send(
    marta,
    'Name,Email\nPia,pia@example.com\nBo,bo(at)example.com\nFront desk,\nPim,PIA@example.com',
  );
  expect(JSON.parse(wrong.text).errors.uploaded_file[0].split('\n')).toEqual([
    'No one has been added yet.',
    'Line 3 (Bo): This is not an email address.',
    'Line 4 (Front desk): Enter an email address or a phone number.',
    'Line 5 (Pim): Someone else in this file has the same email address.',
  ]);
  // Pia's line was fine, yet she isn't kept: one wrong line holds back the whole file.
  expect(await kept()).toEqual([]);

  // The template's own line has stayed in the file.
  const template = await marta.fetch('/csv_templates/directory.csv');
  const two = `${await template.text()}Pia,pia@example.com\nBo,bo@example.com`;
  // Three lines follow the heading if the template's own is counted, but only Pia and Bo are
  // added.
  expect(JSON.parse((await send(marta, two)).text)).toEqual({ count: 2 });
  const [pia, bo] = await kept();
  await send(marta, 'Name,Email\nPia Holm,PIA@example.com\nAda,ada@example.com');
  // People are matched by address, whatever its capitals: Pia keeps her id and takes the new name.
  // Bo is missing from the second file and stays as he was; Ada gets an id of her own.
  expect(await kept()).toEqual([[pia[0], 'Pia Holm'], bo, [expect.any(Number), 'Ada']]);
});

it('dresses a company’s pages in its colours, and the others in those of the site', async () => {
  const look = async (visitor: Visitor) => (await visitor.fetch('/themes/css_vars')).text();
  await marta.put('/organization/1', { theme_id: 2, accent_color: null, primary_color: '#aa0000' });
  expect(await look(marta)).toMatch(/--brand: #076be3; --ink: .*#aa0000/);
  // Sends the accent colour alone, which then takes the place of the brand colour seen above.
  await marta.put('/organization/1', { accent_color: '#123456' });
  expect(await look(marta)).toContain('--brand: #123456');
  expect(await look(tomas)).not.toContain('--ink');
  expect((await marta.put('/organization/1', { theme_id: 99 })).status).toBe(422);
  // The company's name stands in the subject of mails, and in lists beside others'.
  const { body } = await marta.put('/organization/1', { name: 'North\u202elight\r\nBcc: all' });
  // The mark that reverses the direction of writing is gone, and the line break has become a
  // space; in a mail's head a break would begin another header.
  expect(body.name).toBe('Northlight Bcc: all');
});

it('takes no logo that nobody could make out', async () => {
  const body = new FormData();
  const dot = Buffer.from('R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==', 'base64');
  body.append('image_logo_file', new File([dot], 'dot.gif'));
  const headers = { 'x-csrf-token': marta.token };
  // Built by hand because sendForm only posts, while a company is changed with PUT. The fault
  // comes back under "picture", not under the name of the form's field.
  const answer = await marta.fetch('/organization/1', { method: 'PUT', body, headers });
  expect(await answer.json()).toEqual({
    errors: { picture: ['The picture has less than 96 pixels on a side.'] },
  });
  expect((await marta.get('/organization/1')).body.has_logo).toBe(false);
});

it('lets the pages of the allowed domains show the client in a frame', async () => {
  const priya = (await signIn('priya@velmora.example')).visitor;
  // Asks with a host header of its own choosing, so that company addresses can be tried without a
  // name server. The pattern takes what frame-ancestors lists, up to the next semicolon.
  const ancestors = async (below = '') => {
    const host = `${below}${new URL(service.url).host}`;
    const { headers } = await service.http.inject({ url: '/', headers: { accept: 'text/html', host } });
    return /frame-ancestors ([^;]*)/.exec(String(headers['content-security-policy']))![1];
  };
  expect(await ancestors()).toBe("'self'");
  const allow = (...iframe_domains: string[]) => priya.put('/site_domain/1', { iframe_domains });
  await allow('www.Example.com', 'https://*.example.org/');
  // A bare name gets https and small letters, and a closing slash is dropped; the wildcard for
  // subdomains stays.
  expect(await ancestors()).toBe("'self' https://www.example.com https://*.example.org");
  // as people copy it from their browser
  await allow('https://shop.example/visit.html?day=2#form', 'localhost:8080/');
  // Only the origin is left of a copied address: path, query and fragment go, the port stays, and
  // localhost gets http.
  expect(await ancestors()).toBe("'self' https://shop.example http://localhost:8080");
  // A company's own are allowed at its own address alone: the brand's is everybody's, also where it leads to one.
  await marta.put('/organization/1', { iframe_domains: ['intranet.example'] });
  expect((await tomas.put('/organization/1', { iframe_domains: ['evil.example'] })).status).toBe(403);
  // An empty list clears the brand's domains, so whatever is still allowed below comes from the
  // company.
  await allow();
  expect([await ancestors(), await ancestors('www.'), await ancestors('northlight.')]).toEqual([
    "'self'",
    "'self'",
    "'self' https://intranet.example",
  ]);
  // in a window that was opened before that
  await marta.put('/organization/1', { iframe_domains: ['team.example'], known_iframe_domains: [] });
  // The known list tells what the sender had seen. It was empty, so intranet.example counts as
  // added by somebody else meanwhile and is kept beside team.example.
  expect(await ancestors('northlight.')).toBe("'self' https://intranet.example https://team.example");
  // Billing contacts follow the same rule: bo is sent without knowing of ada, and both remain, for
  // the company and for the brand.
  const contact = (name: string) => ({ billing_contacts: [`${name}@x.example`], known_billing_contacts: [] });
  const billed = ['ada@x.example', 'bo@x.example'];
  await marta.put('/organization/1', contact('ada'));
  expect((await marta.put('/organization/1', contact('bo'))).body.billing_contacts).toEqual(billed);
  await priya.put('/site_domain/1', { site_info: contact('ada') });
  const { body: brand } = await priya.put('/site_domain/1', { site_info: contact('bo') });
  expect(brand.info).toMatchObject({ billing_contacts: billed });
  // What the sender knew serves the merging only and must not be stored with the settings.
  expect(brand.info).not.toHaveProperty('known_billing_contacts');
  // the client reads the site before anybody has signed in
  const read = async (who: Visitor) => (await who.get('/site_domain')).body.info.billing_contacts;
  expect(await read(priya)).toHaveLength(2);
  expect(await read(await Visitor.open(service))).toBeUndefined();
  // A lone wildcard would let every site in, the semicolon would end frame-ancestors and begin a
  // directive of its own, and the last is no web address.
  for (const wrong of [
    '*',
    'https://*',
    "https://a.example; script-src 'unsafe-inline'",
    'javascript:alert(1)',
  ])
    expect((await allow(wrong)).status).toBe(422);
});
