import { type MouseEvent, useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { ParticipantStore, SidebarActions, SidebarStore } from '@/meeting/state';
import { Colon, Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { getRunningPoll } from './activePoll';
import { LatePollPanel } from './LatePollPanel';
import { isOwnVote } from './PollActions';
import { pollSidebar } from './pollSidebar';

const SHOWN_MS = 10_000;
const LONGEST = 30;
const shortened = (question: string) => {
  const letters = [...question];
  return letters.length > LONGEST ? `${letters.slice(0, LONGEST).join('')}...` : question;
};

/** Whoever comes by keyboard goes on at the answers: the notice that they pressed is gone. */
function openPoll({ detail: clicks }: MouseEvent): void {
  SidebarActions.showPoll();
  if (clicks === 0) requestAnimationFrame(() => document.querySelector<HTMLElement>('.poll__vote')?.focus());
}

/** Tells people that they are asked something, wherever the button of the polls stands. */
export function PollNews() {
  const poll = useShallowEqualSelector(getRunningPoll);
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  const isOpen = useStore(SidebarStore, SidebarStore.isPollOpen);
  const id = poll?.id;
  const isNews = poll !== undefined && !isModerator && !isOpen && !poll.answers.some(isOwnVote);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each poll is announced once
  useEffect(() => {
    // what somebody was writing is there again when this one is over
    sliceStore.dispatch(pollSidebar.updateCreatingPoll(false));
    if (!isNews) return undefined;
    sliceStore.dispatch(pollSidebar.updateShowBadge(true));
    LatePollPanel.fetch().catch(() => undefined);
    const toast = Toasts.default(
      <span>
        <Text id="toast.new_poll_launched" />
        <Colon />
        <strong className="fs-exclude">"{shortened(poll.question)}"</strong>{' '}
        <span className="link">
          <Text id="button_bar.vote" />
        </span>
      </span>,
      {
        theme: 'dark',
        position: 'top-right',
        autoClose: SHOWN_MS,
        icon: false,
        onClick: openPoll,
      },
    );
    return () => {
      Toasts.dismiss(toast);
      sliceStore.dispatch(pollSidebar.updateShowBadge(false));
    };
  }, [id, isModerator]);
  useEffect(() => {
    if (isOpen) sliceStore.dispatch(pollSidebar.updateShowBadge(false));
  }, [isOpen]);
  return null;
}
