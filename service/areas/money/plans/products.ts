import type { CatalogProduct } from '../../../../src/billing/products/CatalogProduct';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import type { Data } from '../../../ground/area';
import { Refusal } from '../../../ground/Refusal';

declare module '../../../ground/area' {
  interface Data {
    /** The plans and add-ons that the brand sells. */
    products: Product[];
  }
}

/** A product as it is kept. */
export interface Product extends Omit<CatalogProduct, 'promo_code' | 'billing_groups'> {
  initial_amount: number;
  billing_amount: number;
  post_subscribe_url: string | null;
  /** Gigabytes for the files of each host; null: as much as everybody has. */
  storage_included: number | null;
  /** What its companies get, by feature type, with the parameter where there is one. */
  features: Record<number, string | null>;
}

type Wish = Pick<Product, 'id' | 'name' | 'slug' | 'billing_amount'> & Partial<Product>;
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

/** The first catalogue. The paid plans have all that this deployment offers. */
export function seedProducts({ features }: Pick<Data, 'features'>): Product[] {
  const some = (isMeant: (type: number) => boolean) =>
    Object.fromEntries(
      features
        .filter(({ type }) => isMeant(type))
        .map(({ type, param }) => [type, param === undefined ? null : String(param)]),
    );
  const everything = some(() => true);
  const addOn = { plan: false } as const;
  return [
    product({
      id: 1,
      name: 'Starter',
      slug: 'starter',
      billing_amount: 0,
      display_description: '<p>For meetings by computer, with chat, whiteboard and files.</p>',
      features: some((type) => !NOT_FREE.has(type)),
    }),
    product({
      id: 2,
      name: 'Business',
      slug: 'business',
      billing_amount: 3600,
      per_user_pricing: true,
      has_usage_charge: true,
      display_description: '<p>Recording, captions, webinars and telephone numbers for every host.</p>',
      features: everything,
    }),
    product({
      id: 3,
      name: 'Enterprise',
      slug: 'enterprise',
      billing_amount: 190_000,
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
      billing_amount: 6000,
      display_description: '<p>Many people listen while a few speak.</p>',
      features: some((type) => type === FeatureType.WEBINAR),
    }),
    product({
      ...addOn,
      id: 5,
      name: 'Recording',
      slug: 'recording',
      billing_amount: 12_000,
      display_description: '<p>Records meetings and keeps them, with transcript and search.</p>',
      features: some((type) => IN_RECORDING.has(type)),
    }),
    product({
      ...addOn,
      id: 6,
      name: 'Custom dial-in number',
      slug: 'custom-dial-in-number',
      billing_amount: 4500,
      display_description: '<p>A telephone number of your own for all your meetings.</p>',
    }),
    product({
      ...addOn,
      id: 7,
      name: 'Custom greeting',
      slug: 'custom-greeting',
      billing_amount: 15_000,
      one_time_charge: true,
      display_description: '<p>Your greeting, recorded by a professional voice.</p>',
    }),
  ];
}

export function findProduct({ data }: { data: Pick<Data, 'products'> }, id: unknown): Product {
  const found = data.products.find((one) => String(one.id) === String(id));
  if (!found) throw new Refusal(404, 'There is no such product.');
  return found;
}
