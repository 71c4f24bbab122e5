/*
 * Checks how choices of a background are queued, undone and kept, with the laying of the effect
 * replaced by a spy and the settings read from the real store. The first test has a local stream
 * and the second has none, which is what decides whether anything is laid at all.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { VideoInputStore } from '../devices/VideoInputStore';
import { VideoActions } from '../engine/VideoActions';
import { MediaStreamStore } from '../streams/MediaStreamStore';
import { chooseBackground } from './chooseBackground';

afterEach(() => vi.restoreAllMocks());

it('lays the last of many choices behind the viewer, and goes back to what is shown when it can’t be had', async () => {
  vi.spyOn(MediaStreamStore, 'getLocalMediaStream').mockReturnValue({} as MediaStream);
  const laid: (string | undefined)[] = [];
  const isThere = (url: string | undefined) => url !== 'gone';
  // Notes each url that is tried, also one that fails. The wait before noting it lets the other
  // choices arrive while 'a' is still being laid.
  vi.spyOn(VideoActions, 'toggleBackgroundEffect').mockImplementation(async (_, url) => {
    await Promise.resolve();
    laid.push(url);
    return isThere(url);
  });
  await Promise.all(['a', 'gone', 'b', 'c'].map((url) => chooseBackground({ enabled: true, url })));
  // 'gone' and 'b' were overtaken by 'c' during the laying of 'a', so they are never tried.
  expect(laid).toEqual(['a', 'c']);
  // Now 'gone' is the latest choice and is tried, fails, and the settings return to 'c'.
  await chooseBackground({ enabled: true, url: 'gone' });
  expect(VideoInputStore.getVBSettings()).toEqual({ enabled: true, url: 'c' });
});

it('keeps the choice for later while the camera is off, also when it was on before', async () => {
  const lay = vi.spyOn(VideoActions, 'toggleBackgroundEffect').mockResolvedValue(false);
  const track = { stream: {}, videoType: 'camera' } as never;
  // The track comes and goes, so the store has held a stream before the choice is made.
  dispatch({ type: 'RECEIVE_LOCAL_VIDEO_TRACK', track });
  dispatch({ type: 'LOCAL_VIDEO_TRACK_STOPPED', channel: undefined });
  await chooseBackground({ enabled: true, url: 'later' });
  expect(VideoInputStore.getVBSettings()).toEqual({ enabled: true, url: 'later' });
  expect(lay).not.toHaveBeenCalled();
});
