import { useEffect, useState } from 'react';
import { CallFeedbackForm, wasAsked } from '@/meeting/feedback';
import { Card } from '@/ui/card/Card';
import { Text } from '@/ui/text';
import type { CallSummary } from '../state';

/** Asks those who were there how it was, once. */
export function RateCall({ feedback }: Pick<CallSummary, 'feedback'>) {
  // The first star ends the question, not the form: a comment may follow.
  const [guid] = useState(feedback?.rating ? undefined : feedback?.guid);
  useEffect(() => {
    if (guid) wasAsked();
  }, [guid]);
  return (
    guid && (
      <Card title={<Text id="call_summary.rate_this_call" />}>
        <CallFeedbackForm guid={guid} />
      </Card>
    )
  );
}
