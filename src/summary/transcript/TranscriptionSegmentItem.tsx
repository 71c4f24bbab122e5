import { memo, useRef } from 'react';
import { secondsToTime } from '@/core/formats';
import { Avatar } from '@/ui/avatar/Avatar';
import { classes } from '@/ui/classes';
import { Text } from '@/ui/text';
import type { TranscriptionSegment } from '../state';

type Props = {
  segment: TranscriptionSegment;
  /** The name stands once above all that somebody says. */
  isNew: boolean;
  picture: string | null | undefined;
  /** What is marked; its one group holds the words. */
  pattern: RegExp | undefined;
  /** The one of the marks here that was stepped to. */
  active: number | undefined;
  inRange: boolean;
  onClick: (segment: TranscriptionSegment) => void;
};

/** Who moves farther between press and release selects words. */
const DRAG_PX = 5;

/** What somebody said. Pressing it plays the recording from there; its words can be selected and copied. */
export const TranscriptionSegmentItem = memo(function TranscriptionSegmentItem(props: Props) {
  const { segment, isNew, picture, pattern, active, inRange, onClick } = props;
  const { participant_name: name, hypothesis, beginSec } = segment;
  const pressedAt = useRef<readonly [number, number]>(undefined);
  const parts = pattern ? hypothesis.split(pattern) : [hypothesis];
  return (
    <>
      {isNew && (
        <p className="said__by">
          <Avatar name={name} src={picture} />
          <span className="said__name" dir="auto">
            {name || <Text id="call_summary.transcription.name_unknown" />}
          </span>
          <time>{secondsToTime(beginSec)}</time>
        </p>
      )}
      {/* biome-ignore lint/a11y/useSemanticElements: nobody can select and copy the words of a real button */}
      <div
        role="button"
        tabIndex={0}
        className="said__one"
        dir="auto"
        aria-current={inRange ? 'true' : undefined}
        onMouseDown={({ clientX, clientY }) => {
          pressedAt.current = [clientX, clientY];
        }}
        onClick={({ clientX, clientY }) => {
          const [x, y] = pressedAt.current ?? [clientX, clientY];
          pressedAt.current = undefined;
          if (Math.hypot(clientX - x, clientY - y) < DRAG_PX) onClick(segment);
        }}
        onKeyDown={(event) => {
          if (event.key !== 'Enter' && event.key !== ' ') return;
          event.preventDefault();
          onClick(segment);
        }}
      >
        {parts.map((part, place) =>
          place % 2 ? (
            <mark
              // biome-ignore lint/suspicious/noArrayIndexKey: the parts of one text don't move
              key={place}
              className={classes((place - 1) / 2 === active && 'said__found')}
            >
              {part}
            </mark>
          ) : (
            part
          ),
        )}
      </div>
    </>
  );
});
