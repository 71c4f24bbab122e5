import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { joinSliceStore, type SliceState } from '@/core/slices';

interface PollSidebarState {
  /** The poll that a moderator is writing. */
  readonly question: string;
  readonly answers: readonly string[];
  readonly anonymousVoting: boolean;
  readonly showEveryoneResults: boolean;
  /** Whether the form for a new poll is open. */
  readonly creatingPoll: boolean;
  /** Whether the new poll is on its way. */
  readonly launchClicked: boolean;
  /** Whether a poll has begun that the viewer hasn't looked at. */
  readonly showBadge: boolean;
}

declare module '@/core/slices/sliceStore' {
  interface SliceStates {
    pollSidebar: PollSidebarState;
  }
}

const EMPTY = {
  question: '',
  answers: ['', ''],
  anonymousVoting: false,
  showEveryoneResults: false,
  creatingPoll: false,
};
const initialState: PollSidebarState = { ...EMPTY, launchClicked: false, showBadge: false };

const set =
  <K extends keyof PollSidebarState>(key: K) =>
  (state: PollSidebarState, { payload }: PayloadAction<PollSidebarState[K]>): PollSidebarState => ({
    ...state,
    [key]: payload,
  });

const slice = createSlice({
  name: 'pollSidebar',
  initialState,
  reducers: {
    updateQuestion: set('question'),
    updateAnswers: set('answers'),
    updateAnonymousVoting: set('anonymousVoting'),
    updateShowEveryoneResults: set('showEveryoneResults'),
    updateCreatingPoll: set('creatingPoll'),
    updateLaunchClicked: set('launchClicked'),
    updateShowBadge: set('showBadge'),
    resetQuestionAndAnswers: (state) => ({ ...state, ...EMPTY }),
  },
});
joinSliceStore(slice, { ofMeeting: true });

export const pollSidebar = slice.actions;
export const getPollSidebar = (state: SliceState): PollSidebarState => state.pollSidebar ?? initialState;
