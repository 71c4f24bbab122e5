import { SessionKeys } from '@/core/constants';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';

/** The client runs as the recorder of its meeting, and is no gateway for room systems. */
export const isVideoRecorder = (): boolean =>
  Features.enabled('FEATURE_FLAG_RECORDER_MODE') && !Platform.getSessionValue(SessionKeys.RECORDER_AS_SIPGW);
