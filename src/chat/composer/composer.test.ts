// @vitest-environment jsdom
import { Editor, type JSONContent } from '@tiptap/react';
import { expect, onTestFinished, test } from 'vitest';
import { editorExtensions } from './editorExtensions';
import { messageText } from './messageText';
import { markdownOf, placeInParagraphs, plainTextOf, withParagraphs } from './plainWords';

const PICTURE = 'data:image/png;base64,AAAA';
/**
 * An empty paragraph gets no text node at all, since the editor's schema forbids empty ones.
 */
const p = (text = '', ...marks: string[]): JSONContent => ({
  type: 'paragraph',
  content: text ? [{ type: 'text', text, marks: marks.map((type) => ({ type })) }] : [],
});
const list = (type: string, ...items: string[]): JSONContent => ({
  type,
  content: items.map((item) => ({ type: 'listItem', content: [p(item)] })),
});

test('sends what was written, and nothing that only the editor needs', () => {
  const editor = new Editor({ injectCSS: false, extensions: editorExtensions(() => '') });
  onTestFinished(() => editor.destroy());
  const write = (content: JSONContent[]) => {
    editor.commands.setContent({ type: 'doc', content });
    return messageText(editor.getMarkdown());
  };
  // Each case pairs a document with the text to send. Blocks are joined by a single line break, so
  // an empty paragraph between "a" and "b" leaves two. A typed "&lt;" has its ampersand escaped,
  // or it would be read as "<"; asterisks between words get a backslash, those within an address
  // don't.
  const cases: [JSONContent[], string][] = [
    [[p('a'), p('b')], 'a\nb'],
    [[p('a'), p(), p('b')], 'a\n\nb'],
    [[p('a < b & c > d "e"')], 'a < b & c > d "e"'],
    [[p('&lt;')], '&amp;lt;'],
    [[p('see https://a.example/b_c_d?e=*f*')], 'see https://a.example/b_c_d?e=*f*'],
    [[p('2 * 3 * 4')], '2 \\* 3 \\* 4'],
    [[p('sure', 'bold'), p('x < y', 'code')], '**sure**\n`x < y`'],
    [[p('first'), list('bulletList', 'one', 'two'), p('last')], 'first\n- one\n- two\nlast'],
    [[list('orderedList', 'one', 'two')], '1. one\n2. two'],
    [
      [{ type: 'codeBlock', content: [{ type: 'text', text: 'a\n\n&lt;' }] }, p('b')],
      '```\na\n\n&lt;\n```\nb',
    ],
  ];
  expect(cases.map(([content]) => write(content).text)).toEqual(cases.map(([, text]) => text));

  // A link whose words equal its address goes out bare, one with other words as Markdown.
  const typed = { type: 'link', attrs: { href: 'https://a.example/b_c' } };
  const named = { type: 'link', attrs: { href: 'https://a.example' } };
  // The picture leaves no trace in the text, not even the brackets in its name: its source is
  // returned apart, in `pictures`.
  expect(
    write([
      {
        type: 'paragraph',
        content: [
          { type: 'text', text: 'https://a.example/b_c', marks: [typed] },
          { type: 'text', text: ' or ' },
          { type: 'text', text: 'here', marks: [named] },
          { type: 'image', attrs: { src: PICTURE, alt: 'image[1].png', title: 'One (1)' } },
        ],
      },
    ]),
  ).toEqual({ text: 'https://a.example/b_c or [here](https://a.example)', pictures: [PICTURE] });
});

test('means the same in the plain field as in the editor that takes over from it', () => {
  const editor = new Editor({ injectCSS: false, extensions: editorExtensions(() => '') });
  onTestFinished(() => editor.destroy());
  // The texts hold what could go astray between the two fields: nothing at all, blank lines, a
  // line break at the end, Markdown signs, entities and a backslash.
  for (const text of ['', 'a\n\nb\n', '**2** * 3 < 4 & `5` > [x](y) ~z_', '&lt; \\n https://a.example/b_c']) {
    editor.commands.setContent(withParagraphs(text));
    // Both ways must send the same, so that it doesn't matter whether the editor had come before
    // the message was sent.
    expect(messageText(markdownOf(text))).toEqual(messageText(editor.getMarkdown()));
    expect(plainTextOf(editor.getJSON())).toBe(text);
    // The end counts too, as a cursor can stand behind the last character. In "a\n\nb\n", place 2
    // lies in the empty second paragraph, and the text before it is "a\n".
    for (let place = 0; place <= text.length; place++)
      expect(editor.state.doc.textBetween(0, placeInParagraphs(text, place), '\n')).toBe(
        text.slice(0, place),
      );
  }
  // Weight and lists would be lost in a plain field, so the answer is undefined, which is what
  // makes `PlainText` read-only.
  expect(plainTextOf({ type: 'doc', content: [p('sure', 'bold')] })).toBeUndefined();
  expect(plainTextOf({ type: 'doc', content: [list('bulletList', 'one')] })).toBeUndefined();
});
