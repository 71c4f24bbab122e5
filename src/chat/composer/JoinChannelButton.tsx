import { type ReactNode, useState } from 'react';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { Text } from '@/ui/text';
import { ChatActions } from '../actions/ChatActions';

type Props = {
  channelId: number;
  isMember?: boolean;
  text?: ReactNode;
};

/** Joins or leaves a channel. It is busy until the list of members says so. */
export function JoinChannelButton({ channelId, isMember = false, text }: Props) {
  const [asked, setAsked] = useState<boolean>();
  return (
    <LoadingButton
      type="button"
      buttonStyle={isMember ? 'tertiary' : 'primary'}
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
