import { useEffect } from 'react';
import { sliceStore } from '@/core/slices';
import type { ChatMessage } from '../messages/ChatMessage';
import { conferenceCalls } from '../rooms/conferenceCalls';

const AGAIN_MS = 300;

/** Asks for the meetings that messages tell of. One that still runs is asked for again when something was written. */
export function MessageConferencesFetcher({ messages }: { messages: readonly ChatMessage[] }) {
  useEffect(() => {
    const past = new Set(
      conferenceCalls
        .getAll()(sliceStore.getState())
        .flatMap(({ id, is_past }) => (is_past ? id : [])),
    );
    const wanted = new Set(messages.flatMap(({ conference_call_id: id }) => (id && !past.has(id) ? id : [])));
    if (wanted.size === 0) return undefined;
    let timer: ReturnType<typeof setTimeout> | undefined;
    let isOver = false;
    const ask = async () => {
      const outcome = await sliceStore.dispatch(conferenceCalls.fetch([...wanted].map((id) => ({ id }))));
      // An earlier question is still under way: this one was dropped.
      if (!outcome && !isOver) timer = setTimeout(() => void ask(), AGAIN_MS);
    };
    void ask();
    return () => {
      isOver = true;
      clearTimeout(timer);
    };
  }, [messages]);
  return null;
}
