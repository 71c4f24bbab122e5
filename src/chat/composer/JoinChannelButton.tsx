import { type ReactNode, useState } from 'react';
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
  const [asked, setAsked] = useState<boolean>();
  return (
    <LoadingButton
      type="button"
      buttonStyle={isMember || look ? 'tertiary' : 'primary'}
      className={look && isMember ? 'link small' : undefined}
      loading={asked === isMember}
      text={text ?? <Text id={isMember ? 'dashboard.chat.channels.leave' : 'dashboard.chat.channels.join'} />}
      onClick={(event) => {
        event.preventDefault();
        event.stopPropagation();
        setAsked(isMember);
        if (isMember) ChatActions.leaveChannel(channelId);
        else ChatActions.joinChannel(channelId);
      }}
    />
  );
}
