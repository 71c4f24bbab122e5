/*
 * Finds a product by the slug in the address and sets out what can be changed about it. The
 * product and the feature flag are both read through useStore, and the product found here is
 * handed down to the heading, the dial-in groups and the form. The features editor joins them just
 * when its flag is on.
 */
import { useParams } from 'react-router';
import { ProductsStore } from '@/billing/products';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { Button } from '@/ui/button/Button';
import { NoScreen } from '@/ui/error/NoScreen';
import { PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { ProductDialInGroups } from '../billing-groups/ProductDialInGroups';
import { ProductFeaturesEditor } from './ProductFeaturesEditor';
import { ProductGeneralForm } from './ProductGeneralForm';
import { CatalogPrice } from './ProductPrice';

/** One product: what its minutes cost, what it costs itself, and what companies get with it. */
export function ProductPage() {
  const { slug } = useParams();
  const product = useStore(ProductsStore, () => ProductsStore.findBySlug(slug));
  const hasFeatures = useStore(Features, () => Features.enabled('FEATURE_FLAG_PRODUCT_FEATURES'));
  // This return must stay below the hooks, since React needs the same hooks to run on each render,
  // whether or not a product is found.
  if (!product) return <NoScreen />;
  // The key is the product's id, so going from one product to another builds the parts anew, and
  // nothing typed for the first is left in the second's form.
  return (
    <>
      <PageHead title={product.display_name} figure={<CatalogPrice product={product} />} />
      <div key={product.id} className="stack stack--wide">
        <ProductDialInGroups productId={product.id} slug={product.slug} currency={product.currency} />
        <ProductGeneralForm product={product} />
        {hasFeatures && <ProductFeaturesEditor productId={product.id} />}
        <div>
          <Button
            look="tertiary"
            onClick={() => RequestHelper.navigate(AdminUrls.buildCompanyUrl('/products'))}
          >
            <Text id="buttons.back" />
          </Button>
        </div>
      </div>
    </>
  );
}
