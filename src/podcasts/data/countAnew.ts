import { ShowAPI } from './ShowAPI';
import { showEpisodes } from './showEpisodes';

/** Nobody tells a show's counters of live streams that are planned, moved or called off: its record counts them. */
export async function countAnew(slug: string): Promise<void> {
  const { error } = await ShowAPI.show(slug, { my_show: true });
  if (error === undefined) showEpisodes.clear();
}
