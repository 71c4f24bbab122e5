import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { participantCommands, useIsOffered } from '@/meeting/commands';
import type { ParticipantRecord } from '@/meeting/state';
import { CommandItem } from '@/meeting/toolbar/CommandItem';
import { IconButton } from '@/ui/button/IconButton';
import { Menu } from '@/ui/menu';
import { PopoverAnchor } from '@/ui/popover';
import { useMessage } from '@/ui/text';
import { MuteIcon } from './signs/MuteIcon';
import { NoAudioIcon } from './signs/NoAudioIcon';
import { PrivateChatIcon } from './signs/PrivateChatIcon';
import { RoleSigns } from './signs/RoleSigns';
import { StatusIcon } from './signs/StatusIcon';

/** All that can be done with somebody, in one menu. */
function MoreMenu({ participantId }: { participantId: number }) {
  const say = useMessage();
  const isOffered = useIsOffered(participantCommands, participantId);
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
  const { id, isCurrent, isStreaming } = participant;
  const isReduced = useStore(Features, () => Features.enabled('FEATURE_FLAG_HIDE_EXTRA_TILE_CONTROLS'));
  return (
    <>
      {!isReduced && <PrivateChatIcon participantId={id} />}
      {!isReduced && <MoreMenu participantId={id} />}
      {!isStreaming && <StatusIcon participant={participant} />}
      {!isReduced && <RoleSigns participant={participant} />}
      {isCurrent && <NoAudioIcon />}
      <MuteIcon participant={participant} />
    </>
  );
}
