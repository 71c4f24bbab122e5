/*
 * Shows moderators a notice, with a sound, when the number of people waiting grows while the list
 * of people is closed. The effect compares the count with the one before it; a rise brings back a
 * notice that was closed. For one person the notice offers answers on the spot, for several only
 * the way to the list.
 */
import { type MouseEvent, useEffect, useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { MediaHelpers } from '@/media';
import { letIn, writeToParticipant } from '@/meeting/commands';
import { ConferenceCall, ParticipantStore, SidebarActions, SidebarStore } from '@/meeting/state';
import { Notice, NoticeAction } from '@/ui/notices/Notice';
import { Text } from '@/ui/text';

/** Whoever comes by keyboard goes on among those who wait: the button that they pressed is gone. */
function seeWaitingRoom({ detail: clicks }: MouseEvent<HTMLElement>): void {
  // The list has to be opened first, because the button that gets the focus is inside it.
  SidebarActions.showParticipantsList();
  // A click made by keyboard has a detail of 0, one by mouse at least 1. The focus waits for the
  // next frame so that the list can be drawn, and nothing happens if no button is found.
  if (clicks === 0)
    requestAnimationFrame(() =>
      document.querySelector<HTMLElement>('.people__waiting button')?.focus({ preventScroll: true }),
    );
}

/** Tells moderators that somebody stands at the door, while they don't look at the list of people. */
export function WaitingParticipantToast() {
  const [isClosed, setClosed] = useState(false);
  const [waiting, isModerator] = useStore(ParticipantStore, () => [
    ParticipantStore.getWaitingRoom(),
    ParticipantStore.isCurrentModerator(),
  ]);
  const isListOpen = useStore(SidebarStore, SidebarStore.isParticipantListOpen);
  // Starts at 0, so people who are already waiting when this mounts count as new.
  const before = useRef(0);
  const count = waiting.length;
  useEffect(() => {
    const hasGrown = count > before.current;
    // Noted before the early return: if two came while the viewer was no moderator, becoming one
    // compares 2 with 2 and doesn't ring. Falls are noted too, so going from 3 to 1 and then to 2
    // rings again.
    before.current = count;
    if (!hasGrown || !isModerator) return;
    setClosed(false);
    // the open list rings by itself
    if (!SidebarStore.isParticipantListOpen())
      void MediaHelpers.playSound(ConferenceCall.get('entry_prompt_url'));
  }, [count, isModerator]);

  const [first] = waiting;
  if (!first || !isModerator || isClosed || isListOpen) return null;
  const only = count === 1 ? first : undefined;
  // Closes the notice right after the answer, without waiting for the person to leave the store's
  // list.
  const answer = (act: () => void) => () => {
    act();
    setClosed(true);
  };
  return (
    <Notice
      kind="waiting"
      icon="user-add"
      onClose={() => setClosed(true)}
      actions={
        <>
          <NoticeAction isMain={!only} onClick={seeWaitingRoom}>
            <Text id="toast.see_waiting_room" />
          </NoticeAction>
          {only && !only.isPhone && (
            <NoticeAction onClick={answer(() => writeToParticipant.press(only.id))}>
              <Text id="toast.message" />
            </NoticeAction>
          )}
          {only && (
            <NoticeAction isMain onClick={answer(() => letIn.press(only.id))}>
              <Text id="toast.admit" />
            </NoticeAction>
          )}
        </>
      }
    >
      <span className="fs-exclude">
        {only ? (
          <Text id="toast.name_waiting_to_join" values={{ name: only.name }} />
        ) : (
          <Text id="toast.number_waiting_to_join" values={{ n: count }} />
        )}
      </span>
    </Notice>
  );
}
