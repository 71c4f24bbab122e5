/*
 * Turns the pages of the gallery by two buttons or by keys, and says which page is shown. Both
 * ways end in goBy, which asks ParticipantActions for a page; the store's GALLERY_PAGE_CHANGED
 * event then brings the new number back to the components. Pages are counted from 0 in the store
 * and from 1 in what people read.
 */
import { type MouseEvent, useEffect } from 'react';
import { HotKey } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { ParticipantActions, ParticipantSection } from '@/meeting/state';
import { pressable } from '@/ui/button/pressable';
import { Icon } from '@/ui/icon/Icon';
import { isEditableElement } from '@/ui/layout/keyboard';
import { Text, useMessage } from '@/ui/text';
import './gallery-pager.css';

/**
 * Reads the current page at the moment of the call, so the key listener, which is registered just
 * once, never works from an old number.
 */
const goBy = (pages: number) => ParticipantActions.gotoPage(ParticipantSection.getCurrentPage() + pages);

/** "PageUp" and "PageDown" turn the pages of the gallery, except for somebody who writes. */
function usePageKeys(): void {
  useEffect(() => {
    const turn = (event: KeyboardEvent) => {
      // With a modifier held the keys are left to other uses.
      if (event.shiftKey || event.ctrlKey || event.altKey || event.metaKey || isEditableElement(event))
        return;
      if (event.key === HotKey.PREVIOUS_GALLERY_PAGE) goBy(-1);
      if (event.key === HotKey.NEXT_GALLERY_PAGE) goBy(1);
    };
    window.addEventListener('keyup', turn);
    return () => window.removeEventListener('keyup', turn);
  }, []);
}

/** More people than a page holds: where one is among them, and the way on. */
export function GalleryPager() {
  const total = useStore(ParticipantSection, ParticipantSection.getTotalPages, {
    event: 'GALLERY_PAGE_CHANGED',
  });
  // Pages is a component of its own so that its key listener exists only while there is more than
  // one page.
  return total > 1 ? <Pages total={total} /> : null;
}

function Pages({ total }: { total: number }) {
  const say = useMessage();
  const page = useStore(ParticipantSection, ParticipantSection.getCurrentPage, {
    event: 'GALLERY_PAGE_CHANGED',
  });
  usePageKeys();
  const turn = (pages: number) => (event: MouseEvent) => {
    // Keeps the click from handlers on the elements around the pager.
    event.stopPropagation();
    goBy(pages);
  };
  const previous = say('call_toolbar.goto_prev_page', { page });
  // Both titles name the page they lead to, counted from 1. On the middle one of three, page is 1:
  // the previous button says 1, the text between says 2 and this one says 3.
  const next = say('call_toolbar.goto_next_page', { page: page + 2 });
  return (
    <nav className="gallery-pager" aria-label={say('aria-label.participants')}>
      <button
        type="button"
        id="prev_page"
        className="gallery-pager__button"
        title={previous}
        aria-label={previous}
        {...pressable({ disabled: page === 0, onClick: turn(-1) })}
      >
        <Icon name="arrow-left" size="small" />
      </button>
      <span id="pages" className="gallery-pager__place" aria-live="polite">
        <Text id="call_toolbar.pages" values={{ currentPage: page + 1, numberOfPages: total }} />
      </span>
      <button
        type="button"
        id="next_page"
        className="gallery-pager__button"
        title={next}
        aria-label={next}
        {...pressable({ disabled: page === total - 1, onClick: turn(1) })}
      >
        <Icon name="arrow-right" size="small" />
      </button>
    </nav>
  );
}
