import { Features } from '@/core/features';
import { ParticipantSection } from '@/meeting/state';

/** How many people have room beside what is presented. */
const FEW = 6;

/** Whether only those who speak stand beside a presentation: for those who want it so, in a crowd. */
export const hasStageView = (): boolean =>
  Features.enabled('FEATURE_FLAG_AUTO_STAGE_VIEW') &&
  Features.enabled('FEATURE_FLAG_STAGE_VIEW') &&
  ParticipantSection.getPresenter() !== undefined &&
  ParticipantSection.getVisibleCount() > FEW;
