import { Extensions } from '../../../ground/Extensions';
import type { Meeting } from './Meeting';

/** Other areas add here what follows from a new plan for a meeting in which people may be already. */
export const planChanges = new Extensions<(meeting: Meeting) => void>();
