/*
 * Draws the buttons that lie over a participant's tile. Every button stands for a command:
 * useCommand gives the command's look for this participant, Item turns that look into an icon
 * button or into nothing, and a click goes back to the command with the same participant id. Which
 * commands are offered depends on how many participants are visible. Where the feature flag
 * reduces the controls, the list is skipped altogether.
 */
import type { ReactNode } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { meetOneOnOne } from '@/meeting/breakout/meetOneOnOne';
import {
  type Command,
  type CommandLook,
  removeParticipant,
  switchToVideo,
  toggleHand,
  togglePin,
  toggleVideo,
  useCommand,
} from '@/meeting/commands';
import { ParticipantStore } from '@/meeting/state';
import { ParticipantIconButton } from '@/ui/avatar';
import { UI_MAP_IDS, UiMapElement, type UiMapId } from '@/ui/hideable';

const {
  PARTICIPANT_SECTION__PARTICIPANT_TILE_OVERLAY__CHANGE_VIDEO: CHANGE_VIDEO,
  PARTICIPANT_SECTION__PARTICIPANT_TILE_OVERLAY__CHANGE_PIN: CHANGE_PIN,
  PARTICIPANT_SECTION__PARTICIPANT_TILE_OVERLAY__CHANGE_RAISED_HAND: CHANGE_RAISED_HAND,
  PARTICIPANT_SECTION__PARTICIPANT_TILE_OVERLAY__BLOCK: BLOCK,
} = UI_MAP_IDS;

/** What a tile offers, and the number by which a site can hide it. */
const offers: readonly { command: Command<number>; hideable?: UiMapId }[] = [
  { command: switchToVideo },
  { command: togglePin, hideable: CHANGE_PIN },
  { command: toggleHand, hideable: CHANGE_RAISED_HAND },
  { command: removeParticipant, hideable: BLOCK },
];
/** Two who are among themselves need no room for two. */
const offersInGroup: typeof offers = [...offers, { command: meetOneOnOne }];

/**
 * No look means no button at all, whereas a look that isn't possible still gives one, disabled.
 * The label stands in where a look has no tooltip.
 */
function Item({ look, hideable, onClick }: { look?: CommandLook; hideable?: UiMapId; onClick: () => void }) {
  if (!look) return null;
  const button: ReactNode = (
    <ParticipantIconButton
      iconName={look.icon}
      text={look.tooltip ?? look.label}
      isActive={look.state === 'hand'}
      isSelectable
      disabled={!look.isPossible}
      onClick={onClick}
    />
  );
  return hideable ? <UiMapElement id={hideable}>{button}</UiMapElement> : button;
}

/**
 * A component for each offer lets useCommand run once per component, so the list may grow or
 * shrink without changing the number of hooks in the overlay.
 */
function Offer({ command, hideable, participantId }: (typeof offers)[number] & { participantId: number }) {
  const look = useCommand(command, participantId);
  return <Item look={look} hideable={hideable} onClick={() => command.press(participantId)} />;
}

function OwnCamera() {
  const look = useCommand(toggleVideo);
  return <Item look={look} hideable={CHANGE_VIDEO} onClick={() => toggleVideo.press()} />;
}

type Props = { participantId: number; isCurrent: boolean };

/** What can be done with somebody, in the corner of their picture. Some sites leave only the own camera. */
export function ParticipantTileOverlay({ participantId, isCurrent }: Props) {
  const isReduced = useStore(Features, () => Features.enabled('FEATURE_FLAG_HIDE_EXTRA_TILE_CONTROLS'));
  const isGroup = useStore(ParticipantStore, () => ParticipantStore.getVisibleCount() > 2);
  // This return must stay below both useStore calls, since hooks have to run on every render. On
  // anybody else's tile it gives false, which draws nothing.
  if (isReduced) return isCurrent && <OwnCamera />;
  // With two visible there are four offers, with three meetOneOnOne joins as the fifth. It comes
  // last, so the keys 0 to 3 mean the same commands in both lists.
  return (isGroup ? offersInGroup : offers).map((offer, place) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the offers are always the same
    <Offer key={place} {...offer} participantId={participantId} />
  ));
}
