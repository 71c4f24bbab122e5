import { type ReactNode, useEffect, useState } from 'react';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { Text } from '@/ui/text';
import { ChatActions } from '../actions/ChatActions';

type Props = {
  channelId: number;
  isMember?: boolean;
  text?: ReactNode;
  /** "row": one of many below each other, none of which is the thing to do here. */
  look?: 'row';
};

/** Joins or leaves a channel. It is busy until the list of members says so. */
export function JoinChannelButton({ channelId, isMember = false, text, look }: Props) {
  const [isAsked, setAsked] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whoever changed it, the answer is there
  useEffect(() => setAsked(false), [isMember]);
  return (
    <LoadingButton
      type="button"
      buttonStyle={isMember || look ? 'tertiary' : 'primary'}
      className={look && isMember ? 'link small' : undefined}
      loading={isAsked}
      text={text ?? <Text id={isMember ? 'dashboard.chat.channels.leave' : 'dashboard.chat.channels.join'} />}
      onClick={(event) => {
        event.preventDefault();
        event.stopPropagation();
        setAsked(true);
        if (isMember) ChatActions.leaveChannel(channelId);
        else ChatActions.joinChannel(channelId);
      }}
    />
  );
}
