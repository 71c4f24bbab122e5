/*
 * Shows the recording choices as the scheduling form holds them and hands each change straight to
 * a scheduling action. The panel keeps no draft, so it passes no `onSave`, and closing it has
 * nothing left to write. New values come back through `useSchedulingForm`, which the options are
 * drawn from.
 */
import { useStore } from '@/core/dispatcher';
import { Site } from '@/session/site';
import { SchedulingDetailsActions, useSchedulingForm } from '../../details';
import { AutoRecordOptions } from '../../options';
import { SettingPanel } from '../../wizard/SettingPanel';

/** What is recorded, summed up and streamed by itself. */
export function RecordingSetting({ close }: { close: () => void }) {
  const form = useSchedulingForm();
  // The site is one of two grounds for offering the podcast choice. The other is a `showId` in the
  // form, and there anything but undefined counts.
  const isPodcastSite = useStore(Site, Site.isPormiel);
  return (
    <SettingPanel title="schedule.recording.title" close={close}>
      <AutoRecordOptions
        autoRecord={form.get('autoRecord')}
        autoStream={form.get('autoStream')}
        autoTranscribe={form.get('autoTranscribe')}
        autoRecordType={form.get('autoRecordType')}
        publishAsPodcast={form.get('publishAsPodcast')}
        // whoever streams for a podcast may keep one recording out of it
        isPormiel={isPodcastSite || form.get('showId') !== undefined}
        onAutoRecordTypeChange={SchedulingDetailsActions.setAutoRecordType}
        onAutoRecordChange={SchedulingDetailsActions.setAutoRecord}
        onAutoTranscribeChange={SchedulingDetailsActions.setAutoTranscribe}
        onAutoStreamChange={SchedulingDetailsActions.setAutoStream}
        onPublishAsPodcastChanged={SchedulingDetailsActions.setPublishAsPoscast}
      />
    </SettingPanel>
  );
}
