interface Node {
  type: string;
  depth?: number;
  children?: Node[];
}

function change(node: Node): void {
  if (node.type === 'html') node.type = 'text';
  // A heading of a message is a line with weight.
  if (node.type === 'heading') {
    node.type = 'paragraph';
    node.children = [{ type: 'strong', children: node.children ?? [] }];
  }
  for (const child of node.children ?? []) change(child);
}

/** Markup in a message is words like all others, and is shown as it was typed. */
export const markupAsText = () => change;
