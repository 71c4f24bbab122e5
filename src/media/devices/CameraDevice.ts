/** One camera of the composed picture. */
export interface CameraDevice {
  readonly label: string;
  readonly resolution?: number;
  readonly aspectRatio?: number;
  readonly flipX?: boolean;
  readonly flipY?: boolean;
  /** The camera's slot in the picture. */
  readonly position: number;
  readonly selected: boolean;
}
