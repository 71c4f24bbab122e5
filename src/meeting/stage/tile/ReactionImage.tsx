import { ReactionPicture } from '@/chat';
import './reaction.css';

/** A sign that somebody gives, over their picture. */
export function ReactionImage({ emoji }: { emoji: string }) {
  return (
    <span className="reaction" role="img" aria-label={emoji}>
      <ReactionPicture sign={emoji} />
    </span>
  );
}
