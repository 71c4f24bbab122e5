/*
 * Draws the picture beside a conversation. `PresenceAvatar` picks one face with `faceOf` and
 * either hands it to `One`, which adds a presence badge, or shows a number with it when more than
 * two take part. The local time in the tooltip is only worked out when the pointer enters.
 */
import { type ReactNode, useState } from 'react';
import { TIME_ONLY } from '@/core/constants';
import { getTime } from '@/core/formats';
import { sliceStore } from '@/core/slices';
import { Avatar } from '@/ui/avatar/Avatar';
import { classes } from '@/ui/classes';
import { useAccount } from '@/ui/contexts';
import { useMessage } from '@/ui/text';
import type { ChatRoomMember } from '../../rooms/ChatRoom';
import { colleagueOf, faceOf, usePresence } from '../colleagues';

/**
 * The presence number is the index into this list, so the order matters: 3 gives
 * `avatar-badge-snooze`. `RoomEntry` compares with the same 3.
 */
const LOOKS = ['offline', 'online', 'away', 'snooze'] as const;

type Props = { accounts: readonly ChatRoomMember[] };

function One({ member }: { member: ChatRoomMember }) {
  const say = useMessage();
  const { time_format_settings: settings } = useAccount();
  const presence = usePresence(member.id);
  const [title, setTitle] = useState<string>();
  // Without a known presence there is no badge, no status text and no tooltip.
  if (presence === undefined) return <Avatar name={member.name} src={member.picture_url} size="small" />;
  const status = say(`chat.user.status.${presence}`);
  /** Their time of day is worked out for whoever asks: it would be wrong a minute later. */
  const tellTime = () => {
    // Read from the store at this moment and not subscribed to, so a changed zone alone draws
    // nothing anew. Without a zone the tooltip holds just the status.
    const zone = colleagueOf(sliceStore.getState(), member.id)?.tz;
    const time = zone && getTime(null, TIME_ONLY, zone, settings);
    setTitle(time ? say('chat.user.status_with_local_time', { status, time }) : status);
  };
  return (
    <span
      className={classes('presence', `avatar-badge-${LOOKS[presence]}`)}
      title={title}
      onPointerEnter={tellTime}
    >
      <Avatar name={member.name} src={member.picture_url} size="small" />
      <span className="unseen">{status}</span>
    </span>
  );
}

/** The other one of a conversation and whether they are there; of several the first, and how many there are. */
export function PresenceAvatar({ accounts }: Props): ReactNode {
  const { id } = useAccount();
  const face = faceOf(accounts, id);
  if (!face) return <Avatar size="small" />;
  // Two accounts are the viewer and one other. With more, the number leaves one out: four accounts
  // show 3.
  if (accounts.length <= 2) return <One member={face} />;
  return (
    <span className="presence avatar-badge-multiple">
      <Avatar name={face.name} src={face.picture_url} size="small" />
      <span className="presence__more" aria-hidden="true">
        {accounts.length - 1}
      </span>
    </span>
  );
}
