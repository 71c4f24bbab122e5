import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type ESTree, parseSync, Visitor } from 'vite';

type Node = ESTree.Node;

/** One place in the sources that says a text. */
export interface Saying {
  readonly where: string;
  /** The ids that it can say, "*" standing for a value. */
  readonly ids: readonly string[];
  /** The names of the values that it passes; undefined where they are put together elsewhere. */
  readonly passes: readonly string[] | undefined;
}

/** The texts that an expression can stand for; what comes from elsewhere has none. */
function idsOf(node: Node | null | undefined): string[] {
  switch (node?.type) {
    case 'Literal':
      return typeof node.value === 'string' ? [node.value] : [];
    case 'TemplateLiteral':
      // One that begins with a value could be any text.
      return node.quasis[0]?.value.cooked ? [node.quasis.map(({ value }) => value.cooked).join('*')] : [];
    case 'ConditionalExpression':
      return [...idsOf(node.consequent), ...idsOf(node.alternate)];
    case 'LogicalExpression':
      return [...idsOf(node.left), ...idsOf(node.right)];
    case 'TSAsExpression':
    case 'ParenthesizedExpression':
    case 'JSXExpressionContainer':
      return idsOf(node.expression);
    default:
      return [];
  }
}

function namesOf(node: Node | null | undefined): string[] | undefined {
  if (!node) return [];
  if (node.type === 'JSXExpressionContainer') return namesOf(node.expression);
  if (node.type !== 'ObjectExpression') return undefined;
  const names: string[] = [];
  for (const property of node.properties) {
    if (property.type !== 'Property' || property.computed) return undefined;
    const { key } = property;
    if (key.type === 'Identifier') names.push(key.name);
    else if (key.type === 'Literal') names.push(String(key.value));
  }
  return names;
}

function read(path: string): Saying[] {
  const source = readFileSync(path, 'utf8');
  const found: Saying[] = [];
  const note = (at: number, id: Node | null | undefined, values: Node | null | undefined) => {
    const ids = idsOf(id);
    const line = source.slice(0, at).split('\n').length;
    if (ids.length)
      found.push({ where: `${path.slice(path.indexOf('/src/') + 1)}:${line}`, ids, passes: namesOf(values) });
  };
  new Visitor({
    JSXOpeningElement({ name, attributes, start }) {
      if (name.type !== 'JSXIdentifier' || name.name !== 'Text') return;
      if (attributes.some(({ type }) => type === 'JSXSpreadAttribute')) return;
      const attribute = (wanted: string) =>
        attributes.find((each) => each.type === 'JSXAttribute' && each.name.name === wanted) as
          | ESTree.JSXAttribute
          | undefined;
      note(start, attribute('id')?.value, attribute('values')?.value);
    },
    CallExpression({ callee, arguments: [id, values], start }) {
      if (callee.type === 'Identifier' && callee.name === 'say') note(start, id, values);
    },
    ObjectExpression({ properties, start }) {
      const property = (wanted: string) =>
        properties.find(
          (each) => each.type === 'Property' && each.key.type === 'Identifier' && each.key.name === wanted,
        ) as ESTree.ObjectProperty | undefined;
      const values = property('values');
      if (values) note(start, property('id')?.value, values.value);
    },
  }).visit(parseSync(path, source).program);
  return found;
}

/** Every `<Text id=… />`, `say(…)` and `{ id, values }` of the client whose id can be read off the page. */
export const readScreens = (folder: string): Saying[] =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((name) => /\.tsx?$/.test(name) && !/\.test\.tsx?$/.test(name))
    .flatMap((name) => read(join(folder, name)));
