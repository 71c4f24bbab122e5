import type { MouseEventHandler, ReactNode } from 'react';
import { Button, type ButtonType } from '../button/Button';
import { IconButton } from '../button/IconButton';

export type NoticeButtonsProps = {
  /** What an action button says. */
  button?: ReactNode;
  onButtonClick?: MouseEventHandler<HTMLButtonElement>;
  closable?: boolean;
  /** The owner decides whether the notice goes away. */
  onClosed?: () => void;
};

type Props = NoticeButtonsProps & { className: string; look?: ButtonType; closeLabel: string };

/** What can be done about a notice, at its end. */
export function NoticeButtons({
  button,
  onButtonClick,
  closable,
  onClosed,
  className,
  look,
  closeLabel,
}: Props) {
  if (!button && !closable) return null;
  return (
    <div className={className}>
      {button && (
        <Button look={look} size="small" onClick={onButtonClick}>
          {button}
        </Button>
      )}
      {closable && <IconButton icon="remove" size="small" label={closeLabel} onClick={() => onClosed?.()} />}
    </div>
  );
}
