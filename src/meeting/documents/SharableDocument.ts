/*
 * Keeps the document that is presented in the meeting, whether one is loading, and the page the
 * viewer is waiting for. Dispatched actions change the state through the handlers, and components
 * read it through the getters. Asking for a page only records the wish; the shown page moves when
 * a presentation is received. Getters that need a document throw without one, so check
 * isPresenting or getCurrentDocument first.
 */
import { castDraft } from 'immer';
import type { Nothing } from '@/core/dispatcher';
import { ConferenceCall, InCallStore } from '@/meeting/state';
import { pageBoardId } from '@/meeting/whiteboard/boards';
import type { DocumentPresentation } from './DocumentPresentation';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_DOCUMENT_PRESENTATION: { presentation: DocumentPresentation };
    DOCUMENT_PRESENTATION_STOPPED: { presentation: Pick<DocumentPresentation, 'id'> };
    LOADING_SHARABLE_DOC: Nothing;
    /** Nothing has come of it. */
    SHARABLE_DOC_FAILED: Nothing;
    /** The viewer wants to see another page, counted from 0. The service turns it, for all at once. */
    DOCUMENT_PAGE_ASKED: { page: number };
    STOP_VIEWING_SHARABLE_DOC: Nothing;
  }
}

interface Shown extends DocumentPresentation {
  /** The page's number, counted from 1. */
  readonly currentPage: number;
}

interface DocumentState {
  readonly document: Shown | undefined;
  readonly isLoading: boolean;
  readonly askedPage: number | undefined;
}

/** The document that somebody shows to all. */
class SharableDocuments extends InCallStore<DocumentState> {
  protected override handlers = this.handle({
    RECEIVE_DOCUMENT_PRESENTATION: (state, { presentation }) => {
      // The service counts from 0: current_page 0 becomes currentPage 1.
      state.document = castDraft({ ...presentation, currentPage: presentation.current_page + 1 });
      state.isLoading = false;
      // Any received page ends the wait, even one short of the page asked for. Whoever still waits
      // has to dispatch DOCUMENT_PAGE_ASKED again afterwards.
      state.askedPage = undefined;
    },
    DOCUMENT_PRESENTATION_STOPPED: (state, { presentation }) => {
      // A late stop for a document that has been replaced must not take down its successor.
      if (state.document?.id !== presentation.id) return;
      state.document = undefined;
      state.askedPage = undefined;
    },
    LOADING_SHARABLE_DOC: (state) => {
      // The document shown so far stays in the state, so a failure can return to it.
      state.isLoading = true;
    },
    SHARABLE_DOC_FAILED: (state) => {
      state.isLoading = false;
      state.askedPage = undefined;
    },
    DOCUMENT_PAGE_ASKED: (state, { page }) => {
      state.askedPage = page;
    },
  });

  getCurrentDocument = () => this.state.document;
  isPresenting = () => this.state.document !== undefined;
  getPresenterParticipantId = () => this.state.document?.presenter_id;
  /**
   * The first check matters when there is neither a document nor a participant id: two undefined
   * values would count as equal.
   */
  isOwn = () =>
    this.state.document !== undefined &&
    this.state.document.presenter_id === ConferenceCall.getParticipantId();
  isLoadingDoc = () => this.state.isLoading;
  /** The page that the viewer has asked for and that hasn't come yet, counted from 0. */
  getAskedPage = () => this.state.askedPage;

  /** Names the page, and what is drawn on it. */
  getCurrentImageKey = () => {
    const { id, current_page } = this.#document('getCurrentImageKey');
    return pageBoardId(id, current_page);
  };
  /**
   * Reads the page index from the third part of the key: 'docshare_5_1' gives 1, the second
   * address. Without a document the result is undefined.
   */
  getImageByKey = (key: string) => this.state.document?.display_urls[Number(key.split('_')[2])];
  getCurrentUrl = () => {
    const { display_urls, currentPage } = this.#document('getUrls');
    return display_urls[currentPage - 1];
  };
  getNumberOfPages = () => this.#document('getNumberOfPage').display_urls?.length ?? 0;
  getCurrentPageNumber = () => this.#document('getCurrentPage').currentPage;
  /**
   * On page 3 of 3 this is false, as 3 < 3 doesn't hold. Throws when there is no document.
   */
  hasNextPage = () => this.getCurrentPageNumber() < this.getNumberOfPages();
  hasPreviousPage = () => this.getCurrentPageNumber() > 1;

  /**
   * The name only goes into the error's message.
   */
  #document(name: string): Shown {
    if (!this.state.document) throw new Error(`stores/SharableDocument#${name}: no document`);
    return this.state.document;
  }
}

export const SharableDocument = new SharableDocuments({
  document: undefined,
  isLoading: false,
  askedPage: undefined,
});
