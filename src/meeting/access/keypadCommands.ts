import type { FeatureFlagName } from '@/core/constants';
import { Features } from '@/core/features';
import type { MessageId } from '@/locales';

export interface KeypadCommand {
  readonly keys: string;
  readonly does: MessageId;
  /** Participants have it too, not only moderators. */
  readonly isForAll?: boolean;
  readonly flag?: FeatureFlagName;
}

/** What a caller can key in during a meeting; the telephone side of the service carries it out. */
const commands: readonly KeypadCommand[] = [
  { keys: '*0', does: 'phone_controls.end_conference' },
  { keys: '*2', does: 'phone_controls.raise_or_lower_hand', isForAll: true },
  {
    keys: '*3',
    does: 'phone_controls.toggle_breakout',
    isForAll: true,
    flag: 'FEATURE_FLAG_BREAKOUT_ROOMS',
  },
  { keys: '*4', does: 'phone_controls.instructions' },
  { keys: '*5', does: 'phone_controls.locking', flag: 'FEATURE_FLAG_LOCKING' },
  { keys: '*6', does: 'phone_controls.mute_or_unmute', isForAll: true },
  { keys: '*7', does: 'phone_controls.toggle_mute_mode' },
  { keys: '*8', does: 'phone_controls.toggle_chimes' },
  { keys: '*9', does: 'phone_controls.toggle_recording' },
];

/** The commands on offer, in two columns: up to *5, and the rest. */
export function keypadCommands(leads: boolean): readonly (readonly KeypadCommand[])[] {
  const offered = commands.filter(
    ({ isForAll, flag }) => (leads || isForAll) && (!flag || Features.enabled(flag)),
  );
  return [offered.filter(({ keys }) => keys < '*6'), offered.filter(({ keys }) => keys >= '*6')];
}
