/*
 * Keeps the pictures that people lay behind themselves in calls, for one account or for a whole
 * company. A picture starts as a record with two file keys; the client then uploads the large and
 * the small version to the addresses it got back. Until both files are there, the record stays out
 * of the lists and can't be fetched. Reading is open to the owner, the company's people and its
 * administrators, while deleting a company's picture takes an administrator. Records and files go
 * together, through one helper.
 */
import { z } from 'zod';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { plainLine } from '../../../../src/core/validation/plainLine';
import { defineArea } from '../../../ground/area';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Account } from '../../people/accounts/Account';
import { accountEnds } from '../../people/accounts/accountEnds';
import {
  companyAdministrator,
  findAccount,
  sessionAdministers,
  signedIn,
} from '../../people/accounts/rights';
import { featuresOf, notInPlan } from '../../people/features';
import { findCompany } from '../../people/organizations/Company';

/** Belongs to one account, or to a company and so to all its people. */
export interface VirtualBackground {
  id: number;
  name: string;
  /**
   * The records made here set exactly one of account_id and organization_id, and leave the other
   * null.
   */
  account_id: number | null;
  organization_id: number | null;
  /**
   * Milliseconds, as from Date.now(); it tells an upload that is still under way from one that
   * never came.
   */
  made_at: number;
  /** The picture as it is laid behind people, and as small as it is offered. */
  high_key: string;
  low_key: string;
}

declare module '../../../ground/area' {
  interface Tables {
    virtualBackgrounds: VirtualBackground;
  }
}

/**
 * Counted for each owner, so a person's own pictures take no room from the company's.
 */
const MOST = 20;
/**
 * Holds for each file by itself: the large and the small version may have 5 MB each.
 */
const MOST_BYTES = 5 * 1024 * 1024;
/**
 * The first three bytes of a JPEG file, in hex.
 */
const JPEG = 'ffd8ff';
/** Whoever announces a picture sends it at once. */
const UPLOAD_SECONDS = 600;

/**
 * The length is checked on the raw name, and emptiness only after plainLine, so a name of which
 * nothing is left is refused too.
 */
const NewBackground = z.object({
  name: z.string().max(100).transform(plainLine).pipe(z.string().min(1)),
  account_id: z.coerce.number().int().optional(),
  organization_id: z.coerce.number().int().optional(),
});
/**
 * Route parameters arrive as text: '17' becomes 17, while 'abc' and '1.5' are refused.
 */
const Id = z.object({ id: z.coerce.number().int() });

/** What clients get. These addresses don't run out: people find the picture that they chose last month. */
const documentOf = ({ id, name, account_id, organization_id }: VirtualBackground) => ({
  id,
  name,
  account_id,
  organization_id,
  image_url: `/virtual_backgrounds/${id}/high_res`,
  thumbnail_url: `/virtual_backgrounds/${id}/low_res`,
});

