/*
 * Turns the reason why there is no microphone into a failed frame with fitting words; title and
 * ways on pass through unchanged.
 */
import type { MessageId } from '@/locales';
import type { UserMediaErrorKey } from '@/media/devices';
import { Text } from '@/ui/text';
import { FailedTestFrame } from './FailedTestFrame';

interface Props {
  readonly title: MessageId;
  /**
   * A refused permission has its own heading and text. Any other key becomes part of a message id,
   * so "not_found" reads "video_preview.mic.not_found" and gets the general advice as well; a new
   * key needs such a text.
   */
  readonly hindrance: UserMediaErrorKey;
  readonly onContinue: () => void;
  readonly onRetry: () => void;
}

/** The browser gives no microphone: it may not, or there is none. */
export const MicrophoneBlockedFrame = ({ hindrance, ...frame }: Props) =>
  hindrance === 'permission_denied' ? (
    <FailedTestFrame header="microphone.blocked_heading" {...frame}>
      <p>
        <Text id="microphone.blocked" />
      </p>
    </FailedTestFrame>
  ) : (
    <FailedTestFrame header="microphone.failed_header" {...frame}>
      <p>
        <Text id={`video_preview.mic.${hindrance}`} />
      </p>
      {hindrance === 'not_found' && (
        <p>
          <Text id="microphone.failed_body" />
        </p>
      )}
    </FailedTestFrame>
  );
