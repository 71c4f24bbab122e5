import { castDraft, type Draft } from 'immer';
import type { Nothing } from '@/core/dispatcher';
import { isSameValue } from '@/core/records';
import { InCallModalActions, InCallStore, ParticipantStore } from '@/meeting/state';
import type { BreakoutRoom, HelpRequest } from './BreakoutRoom';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    BREAKOUT_ROOMS_RECEIVED: { rooms: readonly BreakoutRoom[] };
    BREAKOUT_HELP_REQUESTED: Nothing;
    BREAKOUT_HELP_REQUEST_CANCELLED: Nothing;
    /** The viewer, who leads, doesn't go to this room now. It goes on waiting for others. */
    BREAKOUT_HELP_DECLINED: { breakoutId: number };
    ALL_ROOMS_CLOSING: Nothing;
    ONE_ON_ONE: Nothing;
    SENDING_OTHERS_TO_PRIMARY: Nothing;
    /** The host has closed the window without opening the rooms that they had planned. */
    BREAKOUT_PLAN_KEPT: { plan: readonly BreakoutRoom[]; meeting: number | undefined };
  }
}

interface State {
  readonly rooms: readonly BreakoutRoom[];
  /** The rooms that are over. An answer which was on its way when one closed still names it. */
  readonly closed: readonly number[];
  /** The viewer has asked the moderators to come. */
  readonly helpRequested: boolean;
  /** The rooms that wait for the viewer's answer, the first to ask first. */
  readonly calls: readonly HelpRequest[];
  readonly plan: readonly BreakoutRoom[];
}

const isOf = (id: number | undefined) => (call: HelpRequest) =>
  id === undefined || isSameValue(call.breakout.id, id);

/** The rooms beside the meeting, as its moderators see them, and what the viewer wants from there. */
class Breakouts extends InCallStore<State> {
  protected override handlers = this.handle({
    BREAKOUT_ROOMS_RECEIVED: (state, { rooms }) => {
      state.rooms = castDraft(rooms.filter(({ id }) => !state.closed.includes(Number(id))));
      // the host may have closed the window before they were open, with the plan still in it
      if (rooms.length > 0) state.plan = [];
    },
    BREAKOUT_CLOSED: (state, { breakoutId }) => {
      state.closed.push(Number(breakoutId));
      state.rooms = state.rooms.filter(({ id }) => !isSameValue(id, breakoutId));
      this.#endCall(state, breakoutId);
    },
    ALL_ROOMS_CLOSING: (state) => {
      for (const room of state.rooms) room.closing = true;
    },
    BREAKOUT_PLAN_KEPT: (state, { plan }) => {
      state.plan = castDraft(plan);
    },

    BREAKOUT_HELP_REQUESTED: (state) => {
      state.helpRequested = true;
    },
    BREAKOUT_HELP_REQUEST_CANCELLED: (state) => {
      state.helpRequested = false;
    },
    BREAKOUT_HELP_REQUEST: (state, { data }) => {
      if (!ParticipantStore.isCurrentModerator()) return;
      const request = data as HelpRequest;
      for (const room of state.rooms)
        if (isSameValue(room.id, request.breakout.id)) room.help_requested = true;
      state.calls = [...state.calls.filter((call) => !isOf(request.breakout.id)(call)), request];
      InCallModalActions.showBreakoutHelpRequest();
    },
    BREAKOUT_HELP_DECLINED: (state, { breakoutId }) => this.#endCall(state, breakoutId),
    BREAKOUT_CANCEL_HELP_REQUEST: (state, { breakoutId }) => {
      // somebody has come to the viewer's own room
      state.helpRequested = false;
      for (const room of state.rooms)
        if (breakoutId === undefined || isSameValue(room.id, breakoutId)) room.help_requested = false;
      this.#endCall(state, breakoutId);
    },
  });

  /** The question goes with the last call, also where it still waits behind another dialog. */
  #endCall(state: Draft<State>, id: number | undefined): void {
    state.calls = state.calls.filter((call) => !isOf(id)(call));
    if (state.calls.length === 0) InCallModalActions.hideBreakoutHelpRequest();
  }

  getRooms = () => this.state.rooms;
  getHelpRequested = () => this.state.helpRequested;
  getCalls = () => this.state.calls;
  getPlan = () => this.state.plan;
}

export const BreakoutStore = new Breakouts({
  rooms: [],
  closed: [],
  helpRequested: false,
  calls: [],
  plan: [],
});
