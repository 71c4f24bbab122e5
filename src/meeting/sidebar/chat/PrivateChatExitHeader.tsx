/*
 * Shows with whom the viewer writes alone, and leaves the way back to the caller through onBack.
 * The partner's id is looked up in ParticipantStore, so a new name or an end to waiting shows here
 * too.
 */
import type { ChatPartner } from '@/chat';
import { WaitingRoomStatus } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { ParticipantStore } from '@/meeting/state';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';

/** The person with whom the viewer writes alone, and the way back to all. */
export function PrivateChatExitHeader({ partner, onBack }: { partner: ChatPartner; onBack: () => void }) {
  const [name, status] = useStore(ParticipantStore, () => {
    // Somebody who is no longer in the store keeps the name that came with partner, or an empty
    // one. Their status is then undefined, so the line about waiting stays away.
    const now = ParticipantStore.get(partner.id);
    return [now?.name ?? partner.name ?? '', now?.waiting_room_status];
  });
  return (
    <div className="chat-panel__private">
      <Button look="clear" size="small" icon="long-arrow-left" onClick={onBack}>
        <Text id="chat.room_heading.private.exit" values={{ name }} />
      </Button>
      <p className="small quiet">
        <Text id="chat.info_box.private_message_seeable" values={{ name }} />
        {status === WaitingRoomStatus.WAITING && (
          <>
            <br />
            <Text id="chat.info_box.private_message_waiting_oneway" />
          </>
        )}
      </p>
    </div>
  );
}
