import type { MessageId } from '@/locales';
import { Icon } from '../icon/Icon';
import { useMessage } from '../text';
import { Tooltip } from './Tooltip';

/** A small "i" that explains the thing beside it, by touch too. */
export function InfoTip({ text }: { text: MessageId }) {
  const say = useMessage();
  return (
    <Tooltip text={text} enableOnMobile hideOnClick={false} ariaHidden>
      <button type="button" className="button button--icon button--xsmall" aria-label={say(text)}>
        <Icon name="info" size="small" />
      </button>
    </Tooltip>
  );
}
