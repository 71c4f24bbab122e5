import { Paths } from '@/core/constants';
import { Features } from '@/core/features';

export const getDashboardUrl = (): string =>
  Features.enabled('FEATURE_FLAG_SHOWS_MANAGER') ? Paths.SHOWS : Paths.AGENDA;
