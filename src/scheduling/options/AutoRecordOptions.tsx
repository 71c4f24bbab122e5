/*
 * Lets a host choose what happens by itself in a meeting, with each value owned by the caller and
 * reported through a callback of its own. The feature flags and the current choices decide
 * together which controls are shown. Besides answering clicks, the component acts unasked in one
 * case: it switches automatic streaming off when the other settings rule it out, and keeps a flag
 * of its own to tell the user so.
 */
import { useEffect, useState } from 'react';
import { RecordType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Alert } from '@/ui/alert/Alert';
import { Checkbox } from '@/ui/form/Checkbox';
import { Field } from '@/ui/form/Field';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { Text, useMessage } from '@/ui/text';
import { mayStreamByItself } from './streamsByItself';
import './options.css';

type Props = {
  autoRecord: boolean;
  autoStream: boolean;
  autoTranscribe: boolean;
  autoRecordType?: RecordType | undefined;
  publishAsPodcast?: boolean;
  /**
   * Hides the checkbox and the warning only; the effect below still switches streaming off.
   */
  hideStreamingOption?: boolean;
  /** On the podcast product's own site recordings can become episodes. */
  isPormiel?: boolean;
  /** Each is called with the new value. */
  onAutoRecordTypeChange: (type: RecordType) => void;
  onAutoRecordChange: (isOn: boolean) => void;
  onAutoTranscribeChange: (isOn: boolean) => void;
  /**
   * Called from the checkbox, and also by the effect below without any click, possibly right after
   * the first render.
   */
  onAutoStreamChange: (isOn: boolean) => void;
  onPublishAsPodcastChanged?: (isOn: boolean) => void;
};

/** What is recorded, summed up and streamed without anybody starting it. */
export function AutoRecordOptions({
  autoRecord,
  autoStream,
  autoTranscribe,
  autoRecordType = RecordType.AUDIO,
  publishAsPodcast = false,
  hideStreamingOption = false,
  isPormiel = false,
  onAutoRecordTypeChange,
  onAutoRecordChange,
  onAutoTranscribeChange,
  onAutoStreamChange,
  onPublishAsPodcastChanged,
}: Props) {
  // The select's options get their labels as plain strings, since an `option` can hold only text.
  const say = useMessage();
  // Kept here because the props can't tell it: once the owner has taken over the change,
  // `autoStream` is simply false. Closing the alert resets it.
  const [wasSwitchedOff, setSwitchedOff] = useState(false);
  // The last value depends on the props as well as on the flags. With recording on, sound only and
  // FEATURE_FLAG_STREAMING enabled, it is true only if FEATURE_FLAG_ORVIK_STREAMING is enabled
  // too.
  const [hasVideo, hasSummaries, mayStream] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_RECORDING_VIDEO'),
    Features.enabled('FEATURE_FLAG_TRANSCRIPTIONS'),
    mayStreamByItself({ autoRecord, autoRecordType }),
  ]);
  const isAudio = autoRecordType === RecordType.AUDIO;

  // Without a recording, sound alone isn't streamed.
  const mustNotStream = !autoRecord && isAudio && autoStream;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the owner's callback is a new one each time
  useEffect(() => {
    // The effect runs when this boolean changes, not on each render. Say sound is recorded and
    // streamed, and recording is unticked: the value turns true and the owner is told once. When
    // the owner passes back false for streaming, the effect runs again and ends here.
    if (!mustNotStream) return;
    onAutoStreamChange(false);
    setSwitchedOff(true);
  }, [mustNotStream]);

  // The checkboxes report the opposite of the current prop, so they change only once the owner
  // passes the new value back. Summaries are offered only while recording is on; hiding that
  // checkbox doesn't report a change of `autoTranscribe`.
  return (
    <div className="stack stack--tight">
      <Field className="half" label={<Text id="schedule.auto_record_dropdown.recording_preference" />}>
        {(control) => (
          <NativeSelect
            {...control}
            value={hasVideo ? autoRecordType : RecordType.AUDIO}
            onChange={({ target }) => onAutoRecordTypeChange(target.value as RecordType)}
          >
            <option value={RecordType.AUDIO}>{say('auto_record_type.audio')}</option>
            {hasVideo && <option value={RecordType.BOTH}>{say('auto_record_type.both')}</option>}
          </NativeSelect>
        )}
      </Field>
      {isPormiel && (
        <Checkbox
          id="publish_as_podcast"
          checked={publishAsPodcast}
          onChange={() => onPublishAsPodcastChanged?.(!publishAsPodcast)}
        >
          <Text id="schedule.auto_record_dropdown.publish_as_podcast" />
        </Checkbox>
      )}
      <Checkbox id="auto_record" checked={autoRecord} onChange={() => onAutoRecordChange(!autoRecord)}>
        <Text id="schedule.auto_record_dropdown.auto_record" />
      </Checkbox>
      {autoRecord && hasSummaries && (
        <Checkbox
          id="auto_transcribe"
          checked={autoTranscribe}
          onChange={() => onAutoTranscribeChange(!autoTranscribe)}
          note={<Text id="schedule.auto_record_dropdown.auto_transcribe.footer" />}
        >
          <Text id="schedule.auto_record_dropdown.auto_transcribe" />
        </Checkbox>
      )}
      {/* What was switched off may not be offered any more: that it was is said all the same. */}
      <Alert
        open={wasSwitchedOff && !hideStreamingOption}
        type="warning"
        message={<Text id="settings.recording.streaming.auto_streaming_alert" />}
        closable
        onClosed={() => setSwitchedOff(false)}
      />
      {mayStream && !hideStreamingOption && (
        <Checkbox id="auto_stream" checked={autoStream} onChange={() => onAutoStreamChange(!autoStream)}>
          <Text id="schedule.auto_record_dropdown.auto_stream" />
        </Checkbox>
      )}
    </div>
  );
}
