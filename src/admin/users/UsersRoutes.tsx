/*
 * Maps the paths below the users area to their screens. The table is imported directly, while the
 * two forms and the CSV page load when first needed. The forms share a parent route that gives
 * them the dial-in numbers; any path without a route of its own falls to the table.
 */
import { Outlet, Route, Routes } from 'react-router';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import { companyIdInView } from '../company/companyInView';
import { numbersSource } from '../dial-in-numbers/numbersSource';
import { AreaStart } from '../frame/AreaStart';
import { OrganizationUsersTable } from './OrganizationUsersTable';

const AddUserPage = lazyScreen(() => import('./form/AddUserPage'), 'AddUserPage');
const EditUserPage = lazyScreen(() => import('./form/EditUserPage'), 'EditUserPage');
const UserCsvUploadPage = lazyScreen(() => import('./UserCsvUploadPage'), 'UserCsvUploadPage');

/**
 * Kept outside the component so that AreaStart gets the same array on each render.
 */
const formSources = [numbersSource];

const FormStart = () => (
  <AreaStart sources={formSources} scope={companyIdInView()}>
    <Outlet />
  </AreaStart>
);

export const UsersRoutes = () => (
  <Routes>
    <Route element={<FormStart />}>
      <Route path="add" element={<AddUserPage />} />
      <Route path="edit" element={<EditUserPage />} />
    </Route>
    <Route path="add-csv" element={<UserCsvUploadPage />} />
    <Route path="*" element={<OrganizationUsersTable />} />
  </Routes>
);
