/** What the page and the worker that draws backgrounds say to each other. */
export const SegmentationMessage = {
  INIT: 1,
  READY: 2,
  ERROR: 3,
  STOP: 4,
  BACKGROUND: 5,
  INFER: 10,
  RESULT: 11,
} as const;

/** A frame of the camera. Its receiver closes it. */
export type CameraFrame = VideoFrame | ImageBitmap;

/** Pixels of red, green, blue and alpha, in a buffer of their own. */
export interface Picture {
  readonly width: number;
  readonly height: number;
  readonly data: Uint8ClampedArray<ArrayBuffer>;
}

/** `effect` tells the streams apart that one worker serves. */
export type WorkerOrder =
  | { id: typeof SegmentationMessage.INIT }
  | { id: typeof SegmentationMessage.STOP; effect: number }
  /** Without a picture, what is behind the person is blurred. */
  | { id: typeof SegmentationMessage.BACKGROUND; effect: number; picture?: ImageBitmap | undefined }
  /** `spare` is the memory of an earlier picture, to be used again. */
  | {
      id: typeof SegmentationMessage.INFER;
      effect: number;
      frame: CameraFrame;
      useWebGL: boolean;
      spare?: ArrayBuffer | undefined;
    };

export type WorkerAnswer =
  | { id: typeof SegmentationMessage.READY }
  | { id: typeof SegmentationMessage.ERROR; error: string }
  | {
      id: typeof SegmentationMessage.RESULT;
      effect: number;
      picture?: ImageBitmap | Picture;
      error?: string;
    };
