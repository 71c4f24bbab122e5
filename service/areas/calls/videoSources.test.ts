/*
 * Plays several visitors against one service to check who may choose the broadcast cameras of a
 * meeting, and whom the choice reaches. Each visitor joins by meeting code, subscribes with the
 * participant's token and then reads pushed lists one at a time. The order of the steps matters,
 * because every read takes the next message from that visitor's channel.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { FeatureType } from '../../../src/core/constants/featureTypes';
import { startTestService, Visitor } from '../../testing';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const come = async (code: string, email?: string) => {
  const visitor = await Visitor.open(service, email);
  const { body } = await visitor.get(`/conf/fetch/${code}`);
  const channel = visitor.subscribe('VideoSourcesChannel', { participant_token: body.participant.token });
  // Waits for one more list and keeps the ids that are broadcast, so a list with 2 hidden gives
  // [1, 3].
  const hear = async () =>
    ((await channel.next()).records as { id: number; broadcast: boolean }[])
      .filter(({ broadcast }) => broadcast)
      .map(({ id }) => id);
  const { body: features } = await visitor.get(`/features?conference_call_id=${body.id}`);
  const hasFeature = (features as { type: number }[]).some(({ type }) => type === FeatureType.MULTI_CAMERA);
  return { channel, hear, hasFeature };
};

test('those who lead choose which cameras of the room everybody sees', async () => {
  const code = service.data.accounts.find(({ id }) => id === 21)!.conference_code;
  const [host, guest] = [await come(code, 'yuki@northlight.example'), await come(code)];
  const elsewhere = await come('4829153301', 'hanna@northlight.example');
  expect([host.hasFeature, guest.hasFeature, elsewhere.hasFeature]).toEqual([true, true, false]);
  expect([await host.hear(), await guest.hear()]).toEqual([
    [1, 2, 3],
    [1, 2, 3],
  ]);
  const only = (...ids: number[]) => ({
    video_sources: [1, 2, 3].map((id) => ({ id, broadcast: ids.includes(id) })),
  });
  // The guest is no moderator, so this must push nothing. Had it counted, the next list that both
  // read would be empty instead of [1, 3].
  guest.channel.perform('update', only());
  host.channel.perform('update', only(1, 3));
  expect([await host.hear(), await guest.hear()]).toEqual([
    [1, 3],
    [1, 3],
  ]);
  // whoever comes later, and other meetings
  expect(await (await come(code)).hear()).toEqual([1, 3]);
  expect(await elsewhere.hear()).toEqual([1, 2, 3]);
});
