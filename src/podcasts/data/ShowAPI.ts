import { messageOf } from '@/core/errors';
import { type Outcome, RequestHelper, settle } from '@/core/requests';
import { ResourceApi, ResourceServerActions } from '@/core/resources';
import { ShowsChannel } from './channels';
import type { Show } from './Show';

const PATH = '/shows';

/** The requests about podcasts. Each names a show by the word in its address. */
class Shows extends ResourceApi<'SHOW'> {
  override show(slug: string | number, params?: object): Promise<Outcome<Show>> {
    return this.request('SHOW', () => RequestHelper.getJSON<Show>(this.pathOf(slug), params), {
      tag: `${PATH}#show`,
      succeed: (show) => this.ServerActions.showSuccess(show),
      fail: (error) => this.ServerActions.showError(error),
    });
  }

  /** The list knows its records by their ids, requests by their words. */
  remove({ id, slug }: Pick<Show, 'id' | 'slug'>): Promise<Outcome> {
    return this.destroy(id, undefined, { deleteUrl: this.pathOf(slug) });
  }

  /** Words that are free, the best one first. */
  generateSlug = (name: string) =>
    settle(() => RequestHelper.putJSON<readonly string[]>(`${PATH}/generate_slug`, { name }));

  /** `show_id`: the show that may keep its own. */
  validateSlug = (slug: string, show_id?: number) =>
    settle(() => RequestHelper.putJSON(`${PATH}/validate_slug`, { slug, ...(show_id && { show_id }) }));

  uploadImage(slug: string, file: File): Promise<Outcome<Show>> {
    const form = new FormData();
    form.append('image_file', file);
    return this.request('UPDATE', () => RequestHelper.put<Show>(this.pathOf(slug), form), {
      tag: `${PATH}#uploadImage`,
      succeed: (show) => this.ServerActions.updateSuccess(show),
      fail: (error) => this.ServerActions.updateError(messageOf(error)),
    });
  }

  /** Tries again what an import couldn't bring, or leaves it. */
  settleImport = (slug: string, again: boolean): Promise<Outcome<Show>> =>
    this.request('UPDATE', () => RequestHelper.putJSON<Show>(`${this.pathOf(slug)}/import`, { again }), {
      tag: `${PATH}#import`,
      succeed: (show) => this.ServerActions.updateSuccess(show),
      fail: (error) => this.ServerActions.updateError(messageOf(error)),
    });

  subscribe = (account_token: string) => ShowsChannel.subscribe({ account_token });
  unsubscribe = () => ShowsChannel.unsubscribe();
}
export const ShowAPI = new Shows(PATH, new ResourceServerActions('SHOW'));
