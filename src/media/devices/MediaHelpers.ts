import { registerDebugHandle } from './debugHandle';
import { getJoinDefaults } from './getJoinDefaults';
import { applyAspectRatio, fitRect } from './pictures';
import { playSound } from './playSound';
import { classifyUserMediaError, handleUserMediaError } from './userMediaErrors';

/** The media rules that the engine, the join pages and the device screens share. */
export const MediaHelpers = {
  handleUserMediaError,
  classifyUserMediaError,
  getJoinDefaults,
  applyAspectRatio,
  fitRect,
  playSound,
  registerDebugHandle,
};
