/*
 * Wraps one settings panel in a section with a heading and sets the document's title, both from
 * the same text. On mounting it scrolls to the top and, if nothing else has the focus, takes it.
 */
import { useEffect, useRef } from 'react';
import { scrollToTop } from '@/ui/layout/scrolling';
import { Text, useMessage } from '@/ui/text';
import type { SettingsPanel } from './settingsPanels';
import { usePanelText } from './usePanels';

/** A panel with its heading. */
export function SettingsPanelFrame({ segment, title, Panel }: SettingsPanel) {
  const say = useMessage();
  const place = useRef<HTMLElement>(null);
  const heading = usePanelText(title);
  // The negative tabIndex lets the section take this focus, and preventScroll keeps it from
  // undoing the scroll.
  useEffect(() => {
    scrollToTop();
    // The list that had the focus is gone.
    if (document.activeElement === document.body) place.current?.focus({ preventScroll: true });
  }, []);
  return (
    <section
      ref={place}
      id={segment}
      className="settings__panel page__form stack stack--wide"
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
