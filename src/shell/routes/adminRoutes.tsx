import { Route } from 'react-router';
import { NotBuiltYet } from './NotBuiltYet';

const AdminConsole = NotBuiltYet;
const AddToSlackPage = NotBuiltYet;
const AddToTeamsPage = NotBuiltYet;

export const adminRoutes = (
  <>
    <Route path="/admin/*" element={<AdminConsole />} />
    <Route path="/super-admin/*" element={<AdminConsole />} />
    <Route path="/addtoslack/*" element={<AddToSlackPage />} />
    <Route path="/addtoteams/*" element={<AddToTeamsPage />} />
  </>
);
