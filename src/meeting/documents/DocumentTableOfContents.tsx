/*
 * Draws a strip of small page pictures, each a button that asks for its page. A press only goes
 * out through DocumentPresentationActions.goToPage; the marked page changes when the props do. Two
 * ways of counting meet here: currentPageNumber starts at 1, while askedPage and the slide index
 * start at 0.
 */
import { type CSSProperties, useEffect, useRef } from 'react';
import { RequestHelper } from '@/core/requests';
import { classes } from '@/ui/classes';
import { useMessage } from '@/ui/text';
import type { DocumentSlide } from './DocumentPresentation';
import { DocumentPresentationActions } from './DocumentPresentationActions';

type Props = {
  currentPageNumber: number;
  /** On its way, counted from 0. */
  askedPage?: number | undefined;
  presentationSlides: readonly DocumentSlide[];
};

/** All pages, small, to go to. */
export function DocumentTableOfContents({ currentPageNumber, askedPage, presentationSlides }: Props) {
  const say = useMessage();
  const strip = useRef<HTMLElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: follows the page
  useEffect(() => {
    // The current button is found by its aria-current attribute, which the others lack because
    // React leaves out an undefined one. With 'nearest', a button that is in full view already
    // doesn't move.
    strip.current?.querySelector('[aria-current]')?.scrollIntoView({ block: 'nearest' });
  }, [currentPageNumber]);
  return (
    <nav ref={strip} className="document__strip" aria-label={say('presenting.pages')}>
      {presentationSlides.map(({ slide_image_url, width, height }, index) => {
        // With currentPageNumber 3, the slide at index 2 is current.
        const isCurrent = index === currentPageNumber - 1;
        return (
          <button
            key={slide_image_url}
            type="button"
            className={classes('document__slide', index === askedPage && 'document__slide--asked')}
            style={{ '--ratio': width && height ? width / height : 16 / 9 } as CSSProperties}
            aria-current={isCurrent ? 'page' : undefined}
            aria-label={say('presenting.page', { page: index + 1 })}
            onClick={() => DocumentPresentationActions.goToPage(index)}
          >
            <img
              src={RequestHelper.getFullUrl(slide_image_url)}
              alt=""
              crossOrigin="anonymous"
              loading="lazy"
            />
            <span className="document__number">{index + 1}</span>
          </button>
        );
      })}
    </nav>
  );
}
