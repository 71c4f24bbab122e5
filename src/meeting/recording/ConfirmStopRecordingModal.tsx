/*
 * Asks for confirmation before stopping whatever runs, with words chosen by what is recorded, what
 * is live and whether this is a webinar. Confirming only sends the request and starts the loading
 * state. The modal closes when the store reports that neither a recording nor a stream is left, or
 * when the viewer cancels.
 */
import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { ConferenceCall, InCallModalActions, ParticipantActions } from '@/meeting/state';
import { ConfirmModal } from '@/ui/modal';
import { Text } from '@/ui/text';
import { useTimedFlag } from '@/ui/useTimedFlag';

const { hideConfirmStopRecording: hide } = InCallModalActions;

/** How long an answer may take before it can be tried again. */
const ANSWER_MS = 5_000;

interface Running {
  readonly isRecording: boolean;
  readonly isLive: boolean;
  readonly isWebinar: boolean;
}

/** A webinar's stream is called a broadcast. */
export function stopTexts({ isRecording, isLive, isWebinar }: Running): {
  title: MessageId;
  body: MessageId;
} {
  const name = 'confirm_stop_recording_modal';
  const stream = isWebinar ? 'broadcasting' : 'streaming';
  // Also answers when nothing runs, so the render before the modal hides itself still has valid
  // texts.
  if (!isLive) {
    const body = isWebinar ? 'webinar_message' : 'recording_only_message';
    return { title: `${name}.recording_only_title`, body: `${name}.${body}` };
  }
  if (!isRecording) {
    const body = isWebinar ? 'webinar_only_message' : 'streaming_only_message';
    return { title: `${name}.${stream}_only_title`, body: `${name}.${body}` };
  }
  const body = isWebinar ? 'webinar_message' : 'recording_and_streaming_message';
  // Both run here. A webinar gets 'recording_and_broadcasting_title' with 'webinar_message';
  // another meeting gets 'recording_and_streaming_title' with 'recording_and_streaming_message'.
  return { title: `${name}.recording_and_${stream}_title`, body: `${name}.${body}` };
}

/** Asks before a recording, a live stream or both come to their end. */
export function ConfirmStopRecordingModal() {
  const [isRecording, isLive, isWebinar] = useStore(ConferenceCall, () => [
    ConferenceCall.isRecording(),
    ConferenceCall.isStreaming(),
    Boolean(ConferenceCall.get('is_webinar')),
  ]);
  const [isStopping, begin] = useTimedFlag(ANSWER_MS);
  // If the recording ends while the stream goes on, this stays false and the modal changes to the
  // texts for a stream alone.
  const isOver = !isRecording && !isLive;
  // Closing hangs on the store, not on the click, so the modal also goes when the recording ends
  // in some other way.
  useEffect(() => {
    if (isOver) hide();
  }, [isOver]);
  const { title, body } = stopTexts({ isRecording, isLive, isWebinar });
  return (
    <ConfirmModal
      size="xsmall"
      title={<Text id={title} />}
      cancel={<Text id="buttons.cancel" />}
      onCancel={hide}
      confirm={<Text id="confirm_stop_recording_modal.yes_im_sure" />}
      confirmLoading={<Text id="confirm_stop_recording_modal.confirm_loading" />}
      loading={isStopping}
      onConfirm={() => {
        begin();
        ParticipantActions.stopRecording();
      }}
    >
      <div className="stack">
        <p>
          <Text id={body} />
        </p>
        {isWebinar && isRecording && isLive && (
          <p className="quiet">
            <Text id="confirm_stop_recording_modal.this_action_will" />
          </p>
        )}
      </div>
    </ConfirmModal>
  );
}
