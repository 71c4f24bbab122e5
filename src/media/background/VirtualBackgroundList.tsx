/*
 * Shows the backgrounds as one group of radio buttons and, where asked, lets people delete and add
 * their own. The pictures come from VirtualBackgroundStore, filled by a request on mount, and the
 * checked one follows the settings in VideoInputStore. A click goes to chooseBackground, which
 * changes those settings, so the mark moves through the store and not through local state. Local
 * state holds just what is passing: the choice being laid, the failed request and the count of
 * retries.
 */
import { useEffect, useId, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Account } from '@/session/account';
import { IconButton } from '@/ui/button/IconButton';
import { classes } from '@/ui/classes';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { askFirst } from '@/ui/form/askFirst';
import { FormError } from '@/ui/form/FormError';
import { Icon } from '@/ui/icon/Icon';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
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

/**
 * The two flags are independent: pictures can be offered for choosing and for deleting at once.
 * canDelete also decides whether new pictures are added through the large drop zone or the small
 * tile.
 */
type Props = {
  /** False: a mere list of one's pictures, where no background can be shown. */
  canChoose?: boolean;
  /** Offers to delete one's own pictures. */
  canDelete?: boolean;
  className?: string;
};

/**
 * Asks first, then deletes, and last replaces the background in use if it was this very picture.
 */
async function remove({ id, image_url }: VirtualBackground): Promise<void> {
  const isSure = await askFirst({
    size: 'medium',
    title: <Text id="virtual_backgrounds.delete.title" />,
    children: <Text id="virtual_backgrounds.delete.description" />,
    confirm: <Text id="virtual_backgrounds.delete.confirm" />,
    confirmType: 'error',
    cancel: <Text id="buttons.cancel" />,
  });
  if (!isSure) return;
  const { error } = await VirtualBackgroundActions.destroy(id);
  if (error) {
    Toasts.error(<FormError error={error} />);
    return;
  }
  Toasts.success(<Text id="virtual_backgrounds.delete_success" />);
  // Read after the deletion, because the choice can change while the question is open. If 'a' is
  // deleted while the settings are enabled with url 'a', the new choice is enabled without a url,
  // which this list shows as blur. If 'b' is chosen, nothing changes.
  const chosen = VideoInputStore.getVBSettings();
  // the room stays hidden
  if (chosen?.enabled && chosen.url === image_url) await chooseBackground({ enabled: true });
}

/** Asks for the pictures that the viewer can choose from. */
function useBackgrounds() {
  const accountId = useStore(Account, () => Account.get('id'));
  const [backgrounds, isLoaded] = useStore(VirtualBackgroundStore, () => [
    VirtualBackgroundStore.all(),
    VirtualBackgroundStore.isLoaded(),
  ]);
  // A retry only raises this number, and the effect below runs again because it depends on it.
  const [turn, setTurn] = useState(0);
  const [hasFailed, setFailed] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each turn asks again
  useEffect(() => {
    // Without an account id there is nobody to ask for. The loading sign is tied to the same id,
    // so it doesn't turn for a request that was never sent.
    if (!accountId) return;
    let isWanted = true;
    // Takes the message of an earlier failure away while the new attempt runs.
    setFailed(false);
    void VirtualBackgroundActions.getAccountBackgrounds().then(
      ({ error }) => isWanted && setFailed(error !== undefined),
    );
    return () => {
      isWanted = false;
    };
  }, [accountId, turn]);
  return { accountId, backgrounds, isLoaded, hasFailed, retry: () => setTurn(turn + 1) };
}

/** What can stand behind people: nothing else, a blur, their company's pictures and their own. */
export function VirtualBackgroundList({ canChoose = true, canDelete = false, className }: Props) {
  const say = useMessage();
  // A name of its own for each mounted list. Radio buttons with the same name in one form exclude
  // each other, so two lists with a fixed name could uncheck one another.
  const name = useId();
  const { accountId, backgrounds, isLoaded, hasFailed, retry } = useBackgrounds();
  const canUpload = useStore(Features, () => Features.enabled('FEATURE_FLAG_CUSTOM_VIRTUAL_BACKGROUNDS'));
  const chosen = useStore(VideoInputStore, VideoInputStore.getVBSettings);
  // The value of the choice that is being laid: 'none', 'blur' or a picture's url. It marks the
  // blur or the picture as busy.
  const [pending, setPending] = useState<string>();

  // Turns the settings into the value of one radio button. No settings, or enabled false even with
  // a url, give 'none'; enabled without a url gives 'blur'; enabled with url 'x' gives 'x'.
  const current = chosen?.enabled ? (chosen.url ?? 'blur') : 'none';
  const choose = async (value: string, choice: VirtualBackgroundSettings) => {
    setPending(value);
    await chooseBackground(choice);
    // Clears the sign only if it is still this choice's. When 'a' is followed by 'b' before 'a' is
    // done, the end of 'a' finds 'b' here and leaves it.
    setPending((latest) => (latest === value ? undefined : latest));
  };
  // What all the radio buttons share. The checked state comes from the settings, so when a choice
  // can't be laid and chooseBackground puts the former one back, the mark goes back with it.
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
      {hasFailed && (
        <div className="backgrounds__zone">
          <FetchFailed onRetry={retry} />
        </div>
      )}
      {backgrounds.map((background, place) => {
        // The image's url serves as the radio button's value and as the setting, while the smaller
        // thumbnail is what the list shows.
        const { id, image_url: url, thumbnail_url: thumbnail } = background;
        // Uploads are all created under the same name, so the place tells them apart for screen
        // readers: the second one reads "Custom Background 2".
        const label = `${background.name} ${place + 1}`;
        // The delete button depends on the picture's account_id being the viewer's, so a company's
        // pictures are listed here without one.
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
                onClick={() => void remove(background)}
              />
            )}
          </div>
        );
      })}
      {accountId &&
        canUpload &&
        (canDelete ? <UploadZone accountId={accountId} /> : <UploadTile accountId={accountId} />)}
    </fieldset>
  );
}
