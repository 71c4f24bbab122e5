import './reaction.css';

/** The sign itself, in the reader's own letters: no picture has to come from anywhere. */
export function ReactionImage({ emoji }: { emoji: string }) {
  return (
    <span className="reaction" role="img" aria-label={emoji}>
      {emoji}
    </span>
  );
}
