import { Paths } from '@/core/constants';

/** The host's pages of one show. */
export const showPath = (slug: string, place = '') => `${Paths.SHOW}/${encodeURIComponent(slug)}${place}`;
export const editPath = (slug: string) => `${Paths.SHOWS}/${encodeURIComponent(slug)}/edit`;
/** What everybody may see of it. */
export const publicPath = (slug: string) => `${Paths.PUBLIC_SHOW}/${encodeURIComponent(slug)}`;
/** Where a live stream of the show is planned. Names may hold anything, slashes too. */
export const schedulePath = (name: string) => `${Paths.SHOW}/${encodeURIComponent(name)}/livestream/schedule`;
/** Where people record and go live. */
export const studioPath = (id: number) => `/studio/${id}`;
/** What is left of a meeting; an episode is one too. */
export const summaryPath = (id: number) => `/conf/summary/${id}`;
/** What everybody may see of one episode. */
export const episodePath = (id: number) => `${Paths.PUBLIC_EPISODE}/${id}`;
/** What everybody may see of a host or listener. */
export const profilePath = (username: string) => `/user/${encodeURIComponent(username)}`;
