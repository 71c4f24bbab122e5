/*
 * Handles what a host does to a show as a whole: finding a slug, creating, editing, replacing the
 * cover and deleting. Routes check the account first, and those on an existing show also pass
 * ownShow before they change anything. An edit is either a set of fields or an uploaded picture,
 * told apart by the kind of request. Deleting works from the outside in: recordings, then planned
 * events, then the show.
 */
import { z } from 'zod';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { keepPicture, removePicture } from '../../people/accounts/pictures';
import { ownerOf, sessionAdministers, signedIn } from '../../people/accounts/rights';
import { shareOf } from '../../people/accounts/shareOf';
import { mayHave, notInPlan } from '../../people/features';
import { cancelPlanned } from '../../planning/scheduling/planning';
import { recordingsOf, removeRecording } from '../recordings/recordings';
import { Changes, changed, createShow, LONGEST_COVER, NAME, putShow } from './changeShow';
import type { Show } from './Show';
import { comingEvents, freeSlugs, ownShow, removeShow, showDocument, slugRefusal } from './shows';
import { text } from './texts';

/** Guests of planned live events learn that there will be none. One that goes on now goes on. */
function cancelEvents(service: Service, show: Show): void {
  // Series are cancelled as a whole before single events. The coming events are asked for
  // afterwards, so the second loop works on what is left.
  const series = service.data.series.filter(({ meeting }) => meeting.plan.show_id === show.id);
  for (const one of series) cancelPlanned(service, one);
  for (const meeting of comingEvents(service, show)) if (!meeting.started_at) cancelPlanned(service, meeting);
}

type BySlug = { Params: { slug: string } };

/** Shows as their hosts make, change and delete them. `tell` shows the host's pages what is new. */
export function serveShowChanges(service: Service, tell: (id: number) => void): void {
  const { http, data, tables } = service;
  const document = (show: Show) => showDocument(service, show);

  const Name = z.object({ name: text(500).min(1) });
  http.put('/shows/generate_slug', ({ body, session }) => {
    signedIn(data, session);
    return freeSlugs(service, Name.parse(body).name);
  });
  http.put('/shows/validate_slug', ({ body, session }) => {
    signedIn(data, session);
    const { slug, show_id } = z.object({ slug: z.string(), show_id: z.number().optional() }).parse(body);
    // The show's id goes along so that the slug can be judged for the show that asks. The result
    // is the reason for a refusal, or nothing.
    const refusal = slugRefusal(service, slug, show_id);
    if (refusal) throw new Refusal(422, refusal);
    return { slug };
  });

  http.post('/shows', ({ body, session }) => {
    const account = signedIn(data, session);
    if (!mayHave(service, account, FeatureType.SHOWS_MANAGER)) throw notInPlan();
    const { name, slug } = Changes.extend({ name: NAME }).parse(body);
    // The checked name is laid over the body. An empty slug is turned into undefined, so it counts
    // as not given.
    return document(
      createShow(service, account, { ...(body as object), name, ...(slug === '' && { slug: undefined }) }),
    );
  });
  http.put<BySlug>('/shows/:slug', async (request) => {
    const { session, params } = request;
    const account = signedIn(data, session);
    const show = ownShow(service, session, params.slug);
    // Plain fields are handled and answered here. What follows deals only with an uploaded cover.
    if (!request.isMultipart()) {
      const next = putShow(
        service,
        changed(service, show, request.body, sessionAdministers(data, session, show.organization_id)),
      );
      tell(next.id);
      return document(next);
    }
    const file = await request.file();
    // No file, a file under another field name and a picture that can't be kept all leave a falsy
    // value, and so share one refusal.
    const picture =
      file?.fieldname === 'image_file' &&
      (await keepPicture(service, shareOf(account.id), await file.toBuffer(), { longest: LONGEST_COVER }));
    if (!picture) throw new Refusal(422, 'This type of file is not supported');
    // Read again rather than taken from the show above: during the upload another request may have
    // set a different picture, and that is the one to remove.
    const before = tables.shows.get(show.id)?.picture ?? null;
    const next = tables.shows.change(show.id, { picture });
    // The show may have been deleted while the file came in. The new picture then belongs to
    // nothing and is removed before the refusal.
    if (!next) {
      await removePicture(service, picture);
      throw new Refusal(404, 'The show that you requested does not exist.');
    }
    // The old cover goes only after the row names the new one, so the show never points to a
    // removed picture.
    await removePicture(service, before);
    tell(next.id);
    return document(next);
  });
  http.delete<BySlug>('/shows/:slug', ({ session, params }) => {
    // Needed besides ownShow, and asked before the show is looked up.
    ownerOf(data, session);
    const show = ownShow(service, session, params.slug);
    // The host has agreed to lose the recordings too. When the host is gone instead, they stay with the company.
    for (const { id } of tables.episodes.find({ show_id: show.id, episode_type: 'live_event' }))
      for (const recording of recordingsOf(tables, id)) removeRecording(service, recording);
    // Recordings and planned events are found through the show's id, so both are dealt with while
    // the show still exists.
    cancelEvents(service, show);
    removeShow(service, show);
    return { id: show.id };
  });
}
