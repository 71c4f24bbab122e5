/*
 * Draws the streaming section: a warning, the checkbox for streaming by itself, and one item per
 * target. It keeps no state, so the owner holds the values and changes them when one of the three
 * callbacks is called.
 */
import type { StreamingTargetSettings } from '@/session/account';
import { Alert } from '@/ui/alert/Alert';
import { Checkbox } from '@/ui/form/Checkbox';
import { Text } from '@/ui/text';
import { StreamingTargetItem } from './StreamingTargetItem';

type Props = {
  /**
   * Each `target` may occur once only, as it is the React key of its item.
   */
  settings: readonly StreamingTargetSettings[];
  autoStream: boolean;
  allowStreaming: boolean;
  /** Streaming by itself was switched off: it doesn't go with the other choices. */
  alertAutoStream: boolean;
  onAlertAutoStreamClosed: () => void;
  onAutoStreamChange: (isOn: boolean) => void;
  onTargetSettingsChange: (settings: StreamingTargetSettings) => void;
};

/** Whether meetings are streamed by themselves, and where to. */
export function StreamingTargetList({
  settings,
  autoStream,
  allowStreaming,
  alertAutoStream,
  onAlertAutoStreamClosed,
  onAutoStreamChange,
  onTargetSettingsChange,
}: Props) {
  // Leaves out the whole section, with its checkbox and warning. `autoStream` isn't changed by
  // that: the owner's value stands and is there again when the section returns.
  if (!settings.length || !allowStreaming) return null;
  return (
    <section className="stack">
      <h2 className="strong">
        <Text id="settings.recording.streaming_heading" />
      </h2>
      <Alert
        open={alertAutoStream}
        type="warning"
        message={<Text id="settings.recording.streaming.auto_streaming_alert" />}
        closable
        onClosed={onAlertAutoStreamClosed}
      />
      <Checkbox id="auto_stream" checked={autoStream} onChange={() => onAutoStreamChange(!autoStream)}>
        <Text id="schedule.auto_record_dropdown.auto_stream" />
      </Checkbox>
      <ul>
        {settings.map((entry) => (
          <StreamingTargetItem key={entry.target} settings={entry} onChange={onTargetSettingsChange} />
        ))}
      </ul>
    </section>
  );
}
