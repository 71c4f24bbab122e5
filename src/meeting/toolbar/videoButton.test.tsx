// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { FeatureActions } from '@/core/features';
import { openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { InEnglish } from '@/ui/text/InEnglish';
import { VideoButtonGroup } from './DeviceButtonGroup';

afterEach(cleanup);

// Follows one rendered button through three states of the other side's switch_video_result.
it('asks a telephone to the video once, and then leaves the camera to its owner', () => {
  openMeeting({ is_p2p_call: true });
  FeatureActions.enable('FEATURE_FLAG_VIDEO');
  FeatureActions.enable('FEATURE_FLAG_SWITCH_VIDEO_CALL');
  receive(person(1, { role: 'organizer' }), person(2, { is_internet: false }));
  render(<VideoButtonGroup />, { wrapper: InEnglish });
  const asks = () => screen.queryByRole('button', { name: /Switch to video call/ }) !== null;
  // Nothing yet means the button asks; a request on record is truthy, so the ordinary camera
  // button takes over; null clears it and the button asks again.
  const results = [undefined, { requestor_id: 1 }, null];
  const seen = results.map((switch_video_result) => {
    // The first round sends no update, so it sees the call as it was set up. The later ones run
    // inside act, so the button is drawn again before it is looked for.
    if (switch_video_result !== undefined)
      act(() => update({ id: 2, msg_type: 'partial', switch_video_result }));
    return asks();
  });
  expect(seen).toEqual([true, false, true]);
});
