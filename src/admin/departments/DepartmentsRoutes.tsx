/*
 * Chooses the departments screen by path: "add" and "edit" share one form page, and any other path
 * shows the list.
 */
import { Route, Routes } from 'react-router';
import { DepartmentPage } from './DepartmentPage';
import { DepartmentsList } from './DepartmentsList';

export const DepartmentsRoutes = () => (
  <Routes>
    <Route path="add" element={<DepartmentPage isNew />} />
    <Route path="edit" element={<DepartmentPage />} />
    <Route path="*" element={<DepartmentsList />} />
  </Routes>
);
