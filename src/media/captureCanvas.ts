/** What Chromium has beside the standard. */
declare class MediaStreamTrackProcessor {
  constructor(source: { track: MediaStreamTrack });
  readonly readable: ReadableStream<VideoFrame>;
}
interface MediaStreamTrackGenerator extends MediaStreamTrack {
  readonly writable: WritableStream<VideoFrame>;
}
declare const MediaStreamTrackGenerator: new (kind: { kind: 'video' }) => MediaStreamTrackGenerator;

/** The colour space of cameras: their black is 16, and their white 235. */
const CAMERA_COLOURS = {
  primaries: 'smpte170m',
  transfer: 'smpte170m',
  matrix: 'smpte170m',
  fullRange: false,
} as const;

/**
 * What is drawn on a canvas, as a stream to send. Chromium would send its colours from 0 to 255, with a note that says so.
 * A forwarding server loses the note: everybody behind it saw light parts burnt out and dark ones black. So each picture
 * is marked as a camera's, and Chromium sends it as one.
 */
export function captureCanvas(canvas: HTMLCanvasElement, rate?: number): MediaStream {
  const stream = canvas.captureStream(rate);
  const [drawn] = stream.getVideoTracks();
  if (!drawn || !('MediaStreamTrackGenerator' in globalThis)) return stream;
  const sent = new MediaStreamTrackGenerator({ kind: 'video' });
  sent.getSettings = () => drawn.getSettings();
  sent.stop = () => {
    MediaStreamTrack.prototype.stop.call(sent);
    drawn.stop();
  };
  new MediaStreamTrackProcessor({ track: drawn }).readable
    .pipeThrough(new TransformStream(markAsCamera()))
    .pipeTo(sent.writable)
    // nobody gets it any more
    .catch(() => drawn.stop());
  return new MediaStream([sent]);
}

function markAsCamera(): Transformer<VideoFrame, VideoFrame> {
  /** One memory for all pictures: new one would cost more than the copy. */
  let bytes = new Uint8Array();
  return {
    async transform(picture, controller) {
      const { format, timestamp, colorSpace, displayWidth, displayHeight } = picture;
      if (!format || !/RGB|BGR/.test(format) || !colorSpace.fullRange) {
        controller.enqueue(picture);
        return;
      }
      const size = picture.allocationSize();
      if (bytes.length !== size) bytes = new Uint8Array(size);
      const layout = await picture.copyTo(bytes);
      picture.close();
      const shape = { format, codedWidth: displayWidth, codedHeight: displayHeight, layout };
      controller.enqueue(new VideoFrame(bytes, { ...shape, timestamp, colorSpace: CAMERA_COLOURS }));
    },
  };
}
