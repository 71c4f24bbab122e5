import { Route, Routes } from 'react-router';
import { ProductActions } from '@/billing/products';
import { ProductGroupRoutes } from '../billing-groups/ProductGroupRoutes';
import { type AreaSource, AreaStart } from '../frame/AreaStart';
import { ProductPage } from './ProductPage';
import { ProductsList } from './ProductsList';

const sources: readonly AreaSource<undefined>[] = [{ load: () => ProductActions.getAll() }];

/** The catalogue, which is asked for anew by whoever comes from a company: there it has that company's currency. */
export const ProductsRoutes = () => (
  <AreaStart sources={sources} scope={undefined}>
    <Routes>
      <Route index element={<ProductsList />} />
      <Route path=":slug" element={<ProductPage />} />
      <Route path=":slug/dialin-group/*" element={<ProductGroupRoutes />} />
    </Routes>
  </AreaStart>
);
