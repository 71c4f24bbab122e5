/*
 * Maps the two consoles and the two chat integrations to their screens. Both console addresses
 * share one guarded element; the integration pages stand outside PrivateRoute, so no role is
 * checked for them at this level.
 */
import { Route } from 'react-router';
import { UserRole } from '@/core/constants';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import { SupportChat } from '../support-chat/SupportChat';
import { ConsoleRoot } from './firstScreens';
import { PrivateRoute } from './PrivateRoute';

/**
 * This screen and the next come from the same module, which the browser loads once for both.
 */
const AddToSlackPage = lazyScreen(() => import('../chat-integrations/ChatIntegrationPage'), 'AddToSlackPage');
const AddToTeamsPage = lazyScreen(() => import('../chat-integrations/ChatIntegrationPage'), 'AddToTeamsPage');

/**
 * PrivateRoute decides before the console is rendered: a guest is asked to sign in, and somebody
 * with neither of these roles sees the refusal. A new role that may enter has to be added here.
 */
const admin = (
  <PrivateRoute roles={[UserRole.ORGANIZATION_ADMIN, UserRole.RESELLER_ADMIN]}>
    <ConsoleRoot SupportChat={SupportChat} />
  </PrivateRoute>
);

export const adminRoutes = (
  <>
    <Route path="/admin/*" element={admin} />
    <Route path="/super-admin/*" element={admin} />
    <Route path="/addtoslack/*" element={<AddToSlackPage />} />
    <Route path="/addtoteams/*" element={<AddToTeamsPage />} />
  </>
);
