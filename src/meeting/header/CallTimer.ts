import { useEffect, useState } from 'react';
import type { Nothing } from '@/core/dispatcher';
import { dispatch, useStore } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { isRefusal, QueryString, RequestHelper } from '@/core/requests';
import { ConferenceCall, InCallStore, ParticipantStore } from '@/meeting/state';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    TIMER_RECEIVE_START_TIME: { startTime: string };
    TIMER_RECEIVE_START_TIME_ERROR: Nothing;
  }
}

interface TimerState {
  readonly startTime: string | undefined;
}

/** Since when the meeting runs, or a webinar is broadcast. */
class CallTimer extends InCallStore<TimerState> {
  protected override handlers = this.handle({
    TIMER_RECEIVE_START_TIME: (state, { startTime }) => {
      state.startTime = startTime;
    },
    CONFERENCE_CALL_EXIT: (state) => {
      state.startTime = undefined;
    },
  });
  getStartTime = () => this.state.startTime;
}
export const CallTimerStore = new CallTimer({ startTime: undefined });

interface StartTimeQuery {
  conference_call_id: number | undefined;
  /** Asks since when it is broadcast. */
  webinar?: boolean;
}

export const Timer = {
  async getStartTime({ conference_call_id, ...query }: StartTimeQuery): Promise<void> {
    try {
      const path = `/timer/${conference_call_id}?${QueryString.stringify(query)}`;
      const { start_time } = await RequestHelper.getJSON<{ start_time: string | null }>(path);
      // nobody is in yet: it begins with the first
      if (!start_time) return;
      // an answer that comes after the call, or in the next one, is of no use
      const isHere = ConferenceCall.isLoaded() && ConferenceCall.get('id') === conference_call_id;
      if (isHere && !ConferenceCall.get('has_exited'))
        dispatch({ type: 'TIMER_RECEIVE_START_TIME', startTime: start_time });
    } catch (error) {
      dispatch({ type: 'TIMER_RECEIVE_START_TIME_ERROR' });
      if (!isRefusal(error)) sendError('api/Timer#getStartTime', error);
    }
  },
};

/** Whoever joins with a poor connection sees the time a little later, not never. */
const ASK_AGAIN_MS = 20_000;

/** Asks since when the meeting runs, until it is known: also when the viewer has come in, who may be the first. */
export function useStartTime(conference_call_id: number | undefined, webinar: boolean, isRunning: boolean) {
  const isIn = useStore(ParticipantStore, () => ParticipantStore.getCurrent()?.viewing_call === true);
  const [wasIn] = useState(isIn);
  useEffect(() => {
    if (isIn && !wasIn && isRunning && !CallTimerStore.getStartTime())
      void Timer.getStartTime({ conference_call_id, webinar });
  }, [conference_call_id, webinar, isRunning, isIn, wasIn]);
  useEffect(() => {
    if (!isRunning) return undefined;
    const ask = () => void Timer.getStartTime({ conference_call_id, webinar });
    ask();
    const timer = setInterval(() => CallTimerStore.getStartTime() ?? ask(), ASK_AGAIN_MS);
    return () => clearInterval(timer);
  }, [conference_call_id, webinar, isRunning]);
}
