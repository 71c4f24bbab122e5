import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { ParticipantActions, ParticipantStore } from '@/meeting/state';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';

/** How many people look on unseen, in the strip beside another page. They can begin to speak from here. */
export function ObserverBar() {
  const say = useMessage();
  const [hasStrip, isObserver] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_STRIP_MODE'),
    Features.enabled('FEATURE_FLAG_OBSERVER_MODE'),
  ]);
  const [count, ownId, isMuted] = useStore(ParticipantStore, () => [
    ParticipantStore.getObserversCount(),
    ParticipantStore.getCurrent()?.id,
    ParticipantStore.isCurrentMuted(),
  ]);
  if (!hasStrip) return null;
  const label = say(isMuted ? 'participants.muted_selectable' : 'participants.unmuted_selectable');
  const toggle = isMuted ? ParticipantActions.unmute : ParticipantActions.mute;
  return (
    <UiMapElement id={UI_MAP_IDS.STRIP_LAYOUT__OBSERVER_COUNT}>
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
    </UiMapElement>
  );
}
