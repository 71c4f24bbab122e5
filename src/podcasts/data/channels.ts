import { CableChannel } from '@/core/channels';
import { dispatch } from '@/core/dispatcher';
import type { Show } from './Show';
import { type EpisodeCounts, showEpisodes } from './showEpisodes';

/** Tells of changes to the shows of one account. */
class ShowChanges extends CableChannel<{ UPDATE: [{ data: Show | readonly Show[] }] }> {
  constructor() {
    super('ShowsChannel');
    this.on('UPDATE', ({ data }) => dispatch({ type: 'SHOW_UPDATE_SUCCESS', result: data }));
  }
}
export const ShowsChannel = new ShowChanges();

/** Counts the episodes of the show whose page is open. */
class EpisodeCounters extends CableChannel<{ UPDATE: [{ data: EpisodeCounts }] }> {
  constructor() {
    super('ShowEpisodesChannel');
    this.on('UPDATE', ({ data }) => showEpisodes.update(data));
  }
}
export const ShowEpisodesChannel = new EpisodeCounters();

/** The channel that has the feed of a podcast elsewhere imported. */
class Import extends CableChannel<{ validated: []; errors: [{ error: string }] }> {
  import = (url: string) => this.perform('import', { url });
}
export const ShowImportChannel = new Import('ShowImportChannel');
