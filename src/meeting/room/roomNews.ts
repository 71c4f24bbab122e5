import type { MessageId } from '@/locales';

/** What somebody who doesn't see the room has to know about themselves. */
export interface OwnFacts {
  readonly place: 'outside' | 'inside' | 'left' | 'removed';
  readonly isMuted: boolean;
  readonly isSeen: boolean;
  readonly isSharing: boolean;
  readonly isHandUp: boolean;
}

const about = ({ isMuted, isSeen, isSharing, isHandUp }: OwnFacts): readonly MessageId[] => [
  isMuted ? 'room_voice.muted' : 'room_voice.unmuted',
  isSeen ? 'room_voice.camera_on' : 'room_voice.camera_off',
  isSharing ? 'room_voice.sharing' : 'room_voice.sharing_ended',
  isHandUp ? 'room_voice.hand_up' : 'room_voice.hand_down',
];

/** What to say after a change: at the door how one comes in, then only what has become different. */
export function roomNews(before: OwnFacts, now: OwnFacts): readonly MessageId[] {
  if (now.place === 'left' || now.place === 'removed')
    return before.place === now.place ? [] : [`room_voice.${now.place}`];
  if (now.place === 'outside') return [];
  const said = about(now);
  if (before.place !== 'inside') return ['room_voice.joined', ...said.slice(0, 2)];
  const known = about(before);
  return said.filter((id, i) => id !== known[i]);
}
