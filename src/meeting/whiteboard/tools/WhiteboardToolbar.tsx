/*
 * Lays out the strip of drawing tools and keeps it in step with two stores: the tool store says
 * what is in hand, the whiteboard store whether a stroke is under way and whether there is
 * something to undo. A press goes out as an action, and the changed store then renders the strip
 * again. Events from the tool store and the channel become toasts.
 */
import { type ComponentProps, type CSSProperties, type ReactNode, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { InCallModalActions } from '@/meeting/state';
import { IconButton } from '@/ui/button/IconButton';
import { pressable } from '@/ui/button/pressable';
import { classes } from '@/ui/classes';
import { usePopout } from '@/ui/contexts';
import type { IconName } from '@/ui/icon/Icon';
import { useElementSize } from '@/ui/layout/useElementSize';
import { Popover } from '@/ui/popover/Popover';
import { PopoverAnchor } from '@/ui/popover/PopoverAnchor';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { saveScreenshot } from '../saveScreenshot';
import { WhiteboardActions } from '../WhiteboardActions';
import { WhiteboardChannel } from '../WhiteboardChannel';
import { WhiteboardStore } from '../WhiteboardStore';
import { WhiteboardToolStore } from '../WhiteboardToolStore';
import { useUndoKey } from './useUndoKey';
import { WhiteboardColourPalette } from './WhiteboardColourPalette';
import { WhiteboardShapePicker } from './WhiteboardShapePicker';
import { kindInHand, WhiteboardSizePicker } from './WhiteboardSizePicker';
import './tools.css';

type Props = {
  id: string;
  /** The address of the page below the board, for its picture. */
  page?: string | undefined;
};

/**
 * Shared by the toast for success and the one for failure, so that both outcomes of a picture go
 * by one id.
 */
const SHOT = 'whiteboard-screenshot';

/** The thickest that the button can show. */
const THICKEST = 18;

/**
 * Taken off their object and used as bare click handlers, so these actions must not rely on
 * `this`.
 */
const { makeInactive, selectLaserPointerTool, selectPenTool, selectTextTool, selectEraserTool } =
  WhiteboardActions;

/**
 * A button that toggles: pressed while its tool is in hand, it puts the tool down instead of
 * taking it again. Each name needs two messages, such as `whiteboard_controls.pen` and
 * `whiteboard_controls.pen_disable`. The cast to 'pen' merely satisfies the type of the message
 * ids; the real name is used at run time.
 */
function Tool({ name, icon, isOn, take }: { name: string; icon: IconName; isOn: boolean; take(): void }) {
  const say = useMessage();
  const id = `whiteboard_controls.${name as 'pen'}` as const;
  return (
    <IconButton
      icon={icon}
      label={say(isOn ? `${id}_disable` : id)}
      aria-pressed={isOn}
      onClick={isOn ? makeInactive : take}
    />
  );
}

/** Everything to draw with, in one narrow strip. While somebody draws it lets the pen through. */
export function WhiteboardToolbar({ id, page }: Props) {
  const say = useMessage();
  const { isInPopout } = usePopout();
  // State instead of a ref, because setting it renders again, and the size hook then receives the
  // element.
  const [bar, setBar] = useState<HTMLElement | null>(null);
  const { width: across, height: down } = useElementSize(bar);
  // The size and the kind are read together with the tool, so that the sample and its slider
  // change in the same render.
  const [tool, colour, width, kind] = useStore(WhiteboardToolStore, () => [
    WhiteboardToolStore.getActiveTool(),
    WhiteboardToolStore.getActiveToolColour(),
    WhiteboardToolStore.getActiveToolWidth(),
    kindInHand(),
  ]);
  const [canUndo, isDrawing] = useStore(WhiteboardStore, () => [
    WhiteboardStore.canUndo(id),
    WhiteboardStore.isDrawing(),
  ]);
  // Passing canUndo keeps the key and the undo button under the same condition.
  useUndoKey(id, canUndo);
  // With null for a selector this call is there for its event alone. The event carries a message
  // id, which the toast shows as text.
  useStore(WhiteboardToolStore, null, {
    event: 'WHITEBOARD_CAPTURE_SCREENSHOT',
    onEvent: (message) => Toasts.success(<Text id={message} />, { toastId: SHOT }),
  });
  useStore(WhiteboardToolStore, null, {
    event: 'WHITEBOARD_CAPTURE_SCREENSHOT_ERROR',
    onEvent: (message) => Toasts.error(<Text id={message} />, { toastId: SHOT }),
  });

  // The channel reports a full board itself; the toast has an id of its own, apart from that of
  // the pictures.
  useStore(WhiteboardChannel, null, {
    event: 'full',
    onEvent: () => Toasts.error(<Text id="whiteboard.full" />, { toastId: 'whiteboard-full' }),
  });
  // Read straight from the store without a subscription of its own: the one above already renders
  // the strip again when the tool changes.
  const isShape = WhiteboardToolStore.isVectorShapeActive();
  // Ties a button to its popover. A strip that is wider than high, say 400 by 48, opens it on top;
  // one that is 48 by 400 opens it to the right. closeOnClick is split off because it belongs to
  // the Popover, while the other options go to the anchor.
  const more = (
    trigger: ReactNode,
    content: ReactNode,
    {
      closeOnClick = false,
      ...rest
    }: { closeOnClick?: boolean } & Pick<
      ComponentProps<typeof PopoverAnchor>,
      'preventDefault' | 'onClick'
    > = {},
  ) => (
    <PopoverAnchor placement={across > down ? 'top' : 'right'} {...rest}>
      {trigger}
      <Popover size="auto" className="tools__popover" data-theme="light" closeOnClick={closeOnClick}>
        <div className="tools__more">{content}</div>
      </Popover>
    </PopoverAnchor>
  );
  // A button whose face is a styled element instead of an icon. It is disabled when there is
  // nothing to adjust: the laser pointer has a colour but no kind, so its size button is off while
  // its palette stays open to use.
  const sample = (name: string, label: string, isPossible: boolean) => (
    <button
      type="button"
      className="button button--icon"
      title={label}
      aria-label={label}
      {...pressable({ disabled: !isPossible })}
    >
      <i className={name} />
    </button>
  );
  // The two custom properties sit on the strip so that the samples inside inherit them. The width
  // is held between 1 and 18: a pen of 5 gives 5, an eraser of 120 gives 18. Stopping mouseup
  // keeps a release over the strip from reaching the handlers of React ancestors.
  return (
    <div
      ref={setBar}
      role="toolbar"
      aria-label={say('whiteboard.tools')}
      className={classes('tools', isDrawing && 'tools--drawing')}
      style={{ '--ink': colour, '--width': Math.min(Math.max(width, 1), THICKEST) } as CSSProperties}
      onMouseUp={(event) => event.stopPropagation()}
    >
      <Tool name="pointer" icon="laser" isOn={tool === 'LASER_POINTER'} take={selectLaserPointerTool} />
      <Tool name="pen" icon="pencil" isOn={tool === 'PEN'} take={selectPenTool} />
      {more(
        <IconButton
          icon="shapes"
          label={say(isShape ? 'whiteboard_controls.shapes_disable' : 'whiteboard_controls.shapes')}
          aria-pressed={isShape}
        />,
        <WhiteboardShapePicker />,
        // the button stays, and with it the place of the keyboard
        { closeOnClick: true, ...(isShape && { preventDefault: true, onClick: makeInactive }) },
      )}
      <Tool name="text" icon="font" isOn={tool === 'TEXT'} take={selectTextTool} />
      <Tool name="eraser" icon="eraser" isOn={tool === 'ERASER'} take={selectEraserTool} />
      <hr />
      {more(
        sample('tools__width', say('whiteboard_controls.size'), kind !== undefined),
        kind && <WhiteboardSizePicker kind={kind} />,
      )}
      {more(
        sample('tools__dot', say('whiteboard_controls.palette'), tool !== undefined),
        <WhiteboardColourPalette />,
      )}
      <hr />
      <IconButton
        icon="undo"
        label={say('whiteboard_controls.undo')}
        disabled={!canUndo}
        onClick={() => WhiteboardActions.undo(id)}
      />
      <IconButton
        icon="save-picture"
        label={say('whiteboard_controls.screenshot')}
        onClick={() => void saveScreenshot(id, say, page)}
      />
      <IconButton
        icon="trash"
        label={say('whiteboard_controls.clear')}
        onClick={() => InCallModalActions.showConfirmClearWhiteboard(id, isInPopout)}
      />
    </div>
  );
}
