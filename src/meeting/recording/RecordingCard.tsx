/*
 * Shows the card on which the viewer picks audio or video, streaming and transcription before a
 * recording starts. Feature flags and the call's settings decide what is offered; the meeting's
 * and the account's usual choices fill in the first values. The wishes are kept apart from what is
 * on offer, and the two are joined only when the options are drawn or sent.
 */
import { useState } from 'react';
import { RecordType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import type { CardProps } from '@/meeting/cards';
import { CardWindow } from '@/meeting/cards/CardWindow';
import { RecorderNotes, useRecorder } from '@/meeting/cards/RecorderNotes';
import { ConferenceCall, ParticipantActions } from '@/meeting/state';
import { Account } from '@/session/account';
import { Site } from '@/session/site';
import { Button } from '@/ui/button/Button';
import { Checkbox } from '@/ui/form/Checkbox';
import { Radio } from '@/ui/form/Radio';
import { useEdited } from '@/ui/form/useEdited';
import { Text, useMessage } from '@/ui/text';

/** What is on offer here. */
function useOffers() {
  const [hasVideo, hasStreams, hasTranscripts] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_RECORDING_VIDEO'),
    Features.enabled('FEATURE_FLAG_STREAMING'),
    Features.enabled('FEATURE_FLAG_TRANSCRIPTIONS'),
  ]);
  const [isStreamSetUp, hasOwnNetwork] = useStore(ConferenceCall, () => [
    ConferenceCall.isStreamingEnabled(),
    ConferenceCall.isOrvikStreamingEnabled(),
  ]);
  // Streaming needs both the feature flag and a stream set up for this call.
  return { hasVideo, hasTranscripts, mayStream: hasStreams && isStreamSetUp, hasOwnNetwork };
}

/** Asks how to record, and begins. Only what can be seen here is asked for. */
export function RecordingCard({ onClose }: CardProps) {
  const say = useMessage();
  const { hasVideo, hasTranscripts, mayStream, hasOwnNetwork } = useOffers();
  const hasRecorder = useRecorder();
  const usualType = useStore(ConferenceCall, ConferenceCall.getAutoRecordType);
  const streamsUsually = useStore(Account, Account.getAutoStream);
  const siteName = useStore(Site, () => Site.get('display_name'));
  // What was picked stays here even while its control is hidden, so these values must not be sent
  // without the checks below.
  const [wishedType, setType] = useEdited<RecordType>(usualType);
  const [wishedStream, setStream] = useEdited(mayStream && streamsUsually);
  // The starting value is taken on the first render only: if the transcription flag turns on
  // later, the checkbox appears unticked.
  const [wishedTranscript, setTranscript] = useState(hasTranscripts);

  // Without the video feature the type is AUDIO, even if the usual type is BOTH.
  const type = hasVideo ? wishedType : RecordType.AUDIO;
  // Audio alone can be streamed only with hasOwnNetwork. Without it, changing from BOTH to AUDIO
  // takes the stream checkbox away.
  const offersStream = mayStream && (type === RecordType.BOTH || hasOwnNetwork);
  const start = () => {
    onClose();
    // A wish counts only while it is offered. With the stream box ticked and then hidden by a
    // change to AUDIO, stream is sent as false; going back to BOTH shows the tick again.
    void ParticipantActions.startRecording(
      { type, stream: offersStream && wishedStream, transcribe: hasTranscripts && wishedTranscript },
      say('button_bar.recording_tooltip.failed'),
    );
  };
  // Compares with the type in force, not the wished one, so AUDIO is marked when it is the only
  // choice.
  const choice = (kind: RecordType) => (
    <Radio id={kind} name="type" checked={type === kind} onChange={() => setType(kind)}>
      <Text id={kind === RecordType.AUDIO ? 'recording_popover.audio' : 'recording_popover.both'} />
    </Radio>
  );
  return (
    <CardWindow
      title="recording_popover.title"
      onClose={onClose}
      buttons={
        <>
          <Button id="closeButton" look="tertiary" onClick={onClose}>
            <Text id="button_bar.cancel" />
          </Button>
          <Button id="start" disabled={!hasRecorder} onClick={start}>
            <Text id="recording_popover.start" />
          </Button>
        </>
      }
    >
      <RecorderNotes />
      <fieldset className="stack stack--tight">
        <legend className="strong">
          <Text id="recording_popover.record" />
        </legend>
        {choice(RecordType.AUDIO)}
        {hasVideo && choice(RecordType.BOTH)}
      </fieldset>
      {(offersStream || hasTranscripts) && (
        <div className="stack stack--tight">
          {offersStream && (
            <Checkbox id="stream" checked={wishedStream} onChange={() => setStream(!wishedStream)}>
              <Text id="recording_popover.stream" values={{ display_name: siteName }} />
            </Checkbox>
          )}
          {hasTranscripts && (
            <Checkbox
              id="transcription"
              checked={wishedTranscript}
              onChange={() => setTranscript(!wishedTranscript)}
            >
              <Text id="recording_popover.transcribe" />
            </Checkbox>
          )}
        </div>
      )}
    </CardWindow>
  );
}
