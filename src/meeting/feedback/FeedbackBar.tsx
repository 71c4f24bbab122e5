import { useEffect, useState } from 'react';
import { BroadcastName } from '@/core/constants';
import { BroadcastChannelHelper } from '@/core/platform';
import { NotificationBar } from '@/ui/bar/NotificationBar';
import { Loading } from '@/ui/loading/Loading';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import { CallFeedbackForm } from './CallFeedbackForm';

const ASKS_MS = 15 * 60_000;
const CHANNEL = BroadcastName.CONFERENCE_CALL_FEEDBACK;

/** On all pages of this browser at once. */
const clear = () => BroadcastChannelHelper.postMessage(CHANNEL, '');

function FeedbackModal({ feedbackGuid, onClosed }: { feedbackGuid: string; onClosed: () => void }) {
  const close = () => {
    ModalActions.hide();
    onClosed();
  };
  return (
    <ConfirmModal
      className="feedback-modal"
      size="small"
      title={<Text id="feedback_modal.title" />}
      confirm={<Text id="buttons.done" />}
      onConfirm={close}
      onCancel={close}
    >
      {feedbackGuid ? <CallFeedbackForm guid={feedbackGuid} /> : <Loading />}
    </ConfirmModal>
  );
}

/** Asks on the pages outside how the meeting was from which somebody comes. */
export function FeedbackBar({ feedbackGuid }: { feedbackGuid: string }) {
  useEffect(() => {
    const timer = setTimeout(clear, ASKS_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    <NotificationBar
      id="feedback"
      color="info"
      icon="thumbs-up"
      size="small"
      message={<Text id="feedback_bar.text" />}
      button={<Text id="feedback_bar.button" />}
      onButtonClick={() => ModalActions.show(<FeedbackModal feedbackGuid={feedbackGuid} onClosed={clear} />)}
      closable
      onClosed={clear}
    />
  );
}

/** A meeting that closes its own window says so here, with the name of its feedback. */
export function FeedbackBarListener({ initialGuid = '' }: { initialGuid?: string }) {
  const [guid, setGuid] = useState(initialGuid);
  useEffect(() => {
    const channel = new BroadcastChannelHelper<string>(CHANNEL);
    channel.onMessage(({ data }) => setGuid(data));
    return () => channel.close();
  }, []);
  return guid ? <FeedbackBar feedbackGuid={guid} /> : null;
}
