/*
 * Keeps the consoles behind `PrivateRoute`, each with the roles it admits, while the two add-to
 * pages are open without that check.
 */
import { Route } from 'react-router';
import { UserRole } from '@/core/constants';
import { NotBuiltYet } from '@/ui/error/NotBuiltYet';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import { PrivateRoute } from './PrivateRoute';

const ConsoleRoot = lazyScreen(() => import('@/admin'), 'ConsoleRoot');
const AdminConsole = NotBuiltYet;
const AddToSlackPage = NotBuiltYet;
const AddToTeamsPage = NotBuiltYet;

const RESELLERS = [UserRole.RESELLER_ADMIN];
const ADMINISTRATORS = [UserRole.ORGANIZATION_ADMIN, ...RESELLERS];

export const adminRoutes = (
  <>
    <Route
      path="/admin/promo-codes/*"
      element={
        <PrivateRoute roles={RESELLERS}>
          <ConsoleRoot />
        </PrivateRoute>
      }
    />
    <Route
      path="/admin/*"
      element={
        <PrivateRoute roles={ADMINISTRATORS}>
          <AdminConsole />
        </PrivateRoute>
      }
    />
    <Route
      path="/super-admin/*"
      element={
        <PrivateRoute roles={RESELLERS}>
          <AdminConsole />
        </PrivateRoute>
      }
    />
    <Route path="/addtoslack/*" element={<AddToSlackPage />} />
    <Route path="/addtoteams/*" element={<AddToTeamsPage />} />
  </>
);
