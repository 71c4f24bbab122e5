/*
 * Runs the company routes against one test service that all tests share, so changes stay for the
 * tests that follow. The order therefore matters: the last test renames the company that the first
 * one expects under its seeded name. Visitors carry a session, while getAt asks without one under
 * a chosen host name.
 */
import { request as httpRequest } from 'node:http';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startTestService, Visitor } from '../../../testing';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const enter = (username: string) => Visitor.open(service, username);
/** Asks as a browser does at another name of this machine. */
const getAt = (host: string, path: string) =>
  new Promise<Record<string, unknown>>((resolve, reject) => {
    const { hostname, port } = new URL(service.url);
    // The connection goes to the test service itself; only the Host header names another address,
    // so no such name has to resolve.
    httpRequest({ hostname, port, path, headers: { host: `${host}:${port}` } }, async (answer) => {
      let text = '';
      for await (const chunk of answer) text += chunk;
      resolve(JSON.parse(text));
    })
      .on('error', reject)
      .end();
  });

it('serves each company at its own name, and keeps every client where it is', async () => {
  const at = async (host: string) => (await getAt(host, '/current_organization/')) as Record<string, string>;
  const { port } = new URL(service.url);
  expect(await at('localhost')).toMatchObject({ name: 'Northlight Studio', subdomain: 'localhost' });
  // "localhost.<base>" isn't the host that was asked for, so the domain is undefined, and JSON
  // leaves it out.
  expect(await at('localhost')).not.toHaveProperty('domain');
  expect(await at('harbour.localhost')).toMatchObject({
    name: 'Harbour Clinic',
    subdomain: 'harbour',
    domain: `localhost:${port}`,
  });
  // No company has this name, so the fallback one answers, but the subdomain still repeats the
  // host's first label. The client compares the two and stays where it is.
  expect(await at('elsewhere.localhost')).toMatchObject({
    name: 'Northlight Studio',
    subdomain: 'elsewhere',
  });
});

it('leaves open at the brand’s entrance which company is meant', async () => {
  const company = await getAt('www.localhost', '/current_organization/');
  // An entrance sends no subdomain, so the client has nothing to compare its host with.
  expect(company).not.toHaveProperty('subdomain');
  const { port } = new URL(service.url);
  expect((await getAt('www.localhost', '/site_domain/')).domain).toBe(`localhost:${port}`);
});

it('creates a company with its first administrator, who is signed in', async () => {
  const visitor = await Visitor.open(service);
  // Accents fall away, and the ampersand, spaces and final dot leave single hyphens between words
  // and none at the end.
  const proposal = await visitor.get('/organization/generate_subdomain?organization=Café+Déjà+Vu+%26+Co.');
  expect(proposal.body).toEqual({ subdomain: 'cafe-deja-vu-co' });
  // Letters that have no plain form under an accent are spelled out: æ as ae, ø as oe, ß as ss.
  const other = await visitor.get('/organization/generate_subdomain?organization=Ærø+Kro+%26+Straße');
  expect(other.body).toEqual({ subdomain: 'aeroe-kro-strasse' });
  const company = {
    name: 'Café Déjà Vu',
    subdomain: 'cafe',
    create_user: true,
    admin_name: 'Chloé Martin',
    email: 'chloe@cafe.example',
    password: 'Secret-12',
  };
  // The weak password and the taken subdomain must each be refused without leaving a company
  // behind, since the same details have to succeed afterwards.
  expect((await visitor.post('/organization', { ...company, password: 'secret' })).status).toBe(422);
  expect((await visitor.post('/organization', { ...company, subdomain: 'harbour' })).status).toBe(422);
  const created = await visitor.post('/organization', company);
  expect(created.body).toMatchObject({ name: 'Café Déjà Vu', subdomain: 'cafe' });
  // The same visitor asks again without signing in, so the session must come from the creation
  // itself.
  expect((await visitor.get('/accounts/')).body).toMatchObject({
    organization_id: created.body.id,
    admin_role: 'organization_admin',
  });
  // A signed-in account's own company comes before the one that the address stands for.
  expect((await visitor.get('/current_organization/')).body.name).toBe('Café Déjà Vu');
  const taken = await visitor.get('/organization/check_subdomain_validity?subdomain=cafe');
  expect(taken.body).toEqual({ subdomain_available: false, invalid_reason: expect.any(String) });
});

// 401 means that nobody is signed in, 403 that the account lacks the right. The other company's
// administrator gets 200 on the list and on the current company, because both then concern his own
// company. The last row is 200 throughout, because a company found by its subdomain shows only its
// public document.
it.each([
  // who: a stranger, a host, the company's administrator, another company's, the reseller's
  ['GET', '/organization/1', undefined, [401, 403, 200, 403, 200]],
  ['GET', '/organization/1/integration_data', undefined, [401, 403, 200, 403, 200]],
  ['GET', '/organization', undefined, [401, 403, 200, 200, 200]],
  ['PUT', '/organization/1', { cc_company_admins_on_summaries: true }, [401, 403, 200, 403, 200]],
  ['POST', '/organization/1/webhook_endpoints', { url: 'https://a.example' }, [401, 403, 200, 403, 200]],
  ['PUT', '/current_organization/', { primary_color: null }, [401, 403, 200, 200, 200]],
  ['PUT', '/site_domain/1', { display_name: 'Velmora' }, [401, 403, 403, 403, 200]],
  ['GET', '/site_domain/1/integration_data', undefined, [401, 403, 403, 403, 200]],
  ['POST', '/customer_notifications', { message: 'Hello' }, [401, 403, 403, 403, 200]],
  ['GET', '/organization/harbour', undefined, [200, 200, 200, 200, 200]],
])('%s %s is for those who may', async (method, path, body, allowed) => {
  service.data.organizations[1]!.openid_provider = null;
  // This order, after the stranger, is the order of the expected statuses.
  const people = ['hanna@northlight', 'marta@northlight', 'tomas@harbour', 'priya@velmora'];
  const visitors = [await Visitor.open(service)];
  for (const name of people) visitors.push(await enter(`${name}.example`));
  const answers = [];
  // One request after another, so that the answers line up with the people.
  for (const visitor of visitors) answers.push((await visitor.request(method, path, body)).status);
  expect(answers).toEqual(allowed);
});

it('shows a stranger nothing of a company but its face', async () => {
  // With subdomain_key the route looks by address alone; a miss would be a 404 instead of a search
  // by id.
  const { body } = await (await Visitor.open(service)).get('/organization/harbour?subdomain_key=true');
  expect(Object.keys(body)).not.toContain('billing_contacts');
  expect(body).toMatchObject({ name: 'Harbour Clinic', has_logo: false });
});

it('lets only the reseller’s people change what the company pays', async () => {
  // Both people send the same body, so only their rights can make the difference.
  const change = { organizer_limit_locked: true, name: 'Northlight' };
  const marta = await enter('marta@northlight.example');
  // The locked field is dropped without an error for her, while the name in the same request is
  // still changed.
  expect((await marta.put('/organization/1', change)).body).toMatchObject({
    name: 'Northlight',
    organizer_limit_locked: false,
  });
  const priya = await enter('priya@velmora.example');
  expect((await priya.put('/organization/1', change)).body.organizer_limit_locked).toBe(true);
});
