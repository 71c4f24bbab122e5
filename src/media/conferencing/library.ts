/*
 * Gathers capture, device events, logging and connections into one library object, and puts it
 * under the page's global. Calling init starts the device watch, and throws where the browser has
 * no RTCPeerConnection.
 */
import { Connection } from './Connection';
import { CONFERENCING_GLOBAL } from './constants';
import { setLogLevel } from './log';
import { mediaDevices } from './mediaDevices';
import type { LibraryPage } from './pageGlobal';
import { createLocalTracks, createLocalTracksFromStreams } from './tracks/capture';
import type { ConferencingLibrary } from './types';

const library: ConferencingLibrary = {
  mediaDevices,
  setLogLevel,
  init() {
    if (!('RTCPeerConnection' in globalThis)) throw new Error('This browser can’t hold a conference.');
    mediaDevices.watch();
  },
  createConnection: (_appId, _token, options) => new Connection(options),
  createLocalTracks,
  createLocalTracksFromStreams,
};

/** Puts the library under the page's global, unless the page brings its own. */
export function installConferencingLibrary(page: object = globalThis): ConferencingLibrary {
  const globals = page as LibraryPage;
  // Only null or undefined is replaced, so a second call returns the object already there.
  globals[CONFERENCING_GLOBAL] ??= library;
  return globals[CONFERENCING_GLOBAL];
}
