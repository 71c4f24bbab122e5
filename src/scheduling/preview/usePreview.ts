import { useCallback, useEffect, useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { isRefusal, RequestHelper, settle } from '@/core/requests';
import { UpcomingConferencesStore } from '@/upcoming';
import type { InvitedPerson, PreviewedConference } from './PreviewedConference';

export interface Preview {
  readonly conference: PreviewedConference;
  /** Only the organizer is told who is invited. */
  readonly people: readonly InvitedPerson[] | undefined;
}
type State = { readonly id: number; readonly preview?: Preview; readonly hasFailed?: boolean };

const fetchPreview = async (id: number, isOwn: boolean, isWebinar: boolean): Promise<Preview> => {
  const [conference, people, registration] = await Promise.all([
    RequestHelper.getJSON<PreviewedConference>('/conf/show_conference', { id }),
    isOwn
      ? RequestHelper.getJSON<readonly InvitedPerson[]>('/participants', { conference_call_id: id })
      : undefined,
    isOwn && isWebinar && RequestHelper.getJSON<object>('/conf/webinar_registration_url', { id }),
  ]);
  return { conference: { ...conference, ...registration }, people };
};

/**
 * Asks for a meeting as its invitation tells it, and again when it changes. It is kept here alone: the stores of the
 * meeting that somebody is in, and of team chat, stay as they are.
 */
export function usePreview(id: number, isOwn: boolean, isWebinar: boolean) {
  const [state, setState] = useState<State>({ id });
  const turn = useRef(0);
  const load = useCallback(async () => {
    turn.current += 1;
    const mine = turn.current;
    const { data } = await settle(() => fetchPreview(id, isOwn, isWebinar), {
      fail(_, error) {
        // a meeting that was just cancelled is no fault of the client
        if (!isRefusal(error)) sendError('scheduling/preview', error);
      },
    });
    if (mine !== turn.current) return;
    // What is there stays when it can't be asked for again.
    setState((before) => (data ? { id, preview: data } : { ...before, id, hasFailed: true }));
  }, [id, isOwn, isWebinar]);
  useEffect(() => {
    setState({ id });
    void load();
    return () => {
      turn.current += 1;
    };
  }, [id, load]);
  useStore(UpcomingConferencesStore, null, {
    event: 'UPCOMING_CONFERENCES_UDPATED',
    onEvent: ({ conferenceCallIds }) => {
      // After an outage nobody can say which.
      if (!conferenceCallIds || conferenceCallIds.includes(id)) void load();
    },
  });
  const retry = () => {
    setState({ id });
    void load();
  };
  return { ...(state.id === id ? state : { id }), retry } as State & { retry: () => void };
}
