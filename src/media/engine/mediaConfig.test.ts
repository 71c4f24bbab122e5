/*
 * Checks how the media configuration is fetched, given a region and renewed, with the network
 * calls replaced by spies. Results are read back from Phone, VideoStore and VideoConfiguration,
 * which are shared between the tests, so each test first fetches the configuration it relies on.
 */
import 'fake-indexeddb/auto';
import { beforeEach, expect, test, vi } from 'vitest';
import { Platform, page } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { Phone } from '../phone/Phone';
import { VideoStore } from '../players/VideoStore';
import { MediaConfigActions } from './MediaConfigActions';
import { Video } from './Video';
import { VideoConfiguration } from './VideoConfiguration';

const regionProbe = { url: 'https://probe.example', header: 'x-region' };
const client = { conferenceParticipantId: 7, isVideoRecorder: false };

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  Video.setRoom('id-1');
});

// The rows fix the precedence: the address wins, then a service region ending in '!', then the
// nearest one. So 'us!' beats 'ca' and loses its mark, while plain 'us' gives way to 'CA', which
// comes out in lower case. 'far' and no region at all both end at 'ny'.
test.each([
  ['eu', 'us!', 'ca', 'eu'],
  [undefined, 'us!', 'ca', 'us'],
  [undefined, 'us', 'CA', 'ca'],
  [undefined, undefined, 'far', 'ny'],
  [undefined, undefined, undefined, 'ny'],
])(
  'with %s in the address, %s of the service and %s nearest, media go over %s',
  async (asked, own, nearest, region) => {
    Object.assign(Platform.deployment, { regionProbe: nearest && regionProbe });
    vi.spyOn(page, 'fetch').mockResolvedValue(new Response('', { headers: { 'x-region': nearest ?? '' } }));
    vi.spyOn(RequestHelper, 'getQueryStringValue').mockReturnValue(asked);
    vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue({
      video: { bosh: '/b', deploymentInfo: { userRegion: own } },
    });
    await MediaConfigActions.fetchConfig(client);
    expect(Phone.getVideoConfig()).toEqual({ bosh: '/b', deploymentInfo: { userRegion: region } });
  },
);

test('opens the room without a configuration too, and takes the latest of two', async () => {
  vi.spyOn(page, 'fetch').mockResolvedValue(new Response('{}'));
  const answers: ((config: object) => void)[] = [];
  const spy = vi.spyOn(RequestHelper, 'getJSON');
  spy.mockImplementation(() => new Promise((resolve) => answers.push(resolve as never)));
  const both = [MediaConfigActions.fetchConfig(client), MediaConfigActions.fetchConfig(client)];
  // The second request is answered first, so '/old' arrives late and must not replace '/new'.
  // Nothing is awaited before this line, so fetchConfig has to reach getJSON synchronously;
  // otherwise no resolver is there yet and both[1] stays pending.
  answers[1]?.({ video: { bosh: '/new' } });
  await both[1];
  answers[0]?.({ video: { bosh: '/old' } });
  await both[0];
  expect(Phone.getVideoConfig().bosh).toBe('/new');
  // A failed fetch must still resolve, and leaves an empty configuration instead of keeping
  // '/new'.
  spy.mockRejectedValue(new Error('503'));
  await MediaConfigActions.fetchConfig(client);
  expect(Phone.getVideoConfig()).toEqual({});
});

test('renews the key to the media, and keeps the old one when there is none', async () => {
  vi.spyOn(page, 'fetch').mockResolvedValue(new Response('{}'));
  const spy = vi
    .spyOn(RequestHelper, 'getJSON')
    .mockResolvedValue({ video: { bosh: '/b', mediaToken: 'one' } });
  await MediaConfigActions.fetchConfig(client);
  VideoStore.setConfig(Phone.getVideoConfig());
  spy.mockResolvedValue({ video: { bosh: '/b', mediaToken: 'two' } });
  await MediaConfigActions.renewToken();
  // The second renewal fails, so 'two' must survive in both the store and the connection settings.
  spy.mockRejectedValue(new Error('503'));
  await MediaConfigActions.renewToken();
  expect(VideoStore.getConfig()).toMatchObject({ bosh: '/b', mediaToken: 'two' });
  expect(VideoConfiguration.connection.mediaToken).toBe('two');
});
