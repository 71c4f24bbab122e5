/*
 * Builds the products that a service starts with, and those that a stored catalogue still lacks.
 * Prices come from a table by currency, features from the list that this deployment offers, and
 * the currencies from the companies' billing accounts. One function makes the eight products in
 * dollars and derives the other currencies from them with shifted ids, so the same product can be
 * found again in each currency. Seeding is the same path as filling gaps, only with nothing held
 * yet.
 */
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import type { Data } from '../../../ground/area';
import type { Product } from './products';

type Wish = Pick<Product, 'id' | 'name' | 'slug' | 'billing_amount'> & Partial<Product>;
/**
 * The defaults describe a monthly plan in dollars at a flat price. What the caller gives comes
 * last and wins, so an add-on can turn plan off. The first payment equals the regular one unless
 * initial_amount is given: 3600 for Business means 3600 at the start, too.
 */
const product = ({ id, name, slug, billing_amount, ...more }: Wish): Product => ({
  id,
  name,
  display_name: name,
  slug,
  plan: true,
  billing_amount,
  initial_amount: billing_amount,
  has_usage_charge: false,
  per_user_pricing: false,
  billing_period: 'Monthly',
  currency: 'usd',
  one_time_charge: false,
  post_subscribe_url: null,
  display_description: '',
  storage_included: null,
  features: {},
  ...more,
});

/** What a free plan goes without: recording, streams, webinars, telephones, a look of one's own. */
const NOT_FREE = new Set<number>([
  FeatureType.RECORDING,
  FeatureType.RECORDING_VIDEO,
  FeatureType.STREAMING,
  FeatureType.CUSTOM_BRANDING,
  FeatureType.TRANSCRIPTIONS,
  FeatureType.YOUTUBE_STREAMING,
  FeatureType.ORVIK_STREAMING,
  FeatureType.CUSTOM_VIRTUAL_BACKGROUNDS,
  FeatureType.SIPGW,
  FeatureType.STREAM_MODE,
  FeatureType.DIALOUT,
  FeatureType.WEBINAR,
  FeatureType.CALL_CAPTIONING,
  FeatureType.UNLIMITED_FILES_RETENTION,
]);

const IN_RECORDING = new Set<number>([
  FeatureType.RECORDING,
  FeatureType.RECORDING_VIDEO,
  FeatureType.TRANSCRIPTIONS,
  FeatureType.SEARCH,
]);

/** What the first catalogue costs, in each currency that it has prices in. */
const PRICES = {
  usd: {
    business: 3600,
    enterprise: 190_000,
    webinars: 6000,
    recording: 12_000,
    number: 4500,
    greeting: 15_000,
    screening: 9000,
  },
  eur: {
    business: 3300,
    enterprise: 175_000,
    webinars: 5500,
    recording: 11_000,
    number: 4200,
    greeting: 14_000,
    screening: 8500,
  },
  gbp: {
    business: 2900,
    enterprise: 150_000,
    webinars: 4800,
    recording: 9500,
    number: 3600,
    greeting: 12_000,
    screening: 7500,
  },
  cad: {
    business: 4900,
    enterprise: 260_000,
    webinars: 8200,
    recording: 16_500,
    number: 6200,
    greeting: 20_500,
    screening: 12_500,
  },
  dkk: {
    business: 24_900,
    enterprise: 1_300_000,
    webinars: 41_000,
    recording: 82_000,
    number: 31_000,
    greeting: 102_000,
    screening: 62_000,
  },
} as const;
type Priced = keyof typeof PRICES;
/**
 * The position here is part of the product ids, by way of idIn: usd 0, eur 1, gbp 2, cad 3, dkk 4,
 * so product 4 in kroner is 404. A new currency belongs at the end of PRICES; put in between, it
 * would shift the ids of those after it away from the ones already stored.
 */
const PRICED = Object.keys(PRICES) as Priced[];

/** The id that a product of the first catalogue has in another currency. */
export const idIn = (currency: string, id: number) =>
  Math.max(PRICED.indexOf(currency as Priced), 0) * 100 + id;

