/*
 * Starts one service for the whole file and asks it over HTTP what visitors, meetings and a
 * signed-in host may use. The tests share that service and its data, so a change made by one is
 * still there for the next. The rule added in the second test therefore stays, while the third
 * puts the list it empties back.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { FeatureType } from '../../../src/core/constants/featureTypes';
import { startTestService, Visitor } from '../../testing';
import { featureRules } from './features';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

test('lists the feature types with their parameters', async () => {
  const { body } = await new Visitor(service).get('/features');
  expect(body).toContainEqual({ type: FeatureType.VIDEO });
  expect(body).toContainEqual({ type: FeatureType.VIDEO_RESOLUTION, param: 720 });
});

test('lets areas decide what a company or a meeting has', async () => {
  // For a meeting of company 2 both branches apply: VIDEO goes, and `set` replaces the seeded 720
  // with 1080, as the map holds one entry per type.
  featureRules.of(service).add((features, { company, meeting }) => {
    if (company.id === 2) features.delete(FeatureType.VIDEO);
    if (meeting) features.set(FeatureType.VIDEO_RESOLUTION, 1080);
  });
  const has = async (query: string) => (await new Visitor(service).get(`/features${query}`)).body;
  const elsewhere = service.data.meetings.find(({ organization_id }) => organization_id === 2)!;
  expect(await has('')).toContainEqual({ type: FeatureType.VIDEO });
  const there = await has(`?conference_call_id=${elsewhere.id}`);
  expect(there).not.toContainEqual({ type: FeatureType.VIDEO });
  expect(there).toContainEqual({ type: FeatureType.VIDEO_RESOLUTION, param: 1080 });
});

test('refuses to everybody what their plan has not, also when no button was pressed for it', async () => {
  const hanna = await Visitor.open(service, 'hanna@northlight.example');
  // The code and the meeting's id are fetched while everything is still offered, as the requests
  // below build on them.
  const { conference_code } = (await hanna.get('/accounts')).body;
  const { id } = (await hanna.get(`/conf/fetch/${conference_code}`)).body;
  const phone = { country_code: 'us', phone_number: '+1 202 555 0143' };
  const contact_id = 514;
  const { data } = service;
  const offered = data.features;
  // With an empty list `featuresOf` starts from an empty map, so what is missing is the feature
  // and not the right to ask.
  data.features = [];
  const answers = [
    await hanna.post('/chat_rooms', { slug: 'prices' }),
    await hanna.post('/conferences/phone_call', phone),
    await hanna.post('/conferences/one_on_one_video_meeting', { contact_id }),
    await hanna.post('/conferences/one_on_one_video_meeting', { contact_id, conference_call_id: id }),
    await hanna.put('/conf/add_participants', { id, participants_to_dialout: phone, dialout_self: true }),
    await hanna.put('/conf/add_participants', { id, participants_to_dialout: { undefined: phone } }),
    await hanna.post(`/breakout_admin/${id}/create_or_update`, { rooms: [] }),
    await hanna.post(`/breakout_admin/${id}/one_on_one`, { person_id: contact_id }),
    await hanna.put('/accounts', { pin: { number: '7345011' } }),
    await hanna.put('/accounts', { person: { pin: { number: '7345011' } } }),
    await hanna.post('/hold_music_playlists/files', {}),
  ];
  // Restored before the comparison, so that a failed expectation doesn't leave the shared service
  // without features. The last request needs it too.
  data.features = offered;
  const refusal = { status: 403, error: 'This is not part of the plan.' };
  expect(answers.map(({ status, body }) => ({ status, error: body.error }))).toEqual(
    answers.map(() => refusal),
  );
  // an invitation by mail is no call
  expect((await hanna.put('/conf/add_participants', { id, participants: [contact_id] })).status).toBe(200);
});
