/*
 * Plays the selected recording of the meeting and keeps up with news about its recordings. The
 * meeting's id from `CallSummaryStore` opens the channel, and a reconnection loads the summary
 * again. The player is given the same store and actions that the bar below uses, so both follow
 * one position.
 */
import { useChannelSubscription } from '@/core/channels';
import { PublishingState } from '@/core/constants/recordings';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { RecordingsChannel } from '@/recordings/list';
import { MediaPlayer } from '@/recordings/player';
import { Account } from '@/session/account';
import { Empty } from '@/ui/empty/Empty';
import { Text } from '@/ui/text';
import { CallSummaryActions, CallSummaryStore, RecordingPlayerActions, RecordingPlayerStore } from '../state';

type Props = {
  conf_key?: string | undefined;
  /** The end of the bar below: one film has one bar. */
  controlsIn: HTMLElement | null;
};

/** The meeting's recordings, one at a time. */
export function SummaryRecordings({ conf_key, controlsIn }: Props) {
  // Undefined until a meeting is there; both the subscription and the refresh wait for it.
  const id = useStore(CallSummaryStore, () => CallSummaryStore.get('id'));
  // A guest's token is left out, which leaves `conf_key` to go with the id.
  const account_token = useStore(Account, () => (Account.isGuest() ? undefined : Account.get('token')));
  useChannelSubscription(
    RecordingsChannel,
    id === undefined ? null : { conference_call_id: id, conf_key, account_token },
  );
  // What was recorded, made ready or deleted during an outage, nobody has told.
  useStore(RecordingsChannel, null, {
    event: 'CHANNEL_RECONNECTED',
    onEvent: () => id !== undefined && void CallSummaryActions.refresh(id, conf_key),
  });
  const [selected, canGoNext, canGoPrevious] = useStore(RecordingPlayerStore, () => [
    RecordingPlayerStore.selected,
    RecordingPlayerStore.canGoNext,
    RecordingPlayerStore.canGoPrevious,
  ]);
  // Has to stay below the hooks, as the selection can come and go between renders.
  if (!selected)
    return (
      <Empty className="summary__empty" icon="record" title={<Text id="call_summary.no_recordings" />} />
    );
  const { download_link, publishing_state, video_task_id } = selected;
  // The handlers for next and previous are left out altogether, not passed as undefined, when
  // there is nowhere to go.
  return (
    <MediaPlayer
      className="summary__player fs-exclude"
      url={download_link ? RequestHelper.prefixApiUrl(download_link) : ''}
      processing={publishing_state !== PublishingState.PUBLISHED}
      type={video_task_id ? 'video' : 'audio'}
      startMinimized
      disablePlayButtonOverlay
      controlsIn={controlsIn}
      {...(canGoNext && { onNextTrack: RecordingPlayerActions.next })}
      {...(canGoPrevious && { onPreviousTrack: RecordingPlayerActions.previous })}
      storeToWatch={RecordingPlayerStore}
      storeActions={RecordingPlayerActions}
    />
  );
}
