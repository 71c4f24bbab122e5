import type { Outcome } from '@/core/requests';
import { IconButton } from '@/ui/button/IconButton';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { type Episode, PastEpisodeAPI } from '../data';

type DeleteProps = {
  episode: Episode;
  onDeleted: () => void;
  /** How it is done, where the episode is still to come. */
  act?: (id: number) => Promise<Outcome>;
};

export function DeleteEpisodeButton({
  episode,
  onDeleted,
  act = (id) => PastEpisodeAPI.destroy(id),
}: DeleteProps) {
  const say = useMessage();
  const kind = episode.episode_type === 'podcast' ? 'delete_episode' : 'delete_stream';
  const remove = async () => {
    ModalActions.hide();
    const { error } = await act(episode.id);
    if (error !== undefined) Toasts.error(<Text id={`${kind}.confirm_delete.error`} />);
    else {
      Toasts.success(<Text id={`${kind}.confirm_delete.successful`} />);
      onDeleted();
    }
  };
  const ask = () =>
    ModalActions.show(
      <ConfirmModal
        role="alertdialog"
        title={<Text id={`${kind}.confirm_delete.title`} />}
        cancel={<Text id="buttons.cancel" />}
        onCancel={ModalActions.hide}
        confirm={<Text id="more_button.delete" />}
        confirmType="error"
        onConfirm={() => void remove()}
      >
        <Text id={`${kind}.confirm_delete.description`} />
      </ConfirmModal>,
    );
  return <IconButton icon="trash" label={`${say('more_button.delete')}: ${episode.subject}`} onClick={ask} />;
}
