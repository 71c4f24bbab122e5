import { Route, Routes } from 'react-router';
import { AddPromoCodePage, EditPromoCodePage } from './PromoCodePage';
import { PromoCodesList } from './PromoCodesList';

export const PromoCodesRoutes = () => (
  <Routes>
    <Route path="add" element={<AddPromoCodePage />} />
    <Route path="edit" element={<EditPromoCodePage />} />
    <Route path="*" element={<PromoCodesList />} />
  </Routes>
);
