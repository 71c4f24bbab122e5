/*
 * Shows the number of observers in layouts that have no header to say it, and gives a viewer who
 * is an observer a button for their own microphone. Feature flags decide whether the bar is there
 * at all, the participant store supplies the number and the muted state, and the count also
 * decides whether the bar can be hidden.
 */
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { ParticipantActions, ParticipantStore } from '@/meeting/state';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';

/** How many people look on unseen, where no header says it. They can begin to speak from here. */
export function ObserverBar() {
  const say = useMessage();
  const [hasStrip, hidesHeader, isObserver] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_STRIP_MODE'),
    Features.enabled('FEATURE_FLAG_HIDE_HEADER_SECTION'),
    Features.enabled('FEATURE_FLAG_OBSERVER_MODE'),
  ]);
  // There may be no current participant yet: ownId is then undefined, and the microphone button is
  // left out.
  const [count, ownId, isMuted] = useStore(ParticipantStore, () => [
    ParticipantStore.getObserversCount(),
    ParticipantStore.getCurrent()?.id,
    ParticipantStore.isCurrentMuted(),
  ]);
  // In strip mode the bar stands even with a count of 0. Where only the header is hidden, it waits
  // for the first observer.
  if (!hasStrip && !(hidesHeader && count > 0)) return null;
  const label = say(isMuted ? 'participants.muted_selectable' : 'participants.unmuted_selectable');
  // Label, look and action all follow isMuted, so a press does the opposite of the state that is
  // shown.
  const toggle = isMuted ? ParticipantActions.unmute : ParticipantActions.mute;
  const bar = (
    <div className="observer-bar">
      <span className="room__fact">
        <Text id="participants.observer.label" /> {count}
      </span>
      {isObserver && ownId !== undefined && (
        <button
          type="button"
          className={isMuted ? 'room__fact room__fact--failed' : 'room__fact'}
          title={label}
          aria-label={label}
          onClick={() => void toggle(ownId)}
        >
          <Icon name={isMuted ? 'microphone-slash' : 'microphone'} size="small" />
        </button>
      )}
    </div>
  );
  // a site may do without the bar, but not without knowing that somebody is there
  return count > 0 ? bar : <UiMapElement id={UI_MAP_IDS.STRIP_LAYOUT__OBSERVER_COUNT}>{bar}</UiMapElement>;
}
