/*
 * Gives the bridge's media objects fixed answers for methods they lack. Existing methods are kept,
 * so a second call changes nothing; objects not yet on the page are skipped, so the bridge has to
 * register them first.
 */
import type { Page } from './page';

const codec = (mimeType: string, clockRate: number, more: object = {}) => ({ mimeType, clockRate, ...more });
const CAPABILITIES: Record<string, unknown> = {
  audio: {
    codecs: [
      codec('audio/opus', 48_000, { channels: 2, sdpFmtpLine: 'minptime=10;useinbandfec=1' }),
      ...['G722', 'PCMU', 'PCMA', 'CN', 'telephone-event'].map((name) =>
        codec(`audio/${name}`, 8000, { channels: 1 }),
      ),
    ],
    headerExtensions: [],
  },
  video: {
    codecs: ['rtx', 'VP8', 'VP9'].map((name) => codec(`video/${name}`, 90_000)),
    headerExtensions: [],
  },
};

/** Adds what the media objects of the iOS bridge lack and the conferencing layer asks for. */
export function completeIosWebRtc(page: Page): void {
  const track = page.MediaStreamTrack?.prototype as Partial<MediaStreamTrack> | undefined;
  if (track) {
    track.getSettings ??= () => ({});
    track.getConstraints ??= () => ({});
  }
  const receiver = page.RTCRtpReceiver as { getCapabilities?: (kind: string) => unknown } | undefined;
  // Callers share these objects and mustn't change them. Kinds other than audio and video give
  // undefined.
  if (receiver) receiver.getCapabilities ??= (kind) => CAPABILITIES[kind];
}
