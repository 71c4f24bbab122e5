export { ConnectionQualityIndicator } from './ConnectionQualityIndicator';
export { MediaStatsStore } from './MediaStatsStore';
export { showConnection } from './showConnection';
