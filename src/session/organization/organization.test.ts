/*
 * Runs the real stores, actions and API against a test service, with `fetch` replaced by a stub
 * that notes each request, adds the visitor's cookie and can play a lost connection. Tests drive
 * the actions and then compare the events heard, the requests noted and the state held. The stores
 * are shared by the whole file and not emptied between tests, so the order of the tests matters:
 * the first one needs a client that has loaded nothing yet.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { Dispatcher } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { RequestError, RequestHelper } from '@/core/requests';
import { Site, SiteActions } from '@/session/site';
import { startTestService, Visitor } from '../../../service/testing';
import {
  Organization,
  OrganizationAPI,
  OrganizationServerActions,
  OrganizationsActions,
  OrganizationsStore,
} from './index';

/**
 * Kept before the stub takes its place, because the stub itself needs it to reach the service.
 */
const realFetch = globalThis.fetch;
let service: Awaited<ReturnType<typeof startTestService>>;
let requests: [string, unknown][];
let isAway = false;

beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());
beforeEach(async () => {
  const visitor = await Visitor.open(service);
  await visitor.put('/login/login_page', { username: 'priya@velmora.example', password: 'Velmora-2027' });
  // Emptied after the sign-in, so a test's list holds just what the test itself causes.
  requests = [];
  isAway = false;
  vi.stubGlobal('fetch', (path: string, init: RequestInit) => {
    // Noted before the connection is looked at, so requests that fail count too. Bodies that
    // aren't text, such as form data, are noted as undefined.
    requests.push([
      `${init.method} ${path}`,
      typeof init.body === 'string' ? JSON.parse(init.body) : undefined,
    ]);
    // A TypeError is what `fetch` rejects with when the network fails, as opposed to an answer
    // with an error status.
    if (isAway) return Promise.reject(new TypeError('Failed to fetch'));
    // The cookie is added by hand, since there is no browser here to keep the visitor's session.
    const headers = { ...(init.headers as Record<string, string>), cookie: visitor.cookie };
    return realFetch(service.url + path, { ...init, headers });
  });
  // The token belongs to the same visitor as the cookie; both change with each test.
  RequestHelper.setCsrfToken(visitor.token);
  // Silences the reporter and lets a test ask whether it was called.
  vi.spyOn(errorReporter, 'sendError').mockReturnValue();
});
/**
 * Collects the named events in one list in the order they happen, each as its name followed by its
 * arguments. Events that aren't named are left out.
 */
const hear = (
  store: { on: (event: never, listener: (...args: unknown[]) => void) => unknown },
  names: string[],
) => {
  const happened: unknown[][] = [];
  for (const name of names) store.on(name as never, (...args) => happened.push([name, ...args]));
  return happened;
};

describe('the current company and the brand', () => {
  // The same course is run for both stores, as they share the rule: `load` is the first request,
  // `later` another one made once a record is held.
  it.each([
    [Organization, () => OrganizationAPI.get(), () => OrganizationAPI.getById(1)],
    [Site, () => SiteActions.get(), () => SiteActions.loadIntegrationData(1)],
  ] as const)('only a failed first load takes the client down', async (store, load, later) => {
    const happened = hear(store as never, ['LOAD_ERROR_EVENT', 'ERROR']);
    isAway = true;
    await load();
    expect(happened.map(([event]) => event)).toEqual(['LOAD_ERROR_EVENT', 'ERROR']);
    isAway = false;
    await load();
    const held = store.get();
    isAway = true;
    await later();
    // Three events in all: two from the failed first load and one `ERROR` from the later failure.
    // The successful load in between added none, and the held record is still the same.
    expect([happened.length, happened.at(-1)?.[0], store.get()]).toEqual([3, 'ERROR', held]);
  });

  it('throws for questions that come too early, but not whether they do', () => {
    // An earlier test has left a company in the shared store, so it has to be taken away first.
    OrganizationServerActions.reset();
    expect(Organization.loaded()).toBe(false);
    expect(() => Organization.get('name')).toThrow('Organization#get called before the Store is bootstraped');
  });

  it('changes the brand’s links and endpoints', async () => {
    await SiteActions.setInfo(1, { billing_contacts: ['pay@x.example'], privacy_url: '/privacy' });
    // The first answer is awaited before the list is compared, so exactly one request is expected
    // at this point.
    expect(requests).toEqual([
      ['PUT /site_domain/1', { site_info: { billing_contacts: ['pay@x.example'], privacy_url: '/privacy' } }],
    ]);
    await SiteActions.createWebhookEndpoint(1, 'https://x.example/hook');
    const endpoint = Site.get('webhook_endpoints')!.at(-1)!;
    expect(endpoint).toMatchObject({ url: 'https://x.example/hook', enabled: false });
    await SiteActions.toggleWebhookEndpoint(1, endpoint.id, true);
    expect(Site.get('webhook_endpoints')?.at(-1)?.enabled).toBe(true);
    // With the connection gone, the events come back as an empty list and the call does not
    // reject.
    isAway = true;
    expect(await SiteActions.getWebhookEndpointEvents(1, endpoint.id)).toEqual([]);
  });
});

