export interface HoldMusicFile {
  readonly id: number;
  readonly filename: string;
  /** May be relative to the service. */
  readonly url: string;
}

/** What participants hear while they wait. */
export interface HoldMusicPlaylist {
  readonly id: number;
  readonly name: string;
  /** Whether accounts without the feature of playlists have it too. */
  readonly free: boolean;
  /** Whether its music is the account's own, and can be deleted. */
  readonly own?: boolean;
  readonly files: readonly HoldMusicFile[];
}
