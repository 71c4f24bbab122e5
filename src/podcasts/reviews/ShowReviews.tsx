/*
 * Shows a show's average rating, the reviews of its listeners and the account's own rating, and
 * lets that account rate or write. Two requests feed it, one for all reviews and one for the
 * account's own, and the own one decides whether saving creates or updates. A click on a star
 * saves at once, while title and comment go through a modal; both ways end in the same `save`,
 * which asks for both lists again and then tells the parent. A guest gets the modal too, with
 * links to sign in or sign up in place of the form.
 */
import { useState } from 'react';
import { useLocation } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { type Outcome, RequestHelper, settle } from '@/core/requests';
import { Account } from '@/session/account';
import { Alert } from '@/ui/alert/Alert';
import { Avatar } from '@/ui/avatar';
import { Button } from '@/ui/button/Button';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Field } from '@/ui/form/Field';
import { FormError } from '@/ui/form/FormError';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useSaving } from '@/ui/form/useSaving';
import { Link } from '@/ui/link/Link';
import { Modal, ModalActions, ModalBody, ModalHeader, ModalTitle } from '@/ui/modal';
import { signInPath, signUpPath } from '@/ui/navigation';
import { FormattedNumber, Text, useMessage } from '@/ui/text';
import type { Show, ShowReview } from '../data';
import { ShowReviewsAPI } from '../data/ShowReviewsAPI';
import { useAsked } from '../useAsked';
import { StarRating } from './StarRating';
import './reviews.css';

const reviewsOf = (params: object) =>
  settle(() => RequestHelper.getJSON<readonly ShowReview[]>('/show_reviews', params));

/** What listeners say of a show, and what one says oneself. `onChange`: the average is another one now. */
export function ShowReviews({ show, onChange }: { show: Show; onChange: () => void }) {
  // `undefined` stands for a guest from here on: it keeps the own review from being requested and
  // turns a click on a star into the modal.
  const accountId = useStore(Account, () => (Account.isGuest() ? undefined : Account.get('id')));
  const say = useMessage();
  const [error, setError] = useState<Outcome['error']>();
  const [isSaving, setSaving] = useState(false);
  const all = useAsked(show.id, () => reviewsOf({ show_id: show.id }));
  // The account is part of the key, so signing in changes it, say from "7 undefined" to "7 42". A
  // guest is answered with an empty list and no request.
  const mine = useAsked(`${show.id} ${accountId}`, async () =>
    accountId === undefined ? { data: [] } : reviewsOf({ show_id: show.id, account_id: accountId }),
  );
  // `undefined` means either that there is no own review or that the answer isn't in yet, so
  // `rate` looks at the phase before it trusts this.
  const own = mine.phase.is === 'ready' ? mine.phase.data[0] : undefined;

  const save = async (changes: Partial<ShowReview>): Promise<Outcome> => {
    // `show_id` comes after the spread, so it wins over one in `changes`.
    const record = { ...changes, show_id: show.id };
    const answer = own ? await ShowReviewsAPI.update(own.id, record) : await ShowReviewsAPI.create(record);
    if (answer.error === undefined) {
      // Callers wait for this, so the lock in `rate` holds until both lists were asked for again.
      // Released earlier, a quick second click could still find `own` undefined and create another
      // review.
      await Promise.all([all.again(true), mine.again(true)]);
      onChange();
    }
    // A failure is returned, not thrown: `rate` puts it in the alert, and the modal's form gets it
    // as the result of its save.
    return answer;
  };
  // The modal keeps the `save` of the render that opened it, and with it that render's `own`. The
  // spread leaves `review` out altogether when there is none.
  const openForm = () =>
    ModalActions.show(
      <ReviewModal {...(own && { review: own })} isGuest={accountId === undefined} onSave={save} />,
    );
  const rate = async (rating: number) => {
    if (accountId === undefined) return openForm();
    // until one's own review is known, a second one would be made
    if (mine.phase.is === 'failed') {
      // This click is spent on asking again. The chosen rating isn't kept, so the listener has to
      // click once more when the own review is known.
      setError(mine.phase.error);
      return mine.again(true);
    }
    // Clicks are dropped, not queued, while the own review loads or a save is running.
    if (mine.phase.is === 'loading' || isSaving) return undefined;
    setSaving(true);
    // Sends the rating without title or comment. Success gives `undefined` here, which also takes
    // away the message of an earlier failure.
    setError((await save({ rating })).error);
    return setSaving(false);
  };
  return (
    <section className="reviews" aria-label={say('show_page.reviews.heading')}>
      <Alert
        open={error !== undefined}
        type="error"
        ensureVisible
        message={error !== undefined && <FormError error={error} />}
        closable
        onClosed={() => setError(undefined)}
      />
      <div className="reviews__all">
        <h2 className="title">
          <Text id="show_page.reviews.heading" />
        </h2>
        <StarRating readOnly rating={show.avg_rating} />
        <b className="strong">
          <Text id="reviews_page.number_of_reviews" values={{ numberOfReviews: show.number_of_reviews }} />
        </b>
        <p className="small quiet">
          <Text
            id="reviews_page.average_rating"
            values={{
              rating: (
                <FormattedNumber
                  value={show.avg_rating}
                  minimumFractionDigits={2}
                  maximumFractionDigits={2}
                />
              ),
            }}
          />
        </p>
        <p className="small strong reviews__own">
          <Text id="reviews_page.your_rating" />
        </p>
        <StarRating rating={own?.rating ?? 0} onRatingClick={(rating) => void rate(rating)} />
        {own && (
          <Button look="tertiary" size="small" onClick={openForm}>
            <Text
              id="reviews_page.add_comment_button"
              values={{ option: <Text id={own.title ? 'reviews_page.edit' : 'reviews_page.add'} /> }}
            />
          </Button>
        )}
      </div>
      {all.phase.is === 'failed' && <FetchFailed onRetry={() => void all.again()} />}
      {all.phase.is === 'ready' && (
        <ul>
          {all.phase.data.map(({ id, name, picture_url, rating, title, comment }) => (
            <li key={id}>
              <Avatar name={name} src={picture_url} />
              <div>
                <StarRating readOnly rating={rating} />
                {title && <h3 className="strong">{title}</h3>}
                {comment && <p>{comment}</p>}
                <p className="small quiet">{name}</p>
              </div>
            </li>
          ))}
        </ul>
      )}
    </section>
  );
}

