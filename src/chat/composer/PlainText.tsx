/*
 * Stands in for the rich editor with a bare textarea while that one loads. The textarea holds its
 * own text; each change goes out through `onInput` in the editor's document form, so a draft looks
 * the same whichever field wrote it. The field itself and the files dropped on it are left in
 * `begun`, where `RichText` picks them up when it mounts.
 */
import { type RefObject, useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { filesOf } from '@/ui/drop/useFileDrop';
import { fitToText } from '@/ui/form/fitToText';
import { useMessage } from '@/ui/text';
import type { ChatEditorProps } from './ChatEditor';
import { messageField, pressInMessage } from './messageField';
import { markdownOf, plainTextOf, withParagraphs } from './plainWords';

/** What the editor goes on with. */
export interface BegunText {
  field: HTMLTextAreaElement | null;
  /** Pasted or dropped there: the editor knows which of them belong into the text. */
  files: File[];
}

type Props = Omit<ChatEditorProps, 'hideToolbar' | 'onFiles'> & {
  begun: RefObject<BegunText>;
  onComposing: (isComposing: boolean) => void;
};

/** Takes what is written until the editor has come. What it can't show stands still until then. */
export function PlainText({ ref, placeholder, draft, takesFiles, begun, ...props }: Props) {
  const say = useMessage();
  const field = useRef<HTMLTextAreaElement>(null);
  // Only the value of the first render counts, as the textarea is uncontrolled: a later `draft`
  // doesn't overwrite what is being typed.
  const words = useRef(plainTextOf(draft)).current;
  // A draft with bold words or a list has no plain form. The field is then read-only and empty,
  // and `getMarkdown` gives undefined instead of passing it off as an empty message.
  const isLocked = words === undefined;

  const tell = () => {
    fitToText(field.current);
    const text = field.current?.value;
    // An empty field is told as undefined, which means there is no draft.
    props.onInput(text ? withParagraphs(text) : undefined);
  };
  const insert = (text: string) => {
    const { selectionStart = 0, selectionEnd = 0 } = field.current ?? {};
    if (isLocked) return;
    // With "ab" and the cursor at 1, a line break gives "a\nb" and the cursor at 2. `setRangeText`
    // fires no input event, hence the call to `tell`.
    field.current?.setRangeText(text, selectionStart, selectionEnd, 'end');
    tell();
  };
  const take = (event: { preventDefault(): void }, dataTransfer: DataTransfer) => {
    // Dragged words carry no files and are left to the browser.
    if (!dataTransfer.files.length) return;
    event.preventDefault();
    if (takesFiles) begun.current.files.push(...filesOf(dataTransfer));
  };

  useLayoutEffect(() => {
    begun.current.field = field.current;
    fitToText(field.current);
  }, [begun]);
  useImperativeHandle(ref, () => ({
    getMarkdown: () => (isLocked ? undefined : markdownOf(field.current?.value ?? '')),
    focus: () => field.current?.focus(),
    clear: () => {
      if (isLocked || !field.current) return;
      field.current.value = '';
      tell();
    },
    insertText: (text) => {
      field.current?.focus();
      insert(text);
    },
  }));
  return (
    <textarea
      {...messageField(say('chat.enter_message'), placeholder)}
      ref={field}
      className="composer__plain fs-exclude"
      rows={1}
      placeholder={isLocked ? undefined : placeholder}
      defaultValue={words}
      readOnly={isLocked}
      onChange={tell}
      onKeyDown={({ nativeEvent }) => pressInMessage(nativeEvent, props.onSend, () => insert('\n'))}
      onPaste={(event) => {
        if (!event.clipboardData.getData('text/plain')) take(event, event.clipboardData);
      }}
      onDrop={(event) => take(event, event.dataTransfer)}
      onCompositionStart={() => props.onComposing(true)}
      onCompositionEnd={() => {
        // The finished words go out first, so the draft is up to date when the end of composing is
        // told.
        tell();
        props.onComposing(false);
      }}
    />
  );
}
