/** A room beside the meeting, as the service tells it and as the host plans it. People are known by their `person_id`. */
export interface BreakoutRoom {
  /** Its conference; a room that is only planned has none. */
  readonly id?: number;
  readonly name: string;
  readonly person_ids: readonly number[];
  /** Nobody can take them elsewhere. */
  readonly locked_person_ids?: readonly number[];
  readonly closing?: boolean;
  /** Only planned. */
  readonly new?: boolean;
  /** Somebody in it waits for a moderator. */
  readonly help_requested?: boolean;
}

/** Somebody in a room asks the moderators to come. */
export interface HelpRequest {
  readonly breakout: { readonly id: number; readonly subject: string };
  readonly person: { readonly name: string };
}
