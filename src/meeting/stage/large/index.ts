export { SpotlightToast } from './SpotlightToast';
export { StageParticipant } from './StageParticipant';
