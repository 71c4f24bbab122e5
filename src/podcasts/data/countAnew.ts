import { ShowAPI } from './ShowAPI';
import { showEpisodes } from './showEpisodes';

/** Reads a show's counters anew from its record: planned, moved or cancelled live streams aren't pushed to them. */
export async function countAnew(slug: string): Promise<void> {
  const { error } = await ShowAPI.show(slug, { my_show: true });
  if (error === undefined) showEpisodes.clear();
}
