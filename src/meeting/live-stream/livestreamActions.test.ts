// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { errorReporter, Logger } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import { Site } from '@/session/site';
import { LiveStreamStore } from './LiveStreamStore';
import { LivestreamActions } from './LivestreamActions';
import { LivestreamChannel } from './LivestreamChannel';

// The pings and the requests for new links run on timers, so a fake clock lets a test pass many
// seconds at once.
beforeEach(() => void vi.useFakeTimers());
// Real timers and the spied methods come back after each test, or one test's fake answers would
// leak into the next.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('says every ten seconds that somebody watches, and passes on how loud it is', () => {
  vi.spyOn(LivestreamChannel, 'subscribe').mockReturnValue(undefined);
  vi.spyOn(LivestreamChannel, 'unsubscribe').mockReturnValue(undefined);
  const perform = vi.spyOn(LivestreamChannel, 'perform').mockReturnValue(undefined);
  LivestreamActions.subscribe({ participant_token: 'a' });
  // In 25 seconds the ping falls due at 10 and at 20, which makes the two expected below; one sent
  // at once on subscribing would make three. The 25 seconds after unsubscribing must add none.
  vi.advanceTimersByTime(25_000);
  LivestreamActions.unsubscribe();
  vi.advanceTimersByTime(25_000);
  expect(perform.mock.calls.map(([action]) => action)).toEqual(['ping', 'ping']);
  const heard = vi.fn();
  const end = LiveStreamStore.listen('LIVE_STREAM_VOLUME_CHANGE', heard);
  LivestreamActions.volumeChange(0.5);
  end();
  expect(heard.mock.calls).toEqual([[0.5]]);
});

it('tells the recorder where each clip goes, and gives up when the first answer is a failure', async () => {
  vi.spyOn(Logger, 'info').mockReturnValue(undefined);
  vi.spyOn(Site, 'get').mockReturnValue(undefined as never);
  vi.spyOn(Site, 'getDomainUrl').mockReturnValue('https://site.example');
  vi.spyOn(errorReporter, 'sendError').mockReturnValue(undefined as never);
  // The three known fields end up beside the callback, while what else the answer holds, here clip
  // 7, goes into the callback's body with the participant token.
  const links = { image_upload_url: 'i', video_upload_url: 'v', duration: 4, clip: 7 };
  const get = vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue(links);
  const parameters = { participant_token: 'a', interval: 10 };
  await LivestreamActions.startRecordStreamPreview(parameters);
  expect((globalThis as { _APP?: { dvr?: unknown } })._APP?.dvr).toEqual({
    callback: {
      url: 'https://site.example/livestream/set_stream_preview_links',
      method: 'POST',
      body: { participant_token: 'a', clip: 7 },
    },
    duration: 4,
    video_upload_url: 'v',
    image_upload_url: 'i',
  });
  // One request at the start and one each at 10 and 20 seconds make three; the 20 seconds after
  // stopping add none.
  await vi.advanceTimersByTimeAsync(20_000);
  LivestreamActions.stopRecordStreamPreview();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(get).toHaveBeenCalledTimes(3);

  // The fourth request is the failing first one of a new start: the awaited call must not throw,
  // and 20 more seconds must bring no fifth.
  get.mockRejectedValue(new Error('away'));
  await LivestreamActions.startRecordStreamPreview(parameters);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(get).toHaveBeenCalledTimes(4);
});
