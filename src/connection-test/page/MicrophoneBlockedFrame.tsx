import type { MessageId } from '@/locales';
import { Text } from '@/ui/text';
import { FailedTestFrame } from './FailedTestFrame';

interface Props {
  readonly title: MessageId;
  readonly onContinue: () => void;
  readonly onRetry: () => void;
}

/** The browser gives no microphone. */
export const MicrophoneBlockedFrame = (props: Props) => (
  <FailedTestFrame header="microphone.blocked_heading" {...props}>
    <p>
      <Text id="microphone.blocked" />
    </p>
  </FailedTestFrame>
);
