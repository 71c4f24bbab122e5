import type { JSONContent } from '@tiptap/react';
import { type Ref, useRef, useState } from 'react';
import { late } from '@/ui/loading/late';
import { type BegunText, PlainText } from './PlainText';
import './chat-editor.css';

export interface ChatEditorHandle {
  /** Nothing while words with weight, or pictures, still wait for the editor. */
  getMarkdown(): string | undefined;
  focus(): void;
  clear(): void;
  insertText(text: string): void;
}

export type ChatEditorProps = {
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

/** The editor for words with weight, lists and pictures: larger than all else in a chat together. */
export const RichText = late(async () => (await import('./RichText')).RichText, { failed: null });

/** Where people write. They can begin in a plain field, and go on in the editor as soon as that has come. */
export function ChatEditor({ ref, hideToolbar = true, ...props }: ChatEditorProps) {
  const [isRich, setRich] = useState(RichText.isHere);
  const begun = useRef<BegunText>({ field: null, files: [] });
  // The characters of many languages are put together out of several keys: nothing may come in between.
  const [isComposing, setComposing] = useState(false);
  return (
    <div className="composer__text">
      {!isRich && !hideToolbar && <div className="composer__toolbar" />}
      {!isRich && <PlainText {...props} ref={ref} begun={begun} onComposing={setComposing} />}
      {!isComposing && (
        <RichText
          {...props}
          ref={isRich ? ref : null}
          hideToolbar={hideToolbar}
          begun={begun}
          onReady={() => setRich(true)}
        />
      )}
    </div>
  );
}
