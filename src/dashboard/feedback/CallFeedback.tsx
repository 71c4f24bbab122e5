import { useState } from 'react';
import { comesFromCall, FeedbackBarListener } from '@/meeting/feedback';
import { late } from '@/ui/loading/late';

// The loader reads the meeting, whose code is here only after one.
const FeedbackGuidLoader = late(async () => (await import('./FeedbackGuidLoader')).FeedbackGuidLoader);

/** Asks those who come from a meeting how it was, whether it was in this page or in a window of its own. */
export function CallFeedback() {
  const [isAsking] = useState(comesFromCall);
  const [guid, setGuid] = useState<string>();
  return (
    <>
      {isAsking && guid === undefined && <FeedbackGuidLoader setFeedbackGuid={setGuid} />}
      <FeedbackBarListener key={guid} {...(guid && { initialGuid: guid })} />
    </>
  );
}
