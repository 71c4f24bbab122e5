import { ResourceSlice } from '@/core/slices';
import type { PollQuestion } from '../PollQuestion';

/** What people are asked in this meeting, the newest first. The push channel fills it. */
export const activePoll = new ResourceSlice<PollQuestion>('activePoll', {
  path: '/poll_questions',
  ofMeeting: true,
});

export const getRunningPoll = activePoll.findBy({ active: true });
export const getEndedPolls = activePoll.where({ active: false });
/** Only moderators have any. */
export const getPreparedPolls = activePoll.where({ active: null });
