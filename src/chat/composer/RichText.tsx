import { type Editor, EditorContent, useEditor } from '@tiptap/react';
import { type RefObject, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { filesOf } from '@/ui/drop/useFileDrop';
import { useMessage } from '@/ui/text';
import type { ChatEditorProps } from './ChatEditor';
import { editorExtensions } from './editorExtensions';
import { FormattingToolbar } from './FormattingToolbar';
import { messageField, pressInMessage } from './messageField';
import type { BegunText } from './PlainText';
import { dataAddress, isForText } from './pictureFiles';
import { placeInParagraphs, withParagraphs } from './plainWords';

type Props = ChatEditorProps & {
  /** What was written before the editor had come. */
  begun: RefObject<BegunText>;
  onReady: () => void;
};

/** What Enter does in a text that isn't sent by it: another line of code, point of a list, or paragraph. */
const newLine = (editor: Editor) =>
  editor.commands.first(({ commands }) => [
    () => commands.newlineInCode(),
    () => commands.splitListItem('listItem'),
    () => commands.createParagraphNear(),
    () => commands.liftEmptyBlock(),
    () => commands.splitBlock(),
  ]);

/** Goes on where the plain field stands: with its words, its cursor and the focus. */
function goOn(editor: Editor, field: HTMLTextAreaElement) {
  const { value, selectionStart, selectionEnd, readOnly } = field;
  if (!readOnly) {
    const [from, to] = [selectionStart, selectionEnd].map((place) => placeInParagraphs(value, place));
    editor
      .chain()
      .setContent(withParagraphs(value), { emitUpdate: false })
      .setTextSelection({ from: from!, to: to! })
      .run();
  }
  // The editor's own command waits for the next picture: what is typed until then would be lost.
  if (field === document.activeElement) editor.view.focus();
}

/** Writes Markdown that looks like what it will be. */
export function RichText({ ref, placeholder, draft, hideToolbar, begun, onReady, ...props }: Props) {
  const say = useMessage();
  const calls = useRef(props);
  calls.current = props;
  const held = useRef<Editor>(null);

  const press = (event: KeyboardEvent) =>
    pressInMessage(
      event,
      () => calls.current.onSend(),
      () => held.current && newLine(held.current),
    );

  /** Most pictures become part of the text, all other files go their own way. */
  const sort = (files: readonly File[]) => {
    const pictures = files.filter(isForText);
    const others = files.filter((file) => !pictures.includes(file));
    if (others.length > 0) calls.current.onFiles(others);
    for (const picture of pictures)
      void dataAddress(picture).then(
        (src) => held.current?.chain().focus().setImage({ src, alt: picture.name }).run(),
        () => calls.current.onFiles([picture]),
      );
  };
  const take = (dataTransfer: DataTransfer | null): boolean => {
    if (!dataTransfer?.files.length) return false;
    if (calls.current.takesFiles) sort(filesOf(dataTransfer));
    return true;
  };

  // The editor takes its extensions once: what to write here is asked for each time.
  const hint = useRef(placeholder);
  const [extensions] = useState(() => editorExtensions(() => hint.current));
  const editor = useEditor({
    extensions,
    ...(draft && { content: draft }),
    // The page's policy admits no style sheets that scripts put in; ours has these rules.
    injectCSS: false,
    shouldRerenderOnTransaction: false,
    editorProps: {
      attributes: () => ({
        ...messageField(say('chat.enter_message'), hint.current),
        role: 'textbox',
        'aria-multiline': 'true',
        class: 'fs-exclude',
      }),
      handleKeyDown: (_, event) => press(event),
      // Words out of an office program bring their own picture along, which nobody wants.
      handlePaste: (_, { clipboardData }) => !clipboardData?.getData('text/plain') && take(clipboardData),
      handleDrop: (_, { dataTransfer }) => take(dataTransfer),
    },
    onCreate: ({ editor: made }) => {
      held.current = made;
    },
    onUpdate: ({ editor: written }) => calls.current.onInput(written.isEmpty ? undefined : written.getJSON()),
  });
  held.current = editor;
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, before anybody sees both
  useLayoutEffect(() => {
    const { field, files } = begun.current;
    if (field?.isConnected) goOn(editor, field);
    if (files.length) sort(files.splice(0));
    onReady();
  }, []);
  // Where the panel was hidden for a moment, another editor takes the place of the one that was asked.
  const wantsFocus = useRef(false);
  useEffect(() => {
    if (!wantsFocus.current || editor.isDestroyed) return;
    wantsFocus.current = false;
    editor.commands.focus();
  }, [editor]);
  useEffect(() => {
    hint.current = placeholder;
    if (!editor.isDestroyed) editor.view.dispatch(editor.state.tr);
  }, [editor, placeholder]);

  useImperativeHandle(
    ref,
    () => ({
      getMarkdown: () => editor.getMarkdown(),
      focus: () => {
        wantsFocus.current = editor.isDestroyed;
        if (!editor.isDestroyed) editor.commands.focus();
      },
      clear: () => void editor.commands.clearContent(true),
      insertText: (text) => void editor.chain().focus().insertContent({ type: 'text', text }).run(),
    }),
    [editor],
  );
  return (
    <>
      {!hideToolbar && <FormattingToolbar editor={editor} />}
      <EditorContent editor={editor} />
    </>
  );
}
