import { late } from '@/ui/loading/late';

/** The support dialog, loaded when it is asked for: it brings the list of numbers along. */
export const LateSupportModal = late(async () => (await import('./SupportModal')).SupportModal);
