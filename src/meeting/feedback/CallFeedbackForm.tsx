/*
 * Collects a star rating and then either a comment or, after five stars on a site with social
 * media, an offer to tell friends. Both answers go to FeedbackActions under the same guid. The
 * form doesn't wait for those calls: their outcome comes back as events of FeedbackStore, which
 * lead to thanks or to an error toast.
 */
import { type FormEvent, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Site } from '@/session/site';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { Field } from '@/ui/form/Field';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { FeedbackActions, FeedbackStore } from './Feedback';
import { ReferFriend } from './ReferFriend';
import { StarRating, type Stars } from './StarRating';

type Props = {
  /** Names the feedback: the participant's. */
  guid: string;
  /**
   * Where given, it takes over after a comment was sent, and the form's own thanks aren't shown.
   */
  onFeedbackSent?: () => void;
};

/** Asks how sound and picture were. Stars are sent at once, words when they are ready. */
export function CallFeedbackForm({ guid, onFeedbackSent }: Props) {
  const say = useMessage();
  // Undefined until a star is pressed. Until then neither the comment field nor the referral is
  // drawn.
  const [rating, setRating] = useState<Stars>();
  const [comment, setComment] = useState('');
  const [isSubmitted, setSubmitted] = useState(false);
  const containsSocialMedia = useStore(Site, Site.containsSocialMedia);
  // The null says that no state is read here; the call only listens for the event.
  useStore(FeedbackStore, null, {
    event: 'FEEDBACK_COMMENT_SENT',
    onEvent: () => (onFeedbackSent ? onFeedbackSent() : setSubmitted(true)),
  });
  useStore(FeedbackStore, null, {
    event: 'ERROR',
    // A failed rating and a failed comment both end here. The typed comment stays in place, so it
    // can be sent again.
    onEvent: () => Toasts.error(<Text id="call_feedback.error" />),
  });
  // Each press sends a request, so going from 3 to 4 sends two. The cast holds because StarRating
  // passes on nothing but its own values from 1 to 5.
  const rate = (stars: number) => {
    setRating(stars as Stars);
    void FeedbackActions.setRating(stars, guid);
  };
  const submit = (event: FormEvent) => {
    // Otherwise the browser would submit the form itself and load the page anew.
    event.preventDefault();
    void FeedbackActions.setComment(comment, guid);
  };
  // Five stars with social media replace the comment field by the referral; four stars, or five
  // without it, keep the field. The comment is this component's state, so it survives a change of
  // stars in between.
  const refers = rating === 5 && containsSocialMedia;
  return (
    <section className="stack" aria-label={say('call_feedback.title')}>
      <p className="strong">
        <Text id="call_feedback.title" />
      </p>
      {isSubmitted ? (
        <Alert open type="success" message={<Text id="call_feedback.success" />} />
      ) : (
        <>
          <div>
            <StarRating onRatingClick={rate} />
            <p className="small quiet" role="status">
              {rating && <Text id={`call_feedback.${rating}`} />}
            </p>
          </div>
          {refers && <ReferFriend />}
          {rating && !refers && (
            <form id="comment_form" className="stack" onSubmit={submit}>
              <Field
                id="comments"
                label={<Text id="call_feedback.description" />}
                note={<Text id="call_feedback.may_contact" />}
              >
                {(control) => (
                  <textarea
                    {...control}
                    className="field__input"
                    rows={3}
                    maxLength={5000}
                    placeholder={say('call_feedback.placeholder')}
                    value={comment}
                    onChange={({ target }) => setComment(target.value)}
                  />
                )}
              </Field>
              <Button type="submit" id="comment_submit" look="tertiary">
                <Text id="call_feedback.submit" />
              </Button>
            </form>
          )}
        </>
      )}
    </section>
  );
}