function ReviewModal({
  review,
  isGuest,
  onSave,
}: {
  review?: ShowReview;
  isGuest: boolean;
  onSave: (changes: Partial<ShowReview>) => Promise<Outcome>;
}) {
  const saving = useSaving();
  const { pathname: place } = useLocation();
  // The three fields start from the review when the modal mounts; a later change of the prop
  // doesn't overwrite what was typed.
  const [rating, setRating] = useState(review?.rating ?? 5);
  const [title, setTitle] = useState(review?.title ?? '');
  const [comment, setComment] = useState(review?.comment ?? '');
  // A title of nothing but spaces is refused here, without a request, and the message id goes back
  // as the error. The comment may stay empty.
  const save = async () =>
    title.trim() ? onSave({ rating, title, comment }) : { error: 'reviews_modal.error.validation.title' };
  // Takes the address first and the words later, since the translated sentence supplies the words
  // of each link. Following one also hides the modal.
  const link = (to: string) => (words: React.ReactNode) => (
    <Link to={to} onClick={ModalActions.hide}>
      {words}
    </Link>
  );
  return (
    <Modal size="small" onClose={ModalActions.hide}>
      <ModalHeader>
        <ModalTitle>
          <Text id="reviews_page.modal.title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        {isGuest ? (
          <Text
            id="reviews_modal.not_logged_in"
            values={{ login_link: link(signInPath(place)), signup_link: link(signUpPath(place)) }}
          />
        ) : (
          <SavingForm saving={saving} onSave={save} onSaved={ModalActions.hide}>
            <div>
              <Text id="reviews_modal.your_rating" /> <StarRating rating={rating} onRatingClick={setRating} />
            </div>
            <TextField
              id="title"
              name="title"
              maxLength={200}
              label={<Text id="reviews_modal.title" />}
              value={title}
              onChange={({ target }) => setTitle(target.value)}
            />
            <Field label={<Text id="reviews_modal.comment" />}>
              {(control) => (
                <textarea
                  {...control}
                  className="field__input"
                  rows={4}
                  maxLength={4000}
                  value={comment}
                  onChange={({ target }) => setComment(target.value)}
                />
              )}
            </Field>
          </SavingForm>
        )}
      </ModalBody>
    </Modal>
  );
}
