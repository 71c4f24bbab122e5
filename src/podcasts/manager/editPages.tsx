import { useNavigate, useParams } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { Alert } from '@/ui/alert/Alert';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { FormError } from '@/ui/form/FormError';
import { Page, PageHead } from '@/ui/frames/Page';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { editPath, showPath } from '../addresses';
import { ShowAPI } from '../data';
import { useOwnShow } from '../useOwnShow';
import { ShowForm, type ShowValues } from './ShowForm';

export function CreateShowPage() {
  const navigate = useNavigate();
  const create = async (body: ShowValues, cover: File | undefined) => {
    const answer = await ShowAPI.create(body);
    if (answer.error !== undefined) return answer;
    const { slug } = answer.data;
    const image = cover && (await ShowAPI.uploadImage(slug, cover));
    if (image?.error !== undefined) {
      // the show is there: trying again here would make a second one
      Toasts.error(<FormError error={image.error} />);
      navigate(editPath(slug), { replace: true });
    } else navigate(showPath(slug), { replace: true });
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
    const image = cover && (await ShowAPI.uploadImage(slug, cover));
    if (image?.error !== undefined) return image;
    const answer = await ShowAPI.update(slug, body);
    if (answer.error === undefined) {
      Toasts.success(<Text id="successfully.edit.show" />);
      navigate(showPath(answer.data.slug), { replace: true });
    }
    return answer;
  };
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
