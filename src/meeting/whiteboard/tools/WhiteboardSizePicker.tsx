/*
 * Shows a slider for the size of the tool in hand. A table gives each kind of tool its range, its
 * getter and its setter, so that one component serves them all. The caller finds the kind with
 * kindInHand and mounts the slider for it; a change goes out through WhiteboardActions and comes
 * back through the tool store.
 */
import type { CSSProperties } from 'react';
import { useStore } from '@/core/dispatcher';
import { useMessage } from '@/ui/text';
import { WhiteboardActions } from '../WhiteboardActions';
import { WhiteboardToolStore } from '../WhiteboardToolStore';

/**
 * Getters and setters are handed on here without their object, so they must work without `this`.
 */
const PEN = { least: 1, most: 40, get: WhiteboardToolStore.getPenSize, set: WhiteboardActions.changePenSize };
/**
 * The vector entry takes its range of 1 to 40 from PEN and replaces both functions.
 */
const KINDS = {
  pen: PEN,
  vector: { ...PEN, get: WhiteboardToolStore.getVectorSize, set: WhiteboardActions.changeVectorSize },
  eraser: {
    ...{ least: 4, most: 120 },
    get: WhiteboardToolStore.getEraserSize,
    set: WhiteboardActions.changeEraserSize,
  },
  text: {
    ...{ least: 12, most: 120 },
    get: WhiteboardToolStore.getTextSize,
    set: WhiteboardActions.changeTextSize,
  },
};

/** What has a size while it is in hand; the pointer has none. */
export function kindInHand(): keyof typeof KINDS | undefined {
  if (WhiteboardToolStore.isPenActive()) return 'pen';
  if (WhiteboardToolStore.isEraserActive()) return 'eraser';
  if (WhiteboardToolStore.isTextActive()) return 'text';
  return WhiteboardToolStore.isVectorShapeActive() ? 'vector' : undefined;
}

/** From thin to thick, in the colour that it will have. */
export function WhiteboardSizePicker({ kind }: { kind: keyof typeof KINDS }) {
  const say = useMessage();
  const { least, most, get, set } = KINDS[kind];
  const size = useStore(WhiteboardToolStore, get);
  const colour = useStore(WhiteboardToolStore, WhiteboardToolStore.getActiveToolColour);
  return (
    <input
      className="tools__range"
      type="range"
      min={least}
      max={most}
      value={size}
      onChange={({ target }) => set(target.value)}
      aria-label={say('whiteboard_controls.size')}
      style={{ '--ink': colour } as CSSProperties}
    />
  );
}
