/*
 * Routes the addresses below a product to three pages: selecting a group, pricing a newly selected
 * group and changing the price of a held one. AreaStart is given the loads for the products, the
 * groups and the product's prices, and the pages then look their records up in those stores. The
 * slug picks the product first, and the rest of the address picks the page and its record. Adding
 * and editing end in the same PricePage, which creates or updates depending on whether it was
 * given a held record.
 */
import { useState } from 'react';
import { Route, Routes, useParams } from 'react-router';
import {
  DialInBillingGroupActions,
  DialInBillingGroupsStore,
  type ProductBillingGroup,
  ProductBillingGroupActions,
  ProductBillingGroupsStore,
} from '@/billing/product-groups';
import { type CatalogProduct, ProductActions, ProductsStore } from '@/billing/products';
import { useStore } from '@/core/dispatcher';
import { changesIn } from '@/core/records';
import { RequestHelper } from '@/core/requests';
import { Empty } from '@/ui/empty/Empty';
import { SavingForm } from '@/ui/form/SavingForm';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';
import { type AreaSource, AreaStart } from '../frame/AreaStart';
import { productAddress } from '../products/productAddress';
import { type GroupPrice, ProductBillingGroupForm } from './ProductBillingGroupForm';
import { SelectBillingGroupPage } from './SelectBillingGroupPage';
import '../frame/console-form.css';

/**
 * The pages find their records in these three stores without requesting them, so a list left out
 * here would make lookups end in the not-found page.
 */
const sources: readonly AreaSource<undefined>[] = [
  { load: () => ProductActions.getAll() },
  { load: () => DialInBillingGroupActions.index() },
  { load: () => ProductBillingGroupActions.index() },
];

/** The pages below a product's address on which its groups of dial-in numbers are added and priced. */
export const ProductGroupRoutes = () => (
  <AreaStart sources={sources} scope={undefined}>
    <ProductPages />
  </AreaStart>
);

/**
 * Shared by the three lookups below: an unknown product, an unknown group and an unknown price
 * show the same text.
 */
const missing = <Empty title={<Text id="error_page.not_found.heading" />} />;

function ProductPages() {
  const { slug } = useParams();
  // Read through useStore, so the lookup follows the store; the two pages below read their stores
  // directly while rendering.
  const product = useStore(ProductsStore, () => ProductsStore.findBySlug(slug));
  if (!product) return missing;
  return (
    <Routes>
      <Route path="select-group" element={<SelectBillingGroupPage product={product} />} />
      <Route path="add/:group" element={<AddProductBillingGroupPage product={product} />} />
      <Route path=":id" element={<EditProductBillingGroupPage product={product} />} />
    </Routes>
  );
}

/**
 * The group in the address is the id of a dial-in group, put there by the selecting page. Its id
 * goes along as groupId, which the create request needs.
 */
function AddProductBillingGroupPage({ product }: { product: CatalogProduct }) {
  const group = DialInBillingGroupsStore.find(useParams().group ?? '');
  return group ? <PricePage product={product} group={group.name} groupId={group.id} /> : missing;
}

/**
 * Here the id is that of the product's own price record, not of the dial-in group. Passing it as
 * held is what turns PricePage into an editor.
 */
function EditProductBillingGroupPage({ product }: { product: CatalogProduct }) {
  const held = ProductBillingGroupsStore.find(useParams().id ?? '');
  return held ? <PricePage product={product} group={held.description} held={held} /> : missing;
}

/**
 * Either groupId or held is given: groupId when a price is added, held when one is changed.
 */
type Props = { product: CatalogProduct; group: string; groupId?: number; held?: ProductBillingGroup };

function PricePage({ product, group, groupId, held }: Props) {
  const saving = useSaving();
  // Has no setter, so it keeps the price the form opened with even if the store changes later. A
  // new price starts at 0 for both values.
  const [first] = useState<GroupPrice>({ rate: held?.rate ?? 0, free_usage: held?.free_usage ?? 0 });
  const [price, setPrice] = useState(first);
  const leave = () => RequestHelper.navigate(productAddress(product.slug));
  // An update compares with the opening price: opened with rate 5 and free_usage 100, then set to
  // rate 7, only the rate differs. A create sends both values along with the product and the
  // group.
  const save = () =>
    held
      ? ProductBillingGroupActions.update(held.id, changesIn(first, price))
      : ProductBillingGroupActions.create({ ...price, product_id: product.id, grouped_billing_id: groupId });
  return (
    <div className="console-form">
      <PageHead title={<Text id={held ? 'product_billing_groups.title' : 'select_group.title'} />} />
      <SavingForm saving={saving} onSave={save} onSaved={leave} back={leave}>
        <ProductBillingGroupForm product={product} group={group} value={price} onChange={setPrice} />
      </SavingForm>
    </div>
  );
}
