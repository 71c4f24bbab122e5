/*
 * Shows a trash button that asks for confirmation, deletes the episode and reports the result in a
 * toast. The episode's type picks the wording, while the presence of act picks the request. The
 * parent hears through onDeleted after a success; a refusal or an error leaves it untouched.
 */
import type { Outcome } from '@/core/requests';
import { IconButton } from '@/ui/button/IconButton';
import { askFirst } from '@/ui/form/askFirst';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { type Episode, PastEpisodeAPI } from '../data';

type DeleteProps = {
  episode: Episode;
  onDeleted: () => void;
  /** How it is done, where the episode is still to come. */
  act?: (id: number) => Promise<Outcome>;
};

export function DeleteEpisodeButton({ episode, onDeleted, act }: DeleteProps) {
  // Leaving out act is what marks an episode as over, and a stream then gets an extra paragraph in
  // the dialog.
  const isOver = act === undefined;
  const say = useMessage();
  // Serves as the prefix of the message ids, so both families need the same endings. Any type but
  // "podcast" gets the stream wording.
  const kind = episode.episode_type === 'podcast' ? 'delete_episode' : 'delete_stream';
  const remove = async () => {
    const isSure = await askFirst({
      role: 'alertdialog',
      size: 'medium',
      title: <Text id={`${kind}.confirm_delete.title`} />,
      children: (
        <>
          <p>
            <Text id={`${kind}.confirm_delete.description`} />
          </p>
          {kind === 'delete_stream' && isOver && (
            <p>
              <Text
                id="delete_stream.confirm_delete.goes"
                values={{ hasEpisode: String(Boolean(episode.published_id)) }}
              />
            </p>
          )}
        </>
      ),
      confirm: <Text id="more_button.delete" />,
      confirmType: 'error',
      cancel: <Text id="buttons.cancel" />,
    });
    if (!isSure) return;
    // Failures are expected as an error in the outcome. An act that rejects instead would skip
    // both toasts, since the click handler drops the promise.
    const { error } = await (act ? act(episode.id) : PastEpisodeAPI.destroy(episode.id));
    if (error !== undefined) Toasts.error(<Text id={`${kind}.confirm_delete.error`} />);
    else {
      Toasts.success(<Text id={`${kind}.confirm_delete.successful`} />);
      onDeleted();
    }
  };
  return (
    <IconButton
      icon="trash"
      label={`${say('more_button.delete')}: ${episode.subject}`}
      onClick={() => void remove()}
    />
  );
}
