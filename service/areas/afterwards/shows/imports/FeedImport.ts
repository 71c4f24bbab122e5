import type { FeedEpisode } from './readFeed';

declare module '../../../../ground/area' {
  interface Tables {
    feedImports: FeedImport;
    feedParts: FeedPart;
  }
}

/** A podcast that comes in from elsewhere, as long as its host has to know of it. Its id is the show's. */
interface FeedImport {
  id: number;
  account_id: number;
  url: string;
  /** How many parts it has: episodes, and a cover. */
  total: number;
  /** How many episodes its feed has that are too old to be taken over. */
  older: number;
}

/** Something that the import still has to fetch, or couldn't. */
export interface FeedPart {
  id: number;
  show_id: number;
  address: string;
  /** The episode that has this sound; nothing for the cover. */
  episode: Omit<FeedEpisode, 'sound'> | null;
  /** Why it couldn't be had; nothing while it is still to come. */
  reason: string | null;
}
