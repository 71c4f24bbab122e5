/*
 * Shows the first participant who is still being called, and compares the list before and after
 * each store change to notice who has declined.
 */
import { useRef } from 'react';
import { useStore } from '@/core/dispatcher';
import { ParticipantStore } from '@/meeting/state';
import { Notice } from '@/ui/notices/Notice';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

const findCalled = () => ParticipantStore.getAll().filter(({ is_called }) => is_called);

/** For moderators: who is being called into the meeting and hasn't answered yet, and a toast when they decline. */
export function CalledIn() {
  const called = useStore(ParticipantStore, findCalled);
  const before = useRef(called);
  useStore(ParticipantStore, null, {
    event: 'CHANGE',
    onEvent: () => {
      for (const { id } of before.current) {
        const now = ParticipantStore.getAll().find((one) => one.id === id);
        // Both conditions are needed: whoever stops being called for another reason gets no toast,
        // nor does somebody who has vanished from the list, as `now` is undefined then.
        if (now?.is_called === false && now.rsvp === 'not_attending')
          Toasts.info(<Text id="call_ended.declined" values={{ name: now.name }} />);
      }
      // Has to follow the loop, which needs the list as it was before this change.
      before.current = findCalled();
    },
  });
  const first = called[0];
  return first ? (
    <Notice icon="phone">
      <Text id="one_on_one_meeting.calling" values={{ contactName: first.name }} />
    </Notice>
  ) : null;
}
