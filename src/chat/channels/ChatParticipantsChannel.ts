import { CableChannel, type ChannelStoreInfo } from '@/core/channels';
import { sliceStore } from '@/core/slices';
import { chatParticipants } from '../rooms/chatParticipants';

/** Tells who of the colleagues comes, goes, is away or wants no notices. */
class ColleaguesChannel extends CableChannel {
  constructor() {
    super('ChatParticipantsChannel');
  }
  override getStoreInfo(): ChannelStoreInfo {
    return { slice: chatParticipants, store: sliceStore };
  }
}

export const ChatParticipantsChannel = new ColleaguesChannel();
