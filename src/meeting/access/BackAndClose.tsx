import type { MessageId } from '@/locales';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';

type Props = {
  onGoBack: (() => void) | undefined;
  onClose: (() => void) | undefined;
  closeText: MessageId;
};

/** The ways out at the foot of a dialog, as far as its caller has them. */
export const BackAndClose = ({ onGoBack, onClose, closeText }: Props) => (
  <>
    {onGoBack && (
      <Button look="tertiary" onClick={onGoBack}>
        <Text id="buttons.back" />
      </Button>
    )}
    {onClose && (
      <Button onClick={onClose}>
        <Text id={closeText} />
      </Button>
    )}
  </>
);
