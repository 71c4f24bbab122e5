/*
 * Shows the current page of the presented document with a caption that says whose it is and who
 * may draw. What it shows is read from SharableDocument, and page turns go out through
 * DocumentPresentationActions, so a key press changes the picture only once the store has a new
 * page. People who may paginate also get the controls, the page keys and, with more than one page,
 * the strip.
 */
import { type CSSProperties, useEffect } from 'react';
import { HotKey } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { ConferenceCall, ParticipantStore, type PresentationProps } from '@/meeting/state';
import { useAnnotationMedium } from '@/meeting/whiteboard';
import { classes } from '@/ui/classes';
import { useOwnWindow } from '@/ui/contexts';
import { Icon } from '@/ui/icon/Icon';
import { isEditableElement } from '@/ui/layout/keyboard';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { DocumentControls } from './DocumentControls';
import { DocumentPresentationActions } from './DocumentPresentationActions';
import { DocumentTableOfContents } from './DocumentTableOfContents';
import { PresentImage } from './PresentImage';
import { SharableDocument } from './SharableDocument';
import './documents.css';

/** Turns pages with the arrow keys, wherever they have nothing else to do. */
function usePageKeys(isOn: boolean): void {
  const view = useOwnWindow();
  useEffect(() => {
    if (!isOn) return undefined;
    // Both keys go through the same checks, and any other key falls through without effect.
    const press = (event: KeyboardEvent) => {
      const { key, repeat, defaultPrevented, shiftKey, ctrlKey, altKey, metaKey } = event;
      // A held key turns one page, not one for each repeat, and combinations with a modifier are
      // left to whatever else uses them.
      if (repeat || defaultPrevented || shiftKey || ctrlKey || altKey || metaKey) return;
      // While somebody types, the same keys move the caret.
      if (isEditableElement(event)) return;
      if (key === HotKey.NEXT_DOCUMENT_PAGE) DocumentPresentationActions.nextSlide();
      if (key === HotKey.PREVIOUS_DOCUMENT_PAGE) DocumentPresentationActions.previousSlide();
    };
    view.addEventListener('keydown', press);
    // Needs the very same function that was added, so press is made inside the effect.
    return () => view.removeEventListener('keydown', press);
  }, [isOn, view]);
}

/** The document that is shown to all: its page, and beside it the others, for people who may turn them. */
export function PresentDocument({ canContribute, canPaginate }: PresentationProps) {
  useAnnotationMedium('docshare');
  const document = useStore(SharableDocument, SharableDocument.getCurrentDocument);
  const isLoading = useStore(SharableDocument, SharableDocument.isLoadingDoc);
  const asked = useStore(SharableDocument, SharableDocument.getAskedPage);
  const isOwn = useStore(SharableDocument, SharableDocument.isOwn);
  usePageKeys(canPaginate);
  // The name is looked up again when the participants change, and is undefined while the presenter
  // isn't known.
  const presenter = useStore(ParticipantStore, () => ParticipantStore.get(document?.presenter_id)?.name);
  const isForAll = useStore(ConferenceCall, ConferenceCall.isConversationMode);
  // Stands below all the hooks, since React needs them in the same order on each render. A
  // document that is shown already also gives way to the loading text while another one is on its
  // way.
  if (isLoading || !document) return <Loading centered text={<Text id="presenting.loading" />} />;

  const { current_page, currentPage, display_urls, presentation_slides, filename = '' } = document;
  // A page without a slide entry counts as 16 by 9, a shape of about 1.78.
  const { width = 16, height = 9 } = presentation_slides[current_page] ?? {};
  const hasStrip = canPaginate && presentation_slides.length > 1;
  // PresentImage is keyed by the page's address: another page mounts it anew, so that no size or
  // failure of the last page is carried over.
  return (
    <figure
      className={classes('document', hasStrip && 'document--paged')}
      style={{ '--shape': width / height } as CSSProperties}
      aria-busy={asked !== undefined}
    >
      <figcaption className="document__by">
        <Icon name="file-text" size="small" />
        <span className="document__about">
          <span className="document__name fs-exclude">
            {isOwn ? (
              <Text id="presenting.by_you" values={{ filename }} />
            ) : (
              <Text id="presenting.by_other" values={{ name: presenter ?? '', filename }} />
            )}
          </span>
          <span className="document__may">
            <Text id={isForAll ? 'whiteboard.everyone_draws' : 'whiteboard.moderators_draw'} />
          </span>
        </span>
        {canPaginate && <DocumentControls />}
      </figcaption>
      <PresentImage
        key={display_urls[current_page]}
        url={display_urls[current_page] ?? ''}
        next={display_urls[current_page + 1]}
        imageKey={SharableDocument.getCurrentImageKey()}
        currentPage={currentPage}
        canContribute={canContribute}
      />
      {hasStrip && (
        <DocumentTableOfContents
          currentPageNumber={currentPage}
          askedPage={asked}
          presentationSlides={presentation_slides}
        />
      )}
    </figure>
  );
}