describe('companies', () => {
  const company = {
    name: 'Blue Door',
    subdomain: 'blue-door',
    create_user: true,
    admin_name: 'Ida Falk',
    email: 'ida@blue.example',
    password: 'Secret-12',
  };

  // The rows fix the order of the checks. Each of the first four breaks two rules or more in one
  // form, apart from those with a single change, and the fault named is the one found first: an
  // empty company name gives way to any fault of the administrator, and a missing address comes
  // last.
  it.each([
    [{ name: '', admin_name: '' }, 'validations.users.name_blank'],
    [{ name: '', email: 'ida' }, 'validations.users.email_invalid'],
    [{ name: '', password: 'x' }, ['validations.passwords.length', 'password_complexity.length']],
    [{ name: '', subdomain: '' }, 'validations.company.name_blank'],
    [{ subdomain: '' }, 'errors.validation.required.subdomain'],
  ])('finds the first fault of %o before it asks', async (changes, fault) => {
    const happened = hear(OrganizationsStore as never, ['ERROR']);
    await OrganizationsActions.create({ ...company, ...changes });
    // The empty second list shows that no request went out for a form with a fault.
    expect([happened, requests]).toEqual([[['ERROR', fault]], []]);
  });

  it('are created, found by their address and changed', async () => {
    const happened = hear(OrganizationsStore as never, [
      'CREATE',
      'SHOW',
      'UPDATE',
      'SET_COLORS_REQUEST_DONE',
    ]);
    await OrganizationsActions.create(company);
    const { id } = OrganizationsStore.last()!;
    // Asks by the address instead of the id, which `show` accepts as well.
    await OrganizationsActions.show('blue-door', { subdomain_key: true });
    await OrganizationsActions.update(id!, {
      primary_color: '#225588',
      billing_contacts: ' a@x.example , b@x.example ',
    });
    // `SET_COLORS_REQUEST_DONE` comes after `UPDATE`, because the phase ends when the update has
    // settled.
    expect(happened.map(([event]) => event)).toEqual(['CREATE', 'SHOW', 'UPDATE', 'SET_COLORS_REQUEST_DONE']);
    // The id is passed as text although the record came with its own, so the store has to find it
    // in either form. The typed contacts have lost their spaces.
    expect(OrganizationsStore.find(String(id))?.billing_contacts).toEqual(['a@x.example', 'b@x.example']);
  });

  it('tell no fault when there is none of that name', async () => {
    const happened = hear(OrganizationsStore as never, ['SHOW_STARTING', 'ERROR', 'SHOW_DONE']);
    // The slash is meant to stay part of the id: the request must end as a company not found, not
    // arrive at another resource.
    await OrganizationsActions.show('../site_domain');
    // The phase still closes after the error, so a screen that waits doesn't hang.
    expect(happened).toEqual([['SHOW_STARTING'], ['ERROR', expect.any(RequestError)], ['SHOW_DONE']]);
    expect(errorReporter.sendError).not.toHaveBeenCalled();
  });

  it('refuse contacts that are no addresses', async () => {
    const happened = hear(OrganizationsStore as never, ['ERROR']);
    // The comma at the end is dropped, but the gap in the middle remains as an empty contact,
    // which is the fault expected first.
    await OrganizationsActions.update(1, { billing_contacts: 'a@x.example, , b@x.example,' });
    await OrganizationsActions.update(1, { name: '' });
    expect([happened, requests]).toEqual([
      [
        ['ERROR', 'validations.users.email_blank'],
        ['ERROR', 'errors.validation.required.name'],
      ],
      [],
    ]);
  });

  it('ignore the late answer about an address that was typed before', async () => {
    const answers: ((answer: object) => void)[] = [];
    // Each call leaves its `resolve` in the list, so the test decides when and in which order the
    // answers come.
    vi.spyOn(RequestHelper, 'getJSON').mockImplementation(
      () => new Promise((resolve) => answers.push(resolve as never)),
    );
    const checked: string[] = [];
    Dispatcher.register((action) => {
      if (action.type === 'SUBDOMAIN_VALIDITY')
        checked.push((action as unknown as { subdomain: string }).subdomain);
    });
    const checks = ['blue', 'blue-sky'].map((subdomain) =>
      OrganizationsActions.checkSubdomainValidity({ subdomain }),
    );
    // The second question is answered first. When the answer about "blue" follows, its number is 1
    // while the last check is 2 in a fresh count, so it makes no action.
    answers[1]!({ subdomain_available: false });
    answers[0]!({ subdomain_available: true });
    await Promise.all(checks);
    expect(checked).toEqual(['blue-sky']);
  });
});
