/*
 * Loads one company's pictures into the shared store and shows them with a drop zone for new ones
 * and a delete button on each. The store supplies the pictures, while a local phase tells whether
 * the latest request is under way, answered or failed. Uploading and deleting both run through the
 * one saving state handed to the form, which also marks the drop zone as loading.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { IconButton } from '@/ui/button/IconButton';
import { DropZone } from '@/ui/drop/DropZone';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { askFirst } from '@/ui/form/askFirst';
import { SavingForm } from '@/ui/form/SavingForm';
import { useSaving } from '@/ui/form/useSaving';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';
import {
  type VirtualBackground,
  VirtualBackgroundActions,
  VirtualBackgroundStore,
} from './virtualBackgrounds';
import './virtual-backgrounds.css';

/** The pictures that a company offers all its people: its administrator adds them and takes them away. */
export function CompanyBackgrounds({ company }: { company: number }) {
  const say = useMessage();
  const saving = useSaving('virtual_backgrounds.upload_success');
  const all = useStore(VirtualBackgroundStore, () => VirtualBackgroundStore.all());
  // The phase belongs to the request and not to the store: the store can already be filled by
  // another list while this company's answer is still due.
  const [phase, setPhase] = useState<'loading' | 'ready' | 'failed'>('loading');
  // Counts the attempts. Raising it, say from 0 to 1 on a retry, changes the effect's dependencies
  // and so sends the request again.
  const [turn, setTurn] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each turn asks again
  useEffect(() => {
    // Cleared by the cleanup when the company or the turn changes or the component goes away. A
    // late answer to the earlier request then can't set the phase of the newer one.
    let isWanted = true;
    setPhase('loading');
    void VirtualBackgroundActions.getOrganizationBackgrounds(company).then(
      ({ error }) => isWanted && setPhase(error ? 'failed' : 'ready'),
    );
    return () => {
      isWanted = false;
    };
  }, [company, turn]);

  // Takes the first dropped file and ignores the others. The organization_id makes the picture the
  // company's; an account_id would make it one person's.
  const upload = ([file]: File[]) =>
    void saving.save(() =>
      VirtualBackgroundActions.create({ name: 'Custom Background', file, organization_id: company }),
    );
  async function remove({ id }: VirtualBackground) {
    const isSure = await askFirst({
      title: <Text id="virtual_backgrounds.delete.title" />,
      children: <Text id="virtual_backgrounds.delete.organization_description" />,
      confirm: <Text id="virtual_backgrounds.delete.organization_confirm" />,
      confirmType: 'error',
      cancel: <Text id="buttons.cancel" />,
    });
    // Deleting brings its own success message, since the one given to useSaving speaks of an
    // upload.
    if (isSure)
      await saving.save(() => VirtualBackgroundActions.destroy(id), 'virtual_backgrounds.delete_success');
  }
  // The store may still hold the pictures of another list.
  const pictures = all.filter(({ organization_id }) => organization_id === company);
  // The drop zone stands in every phase, so a picture can be added even while the list loads or
  // after it failed. A company without pictures gets no list element at all.
  return (
    <SavingForm saving={saving}>
      <DropZone
        id="upload-background"
        title={<Text id="virtual_backgrounds.drop_here" />}
        note={<Text id="virtual_backgrounds.supported_files" />}
        loading={saving.isSaving}
        onDrop={upload}
      />
      {phase === 'loading' && <Loading wrapper={false} />}
      {phase === 'failed' && <FetchFailed onRetry={() => setTurn(turn + 1)} />}
      {phase === 'ready' && pictures.length > 0 && (
        <ul className="backgrounds" aria-label={say('virtual_backgrounds.title')}>
          {pictures.map((background, place) => (
            <li key={background.id} className="backgrounds__place">
              <div className="backgrounds__item">
                <img
                  className="backgrounds__picture"
                  src={background.thumbnail_url}
                  alt={`${background.name} ${place + 1}`}
                />
              </div>
              <IconButton
                className="backgrounds__delete"
                icon="trash"
                size="small"
                label={`${say('virtual_backgrounds.delete.title')}: ${background.name} ${place + 1}`}
                onClick={() => void remove(background)}
              />
            </li>
          ))}
        </ul>
      )}
    </SavingForm>
  );
}
