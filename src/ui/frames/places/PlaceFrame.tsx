/*
 * Renders one place as a section whose heading also labels it and names the window. On arrival it
 * scrolls to the top and, if nothing else holds the focus, takes it, so that the keyboard goes on
 * from here.
 */
import { useEffect, useRef } from 'react';
import { classes } from '../../classes';
import { scrollToTop } from '../../layout/scrolling';
import { Text, useMessage } from '../../text';
import type { Place } from './Place';
import { usePlaceText } from './usePlaces';

/** A place with its heading, which names the window too. */
export function PlaceFrame({ segment, title, isWide, Panel }: Place) {
  const say = useMessage();
  const place = useRef<HTMLElement>(null);
  const heading = usePlaceText(title);
  // Runs on mount only, so another place must come with another key, as PlacesPage gives it. The
  // section can take focus because of its tabIndex of -1.
  useEffect(() => {
    scrollToTop();
    // The menu that had the focus is gone.
    if (document.activeElement === document.body) place.current?.focus({ preventScroll: true });
  }, []);
  return (
    <section
      ref={place}
      id={`${segment}_place`}
      className={classes('place stack stack--wide', !isWide && 'page__form')}
      aria-labelledby={`${segment}_heading`}
      tabIndex={-1}
    >
      <title>{say(heading)}</title>
      <h1 className="display" id={`${segment}_heading`}>
        <Text id={heading} />
      </h1>
      <Panel />
    </section>
  );
}
