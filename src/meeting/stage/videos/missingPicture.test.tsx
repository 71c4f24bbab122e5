// @vitest-environment jsdom
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { VideoType } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import { VideoActions } from '@/media';
import { ParticipantStore, type VideoTrack } from '@/meeting/state';
import { openMeeting, person, receive } from '@/meeting/state/testMeeting';
import { InEnglish } from '@/ui/text/InEnglish';
import { ConnectionNote } from '../tile/ConnectionNote';
import { LastingVideo } from './LastingVideo';
import { VideoPool } from './VideoPool';
import { VideoPoolContext } from './VideoPoolContext';

// Unmounting comes first, so that the effects' cleanups still meet the fake timers and mocked
// actions with which they began.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('tells somebody that their picture does not arrive, until it does', () => {
  vi.useFakeTimers();
  const said: string[] = [];
  vi.spyOn(VideoActions, 'videoNotWorking').mockImplementation((id) => void said.push(`not ${id}`));
  vi.spyOn(VideoActions, 'videoWorking').mockImplementation((id) => void said.push(`${id}`));
  vi.spyOn(VideoActions, 'contentNotStarting').mockImplementation((id) => void said.push(`no screen ${id}`));
  // LastingVideos isn't rendered here, so no video element exists that could report a picture: all
  // three places keep waiting.
  const pool = new VideoPool();
  const show = (participantId: number, videoType: VideoType, isSelf = false) => (
    <LastingVideo
      participantId={participantId}
      track={{ videoType } as VideoTrack}
      isSelf={isSelf}
      isMirrored={false}
    />
  );
  render(
    <VideoPoolContext value={pool}>
      {show(1, VideoType.CAMERA, true)}
      {show(2, VideoType.CAMERA)}
      {show(3, VideoType.DESKTOP)}
    </VideoPoolContext>,
  );
  vi.advanceTimersByTime(7_000);
  // After 7 seconds nobody has been told, as the interval first fires at 8.
  expect(said).toEqual([]);
  vi.advanceTimersByTime(10_000);
  // By 17 seconds the interval has fired at 8 and 16. The camera of 2 is reported both times, the
  // screen of 3 once because its interval is cleared, and 1 never because it is the viewer's own.
  expect(said).toEqual(['not 2', 'no screen 3', 'not 2']);
  cleanup();
  // Unmounting also takes the complaint back, but only for 2: the screen's branch never sets
  // hasTold.
  expect(said.slice(3)).toEqual(['2']);
});

it('says at their tile who does not see the viewer', () => {
  openMeeting();
  receive(person(1), person(2, { name: 'Ben' }));
  // The store has to know of this before the render, which reads the participant from it.
  dispatch({ type: 'CANNOT_SEE_VIDEO_FEED', participantId: 2 });
  render(<ConnectionNote participant={ParticipantStore.get(2)!} />, { wrapper: InEnglish });
  screen.getByText("Ben doesn't see your video");
});
