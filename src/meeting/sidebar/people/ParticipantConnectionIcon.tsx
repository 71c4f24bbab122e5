/*
 * Chooses at most one icon for how a person is connected, and draws nothing where there is none to
 * show. The choice depends on the person and on whether anybody takes part by phone.
 */
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { type ParticipantRecord, ParticipantStore } from '@/meeting/state';
import { Icon, type IconName } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

/**
 * The first match wins, so a phone is shown as a phone even if the person also counts as viewing
 * only.
 */
function wayOf(one: ParticipantRecord, isMixed: boolean): readonly [IconName, MessageId] | undefined {
  if (one.isPhone) return ['phone', 'participants.connection_type_phone'];
  if (one.isViewingOnly && !one.isStreaming && !one.isLeft)
    return ['view-only', 'participants.no_audio_connected'];
  // where nobody has called in there is nothing to tell apart
  return one.isInternet && one.isOnCall && isMixed
    ? ['desktop', 'participants.connection_type_internet']
    : undefined;
}

/** The way by which a person takes part. */
export function ParticipantConnectionIcon({ participant }: { participant: ParticipantRecord }) {
  const say = useMessage();
  // With the first active phone participant the internet icons appear, and with the last one they
  // go again.
  const isMixed = useStore(ParticipantStore, () => ParticipantStore.getActivePhoneParticipantCount() > 0);
  const way = wayOf(participant, isMixed);
  return way ? <Icon name={way[0]} size="small" title={say(way[1])} /> : null;
}
