/** A room beside the meeting, as the service tells it and as the host plans it. People are known by their `person_id`. */
export interface BreakoutRoom {
  /** The id of its conference; a room that is only planned has none. */
  readonly id?: number;
  readonly name: string;
  readonly person_ids: readonly number[];
  /** People who can't be taken elsewhere. */
  readonly locked_person_ids?: readonly number[];
  readonly closing?: boolean;
  /** Whether the room is only planned. */
  readonly new?: boolean;
  /** Whether a person in it waits for a moderator. */
  readonly help_requested?: boolean;
}

/** A call from a person in a room for the moderators to come. */
export interface HelpRequest {
  readonly breakout: { readonly id: number; readonly subject: string };
  readonly person: { readonly name: string };
}
