/*
 * Shows toggles for bold, italic, lists and code above a tiptap editor. The editor holds all the
 * state: the toolbar reads from it what is active at the selection, and a press runs a command on
 * it, which in turn changes what is read. `Toggle` only draws one such state and passes the press
 * on.
 */
import { type Editor, useEditorState } from '@tiptap/react';
import { IconButton } from '@/ui/button/IconButton';
import { classes } from '@/ui/classes';
import type { IconName } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

type Props = { editor: Editor };

function Toggle({
  icon,
  label,
  isOn,
  onPress,
}: {
  icon: IconName;
  label: string;
  isOn: boolean;
  onPress(): void;
}) {
  return (
    <IconButton
      icon={icon}
      size="xsmall"
      label={label}
      aria-pressed={isOn}
      className={classes('composer__toggle', isOn && 'composer__toggle--on')}
      // The cursor stays in the text.
      onMouseDown={(event) => event.preventDefault()}
      onClick={onPress}
    />
  );
}

/** Gives words weight, and lines an order. */
export function FormattingToolbar({ editor }: Props) {
  const say = useMessage();
  // `RichText` turns off rendering on each transaction, so this subscription is what keeps the
  // buttons in step with the cursor. The selector builds a new object each time, but the hook
  // compares contents: typing within bold text changes no flag and renders nothing.
  const on = useEditorState({
    editor,
    selector: () => ({
      bold: editor.isActive('bold'),
      italic: editor.isActive('italic'),
      code: editor.isActive('code'),
      bullets: editor.isActive('bulletList'),
      numbers: editor.isActive('orderedList'),
    }),
  });
  // A chain is spent once it has run, so each press begins its own.
  const run = () => editor.chain().focus();
  return (
    <div className="composer__toolbar">
      <Toggle
        icon="bold"
        label={say(on.bold ? 'rich_editor.button.bold.disable' : 'rich_editor.button.bold.enable')}
        isOn={on.bold}
        onPress={() => run().toggleBold().run()}
      />
      <Toggle
        icon="italic"
        label={say(on.italic ? 'rich_editor.button.italic.disable' : 'rich_editor.button.italic.enable')}
        isOn={on.italic}
        onPress={() => run().toggleItalic().run()}
      />
      <span className="composer__gap" />
      <Toggle
        icon="list"
        label={say('rich_editor.button.code.bulleted_list')}
        isOn={on.bullets}
        onPress={() => run().toggleBulletList().run()}
      />
      <Toggle
        icon="list-ordered"
        label={say('rich_editor.button.code.numbered_list')}
        isOn={on.numbers}
        onPress={() => run().toggleOrderedList().run()}
      />
      <span className="composer__gap" />
      <Toggle
        icon="code"
        label={say(on.code ? 'rich_editor.button.code.disable' : 'rich_editor.button.code.enable')}
        isOn={on.code}
        onPress={() => run().toggleCode().run()}
      />
    </div>
  );
}
