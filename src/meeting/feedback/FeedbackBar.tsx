/*
 * Shows a bar that asks for feedback and opens the form in a modal. Closing the bar, leaving the
 * modal and letting the time run out all end in clear, which posts an empty guid.
 * FeedbackBarListener takes its guid from that channel and draws no bar for an empty one.
 */
import { useEffect } from 'react';
import { BroadcastName } from '@/core/constants';
import { BroadcastChannelHelper } from '@/core/platform';
import { NotificationBar } from '@/ui/bar/NotificationBar';
import { Loading } from '@/ui/loading/Loading';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import { CallFeedbackForm } from './CallFeedbackForm';

/**
 * 900,000 ms, a quarter of an hour, counted from the moment the bar mounts.
 */
const ASKS_MS = 15 * 60_000;

/** On all pages of this browser at once. */
const clear = () => BroadcastChannelHelper.postMessage(BroadcastName.CONFERENCE_CALL_FEEDBACK, '');

function FeedbackModal({ feedbackGuid, onClosed }: { feedbackGuid: string; onClosed: () => void }) {
  // Confirming and cancelling do the same, as the stars were already sent when they were pressed.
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
    // A bar that has gone must not post later, or it would wipe a newer guid from the pages.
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
