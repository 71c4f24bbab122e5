import { CableChannel } from '@/core/channels';
import type { ReceivedShape } from './wire';

interface OnBoard {
  readonly whiteboard_id: string;
}
interface Pointing extends OnBoard {
  readonly participant_id: number;
}
interface PointingLook extends Pointing {
  readonly colour: string;
  readonly width: number;
}
interface At {
  readonly x: number;
  readonly y: number;
}

type Told<T> = [message: { readonly data: T }];

export interface WhiteboardMessages {
  update_shape: Told<ReceivedShape>;
  destroy_shape: Told<OnBoard & { readonly id: string }>;
  /** The answer to the sender of a shape: its place in the drawing order. */
  placed_shape: Told<OnBoard & { readonly id: string; readonly place: number }>;
  /** All that is on a board. */
  board: Told<OnBoard & { readonly shapes: readonly ReceivedShape[] }>;
  /** The boards on which there is something, told to everybody who connects. */
  boards: Told<{ readonly ids: readonly string[] }>;
  /** The boards of this meeting take no more of what the viewer draws. */
  full: Told<unknown>;
  pin_whiteboard: Told<unknown>;
  disable_shared_whiteboard: Told<unknown>;
  laser_pointer_enter: Told<PointingLook>;
  laser_pointer_down: Told<PointingLook & At>;
  laser_pointer_move: Told<Pointing & At>;
  laser_pointer_up: Told<PointingLook & At>;
  laser_pointer_leave: Told<Pointing>;
}

export const WhiteboardChannel = new CableChannel<WhiteboardMessages>('WhiteboardChannel');
