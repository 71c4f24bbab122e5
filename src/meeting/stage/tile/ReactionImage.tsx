import { ReactionPicture, useReactionName } from '@/chat';
import './reaction.css';

/** A sign that somebody gives, over their picture. */
export function ReactionImage({ emoji }: { emoji: string }) {
  const nameOf = useReactionName();
  return (
    <span className="reaction" role="img" aria-label={nameOf(emoji)}>
      <ReactionPicture sign={emoji} />
    </span>
  );
}
