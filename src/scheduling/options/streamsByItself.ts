import { RecordType } from '@/core/constants';
import { Features } from '@/core/features';

interface Wish {
  autoRecord: boolean;
  autoRecordType: RecordType;
}

/** Whether a meeting that is recorded like this can be streamed without anybody starting it. */
export const mayStreamByItself = ({ autoRecord, autoRecordType }: Wish) =>
  ((Features.enabled('FEATURE_FLAG_STREAMING') && autoRecord) ||
    Features.enabled('FEATURE_FLAG_STREAM_MODE')) &&
  (autoRecordType === RecordType.BOTH || Features.enabled('FEATURE_FLAG_ORVIK_STREAMING'));
