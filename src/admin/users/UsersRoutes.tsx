import { Route, Routes } from 'react-router';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import { OrganizationUsersTable } from './OrganizationUsersTable';

const AddUserPage = lazyScreen(() => import('./form/AddUserPage'), 'AddUserPage');
const EditUserPage = lazyScreen(() => import('./form/EditUserPage'), 'EditUserPage');
const UserCsvUploadPage = lazyScreen(() => import('./UserCsvUploadPage'), 'UserCsvUploadPage');

export const UsersRoutes = () => (
  <Routes>
    <Route path="add" element={<AddUserPage />} />
    <Route path="add-csv" element={<UserCsvUploadPage />} />
    <Route path="edit" element={<EditUserPage />} />
    <Route path="*" element={<OrganizationUsersTable />} />
  </Routes>
);
