/*
 * Polls the desktop shell for things to share and reports through dispatched actions. Starting
 * stores the wanted types and asks at once; each accepted answer sets the timer for the next
 * request, so the delay counts from the answer. An empty list of types means stopped. A failure
 * ends the polling until it is started again.
 */
import { DESKTOP_SOURCES_REFRESH_MS, DESKTOP_THUMBNAIL_SIZE } from '@/core/constants';
import { dispatch, type Nothing } from '@/core/dispatcher';
import { Logger, sendError } from '@/core/errors';
import { type DesktopSource, type Page, page } from '@/core/platform';

export type DesktopSourceType = 'screen' | 'window';

/**
 * Merges these actions into the dispatcher's own interface, so that `dispatch` checks their
 * payloads.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    DESKTOP_PICKER_API_REQUEST_STARTING: Nothing;
    DESKTOP_PICKER_RECEIVE_SOURCES: { sources: readonly DesktopSource[] };
    DESKTOP_PICKER_RECEIVE_SOURCES_ERROR: { error: string };
    DESKTOP_PICKER_HIDE: Nothing;
  }
}

const TAG = 'api/DesktopPicker#getSources';

/** Asks the desktop shell every second what can be shared, for as long as somebody chooses. */
export class DesktopPickerPoller {
  readonly #window: Page;
  #types: readonly DesktopSourceType[] = [];
  #timer: ReturnType<typeof setTimeout> | undefined;

  constructor(window = page) {
    this.#window = window;
  }

  startPollingSources = (types: readonly DesktopSourceType[]): void => {
    // Drops the request still planned for the former types; the new one goes out immediately.
    clearTimeout(this.#timer);
    this.#types = types;
    this.getSources();
  };
  stopPollingSources = (): void => {
    clearTimeout(this.#timer);
    this.#types = [];
  };

  /**
   * An arrow field, because `setTimeout` gets it bare and it must keep its `this`.
   */
  getSources = (): void => {
    if (this.#types.length === 0) return;
    dispatch({ type: 'DESKTOP_PICKER_API_REQUEST_STARTING' });
    const shell = this.#window.desktopShell;
    // Remembers which list this request was made for, as `#types` may be replaced before the
    // answer comes.
    const types = this.#types;
    // an answer about screens is none for whoever has gone on to the windows
    const receive = (sources: readonly DesktopSource[]) => {
      // Compares the arrays by identity: a new start with an equal but separate array makes older
      // answers stale. After a stop an answer still passes, but the timer it sets finds no types
      // and ends there.
      if (types === this.#types || this.#types.length === 0) this.#receive(sources);
    };
    if (shell?.obtainDesktopStreams)
      shell.obtainDesktopStreams(receive, this.#fail, {
        types,
        thumbnailSize: DESKTOP_THUMBNAIL_SIZE,
      });
    else this.#fail(new Error('desktopShell.obtainDesktopStreams is missing'));
  };

  #receive = (sources: readonly DesktopSource[]): void => {
    Logger.debug(TAG, sources);
    dispatch({ type: 'DESKTOP_PICKER_RECEIVE_SOURCES', sources });
    // Two requests for the same list may both be answered; clearing first leaves one timer
    // running.
    clearTimeout(this.#timer);
    this.#timer = setTimeout(this.getSources, DESKTOP_SOURCES_REFRESH_MS);
  };

  #fail = (cause: Error): void => {
    const error = `Error while obtaining screen share sources: ${cause}`;
    Logger.error(TAG, error);
    // Empties the types before anything is dispatched, so polling has already ended when listeners
    // hear of the failure.
    this.stopPollingSources();
    // the system asked, and the person said no: there is nothing left to choose from
    if (cause.name === 'AbortedByUser') dispatch({ type: 'DESKTOP_PICKER_HIDE' });
    else {
      sendError(TAG, new Error(error));
      dispatch({ type: 'DESKTOP_PICKER_RECEIVE_SOURCES_ERROR', error });
    }
  };
}

export const DesktopPicker = new DesktopPickerPoller();
