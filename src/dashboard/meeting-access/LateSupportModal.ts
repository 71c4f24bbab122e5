import { lazy } from 'react';

/** Comes when somebody asks for it: it brings the list of numbers along. */
export const LateSupportModal = lazy(async () => ({
  default: (await import('./SupportModal')).SupportModal,
}));
