/*
 * Turns the markup of the glyphs into path strings and writes them out as three modules, as soon
 * as it is run. For each module, write picks its glyphs by name, reads their elements and joins
 * what pathOf makes of them. The first module creates the shapes object, and the other two add
 * their entries to that same object when they are imported.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { FIRST_GLYPHS, glyphs, PAGE_GLYPHS } from './glyphs.ts';

/** Writes what each glyph is drawn with: one path, in which every stroke and circle is a part. */

const icons = fileURLToPath(new URL('../../../node_modules/lucide-static/icons/', import.meta.url));

/**
 * The opening svg tag has to go, or write would take it for an element to draw and pathOf would
 * throw.
 */
const markupOf = (drawing: string) =>
  drawing.startsWith('<')
    ? drawing
    : readFileSync(`${icons}${drawing}.svg`, 'utf8').replace(/<svg[^>]*>/, '');

/** A path that begins with "m" would go on from the end of the one before it. */
const standingAlone = (path: string) =>
  path.replace(
    /^m\s*(-?\d*\.?\d+)[\s,]*(-?\d*\.?\d+)\s*(?=(.?))/,
    (_, x, y, next) => `M${x} ${y}${/[\d.-]/.test(next) ? 'l' : ''}`,
  );

function pathOf(kind: string, attributes: string): string {
  // The name must follow a space or the start, so that x isn't found inside rx or cx. A missing
  // attribute gives an empty text, which Number turns into 0.
  const text = (name: string) => new RegExp(`(?:^|\\s)${name}="([^"]*)"`).exec(attributes)?.[1] ?? '';
  const [x, y, r] = [Number(text('x')), Number(text('y')), Number(text('r') || text('rx'))];
  const [width, height, cx, cy] = ['width', 'height', 'cx', 'cy'].map((name) => Number(text(name)));
  const corner = (dx: number, dy: number) => (r ? `a${r} ${r} 0 0 1 ${dx} ${dy}` : '');
  switch (kind) {
    case 'path':
      // For example, "m9 18 6-6" becomes "M9 18l6-6": pairs after a small m are relative, and the
      // l keeps them so after the capital M.
      return standingAlone(text('d'));
    case 'line':
      return `M${text('x1')} ${text('y1')}L${text('x2')} ${text('y2')}`;
    case 'polyline':
      return `M${text('points')}`;
    case 'polygon':
      return `M${text('points')}z`;
    case 'circle':
      // Two half circles, since an arc that ends where it starts draws nothing. With centre 12, 12
      // and radius 10: from 2, 12 across by 20 and back.
      return `M${cx! - r} ${cy}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0z`;
    case 'rect':
      // Clockwise from the end of the top left corner. With x and y 3, sides of 18 and radius 2 it
      // starts at 5, 3 and each straight piece is 14 long.
      return [
        `M${x + r} ${y}h${width! - 2 * r}${corner(r, r)}v${height! - 2 * r}${corner(-r, r)}`,
        `h${2 * r - width!}${corner(-r, -r)}v${2 * r - height!}${corner(r, -r)}z`,
      ].join('');
    default:
      throw new Error(`There is no way yet to draw a ${kind}.`);
  }
}

function write(file: string, beginning: string, end: string, isWanted: (name: string) => boolean): void {
  const shapes = Object.entries(glyphs)
    .filter(([name]) => isWanted(name))
    .map(([name, drawing]) => {
      const parts = [...markupOf(drawing).matchAll(/<(\w+)\s([^>]*?)\/?>/g)];
      return `  '${name}': '${parts.map(([, kind = '', attributes = '']) => pathOf(kind, attributes)).join('')}',`;
    });
  writeFileSync(new URL(file, import.meta.url), `${beginning}\n${shapes.join('\n')}\n${end}\n`);
}

const isFirst = (name: string) => FIRST_GLYPHS.some((first) => first === name);
const isOfPages = (name: string) => PAGE_GLYPHS.some((one) => one === name);

write(
  './firstShapes.ts',
  `import type { IconName } from './glyphs';

/** Written by drawShapes.ts. \`pageShapes.ts\` and \`shapes.ts\` add the others. */
export const shapes: { [name in IconName]?: string } = {`,
  '};',
  isFirst,
);
write(
  './pageShapes.ts',
  `import { shapes } from './firstShapes';

/** Written by drawShapes.ts. It comes with the screens behind the sign-in. */
Object.assign(shapes, {`,
  '});',
  isOfPages,
);
// Whatever is in neither list lands here, so no glyph is left out.
write(
  './shapes.ts',
  `import { shapes } from './firstShapes';

/** Written by drawShapes.ts. It comes with the texts, so that no glyph waits for the network, or is lost with it. */
Object.assign(shapes, {`,
  '});',
  (name) => !isFirst(name) && !isOfPages(name),
);
