import { RecordDefaultType, RecordPresentationType } from '@/core/constants';

/** The two choices as the service keeps them. */
export const layoutFields = (layout: RecordDefaultType, presentation: RecordPresentationType) => ({
  record_gallery_mode_enabled: layout === RecordDefaultType.GALLERY,
  record_stage_view: presentation === RecordPresentationType.STAGE,
  record_speaker_mode_tiles:
    layout === RecordDefaultType.TILES || presentation === RecordPresentationType.TILES,
});
