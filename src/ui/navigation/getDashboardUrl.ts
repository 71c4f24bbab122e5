import { Routes } from '@/core/constants';
import { Features } from '@/core/features';

export const getDashboardUrl = (): string =>
  Features.enabled('FEATURE_FLAG_SHOWS_MANAGER') ? Routes.SHOWS : Routes.AGENDA;
