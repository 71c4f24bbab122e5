import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { joinSliceStore, type SliceState } from '@/core/slices';

/** The small windows over the stage, each for one task. At most one is open. */
export const CallCard = {
  START_STREAMING: 'START_STREAMING_CARD',
  START_RECORDING: 'START_RECORDING_CARD',
  CALL_CAPTION: 'CALL_CAPTION_CARD',
  DIALPAD: 'DIALPAD_CARD',
} as const;
export type CallCard = (typeof CallCard)[keyof typeof CallCard];

interface CardsState {
  readonly card: CallCard | undefined;
}

declare module '@/core/slices/sliceStore' {
  interface SliceStates {
    actionCards: CardsState;
  }
}

const slice = createSlice({
  name: 'cards',
  reducerPath: 'actionCards',
  initialState: { card: undefined } as CardsState,
  reducers: {
    show: (_, { payload }: PayloadAction<CallCard>) => ({ card: payload }),
    close: (state, { payload }: PayloadAction<CallCard>) =>
      state.card === payload ? { card: undefined } : state,
    clear: () => ({ card: undefined }),
  },
});
joinSliceStore(slice, { ofMeeting: true });

export const cards = slice.actions;
export const getOpenCard = ({ actionCards }: SliceState) => actionCards?.card;