export default defineArea({
  tables: { virtualBackgrounds: { by: ['account_id', 'organization_id'] } },
  start(service) {
    const { http, data, tables, newId, files } = service;
    const { virtualBackgrounds } = tables;

    // A file that hasn't arrived has no size. One of the two isn't enough, since documentOf offers
    // both addresses.
    const isComplete = ({ high_key, low_key }: VirtualBackground) =>
      files.size(high_key) !== undefined && files.size(low_key) !== undefined;
    // Without the null check, a personal picture, whose organization_id is null, would match any
    // account that has no company.
    const mayUse = (account: Account, background: VirtualBackground) =>
      background.account_id === account.id ||
      (background.organization_id !== null && background.organization_id === account.organization_id);

    http.get('/virtual_backgrounds/get_account_backgrounds', ({ session }) => {
      // Guests of a meeting have none of their own.
      const account = findAccount(data, session.accountId);
      if (!account) return [];
      const own = virtualBackgrounds.find({ account_id: account.id });
      const companys = virtualBackgrounds.find({ organization_id: account.organization_id });
      return [...companys, ...own].filter(isComplete).map(documentOf);
    });

    http.get('/virtual_backgrounds/get_organization_backgrounds/:id', ({ session, params }) => {
      const { id } = Id.parse(params);
      // Called for its refusal alone: it has to come before the lookup, as the id is whatever the
      // client put in the address.
      companyAdministrator(data, session, id);
      return virtualBackgrounds.find({ organization_id: id }).filter(isComplete).map(documentOf);
    });

    http.get<{ Params: { id: string; size: string } }>(
      '/virtual_backgrounds/:id/:size',
      { config: { embedded: true } },
      async ({ session, params }, reply) => {
        const account = signedIn(data, session);
        const background = virtualBackgrounds.get(Id.parse(params).id);
        const isAllowed =
          background && (mayUse(account, background) || isAdministrator(service, session, background));
        // A picture that is absent, incomplete or somebody else's gets the same answer, so the
        // answer doesn't tell that an id exists.
        if (!isAllowed || !isComplete(background)) throw new Refusal(404, 'There is no such background.');
        const bytes = await files.read(params.size === 'low_res' ? background.low_key : background.high_key);
        // The type is checked on reading, because the upload goes straight to the file's address
        // and not through this area. A file that begins with '<sc' gives 3c7363, not ffd8ff, and
        // is never sent as a picture.
        if (bytes.subarray(0, 3).toString('hex') !== JPEG)
          throw new Refusal(404, 'This file is not a picture.');
        // The browser may show its copy for 86,400 seconds, which is a day, without asking again;
        // shared caches may not keep it.
        return reply.type('image/jpeg').header('cache-control', 'private, max-age=86400').send(bytes);
      },
    );

    /** The pictures follow: the client sends each to its address. */
    http.post('/virtual_backgrounds', ({ body, session }) => {
      const { name, organization_id } = NewBackground.parse(body);
      const account = signedIn(data, session);
      if (organization_id !== undefined) companyAdministrator(data, session, organization_id);
      // The plan that counts is that of the company the picture is for, or else of the account's
      // own company.
      const company = findCompany(service, organization_id ?? account.organization_id);
      const features = featuresOf(service, { company, account, meeting: undefined });
      if (!features.has(FeatureType.CUSTOM_VIRTUAL_BACKGROUNDS)) throw notInPlan();
      // The same object serves as the filter for the clean-up and the count, and as the owner
      // columns of the new record, so these can't drift apart.
      const owner =
        organization_id === undefined
          ? { account_id: account.id, organization_id: null }
          : { account_id: null, organization_id };
      // What never arrived makes room.
      const late = Date.now() - UPLOAD_SECONDS * 1000;
      // Only incomplete records older than the 600 seconds of the upload window go. Younger ones
      // may still be filling.
      for (const old of virtualBackgrounds.find(owner))
        if (old.made_at < late && !isComplete(old)) remove(old);
      // Pending uploads count as well: 19 finished pictures and one announced a minute ago make
      // 20, and the next is refused with 422. The clean-up has to come first, or abandoned uploads
      // would hold their places.
      if (virtualBackgrounds.count(owner) >= MOST)
        throw new Refusal(422, `There is room for ${MOST} backgrounds. Delete one first.`);
      const background = {
        id: newId(),
        name,
        ...owner,
        made_at: Date.now(),
        high_key: files.newKey('background.jpg'),
        low_key: files.newKey('background.jpg'),
      };
      // Stored before any file exists, so the record holds its place in the count while the client
      // uploads.
      virtualBackgrounds.put(background);
      const upload = { owner: `backgrounds of ${account.id}`, most: MOST_BYTES, seconds: UPLOAD_SECONDS };
      return {
        ...documentOf(background),
        high_res_upload_url: files.uploadAddress(background.high_key, upload),
        low_res_upload_url: files.uploadAddress(background.low_key, upload),
      };
    });

    // The record goes first, so the picture is out of the lists at once; nobody waits for the
    // files to be deleted. The handler above may use this constant because it runs on a request,
    // after start has got this far.
    const remove = ({ id, high_key, low_key }: VirtualBackground) => {
      virtualBackgrounds.remove({ id });
      for (const key of [high_key, low_key]) void files.delete(key);
    };

    http.delete('/virtual_backgrounds/:id', ({ session, params }) => {
      const account = signedIn(data, session);
      const background = virtualBackgrounds.get(Id.parse(params).id);
      // Narrower than mayUse: belonging to the company is enough to see its pictures, but not to
      // delete them.
      const isAllowed =
        background && (background.account_id === account.id || isAdministrator(service, session, background));
      if (!isAllowed) throw new Refusal(404, 'There is no such background.');
      remove(background);
      return {};
    });

    // Pictures of the company have no account_id and stay, even if this account uploaded them.
    accountEnds.of(service).add(({ id }) => {
      for (const background of virtualBackgrounds.find({ account_id: id })) remove(background);
    });
  },
});

/**
 * A personal picture has no organization, so nobody counts as its administrator, and only the
 * owner's account gives access.
 */
function isAdministrator(
  { data }: Pick<Service, 'data'>,
  session: Parameters<typeof signedIn>[1],
  { organization_id }: VirtualBackground,
): boolean {
  return organization_id !== null && sessionAdministers(data, session, organization_id);
}
