import type { MessageId } from '@/locales';
import { Button, type ButtonSize, type ButtonType } from '@/ui/button/Button';
import { CopiedNote, useCopy } from '@/ui/copy';
import { Text } from '@/ui/text';
import { useMeetingSummary } from './useMeetingSummary';

type Props = {
  style?: ButtonType;
  size?: ButtonSize;
  showIcon?: boolean;
  buttonMessage?: MessageId;
  /** In place of the invitation to the signed-in host's own room: a text, or what words it when it is wanted. */
  clipboardText?: string | (() => string);
  className?: string;
};

/** Puts an invitation, or any text, on the clipboard and says that it is there. */
export function CopyDetailsButton({
  style = 'tertiary',
  size,
  showIcon = true,
  buttonMessage = 'buttons.copy_details',
  clipboardText,
  className,
}: Props) {
  const [copied, copy] = useCopy();
  const summary = useMeetingSummary();
  return (
    <>
      <Button
        look={copied ? 'success' : style}
        size={size}
        className={className}
        icon={copied ? 'check' : showIcon ? 'copy' : undefined}
        onClick={() =>
          void (
            copied || copy(typeof clipboardText === 'string' ? clipboardText : (clipboardText ?? summary)())
          )
        }
      >
        <Text id={copied ? 'buttons.copied' : buttonMessage} />
      </Button>
      <CopiedNote copied={copied} />
    </>
  );
}
