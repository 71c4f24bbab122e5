/*
 * Runs the backgrounds through their whole life over HTTP: announce, upload both files, list,
 * fetch and delete. The helpers log a visitor in and do the upload in one go, so that the tests
 * can compare what an owner, a colleague, an administrator and a guest get. All tests share one
 * service and its data, so they have to leave behind what the next ones expect.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startTestService, Visitor } from '../../../testing';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

/**
 * The id is added to the visitor itself, which goes on carrying the session of this login.
 */
async function signedIn(username: string) {
  const visitor = await Visitor.open(service);
  const { body } = await visitor.put('/login/login_page', { username, password: 'Velmora-2027' });
  return Object.assign(visitor, { id: body.id as number });
}
const LIST = '/virtual_backgrounds/get_account_backgrounds';
/**
 * Only a header, no whole picture: the service looks at no more than the first three bytes,
 * ffd8ff.
 */
const JPEG = Buffer.from('ffd8ffe000104a46494600', 'hex');

/**
 * A refused announcement comes back as it is, without uploads, so tests can check its status.
 */
async function upload(visitor: Visitor, owner: object, bytes = JPEG) {
  const { status, body } = await visitor.post('/virtual_backgrounds', { name: 'Beach', ...owner });
  if (status !== 200) return { status, body };
  // Both files have to arrive, or the picture stays hidden.
  for (const address of [body.high_res_upload_url, body.low_res_upload_url])
    await visitor.fetch(address, { method: 'PUT', body: new Uint8Array(bytes) });
  return { status, body };
}

it('keeps each person’s own pictures from everybody else', async () => {
  const [guest, hanna, oskar] = [
    await Visitor.open(service),
    await signedIn('hanna@northlight.example'),
    await signedIn('oskar@northlight.example'),
  ];
  expect((await upload(guest, { account_id: 1 })).status).toBe(401);
  // whose it is, the session says
  const { body: beach } = await upload(oskar, { account_id: hanna.id });
  expect((await hanna.get(LIST)).body).toEqual([]);
  expect((await oskar.get(LIST)).body).toMatchObject([{ id: beach.id, name: 'Beach' }]);
  expect((await guest.get(LIST)).body).toEqual([]);

  const seen = await oskar.fetch(beach.image_url);
  expect([seen.status, seen.headers.get('content-type')]).toEqual([200, 'image/jpeg']);
  // Signed in but not the owner gives 404; the guest below, who isn't signed in, gets 401 before
  // the picture is looked up.
  expect((await hanna.fetch(beach.image_url)).status).toBe(404);
  expect((await guest.fetch(beach.thumbnail_url)).status).toBe(401);
  expect((await hanna.delete(`/virtual_backgrounds/${beach.id}`)).status).toBe(404);

  expect((await oskar.delete(`/virtual_backgrounds/${beach.id}`)).status).toBe(200);
  expect([(await oskar.get(LIST)).body, (await oskar.fetch(beach.image_url)).status]).toEqual([[], 404]);
});

it('offers a company’s pictures to all its people, and only its administrators change them', async () => {
  const [hanna, marta] = [
    await signedIn('hanna@northlight.example'),
    await signedIn('marta@northlight.example'),
  ];
  const organization_id = service.data.accounts.find(({ id }) => id === marta.id)?.organization_id;
  // Belonging to the company isn't enough to add to its pictures.
  expect((await upload(hanna, { organization_id })).status).toBe(403);
  const { body: logo } = await upload(marta, { organization_id });
  expect((await hanna.get(LIST)).body).toMatchObject([{ id: logo.id, organization_id }]);
  expect((await hanna.fetch(logo.image_url)).status).toBe(200);
  // She could fetch this picture a moment ago, but deleting it takes an administrator.
  expect((await hanna.delete(`/virtual_backgrounds/${logo.id}`)).status).toBe(404);
  // The next test needs this too: it expects an empty list for a colleague who would still see the
  // logo.
  expect((await marta.delete(`/virtual_backgrounds/${logo.id}`)).status).toBe(200);
});

it('shows nothing that isn’t there or is no picture', async () => {
  const hanna = await signedIn('hanna@northlight.example');
  // Announced without any upload, so the record exists but isn't complete.
  await hanna.post('/virtual_backgrounds', { name: 'Never sent' });
  expect((await hanna.get(LIST)).body).toEqual([]);
  // Both files arrive this time, so the record is complete, and it is the check of the first bytes
  // that answers 404.
  const { body } = await upload(hanna, {}, Buffer.from('<script>alert(1)</script>'));
  expect((await hanna.fetch(body.image_url)).status).toBe(404);
});

it('takes no new pictures where the plan has none', async () => {
  const hanna = await signedIn('hanna@northlight.example');
  const { data } = service;
  const offered = data.features;
  // The feature disappears from the data of the running service, which is why the full list is put
  // back below.
  data.features = offered.filter(({ name }) => name !== 'custom virtual backgrounds');
  expect((await upload(hanna, {})).status).toBe(403);
  data.features = offered;
});
