import { type Editor, EditorContent, type JSONContent, useEditor } from '@tiptap/react';
import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Platform } from '@/core/platform';
import { filesOf } from '@/ui/drop/useFileDrop';
import { useMessage } from '@/ui/text';
import { editorExtensions } from './editorExtensions';
import { FormattingToolbar } from './FormattingToolbar';
import { dataAddress, isForText } from './pictureFiles';
import './chat-editor.css';

export interface ChatEditorHandle {
  getMarkdown(): string;
  focus(): void;
  clear(): void;
  insertText(text: string): void;
}

type Props = {
  ref: Ref<ChatEditorHandle>;
  placeholder: string;
  /** What stands in it at first. */
  draft?: JSONContent | undefined;
  hideToolbar?: boolean;
  /** Without it no picture gets into the text that couldn't be sent with it. */
  takesFiles: boolean;
  onSend: () => void;
  /** Called with what is in it now, if anything is. */
  onInput: (content: JSONContent | undefined) => void;
  /** Files that aren't pictures are none of the text's business. */
  onFiles: (files: readonly File[]) => void;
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

/** Writes Markdown that looks like what it will be. */
export function ChatEditor({ ref, placeholder, draft, hideToolbar = true, ...props }: Props) {
  const say = useMessage();
  const calls = useRef(props);
  calls.current = props;
  const held = useRef<Editor>(null);

  const press = (event: KeyboardEvent): boolean => {
    const { key, shiftKey, altKey, ctrlKey, metaKey, isComposing, repeat } = event;
    if ((ctrlKey || metaKey) && key.toLowerCase() === 'u') {
      event.preventDefault();
      return true;
    }
    // While characters are put together, Enter chooses among them.
    if (key !== 'Enter' || isComposing || event.keyCode === 229) return false;
    const isOwnLine = shiftKey || altKey;
    if (!isOwnLine && Platform.isMobileOrTablet()) return false;
    event.preventDefault();
    event.stopPropagation();
    if (repeat) return true;
    if (isOwnLine && held.current) newLine(held.current);
    else calls.current.onSend();
    return true;
  };

  /** Most pictures become part of the text, all other files go their own way. */
  const take = (dataTransfer: DataTransfer | null): boolean => {
    if (!dataTransfer?.files.length) return false;
    if (!calls.current.takesFiles) return true;
    const files = filesOf(dataTransfer);
    const pictures = files.filter(isForText);
    const others = files.filter((file) => !pictures.includes(file));
    if (others.length > 0) calls.current.onFiles(others);
    for (const picture of pictures)
      void dataAddress(picture).then(
        (src) => held.current?.chain().focus().setImage({ src, alt: picture.name }).run(),
        () => calls.current.onFiles([picture]),
      );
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
        id: 'input',
        role: 'textbox',
        'aria-multiline': 'true',
        'aria-label': say('chat.enter_message'),
        // who will read it, also where something is written already
        ...(hint.current !== say('chat.enter_message') && { 'aria-description': hint.current }),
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
    <div className="composer__text">
      {!hideToolbar && <FormattingToolbar editor={editor} />}
      <EditorContent editor={editor} />
    </div>
  );
}
