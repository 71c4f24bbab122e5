/*
 * Shows a notice in a status paragraph and empties the paragraph after five seconds.
 */
import { useEffect, useState } from 'react';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';

const SHOWN_MS = 5_000;

/** Tells the viewer, once, that everybody sees them now. */
export function SpotlightAlert({ display }: { display: boolean }) {
  // Only the value at mount counts: to show the notice again, the caller has to mount it anew, for
  // example with another key.
  const [isShown, setShown] = useState(display);
  useEffect(() => {
    const timer = setTimeout(() => setShown(false), SHOWN_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    <p className="spotlight-alert" role="status">
      {isShown && (
        <span className="spotlight-alert__words">
          <Icon name="spotlight" size="small" />
          <Text id="popover_alert.participant_spolighted" />
        </span>
      )}
    </p>
  );
}
