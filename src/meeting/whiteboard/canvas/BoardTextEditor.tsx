import { type KeyboardEvent, useEffect, useLayoutEffect, useRef } from 'react';
import { useStore } from '@/core/dispatcher';
import { fitToText } from '@/ui/form/fitToText';
import { useMessage } from '@/ui/text';
import { WhiteboardActions } from '../WhiteboardActions';
import { WhiteboardStore } from '../WhiteboardStore';
import { WhiteboardToolStore } from '../WhiteboardToolStore';

/** Far below the edge of any board: what was pasted may have thousands of lines. */
const TALLEST = 20_000;

type Props = {
  id: string;
  scale: number;
  boardWidth: number;
  /** The board is seen in a mirror, its words aren't. */
  isMirrored?: boolean;
};

/** A text while it is written: what you see is what will stand there. */
export function BoardTextEditor(props: Props) {
  const { id } = props;
  const edited = useStore(WhiteboardStore, () => WhiteboardStore.getEditedText(id));
  if (!edited) return null;
  return <Editor key={edited.shape_id} {...props} {...edited} />;
}

function Editor({
  id,
  scale,
  boardWidth,
  isMirrored = false,
  shape_id,
  x,
  y,
}: Props & { shape_id: string; x: number; y: number }) {
  const say = useMessage();
  const field = useRef<HTMLTextAreaElement>(null);
  const isDone = useRef(false);
  /** What had the focus before: whoever draws by keyboard goes on there. */
  const opener = useRef<Element | null>(null);
  const held = WhiteboardStore.getShape(id, shape_id);
  const old = held?.shape === 'text' ? held : undefined;
  const look = old && { font_size: old.font_size, colour: old.colour };
  const [textSize, toolColour] = useStore(WhiteboardToolStore, () => [
    WhiteboardToolStore.getTextSize(),
    WhiteboardToolStore.getActiveToolColour(),
  ]);

  const finish = () => {
    const { current: element } = field;
    if (isDone.current || !element) return;
    isDone.current = true;
    const text = element.value.trimEnd();
    // room for letters that are a little wider elsewhere
    const width = Math.ceil(element.offsetWidth / scale) + 8;
    const height = Math.min(Math.ceil(element.offsetHeight / scale), TALLEST);
    const box = { text, width, height };
    if (!text || text === old?.text) WhiteboardActions.endText(id);
    else if (old && WhiteboardStore.getShape(id, shape_id))
      WhiteboardActions.updateTextBox(id, shape_id, box);
    // new, or the board was cleared meanwhile: what was written isn't lost
    else WhiteboardActions.addTextBox(id, shape_id, { x, y, ...box, ...look });
  };
  const finishLate = useRef(finish);
  finishLate.current = finish;
  useLayoutEffect(
    () => () => {
      // somebody has turned the page, or closed the board
      if (field.current?.value !== field.current?.defaultValue) finishLate.current();
    },
    [],
  );
  const fit = () => fitToText(field.current, { wide: true });
  useLayoutEffect(fit);
  useEffect(() => {
    const element = field.current!;
    opener.current = element.ownerDocument.activeElement;
    element.focus({ preventScroll: true });
    element.setSelectionRange(element.value.length, element.value.length);
  }, []);

  const press = (event: KeyboardEvent) => {
    event.stopPropagation();
    // a word that is being composed is given up alone
    if (event.nativeEvent.isComposing) return;
    if (event.key === 'Escape') {
      isDone.current = true;
      WhiteboardActions.endText(id);
    } else if (event.key === 'Enter' && (event.ctrlKey || event.metaKey)) finish();
    else return;
    (opener.current as HTMLElement | null)?.focus({ preventScroll: true });
  };
  return (
    <textarea
      ref={field}
      className="board__text"
      style={{
        [isMirrored ? 'right' : 'left']: x * scale,
        top: y * scale,
        maxWidth: (boardWidth - x) * scale,
        fontSize: (old?.font_size ?? textSize) * scale,
        color: old?.colour ?? toolColour,
      }}
      rows={1}
      maxLength={5_000}
      dir="auto"
      spellCheck={false}
      defaultValue={old?.text}
      aria-label={say('whiteboard.text')}
      onInput={fit}
      onBlur={finish}
      onKeyDown={press}
      onClick={(event) => event.stopPropagation()}
    />
  );
}
