import { lazyScreen } from '@/ui/loading/lazyScreen';

/** The screens that people mostly open first. They are fetched before their routes are there. */
export const MeetingCallLoader = lazyScreen(() => import('@/meeting/room'), 'MeetingCallLoader');
export const DashboardApp = lazyScreen(() => import('@/dashboard'), 'DashboardApp');
export const ConsoleRoot = lazyScreen(() => import('@/admin'), 'ConsoleRoot');
