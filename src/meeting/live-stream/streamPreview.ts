import { SessionKeys } from '@/core/constants';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { ConferenceCall } from '@/meeting/state';

const load = async () => (await import('./LivestreamActions')).LivestreamActions;

/** Whether a recorder films this page, and sends clips of the stream for others to see what is on. */
const getInterval = (): number | undefined => {
  const films =
    Features.enabled('FEATURE_FLAG_RECORDER_MODE') &&
    !Platform.getSessionValue(SessionKeys.RECORDER_AS_SIPGW);
  return films ? ConferenceCall.getStreamPreview()?.interval : undefined;
};

let isWanted = false;

export async function startStreamPreview(participant_token: string | undefined): Promise<void> {
  const interval = getInterval();
  if (!interval) return;
  isWanted = true;
  const { startRecordStreamPreview } = await load();
  if (isWanted) await startRecordStreamPreview({ participant_token, interval });
}
export function stopStreamPreview(): void {
  if (!isWanted) return;
  isWanted = false;
  void load().then(({ stopRecordStreamPreview }) => isWanted || stopRecordStreamPreview());
}
