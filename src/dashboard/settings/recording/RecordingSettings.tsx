/*
 * Draws the form for an account's defaults of recording, streaming, transcription and layout. Each
 * value is read from the account's store and held here as an edited copy, which goes down to the
 * pickers and the list of targets and is changed by their callbacks. Those callbacks send nothing:
 * `save` gathers the copies into a single `changeConferenceSettings` call. Feature flags decide
 * which sections are drawn, but `save` also sends the values of sections that aren't.
 */
import { useState } from 'react';
import { RecordType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { LayoutPickers, layoutFields } from '@/recordings/layout';
import { AutoRecordOptions } from '@/scheduling/options';
import { Account, AccountActions, type StreamingTargetSettings } from '@/session/account';
import { SavingForm } from '@/ui/form/SavingForm';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';
import { StreamingTargetList } from './StreamingTargetList';
import { STREAMING_TARGET_FLAGS } from './streamingTargets';
import './recording.css';

/**
 * One array for all renders. A literal `[]` beside the `??` would be a new value on each render
 * for an account without streaming settings, and `useEdited` would be given a different one every
 * time.
 */
const NONE: readonly StreamingTargetSettings[] = [];

/** How this person's meetings are recorded and streamed, unless one is scheduled otherwise. */
export function RecordingSettings() {
  const saving = useSaving('settings.recording.save_success');
  // `canStream` or `canStreamAlone` is enough for the list of targets, `canStream` or `hasVideo`
  // for the layout. `hasOwnNetwork` allows streaming even where the chosen type isn't
  // `RecordType.BOTH`.
  const [canStream, canStreamAlone, hasVideo, hasOwnNetwork] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_STREAMING'),
    Features.enabled('FEATURE_FLAG_STREAM_MODE'),
    Features.enabled('FEATURE_FLAG_RECORDING_VIDEO'),
    Features.enabled('FEATURE_FLAG_ORVIK_STREAMING'),
  ]);
  const [auto_record, setAutoRecord] = useEdited(useStore(Account, Account.getAutoRecord));
  const [auto_record_type, setType] = useEdited(useStore(Account, Account.getAutoRecordType));
  const [auto_stream, setAutoStream] = useEdited(useStore(Account, Account.getAutoStream));
  const [auto_transcribe, setAutoTranscribe] = useEdited(useStore(Account, Account.getAutoTranscribe));
  const [streaming, setStreaming] = useEdited(useStore(Account, Account.getStreamingSettings) ?? NONE);
  const [layout, setLayout] = useEdited(useStore(Account, () => Account.getRecordDefaultType()));
  const [presentation, setPresentation] = useEdited(
    useStore(Account, () => Account.getRecordPresentationType()),
  );
  const [wasSwitchedOff, setSwitchedOff] = useState(false);
  // Narrows only what is shown: a target without an entry in `STREAMING_TARGET_FLAGS`, or whose
  // flag is off, is left out. Edits are put back into the full `streaming` by their `target`, and
  // that full list is what gets saved, so entries that aren't offered survive a save unchanged.
  const offered = useStore(Features, () =>
    streaming.filter(({ target }) => {
      const flag = STREAMING_TARGET_FLAGS[target];
      return flag && Features.enabled(flag);
    }),
  );

  const save = () =>
    AccountActions.changeConferenceSettings({
      auto_record,
      auto_stream,
      auto_transcribe,
      auto_record_type,
      ...layoutFields(layout, presentation),
      recorder_settings: { streaming },
    });
  return (
    <SavingForm saving={saving} onSave={save} isLong>
      <p className="quiet">
        <Text
          id={
            canStream
              ? 'settings.recording.description.recording_and_streaming'
              : 'settings.recording.description.recording'
          }
        />
      </p>
      <section className="stack">
        <h2 className="strong">
          <Text id="settings.recording.recording_heading" />
        </h2>
        <AutoRecordOptions
          hideStreamingOption
          autoRecord={auto_record}
          autoStream={auto_stream}
          autoTranscribe={auto_transcribe}
          autoRecordType={auto_record_type}
          onAutoRecordChange={setAutoRecord}
          onAutoTranscribeChange={setAutoTranscribe}
          onAutoRecordTypeChange={setType}
          // Without a streaming choice of its own, it only ever switches streaming off.
          onAutoStreamChange={(isOn) => {
            setAutoStream(isOn);
            // Raised whatever `isOn` says, which relies on the rule above. It stays up until the
            // alert in the list of targets reports that it was closed.
            setSwitchedOff(true);
          }}
        />
      </section>
      {(canStream || canStreamAlone) && (
        <StreamingTargetList
          settings={offered}
          autoStream={auto_stream}
          allowStreaming={auto_record_type === RecordType.BOTH || hasOwnNetwork}
          alertAutoStream={wasSwitchedOff}
          onAlertAutoStreamClosed={() => setSwitchedOff(false)}
          onAutoStreamChange={setAutoStream}
          onTargetSettingsChange={(changed) =>
            setStreaming(streaming.map((entry) => (entry.target === changed.target ? changed : entry)))
          }
        />
      )}
      {(hasVideo || canStream) && (
        <section className="stack">
          <h2 className="strong">
            <Text id="settings.recording.recording_layout_heading" />
          </h2>
          <LayoutPickers
            layout={layout}
            presentation={presentation}
            onChange={(people, presented) => {
              // One pick reports both halves of the layout, so both copies are set together;
              // `layoutFields` turns the pair into the account's fields when saving.
              setLayout(people);
              setPresentation(presented);
            }}
          />
        </section>
      )}
    </SavingForm>
  );
}
