import { late } from '@/ui/loading/late';

/** Comes when somebody asks for it: it brings the list of numbers along. */
export const LateSupportModal = late(async () => (await import('./SupportModal')).SupportModal);
