import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

type Props = { handRaisedCount: number; nonVisibleCount: number };

/** How many more are here than one sees, and how many of all want to speak. */
export function HiddenParticipantsCounter({ handRaisedCount, nonVisibleCount }: Props) {
  const say = useMessage();
  if (nonVisibleCount <= 0) return null;
  return (
    <p className="tiles__counter">
      <span className="tiles__more">
        <Icon name="users" size="small" title={say('aria-label.participants')} />+{nonVisibleCount}
      </span>
      {handRaisedCount > 0 && (
        <span className="tiles__hands">
          <Icon name="hand" size="small" title={say('participants.hand_raised')} />
          {handRaisedCount}
        </span>
      )}
    </p>
  );
}
