/*
 * Takes each pair of recording choices through layoutFields and feeds the resulting flags to
 * recordedLayout, so the two are tested as a chain.
 */
import { expect, it } from 'vitest';
import { RecordDefaultType, RecordPresentationType } from '@/core/constants';
import { layoutFields } from '@/recordings/layout';
import { recordedLayout } from './recordedLayout';

const { GALLERY, TILES, SPEAKER } = RecordDefaultType;
const { STAGE, TILES: WITH_TILES, CONTENT } = RecordPresentationType;

// The two values in tiles stand for nothing shown and something shown. False then true needs tiles
// off and stage on, since the tiles flag alone would already give true in the first place.
it.each([
  { people: SPEAKER, shown: STAGE, tiles: [false, true] },
  { people: SPEAKER, shown: CONTENT, tiles: [false, false] },
  { people: TILES, shown: WITH_TILES, tiles: [true, true] },
  { people: TILES, shown: STAGE, tiles: [true, true] },
  { people: GALLERY, shown: CONTENT, tiles: [false, false] },
  { people: GALLERY, shown: STAGE, tiles: [false, true] },
])('films $people, and $shown while something is shown, with no more tiles than that', (chosen) => {
  const { people, shown, tiles } = chosen;
  const fields = layoutFields(people, shown);
  const recorded = {
    gallery: fields.record_gallery_mode_enabled,
    tiles: fields.record_speaker_mode_tiles,
    stage: fields.record_stage_view,
  };
  expect([false, true].map((isShowing) => recordedLayout(recorded, isShowing).isTilesVisible)).toEqual(tiles);
});
