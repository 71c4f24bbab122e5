import { useEffect } from 'react';
import { sliceStore } from '@/core/slices';
import type { ChatMessage } from '../messages/ChatMessage';
import { conferenceCalls } from '../rooms/conferenceCalls';

/** Asks for the meetings that messages tell of. One that still runs is asked for again when something was written. */
export function MessageConferencesFetcher({ messages }: { messages: readonly ChatMessage[] }) {
  useEffect(() => {
    const past = new Set(
      conferenceCalls
        .getAll()(sliceStore.getState())
        .flatMap(({ id, is_past }) => (is_past ? id : [])),
    );
    const wanted = new Set(messages.flatMap(({ conference_call_id: id }) => (id && !past.has(id) ? id : [])));
    sliceStore.dispatch(conferenceCalls.fetchAll([...wanted].map((id) => ({ id }))));
  }, [messages]);
  return null;
}
