/*
 * Draws the arrows, the page count and the stop button of the document being presented. What it
 * shows is read from SharableDocument, and presses go to DocumentPresentationActions, whose effect
 * comes back through that store. The arrows follow the page last asked for, the count the page
 * that is shown.
 */
import { useStore } from '@/core/dispatcher';
import { IconButton } from '@/ui/button/IconButton';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import { DocumentPresentationActions } from './DocumentPresentationActions';
import { SharableDocument } from './SharableDocument';

/** Turns the pages, and ends the presentation. */
export function DocumentControls() {
  const say = useMessage();
  const [currentPage, numberOfPages, asked] = useStore(SharableDocument, () =>
    SharableDocument.isPresenting()
      ? [
          SharableDocument.getCurrentPageNumber(),
          SharableDocument.getNumberOfPages(),
          SharableDocument.getAskedPage(),
        ]
      : [],
  );
  if (!currentPage || !numberOfPages) return null;
  // The asked page counts from 0, the current one from 1. With page 4 of 5 shown and index 4 asked
  // for, wanted is 5: the next arrow is disabled already, while the count still reads 4 / 5.
  const wanted = asked === undefined ? currentPage : asked + 1;
  return (
    <span id="document_controls" className="document__controls">
      {numberOfPages > 1 && (
        <>
          <IconButton
            icon="arrow-left"
            size="xsmall"
            label={say('document_controls.prev_page')}
            disabled={wanted <= 1}
            onClick={DocumentPresentationActions.previousSlide}
          />
          <span
            className="document__pages"
            role="status"
            aria-label={say('document_controls.pages', { currentPage, numberOfPages })}
          >
            {currentPage} / {numberOfPages}
          </span>
          <IconButton
            icon="arrow-right"
            size="xsmall"
            label={say('document_controls.next_page')}
            disabled={wanted >= numberOfPages}
            onClick={DocumentPresentationActions.nextSlide}
          />
        </>
      )}
      <button type="button" className="document__stop" onClick={DocumentPresentationActions.stopPresenting}>
        <Icon name="remove" size="small" />
        <Text id="document_controls.stop" />
      </button>
    </span>
  );
}
