/*
 * Draws the signs and controls at the end of a person's line from the participant record, with the
 * feature flag deciding how many there are. Most signs get the record or its id and decide for
 * themselves what to show. The menu asks the shared participantCommands whether there is anything
 * to offer before it puts its button there.
 */
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { useCommands } from '@/meeting/commands';
import type { ParticipantRecord } from '@/meeting/state';
import { CommandItem } from '@/meeting/toolbar/CommandItem';
import { IconButton } from '@/ui/button/IconButton';
import { Icon } from '@/ui/icon/Icon';
import { Menu } from '@/ui/menu';
import { PopoverAnchor } from '@/ui/popover';
import { useMessage } from '@/ui/text';
import { participantCommands } from './participantCommands';
import { NoAudioIcon } from './signs/NoAudioIcon';
import { ParticipantHandItem } from './signs/ParticipantHandItem';
import { ParticipantMuteIcon } from './signs/ParticipantMuteIcon';
import { ParticipantPinItem } from './signs/ParticipantPinItem';
import { ParticipantStatusIcon } from './signs/ParticipantStatusIcon';
import { PrivateChatIcon } from './signs/PrivateChatIcon';

/** All that can be done with somebody, in one menu. */
function MoreMenu({ participantId }: { participantId: number }) {
  const say = useMessage();
  // One command whose look() answers for this person is enough to show the button; the items then
  // get the same id as their subject.
  const isOffered = useCommands(participantCommands, (all) =>
    all.some((command) => command.look(participantId)),
  );
  // Without this, people with whom nothing can be done would get a button for an empty menu.
  if (!isOffered) return null;
  return (
    <PopoverAnchor targetClass="people__more">
      <IconButton icon="ellipsis-v" size="small" label={say('button_bar.more')} />
      <Menu>
        {participantCommands.map((command, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the commands are always the same
          <CommandItem key={place} command={command} subject={participantId} />
        ))}
      </Menu>
    </PopoverAnchor>
  );
}

/** What a person's line says of them now, and what can be done about it. The signs keep their columns. */
export function ParticipantTileControls({ participant }: { participant: ParticipantRecord }) {
  const { id, isCurrent, isStreaming, isModerator, handRaised } = participant;
  const say = useMessage();
  // With the flag on, private chat, menu, moderator sign, pin and hand go. What can remain is the
  // status, the viewer's own no-audio sign and the mute sign.
  const isReduced = useStore(Features, () => Features.enabled('FEATURE_FLAG_HIDE_EXTRA_TILE_CONTROLS'));
  // isReduced is asked twice because the status icon, which the flag doesn't touch, stands between
  // the two groups; joining them would change the order of the signs.
  return (
    <>
      {!isReduced && (
        <>
          <PrivateChatIcon participantId={id} />
          <MoreMenu participantId={id} />
        </>
      )}
      {!isStreaming && <ParticipantStatusIcon participant={participant} />}
      {!isReduced && (
        <>
          {isModerator && <Icon name="moderator" size="small" title={say('participants.moderator')} />}
          <ParticipantPinItem participant={participant} />
          {handRaised && <ParticipantHandItem participantId={id} />}
        </>
      )}
      {isCurrent && <NoAudioIcon />}
      <ParticipantMuteIcon participant={participant} />
    </>
  );
}
