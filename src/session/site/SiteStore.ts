/*
 * Holds the brand's record and whether it has been loaded, and answers questions about it. Answers
 * from the service arrive as actions; the handlers merge them into the record or emit events for
 * failures and for the start and end of an update. The getters work out their results from the
 * record on each call and store nothing. Signing out forgets the brand just as a reset does, so
 * isLoaded() is false again until the next RECEIVE_SITE.
 */
import { castDraft } from 'immer';
import { Dispatcher, type Nothing, Store, type StoreEvents } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { mergeRecord } from '@/core/records';
import { sourceSet } from '../sourceSet';
import { BRAND_DOMAINS } from './brandDomains';
import { hostUrl } from './hostUrl';
import type { SiteInfo, SiteRecord } from './SiteRecord';

/**
 * Adds these actions to the dispatcher's own type, so that their payloads are checked wherever
 * they are dispatched or handled.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_SITE: { site: SiteRecord };
    UPDATE_SITE: { site: SiteRecord };
    RECEIVE_SITE_ERROR: { error: string };
    UPDATE_SITE_ERROR: { error: string };
    SITE_RESET: Nothing;
    SITE_REQUEST_STARTING: { requestType: SiteRequestType };
    SITE_REQUEST_DONE: { requestType: SiteRequestType };
  }
}

export type SiteRequestType = 'UPDATE_SITE';

interface SiteEvents extends StoreEvents {
  UPDATE: [];
  LOAD_ERROR_EVENT: [error: string];
  SITE_UPDATE_REQUEST_STARTING: [];
  SITE_UPDATE_REQUEST_DONE: [];
}

interface SiteState {
  readonly record: SiteRecord;
  readonly loaded: boolean;
}

/**
 * One shared list, so that a brand without hidden elements gives the same array each time and
 * comparing by identity sees no change.
 */
const NONE: readonly never[] = [];
const APPS = ['windows_app_url', 'mac_app_url', 'linux_app_url', 'ios_app_url', 'android_app_url'] as const;
const SHARES = [
  'refer_social_media_facebook_url_params',
  'refer_social_media_twitter_url_params',
  'refer_social_media_linkedin_url_params',
  'refer_social_media_email_url_params',
] as const;

/** The brand that the page serves. Its getters read an empty record before the first answer. */
class SiteStore extends Store<SiteState, SiteEvents> {
  constructor(dispatcher = Dispatcher) {
    super({ record: {}, loaded: false }, dispatcher);
  }

  /**
   * Has to stand above handlers: fields are set up in order, and handlers reads this one while it
   * is being built.
   */
  readonly #forget = (state: object) => void Object.assign(state, this.initial);

  protected override handlers = this.handle({
    RECEIVE_SITE: (state, { site }) => {
      // The record held before this action is merged with the answer; castDraft changes only the
      // type, taking off readonly.
      state.record = castDraft(mergeRecord(this.state.record, site));
      state.loaded = true;
    },
    // Leaves loaded as it was: an update alone doesn't make the brand count as loaded.
    UPDATE_SITE: (state, { site }, emit) => {
      state.record = castDraft(mergeRecord(this.state.record, site));
      emit('UPDATE');
    },
    // Only without a brand there is nothing to show; a later failure leaves the page as it is.
    RECEIVE_SITE_ERROR: (state, { error }, emit) => {
      if (!state.loaded) emit('LOAD_ERROR_EVENT', error);
      emit('ERROR', error);
    },
    UPDATE_SITE_ERROR: (_, { error }, emit) => emit('ERROR', error),
    SITE_RESET: this.#forget,
    ACCOUNT_SIGN_OUT: this.#forget,
    // Changes no state; it only tells listeners, and a further request type would need an event of
    // its own.
    SITE_REQUEST_STARTING: (_, { requestType }, emit) => {
      if (requestType === 'UPDATE_SITE') emit('SITE_UPDATE_REQUEST_STARTING');
    },
    SITE_REQUEST_DONE: (_, { requestType }, emit) => {
      if (requestType === 'UPDATE_SITE') emit('SITE_UPDATE_REQUEST_DONE');
    },
  });

  isLoaded = () => this.state.loaded;

  get(): SiteRecord;
  get<K extends keyof SiteRecord>(key: K): SiteRecord[K];
  get(key?: keyof SiteRecord): unknown {
    return key ? this.state.record[key] : this.state.record;
  }
  /**
   * Without a key the answer is undefined, which getAppUrlForOs relies on.
   */
  getInfo<K extends keyof SiteInfo>(key?: K): SiteInfo[K] | undefined {
    return key && this.state.record.info?.[key];
  }

  getDomain = () => this.get('domain');
  getDomainUrl = () => hostUrl(this.getDomain());
  getMarketingURL = () => this.getInfo('marketing_url') ?? `https://www.${this.getDomain()}`;
  getLogo = () => this.get('image_logo');
  getLogo2x = () => this.get('image_logo_2x');
  /**
   * With "a.png" and no double-density picture this gives "a.png, a.png 2x"; without a logo,
   * undefined.
   */
  getLogoSet = () => sourceSet(this.getLogo(), this.getLogo2x());
  getHiddenElements = () => this.get('hidden_elements') ?? NONE;
  getNoDesktopLogin = () => Boolean(this.get('no_desktop_login'));
  getPartnerCopy = () => this.getInfo('partner_copy') ?? {};
  isCustomerBillingEnabled = () => Boolean(this.get('customer_billing'));
  isResellerAdminLoginAsUserEnabled = () => Boolean(this.get('reseller_admin_login_as_user'));

  /**
   * One network's parameters are enough, and even an empty object counts as set.
   */
  containsSocialMedia = () => SHARES.some((key) => this.getInfo(key));
  hasApplication = () => APPS.some((key) => this.getInfo(key));
  /**
   * Broader than hasApplication: a brand that offers just the Outlook plugin has apps, but no
   * application.
   */
  hasApps = () => this.hasApplication() || Boolean(this.getInfo('outlook_plugin_url'));
  /**
   * If Platform.os() says "mac", the key is mac_app_url. For a system that isn't in APPS, find()
   * gives undefined, and so does getInfo.
   */
  getAppUrlForOs = () => this.getInfo(APPS.find((key) => key === `${Platform.os()}_app_url`));
  hasApplicationForOs = () => Boolean(this.getAppUrlForOs());

  /**
   * These compare the whole domain exactly, so a subdomain isn't the brand, and before a domain is
   * known none of them holds.
   */
  isVelmora = () => this.getDomain() === BRAND_DOMAINS.velmora;
  isVelmoraSecond = () => this.getDomain() === BRAND_DOMAINS.velmoraSecond;
  isDunvale = () => this.getDomain() === BRAND_DOMAINS.dunvale;
  isQuillon = () => this.getDomain() === BRAND_DOMAINS.quillon;
  isPormiel = () => this.getDomain() === BRAND_DOMAINS.pormiel;
}

export const Site = new SiteStore();
