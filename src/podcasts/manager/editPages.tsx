/*
 * Wraps `ShowForm` in three pages: one creates a show, one edits it for its host, one edits it in
 * the console. Each page gives the form a save function that talks to `ShowAPI` and returns an
 * answer, so that the form learns of errors. The pages themselves see to the success messages and
 * to where the user goes next. The two editing pages get their show from `useOwnShow`.
 */
import { useNavigate, useParams } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { Alert } from '@/ui/alert/Alert';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { NoScreen } from '@/ui/error/NoScreen';
import { FormError } from '@/ui/form/FormError';
import { Page, PageHead } from '@/ui/frames/Page';
import { Loading } from '@/ui/loading/Loading';
import { rememberPlace } from '@/ui/navigation/rememberPlace';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { editPath, showPath } from '../addresses';
import { ShowAPI } from '../data';
import { isMissing } from '../useAsked';
import { useOwnShow } from '../useOwnShow';
import { ShowForm, type ShowValues } from './ShowForm';
import '../podcasts.css';

export function CreateShowPage() {
  const navigate = useNavigate();
  const create = async (body: ShowValues, cover: File | undefined) => {
    // Taken before the first request, so that a user who went elsewhere meanwhile isn't pulled
    // back.
    const isStillHere = rememberPlace();
    const answer = await ShowAPI.create(body);
    // Without a show there is no slug to upload the cover to.
    if (answer.error !== undefined) return answer;
    const { slug } = answer.data;
    const image = cover && (await ShowAPI.uploadImage(slug, cover));
    if (image?.error !== undefined) {
      // the show is there: trying again here would make a second one
      Toasts.error(<FormError error={image.error} />);
      // Leads to the editing page, where the cover can be tried again. `replace` keeps the
      // filled-in creation form out of the history.
      if (isStillHere()) navigate(editPath(slug), { replace: true });
    } else if (isStillHere()) navigate(showPath(slug), { replace: true });
    // Still the answer about the show, so a failed cover doesn't count as a failed creation.
    return answer;
  };
  return (
    <Page kind="narrow">
      <PageHead title={<Text id="add_show.heading" />} />
      <ShowForm onSave={create} />
    </Page>
  );
}

export function EditShowPage() {
  const { slug = '' } = useParams();
  const navigate = useNavigate();
  const { phase, again, show } = useOwnShow(slug);
  const isAdmin = useStore(Account, () => Account.isAdmin());
  const save = async (body: ShowValues, cover: File | undefined) => {
    const isStillHere = rememberPlace();
    // The cover goes first here, unlike in creation: if it is refused, the fields stay unsaved and
    // the form gets the error. It also has to use the old slug, which the update may change.
    const image = cover && (await ShowAPI.uploadImage(slug, cover));
    if (image?.error !== undefined) return image;
    const answer = await ShowAPI.update(slug, body);
    if (answer.error === undefined) {
      Toasts.success(<Text id="successfully.edit.show" />);
      // The slug comes from the answer, since the saved one may differ from that in the address.
      if (isStillHere()) navigate(showPath(answer.data.slug), { replace: true });
    }
    return answer;
  };
  if (isMissing(phase)) return <NoScreen heading="show_error_page.not_found.heading" />;
  // The form is keyed by the show's id, not its slug, so news of the same show doesn't remount it
  // and typed text survives.
  return (
    <Page kind="narrow">
      <PageHead title={<Text id="edit_show.heading" />} />
      {phase.is === 'loading' ? (
        <Loading />
      ) : !show ? (
        <FetchFailed onRetry={() => void again()} />
      ) : show.locked && !isAdmin ? (
        <Alert open type="warning" message={<Text id="show_form.locked_show" />} />
      ) : (
        <ShowForm key={show.id} show={show} onSave={save} />
      )}
    </Page>
  );
}

/** The same in the console, for administrators of all podcasts of a site. The picture is the host's own matter. */
export function ShowEditPage() {
  const { slug = '' } = useParams();
  const { phase, again, show } = useOwnShow(slug);
  const save = async (body: ShowValues) => {
    // Saving leaves the user on this page, so there is no place to remember.
    const answer = await ShowAPI.update(slug, body);
    if (answer.error === undefined) Toasts.success(<Text id="successfully.edit.show" />);
    return answer;
  };
  if (phase.is === 'loading') return <Loading />;
  if (!show) return <FetchFailed onRetry={() => void again()} />;
  return (
    <>
      <PageHead title={<Text id="edit_show.heading" />} />
      <div className="page__form">
        <ShowForm key={show.id} show={show} hasCover={false} onSave={save} />
      </div>
    </>
  );
}
