import { SessionKeys } from '@/core/constants';
import { sendError } from '@/core/errors';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { ConferenceCall } from '@/meeting/state';

let stop: (() => void) | undefined;

/** Where a recorder films this page, it sends clips of the stream from time to time: others see what is on. */
export function startStreamPreview(participant_token: string | undefined): void {
  const interval = ConferenceCall.getStreamPreview()?.interval;
  const isFilmed =
    Features.enabled('FEATURE_FLAG_RECORDER_MODE') &&
    !Platform.getSessionValue(SessionKeys.RECORDER_AS_SIPGW);
  if (!interval || !isFilmed) return;
  let isWanted = true;
  stop = () => {
    isWanted = false;
  };
  import('./LivestreamActions')
    .then(({ LivestreamActions }) => {
      if (!isWanted) return;
      stop = LivestreamActions.stopRecordStreamPreview;
      void LivestreamActions.startRecordStreamPreview({ participant_token, interval });
    })
    .catch((error) => sendError('startStreamPreview', error));
}
export const stopStreamPreview = (): void => stop?.();
