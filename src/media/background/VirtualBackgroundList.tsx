import { useEffect, useId, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { IconButton } from '@/ui/button/IconButton';
import { classes } from '@/ui/classes';
import { Icon } from '@/ui/icon/Icon';
import { Loading } from '@/ui/loading/Loading';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import type { VirtualBackgroundSettings } from '../devices/devicePayloads';
import { VideoInputStore } from '../devices/VideoInputStore';
import { chooseBackground } from './chooseBackground';
import { UploadTile, UploadZone } from './Upload';
import {
  type VirtualBackground,
  VirtualBackgroundActions,
  VirtualBackgroundStore,
} from './virtualBackgrounds';
import './virtual-backgrounds.css';

type Props = {
  /** False: a mere list of one's pictures, where no background can be shown. */
  canChoose?: boolean;
  /** Offers to delete one's own pictures. */
  canDelete?: boolean;
  className?: string;
};

async function remove({ id, image_url }: VirtualBackground): Promise<void> {
  const { error } = await VirtualBackgroundActions.destroy(id);
  const chosen = VideoInputStore.getVBSettings();
  // the room stays hidden
  if (!error && chosen?.enabled && chosen.url === image_url) await chooseBackground({ enabled: true });
}

const askToRemove = (background: VirtualBackground) =>
  ModalActions.show(
    <ConfirmModal
      title={<Text id="virtual_backgrounds.delete.title" />}
      cancel={<Text id="buttons.cancel" />}
      onCancel={ModalActions.hide}
      confirm={<Text id="virtual_backgrounds.delete.confirm" />}
      confirmType="error"
      onConfirm={() => {
        ModalActions.hide();
        void remove(background);
      }}
    >
      <Text id="virtual_backgrounds.delete.description" />
    </ConfirmModal>,
  );

/** What can stand behind people: nothing else, a blur, their company's pictures and their own. */
export function VirtualBackgroundList({ canChoose = true, canDelete = false, className }: Props) {
  const say = useMessage();
  const name = useId();
  const [backgrounds, isLoaded] = useStore(VirtualBackgroundStore, () => [
    VirtualBackgroundStore.all(),
    VirtualBackgroundStore.isLoaded(),
  ]);
  const accountId = useStore(Account, () => Account.get('id'));
  const chosen = useStore(VideoInputStore, VideoInputStore.getVBSettings);
  const [pending, setPending] = useState<string>();
  useEffect(() => {
    if (accountId) void VirtualBackgroundActions.getAccountBackgrounds();
  }, [accountId]);

  const current = chosen?.enabled ? (chosen.url ?? 'blur') : 'none';
  const choose = async (value: string, choice: VirtualBackgroundSettings) => {
    setPending(value);
    await chooseBackground(choice);
    setPending((latest) => (latest === value ? undefined : latest));
  };
  const choiceOf = (value: string, label: string, choice: VirtualBackgroundSettings) => ({
    'aria-label': label,
    type: 'radio',
    className: 'unseen',
    name,
    checked: value === current,
    onChange: () => void choose(value, choice),
  });

  return (
    <fieldset className={classes('backgrounds', className)} aria-label={say('video_preview.background')}>
      {canChoose && (
        <>
          <label className="backgrounds__item">
            <input
              {...choiceOf('none', say('select_devices_modal.virtual_background.none'), { enabled: false })}
            />
            <Icon name="NotInterested" />
            <Text id="select_devices_modal.virtual_background.none" />
          </label>
          <label className="backgrounds__item" aria-busy={pending === 'blur'}>
            <input
              {...choiceOf('blur', say('select_devices_modal.virtual_background.blur'), { enabled: true })}
            />
            <Icon name="blur" />
            <Text id="select_devices_modal.virtual_background.blur" />
          </label>
        </>
      )}
      {accountId && !isLoaded && <Loading wrapper={false} />}
      {backgrounds.map((background, place) => {
        const { id, image_url: url, thumbnail_url: thumbnail } = background;
        const label = `${background.name} ${place + 1}`;
        return (
          <div key={id} className="backgrounds__place">
            <label className="backgrounds__item" aria-busy={pending === url}>
              <input disabled={!canChoose} {...choiceOf(url, label, { enabled: true, url })} />
              <img className="backgrounds__picture" src={thumbnail} alt="" />
            </label>
            {canDelete && background.account_id === accountId && (
              <IconButton
                className="backgrounds__delete"
                icon="trash"
                size="small"
                label={`${say('virtual_backgrounds.delete.title')}: ${label}`}
                onClick={() => askToRemove(background)}
              />
            )}
          </div>
        );
      })}
      {accountId && (canDelete ? <UploadZone accountId={accountId} /> : <UploadTile accountId={accountId} />)}
    </fieldset>
  );
}
