import Image from '@tiptap/extension-image';
import { Placeholder } from '@tiptap/extensions';
import { Markdown } from '@tiptap/markdown';
import type { Extensions } from '@tiptap/react';
import StarterKit from '@tiptap/starter-kit';

/** Pictures come in as files: those that a copied page names belong to others, and aren't fetched from there. */
const Picture = Image.extend({
  parseHTML: () => [{ tag: 'img[src^="data:image/"]' }],
  // The picture is sent as a file. Its name could end the address, or the words before it: "image[1].png".
  renderMarkdown: ({ attrs }) => `![](${attrs?.src ?? ''})`,
});

/** What a message can hold: words with weight, lists, code, links and pictures. */
export const editorExtensions = (placeholder: () => string): Extensions => [
  StarterKit.configure({
    heading: false,
    blockquote: false,
    horizontalRule: false,
    underline: false,
    strike: false,
    trailingNode: false,
    link: { openOnClick: false },
  }),
  Picture.configure({ inline: true, allowBase64: true }),
  Placeholder.configure({ placeholder }),
  Markdown,
];
