import type { JSONContent } from '@tiptap/react';
import { Dispatcher } from '@/core/dispatcher';
import { keepPageWhile } from '@/core/requests';

interface Draft {
  readonly content: JSONContent;
  readonly isTeamChat: boolean;
  /** Whether it was begun while only the moderators could read it. */
  readonly isForModerators: boolean;
}

/** Words that were begun, by room: they never go along to another one. */
const drafts = new Map<number, Draft>();
keepPageWhile(() => drafts.size > 0);

/** Forgets all drafts, so that the next person or meeting finds nothing of them. */
Dispatcher.register(({ type }) => {
  if (type === 'ACCOUNT_SIGN_OUT') drafts.clear();
  if (type === 'RESET_CONFERENCE_CALL_STORES')
    for (const [roomID, { isTeamChat }] of drafts) if (!isTeamChat) drafts.delete(roomID);
});

export const draftOf = (roomID: number): Draft | undefined => drafts.get(roomID);

/** Nothing: it was sent, or taken back. */
export function keepDraft(roomID: number, draft: Draft | undefined): void {
  if (draft) drafts.set(roomID, draft);
  else drafts.delete(roomID);
}
