import { Route, Routes } from 'react-router';
import { AddUserPage } from './form/AddUserPage';
import { EditUserPage } from './form/EditUserPage';
import { OrganizationUsersTable } from './OrganizationUsersTable';
import { UserCsvUploadPage } from './UserCsvUploadPage';

export const UsersRoutes = () => (
  <Routes>
    <Route path="add" element={<AddUserPage />} />
    <Route path="add-csv" element={<UserCsvUploadPage />} />
    <Route path="edit" element={<EditUserPage />} />
    <Route path="*" element={<OrganizationUsersTable />} />
  </Routes>
);
