/** How the viewer wants to come in. Join pages only report it: they never start media. */
export interface JoinChoice {
  readonly connectAudio: boolean;
  readonly joinWithCamera: boolean;
}

export type OnJoinChoice = (choice: JoinChoice) => void;

/** Watches here; speaks on the phone, or not at all. */
export const VIEW_ONLY: JoinChoice = { connectAudio: false, joinWithCamera: false };