/** The first catalogue in one currency. The paid plans have all that this deployment offers. */
function productsIn(currency: Priced, { features }: Pick<Data, 'features'>): Product[] {
  const price = PRICES[currency];
  // Picks from what the deployment offers, so a product can't bring a type that isn't in that
  // list. Parameters are kept as text, 360 as '360', and a feature without one gets null.
  const some = (isMeant: (type: number, isExtra?: boolean) => boolean) =>
    Object.fromEntries(
      features
        .filter(({ type, isExtra }) => isMeant(type, isExtra))
        .map(({ type, param }) => [type, param === undefined ? null : String(param)]),
    );
  // Extras are left out even of the dearest plans. They come with an add-on that names their type,
  // as Event screening does. Business and Enterprise share this one object, so a change made in
  // place would reach both.
  const everything = some((_, isExtra) => !isExtra);
  const addOn = { plan: false } as const;
  const own = [
    product({
      id: 1,
      name: 'Starter',
      slug: 'starter',
      billing_amount: 0,
      display_description: '<p>For meetings by computer, with chat, whiteboard and files.</p>',
      features: some((type, isExtra) => !isExtra && !NOT_FREE.has(type)),
    }),
    product({
      id: 2,
      name: 'Business',
      slug: 'business',
      billing_amount: price.business,
      per_user_pricing: true,
      has_usage_charge: true,
      display_description: '<p>Recording, captions, webinars and telephone numbers for every host.</p>',
      features: everything,
    }),
    product({
      id: 3,
      name: 'Enterprise',
      slug: 'enterprise',
      billing_amount: price.enterprise,
      has_usage_charge: true,
      display_description: '<p>Any number of hosts for one price, with 50 GB for the files of each.</p>',
      storage_included: 50,
      features: everything,
    }),
    product({
      ...addOn,
      id: 4,
      name: 'Webinars',
      slug: 'webinars',
      billing_amount: price.webinars,
      display_description: '<p>Many people listen while a few speak.</p>',
      features: some((type) => type === FeatureType.WEBINAR),
    }),
    product({
      ...addOn,
      id: 5,
      name: 'Recording',
      slug: 'recording',
      billing_amount: price.recording,
      display_description: '<p>Records meetings and keeps them, with transcript and search.</p>',
      features: some((type) => IN_RECORDING.has(type)),
    }),
    product({
      ...addOn,
      id: 6,
      name: 'Custom dial-in number',
      slug: 'custom-dial-in-number',
      billing_amount: price.number,
      display_description: '<p>A telephone number of your own for all your meetings.</p>',
    }),
    product({
      ...addOn,
      id: 7,
      name: 'Custom greeting',
      slug: 'custom-greeting',
      billing_amount: price.greeting,
      one_time_charge: true,
      display_description: '<p>Your greeting, recorded by a professional voice.</p>',
    }),
    product({
      ...addOn,
      id: 8,
      name: 'Event screening',
      slug: 'event-screening',
      billing_amount: price.screening,
      display_description: '<p>Speak with each person at the door before they come into your event.</p>',
      features: some((type) => type === FeatureType.EVENT_CONFERENCES),
    }),
  ];
  if (currency === 'usd') return own;
  // Webinars in kroner becomes id 404, name 'Webinars (DKK)' and slug 'webinars-dkk'. Its
  // display_name was set before this step and stays 'Webinars'.
  return own.map(({ id, name, slug, ...rest }) => ({
    ...rest,
    id: idIn(currency, id),
    // companies read its display name; who sells it has to tell them apart
    name: `${name} (${currency.toUpperCase()})`,
    slug: `${slug}-${currency}`,
    currency,
  }));
}

/** The first catalogue: in dollars, and in the other currencies in which companies pay. */
export function seedProducts(data: Pick<Data, 'features' | 'billingAccounts'>): Product[] {
  return missingProducts(data, []);
}

/** What the catalogue lacks in a currency in which a company pays. */
export function missingProducts(
  data: Pick<Data, 'features' | 'billingAccounts'>,
  held: readonly Product[],
): Product[] {
  // Dollars are wanted even if no company pays in them.
  const wanted = new Set(['usd', ...data.billingAccounts.map(({ currency }) => currency)]);
  // Looks at currencies, not at single products: one held product in kroner is enough for nothing
  // to be added in kroner.
  const has = new Set(held.map(({ currency }) => currency));
  // Going through PRICED drops a currency that has no prices here, whatever an account says.
  return PRICED.filter((currency) => wanted.has(currency) && !has.has(currency)).flatMap((currency) =>
    productsIn(currency, data),
  );
}
