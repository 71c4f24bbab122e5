import { ConferenceMode } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { openModeratorControls, toggleIncomingVideo, useCommand } from '@/meeting/commands';
import { modeIcons } from '@/meeting/moderation/modeIcons';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { classes } from '@/ui/classes';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Icon, type IconName } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';

type Props = { icon: IconName; label: MessageId; tooltip: MessageId; hideLabel?: boolean };

/** A fact about the meeting. For those who decide it, it is also the way to change it. */
function Mark({ icon, label, tooltip, hideLabel = false }: Props) {
  const say = useMessage();
  const canChange = useCommand(openModeratorControls)?.isPossible === true;
  const content = (
    <>
      <Icon name={icon} size="small" />
      <span className={hideLabel ? 'unseen' : 'room__word'}>
        <Text id={label} />
      </span>
    </>
  );
  return canChange ? (
    <button
      type="button"
      className={classes('room__fact', hideLabel && 'call-header__usual')}
      title={say(tooltip)}
      onClick={() => openModeratorControls.press()}
    >
      {content}
    </button>
  ) : (
    <span className="room__fact" title={say(tooltip)}>
      {content}
    </span>
  );
}

/** The mark of a meeting that is locked, or that needs a passcode. */
export function DoorMark() {
  const [isLocked, isSecured] = useStore(ConferenceCall, () => [
    ConferenceCall.isLocked(),
    ConferenceCall.isSecured(),
  ]);
  if (isLocked) return <Mark icon="lock" label="button_bar.locked" tooltip="button_bar.locked_tooltip" />;
  if (!isSecured) return null;
  return <Mark icon="key" label="button_bar.secured" tooltip="button_bar.secured_tooltip" />;
}

/** The viewer does without the pictures of the others: a press brings them back. */
export function NoVideosMark() {
  const say = useMessage();
  const look = useCommand(toggleIncomingVideo);
  if (look?.state !== 'off') return null;
  return (
    <button
      type="button"
      className="room__fact"
      title={say(look.label)}
      onClick={() => toggleIncomingVideo.press()}
    >
      <Icon name={look.icon} size="small" />
      <span className="room__word">
        <Text id="button_bar.incoming_video.disabled" />
      </span>
    </button>
  );
}

/** How many listen without a tile. Nothing hides it, as nothing hides a recording. */
export function ObserversMark() {
  const say = useMessage();
  const count = useStore(ParticipantStore, ParticipantStore.getObserversCount);
  if (count === 0) return null;
  return (
    <span className="room__fact room__fact--live" title={say('participants.observer.label')}>
      <Icon name="eye" size="small" />
      <span className="room__word">
        <Text id="participants.observer.label" />
      </span>
      {count}
    </span>
  );
}

/**
 * Who may speak. That everybody may is worth a word to nobody but those who can change it: on a phone they do so in the
 * menu, where nobody takes the sign for the chat.
 */
export function ModeMark({ isModerator }: { isModerator: boolean }) {
  const mode = useStore(ConferenceCall, ConferenceCall.getMuteMode);
  const isOpen = mode === ConferenceMode.CONVERSATION_MODE;
  if (!mode || (isOpen && !isModerator)) return null;
  const name = mode.toLowerCase() as Lowercase<ConferenceMode>;
  return (
    <UiMapElement id={UI_MAP_IDS.BUTTON_BAR_MUTE_MODE}>
      <Mark
        icon={modeIcons[mode]}
        label={`button_bar.mute_mode.${name}`}
        tooltip={
          name === 'focus_mode' && isModerator
            ? 'button_bar.mute_mode.tooltip.focus_mode.moderator'
            : `button_bar.mute_mode.tooltip.${name}`
        }
        hideLabel={isOpen}
      />
    </UiMapElement>
  );
}
