// @vitest-environment jsdom
import { cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { VideoActions, VideoStore } from '@/media';
import type { Arrangement } from './arrange';
import { useReceivedVideos } from './useReceivedVideos';

afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

/**
 * The large one, 4, is not among the tiles 2 and 3, so each expected list shows by itself which
 * rule filled it.
 */
const arrangement: Arrangement = { view: 'left', participantIds: [2, 3], tilesOnFullPage: 2, largeId: 4 };

// Sharing without pictures gives no tiles, since these need isVideoShown, but still [4] on stage,
// since isSharing alone is enough there.
it.each([
  ['everybody, and whoever is large', { isSharing: false, isVideoShown: true, hasTiles: true }, [2, 3], [4]],
  [
    'nobody for those who want no pictures',
    { isSharing: false, isVideoShown: false, hasTiles: true },
    [],
    [],
  ],
  ['the screen alone for them', { isSharing: true, isVideoShown: false, hasTiles: true }, [], [4]],
  [
    'only the stage where the tiles are hidden',
    { isSharing: false, isVideoShown: true, hasTiles: false },
    [],
    [4],
  ],
] as const)('asks for %s', (_, wishes, selected, onStage) => {
  // The effect returns before it asks for anything while the store isn't ready.
  vi.spyOn(VideoStore, 'isVideoReady').mockReturnValue(true);
  const ask = vi.spyOn(VideoActions, 'selectParticipants').mockReturnValue(true as never);
  renderHook(() => useReceivedVideos(arrangement, wishes));
  // Only the first argument is compared, so the stage type and the tile total stay open.
  expect(ask.mock.lastCall?.[0]).toEqual({ selected, onStage });
});
