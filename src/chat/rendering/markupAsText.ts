interface Node {
  type: string;
  children?: Node[];
}

/** What holds paragraphs; everything else holds words. */
const BLOCKS = ['root', 'blockquote', 'listItem'];
const paragraph = (...children: Node[]): Node => ({ type: 'paragraph', children });

function change(node: Node): void {
  node.children = node.children?.map((child) => {
    change(child);
    // A heading of a message is a line with weight.
    if (child.type === 'heading') return paragraph({ type: 'strong', children: child.children ?? [] });
    if (child.type !== 'html') return child;
    const text = { ...child, type: 'text' };
    return BLOCKS.includes(node.type) ? paragraph(text) : text;
  });
}

/** Markup in a message is words like all others, and is shown as it was typed. */
export const markupAsText = () => change;
