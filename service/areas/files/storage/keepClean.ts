import { TRASH_DAYS } from '../../../../src/drive/DriveFile';
import { Extensions } from '../../../ground/Extensions';
import type { Service } from '../../../ground/service';
import { removeFiles } from '../driveFiles/keptFiles';
import type { StoredFile } from '../driveFiles/StoredFile';
import type { Retention } from './StoredSpan';

const HOUR_MS = 3_600_000;

/** The day before which files are too old: "3", "month". */
export function dayBefore(now: Date, value: number, interval: Retention['recordings_interval']): string {
  const day = new Date(now);
  if (interval === 'year') day.setFullYear(day.getFullYear() - value);
  else if (interval === 'month') {
    day.setMonth(day.getMonth() - value);
    // three months before the 31st of May there is no 31st
    if (day.getDate() !== now.getDate()) day.setDate(0);
  } else day.setDate(day.getDate() - value);
  return day.toISOString();
}

/** Other areas add here which recordings stay, however old they are. */
export const lastingRecordings = new Extensions<(recordingId: number) => boolean>();

/** Everything that has lain there for as long as it may: in the trash, or by what its company has decided. */
export function outlived(service: Pick<Service, 'data' | 'tables' | 'cable'>, now: Date): StoredFile[] {
  const { data, tables } = service;
  const { driveFiles, filesRetentions } = tables;
  const found = [
    ...driveFiles.find({ added_to_trash_at: { to: dayBefore(now, TRASH_DAYS, 'day') } }),
    // announced for a library, and never sent
    ...driveFiles.find({
      size: null,
      content_library: true,
      created_at: { below: dayBefore(now, 2, 'day') },
    }),
  ];
  const stays = [...lastingRecordings.of(service)];
  for (const rule of filesRetentions.find()) {
    const account_id = data.accounts
      .filter(({ organization_id }) => organization_id === rule.organization_id)
      .map(({ id }) => id);
    const { recordings_value, shared_during_meetings_value } = rule;
    if (recordings_value)
      found.push(
        ...driveFiles
          .find({
            account_id,
            recording_id: { not: null },
            created_at: { below: dayBefore(now, recordings_value, rule.recordings_interval) },
          })
          .filter(({ recording_id }) => !stays.some((lasts) => lasts(recording_id!))),
      );
    if (shared_during_meetings_value)
      found.push(
        ...driveFiles.find({
          account_id,
          recording_id: null,
          content_library: false,
          conference_call_id: { not: null },
          created_at: {
            below: dayBefore(now, shared_during_meetings_value, rule.shared_during_meetings_interval),
          },
        }),
      );
  }
  return [...new Map(found.map((file) => [file.id, file])).values()];
}

/** Deletes what has lain there for long enough, at once and then each hour. */
export function keepClean(service: Service): void {
  const clean = () => removeFiles(service, outlived(service, new Date()));
  // when all areas have started: some of them end with a file
  const soon = setTimeout(clean, 5_000);
  const timer = setInterval(clean, HOUR_MS);
  service.onClose(() => {
    clearTimeout(soon);
    clearInterval(timer);
  });
}
