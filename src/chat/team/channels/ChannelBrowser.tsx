/*
 * Lists the channels with their descriptions and numbers of members, and offers to join them or to
 * create another. The list comes from the `getChannels` selector, sorted by slug, and each row
 * works out from the channel's accounts whether the viewer is in it. A row's name links to the
 * channel's address.
 */
import { Link } from 'react-router';
import { useShallowEqualSelector } from '@/core/slices';
import { Button } from '@/ui/button/Button';
import { useAccount } from '@/ui/contexts';
import { Empty } from '@/ui/empty/Empty';
import { VirtualList } from '@/ui/list/VirtualList';
import { late } from '@/ui/loading/late';
import { ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import { JoinChannelButton } from '../../composer/JoinChannelButton';
import type { ChatRoom } from '../../rooms/ChatRoom';
import { chatRooms } from '../../rooms/chatRooms';
import { SidebarToggle } from '../pane/SidebarToggle';
import { roomAddress } from '../roomAddress';

/**
 * The dialog's code is loaded apart from this view, as many visits never create a channel.
 */
const CreateChannelModal = late(async () => (await import('./CreateChannelModal')).CreateChannelModal);

/**
 * One selector for all renders: `getChannels()` builds a new one at each call.
 */
const allChannels = chatRooms.getChannels();

/**
 * Draws from its props alone. Membership is passed in, so the row needn't know who is signed in.
 */
const ChannelRow = ({ channel, isJoined }: { channel: ChatRoom; isJoined: boolean }) => (
  <div className="channel">
    <b className="rooms__sign" aria-hidden="true">
      #
    </b>
    <div className="channel__main">
      <Link className="channel__name strong" to={roomAddress(channel)}>
        {channel.slug}
      </Link>
      {channel.description && <span className="small quiet">{channel.description}</span>}
    </div>
    <span className="small quiet">
      <Text id="dashboard.chat.channels.members" values={{ count: channel.accounts.length }} />
    </span>
    <JoinChannelButton channelId={channel.id} isMember={isJoined} look="row" />
  </div>
);

/** All channels of the company, also those that one isn't in. */
export function ChannelBrowser() {
  // Used to find the viewer among the members of each channel, and passed to the dialog, which
  // starts its choice of members with them.
  const { id: accountId } = useAccount();
  const channels = useShallowEqualSelector(allChannels);
  return (
    <>
      <header className="talk__head">
        <SidebarToggle />
        <h1 className="title">
          <Text id="dashboard.chat.channels.header" />
        </h1>
        <Button
          id="dashboard_chat_channel_create_channel"
          className="talk__end"
          onClick={() => ModalActions.show(<CreateChannelModal accountId={accountId} />)}
        >
          <Text id="dashboard.chat.channels.create_channel" />
        </Button>
      </header>
      <div className="talk__channels">
        <VirtualList
          rowCount={channels.length}
          rowRenderer={({ index }) => {
            // The index stays below `rowCount`, which is the length of this same array, so there
            // is a channel for it. One with accounts 4 and 9 counts as joined for account 9, and
            // not while the account's id is undefined.
            const channel = channels[index]!;
            return (
              <ChannelRow channel={channel} isJoined={channel.accounts.some(({ id }) => id === accountId)} />
            );
          }}
          noRowsRenderer={() => <Empty title={<Text id="dashboard.chat.channels.no_channels" />} />}
        />
      </div>
    </>
  );
}
