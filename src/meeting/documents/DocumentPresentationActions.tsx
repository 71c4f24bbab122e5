import { dispatch } from '@/core/dispatcher';
import { PhoneNumberDisplay } from '@/core/phone';
import type { MessageId } from '@/locales';
import { FullScreenActions, ParticipantStore } from '@/meeting/state';
import { WhiteboardActions } from '@/meeting/whiteboard';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import type { DocumentPresentation } from './DocumentPresentation';
import type { DocumentMessages } from './DocumentPresentationsChannel';
import { DocumentPresentationsChannel as channel } from './DocumentPresentationsChannel';
import { SharableDocument } from './SharableDocument';

/** What the service hasn't done by then doesn't happen any more. */
const PATIENCE_MS = 6_000;
let patience: ReturnType<typeof setTimeout> | undefined;

function fail(id: MessageId): void {
  clearTimeout(patience);
  dispatch({ type: 'SHARABLE_DOC_FAILED' });
  Toasts.error(<Text id={id} />, { toastId: 'document-failed' });
}
function expectNews(id: MessageId): void {
  clearTimeout(patience);
  patience = setTimeout(() => fail(id), PATIENCE_MS);
}

/** What was shown is over. A document that is still expected may have been lost with the line: its time goes on. */
function hearOfEnd(presentation: Pick<DocumentPresentation, 'id'> | undefined): void {
  if (!SharableDocument.isLoadingDoc()) clearTimeout(patience);
  if (presentation) dispatch({ type: 'DOCUMENT_PRESENTATION_STOPPED', presentation });
}

/** Whoever presented looks at what they showed, and it is gone: they hear whose doing that was. */
export function tellWhoEnded(endedBy: number | undefined): void {
  const other = ParticipantStore.get(endedBy);
  if (!other || other.isCurrent) return;
  const name = PhoneNumberDisplay.displayCallerIdByRole(other, ParticipantStore.isCurrentModerator());
  Toasts.default(<Text id="presenting.ended_by" values={{ name }} />);
}

/** Everybody sees the same page: the service turns it, and the press shows that it was heard. */
function ask(action: string, page: number, data?: object): void {
  if (SharableDocument.isPresenting()) {
    if (page < 0 || page >= SharableDocument.getNumberOfPages() || page === pageInView()) return;
    dispatch({ type: 'DOCUMENT_PAGE_ASKED', page });
    expectNews('docshare.generic_error');
  }
  channel.perform(action, data, { within: PATIENCE_MS });
}
/** Two quick presses turn two pages. */
const pageInView = () => SharableDocument.getAskedPage() ?? SharableDocument.getCurrentPageNumber() - 1;

const listeners: { readonly [K in keyof DocumentMessages]: (...message: DocumentMessages[K]) => void } = {
  presented({ presentation }) {
    if (!presentation) return hearOfEnd(SharableDocument.getCurrentDocument());
    clearTimeout(patience);
    if (SharableDocument.isOwn()) tellWhoEnded(presentation.presenter_id);
    dispatch({ type: 'RECEIVE_DOCUMENT_PRESENTATION', presentation });
  },
  turned({ id, current_page }) {
    const held = SharableDocument.getCurrentDocument();
    if (held?.id !== id) return;
    const asked = SharableDocument.getAskedPage();
    dispatch({ type: 'RECEIVE_DOCUMENT_PRESENTATION', presentation: { ...held, current_page } });
    clearTimeout(patience);
    if (asked === undefined || asked === current_page) return;
    // of two quick presses the second is still under way, unless two people have turned the page at once
    dispatch({ type: 'DOCUMENT_PAGE_ASKED', page: asked });
    patience = setTimeout(() => dispatch({ type: 'SHARABLE_DOC_FAILED' }), PATIENCE_MS);
  },
  stopped({ presentation, ended_by }) {
    const isShown = presentation.id === SharableDocument.getCurrentDocument()?.id;
    if (isShown && SharableDocument.isOwn()) tellWhoEnded(ended_by);
    hearOfEnd(presentation);
  },
  refused: () => fail('docshare.error'),
};
const events = Object.keys(listeners) as (keyof DocumentMessages)[];

/** Shows a document to all, page by page. */
export const DocumentPresentationActions = {
  subscribe(participant_token: string | undefined): void {
    for (const event of events) channel.on(event, listeners[event] as never);
    channel.subscribe({ participant_token });
  },
  unsubscribe(): void {
    clearTimeout(patience);
    channel.unsubscribe();
    for (const event of events) channel.off(event, listeners[event] as never);
  },

  /** Takes the place of whatever document is shown. */
  present(drive_file_id: number): void {
    dispatch({ type: 'LOADING_SHARABLE_DOC' });
    expectNews('docshare.error');
    channel.perform('create', { drive_file_id }, { within: PATIENCE_MS });
  },
  nextSlide(): void {
    if (SharableDocument.isPresenting()) ask('next_slide', pageInView() + 1);
  },
  previousSlide(): void {
    if (SharableDocument.isPresenting()) ask('previous_slide', pageInView() - 1);
  },
  /** Goes to a page, counted from 0. */
  goToPage: (page: number): void => ask('go_to_slide', page, { page_number: page }),
  stopPresenting(): void {
    if (!SharableDocument.isPresenting()) return;
    WhiteboardActions.stopAnnotation();
    expectNews('docshare.generic_error');
    // a stop that comes later would end what somebody else shows by then
    channel.perform('delete', undefined, { within: PATIENCE_MS });
    dispatch({ type: 'STOP_VIEWING_SHARABLE_DOC' });
    void FullScreenActions.exitFullScreen();
  },
};
