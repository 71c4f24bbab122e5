import { CableChannel, type ChannelMessage } from '@/core/channels';
import { sliceStore } from '@/core/slices';
import type { PollQuestion } from '../PollQuestion';
import { activePoll } from './activePoll';

interface AllPolls extends ChannelMessage {
  readonly records: readonly PollQuestion[];
}

/** Brings the meeting's polls, and takes what people do with them. */
class Polls extends CableChannel<{ ALL: [AllPolls] }> {
  constructor() {
    super('PollChannel');
    // After an outage, some may be gone that this page still holds.
    this.on('ALL', ({ records }) => {
      const there = new Set(records.map(({ id }) => id));
      for (const poll of activePoll.getAll()(sliceStore.getState()))
        if (!there.has(poll.id)) sliceStore.dispatch(activePoll.deleteRecord(poll));
    });
  }
  override getStoreInfo = () => ({ slice: activePoll, store: sliceStore });
}

export const PollChannel = new Polls();
