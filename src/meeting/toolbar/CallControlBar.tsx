/*
 * Lays out the controls in three groups and divides the slots between the bar and its menu.
 * useSlots drops the hidden ones, then compares the width class of the window with the until of
 * each slot; what fits becomes a button, and the rest goes to MoreMenuButton. Microphone, camera,
 * share, reactions, hand and exit are not slots, so the width does not move them into the menu.
 */
import { useStore } from '@/core/dispatcher';
import { leaveMeeting, toggleHand, useCommand } from '@/meeting/commands';
import { toggleDialpad } from '@/meeting/dialpad';
import { useHoverLock } from '@/meeting/main-area';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { chooseVideoSources } from '@/meeting/video-sources';
import { toggleAnnotation } from '@/meeting/whiteboard';
import { useHiddenElements } from '@/ui/contexts';
import { ControlBar, ControlGroup } from '@/ui/control-bar';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { useMessage } from '@/ui/text';
import { type BarSlot, leftSlots, menuSlots, rightSlots } from './barSlots';
import { CallShareButton } from './CallShareButton';
import { CommandButton } from './CommandButton';
import { AudioButtonGroup, VideoButtonGroup } from './DeviceButtonGroup';
import { useDeviceSize } from './DeviceSize';
import { MoreMenuButton } from './MoreMenuButton';
import { ReactionButton } from './ReactionButton';
import './call-control-bar.css';

/**
 * The short names do not follow the ids word for word: the id ending in HAND wraps the reactions,
 * HAND_RAISED wraps the raised hand, and REACTION_HAND wraps both.
 */
const {
  HEADER_SECTION__CONTROL_SECTION__CONTROLS_BAR__AUDIO: AUDIO,
  HEADER_SECTION__CONTROL_SECTION__CONTROLS_BAR__VIDEO: VIDEO,
  HEADER_SECTION__CONTROL_SECTION__CONTROLS_BAR__SHARE_SCREEN: SHARE,
  HEADER_SECTION__CONTROL_SECTION__CONTROLS_BAR__REACTION_HAND: SIGNS,
  HEADER_SECTION__CONTROL_SECTION__CONTROLS_BAR__HAND: REACTIONS,
  HEADER_SECTION__CONTROL_SECTION__CONTROLS_BAR__HAND_RAISED: HAND,
  HEADER_SECTION__CONTROL_SECTION__CONTROLS_BAR__EXIT: EXIT,
} = UI_MAP_IDS;

/** What stands in the bar at this width, and what has to go into its menu. */
function useSlots() {
  const size = useDeviceSize();
  // how long a button stays can depend on who leads, and on what else there is
  useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  // The results of these three calls are dropped. They are here because the until functions read
  // the same commands through look(), and the slots must be worked out again when one comes or
  // goes.
  useCommand(toggleAnnotation);
  useCommand(toggleDialpad);
  useCommand(chooseVideoSources);
  const { hiddenElements } = useHiddenElements();
  // A slot without an id cannot be hidden, and while there is no list of hidden elements
  // everything is shown.
  const isShown = ({ id }: BarSlot) => id === undefined || !hiddenElements?.includes(id);
  // Greater classes are narrower, so a slot with until Moblet (3) fits at Tablet (2) but not at
  // Mobile (4). Without until it never fits and belongs to the menu.
  const fits = ({ until }: BarSlot) => until !== undefined && size <= until();
  const [left, right] = [leftSlots.filter(isShown), rightSlots.filter(isShown)];
  // Each slot that is shown lands in exactly one place. The menu begins with what fell out of the
  // bar, left before right, and ends with its own entries.
  return {
    left: left.filter(fits),
    right: right.filter(fits),
    menu: [...left, ...right].filter((slot) => !fits(slot)).concat(menuSlots.filter(isShown)),
  };
}

/** All that the viewer can do in the room, in one line. */
export function CallControlBar() {
  const say = useMessage();
  const ownId = useStore(ConferenceCall, ConferenceCall.getParticipantId);
  const { left, right, menu } = useSlots();
  const button = ({ key, command, id }: BarSlot) => {
    const shown = <CommandButton key={key} command={command} />;
    return id === undefined ? (
      shown
    ) : (
      <UiMapElement key={key} id={id}>
        {shown}
      </UiMapElement>
    );
  };
  return (
    <ControlBar label={say('aria-label.meeting_controls')} {...useHoverLock()}>
      <ControlGroup>
        <MoreMenuButton slots={menu} />
        {left.map(button)}
        <UiMapElement id={SHARE}>
          <CallShareButton />
        </UiMapElement>
      </ControlGroup>
      <ControlGroup>
        <UiMapElement id={AUDIO}>
          <AudioButtonGroup />
        </UiMapElement>
        <UiMapElement id={VIDEO}>
          <VideoButtonGroup />
        </UiMapElement>
        <UiMapElement id={SIGNS}>
          <UiMapElement id={REACTIONS}>
            <ReactionButton />
          </UiMapElement>
          <UiMapElement id={HAND}>
            {ownId !== undefined && <CommandButton command={toggleHand} subject={ownId} />}
          </UiMapElement>
        </UiMapElement>
        <UiMapElement id={EXIT}>
          <CommandButton command={leaveMeeting} />
        </UiMapElement>
      </ControlGroup>
      <ControlGroup>{right.map(button)}</ControlGroup>
    </ControlBar>
  );
}
