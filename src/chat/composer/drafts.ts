import type { JSONContent } from '@tiptap/react';
import { SessionKeys } from '@/core/constants';
import { Dispatcher } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { keepPageWhile } from '@/core/requests';
import { Account } from '@/session/account';

interface Draft {
  readonly content: JSONContent;
  readonly isTeamChat: boolean;
  /** Whether it was begun while only the moderators could read it. */
  readonly isForModerators: boolean;
}
interface Stored {
  readonly accountId: number;
  readonly drafts: readonly (readonly [roomID: number, draft: Draft])[];
}

/** A tab's storage holds some five million characters, and has other things to keep too. */
const MOST_STORED = 1_000_000;

/** Words that were begun, by room: they never go along to another one. */
const drafts = new Map<number, Draft>();
let isBroughtBack = false;

const accountId = () => (Account.isLoaded() && !Account.isGuest() ? Account.get('id') : undefined);
const stored = () => JSON.stringify({ accountId: accountId(), drafts: [...drafts] });
const fitsStorage = () =>
  accountId() !== undefined && !Platform.session.isBlocked() && stored().length <= MOST_STORED;

/** What the page before this one left, for the same person alone. */
function bringBack(): void {
  const id = accountId();
  if (isBroughtBack || id === undefined) return;
  isBroughtBack = true;
  const left = JSON.parse(Platform.getSessionValue(SessionKeys.CHAT_DRAFTS, 'null')) as Stored | null;
  Platform.clearSessionValue(SessionKeys.CHAT_DRAFTS);
  if (left?.accountId === id) for (const [roomID, draft] of left.drafts) drafts.set(roomID, draft);
}

/** Drafts outlive their page: each new release loads another one, and so does whoever presses "Try again". */
globalThis.addEventListener?.('pagehide', () => {
  if (accountId() === undefined) return;
  bringBack();
  if (drafts.size > 0 && fitsStorage()) Platform.setSessionValue(SessionKeys.CHAT_DRAFTS, stored());
  else Platform.clearSessionValue(SessionKeys.CHAT_DRAFTS);
});
keepPageWhile(() => drafts.size > 0 && !fitsStorage());

/** Forgets all drafts, so that the next person or meeting finds nothing of them. */
Dispatcher.register(({ type }) => {
  if (type === 'ACCOUNT_SIGN_OUT') drafts.clear();
  if (type === 'RESET_CONFERENCE_CALL_STORES')
    for (const [roomID, { isTeamChat }] of drafts) if (!isTeamChat) drafts.delete(roomID);
});

export function draftOf(roomID: number): Draft | undefined {
  bringBack();
  return drafts.get(roomID);
}

/** Nothing: it was sent, or taken back. */
export function keepDraft(roomID: number, draft: Draft | undefined): void {
  if (draft) drafts.set(roomID, draft);
  else drafts.delete(roomID);
}
