/*
 * Shows the form under add and edit, and the list of codes at whatever other path comes here.
 */
import { Route, Routes } from 'react-router';
import { PromoCodePage } from './PromoCodePage';
import { PromoCodesList } from './PromoCodesList';

export const PromoCodesRoutes = () => (
  <Routes>
    <Route path="add" element={<PromoCodePage isNew />} />
    <Route path="edit" element={<PromoCodePage />} />
    <Route path="*" element={<PromoCodesList />} />
  </Routes>
);
