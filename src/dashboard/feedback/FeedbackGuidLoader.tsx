import { useEffect, useRef } from 'react';
import { wasAsked } from '@/meeting/feedback';
import { ConferenceCall } from '@/meeting/state';
import { CallSummaryActions, CallSummaryStore } from '@/summary/state';

const WAIT_MS = 5_000;

type Props = {
  /** Gets the name of the feedback, or nothing where there is none to give. */
  setFeedbackGuid: (guid: string) => void;
};

/** Finds out how to ask about the meeting from which somebody comes. Draws nothing. */
export function FeedbackGuidLoader({ setFeedbackGuid }: Props) {
  const tell = useRef(setFeedbackGuid);
  tell.current = setFeedbackGuid;
  useEffect(() => {
    wasAsked();
    const id = ConferenceCall.isLoaded() ? ConferenceCall.get('id') : undefined;
    const end = CallSummaryStore.listen('CHANGE', () => {
      const feedback = CallSummaryStore.get('feedback');
      if (CallSummaryStore.get('id') !== id || !feedback) return;
      // People who rated the call on the page after it aren't asked again.
      tell.current(feedback.rating ? '' : (CallSummaryStore.getFeedbackGuid() ?? ''));
    });
    if (id !== undefined) CallSummaryActions.get(id);
    const timer = setTimeout(() => tell.current(''), WAIT_MS);
    return () => {
      end();
      clearTimeout(timer);
    };
  }, []);
  return null;
}
