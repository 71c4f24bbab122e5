import { useEffect, useState } from 'react';
import { BroadcastName } from '@/core/constants';
import { BroadcastChannelHelper } from '@/core/platform';
import { late } from '@/ui/loading/late';

const FeedbackBar = late(async () => (await import('./FeedbackBar')).FeedbackBar, { failed: null });

/** A meeting that closes its own window says so here, with the name of its feedback. */
export function FeedbackBarListener({ initialGuid = '' }: { initialGuid?: string }) {
  const [guid, setGuid] = useState(initialGuid);
  useEffect(() => {
    const channel = new BroadcastChannelHelper<string>(BroadcastName.CONFERENCE_CALL_FEEDBACK);
    channel.onMessage(({ data }) => setGuid(data));
    return () => channel.close();
  }, []);
  return guid ? <FeedbackBar feedbackGuid={guid} /> : null;
}
