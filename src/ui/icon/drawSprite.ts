/*
 * Builds one symbol for each glyph, with the glyph's name as its id, and writes them all into a
 * single SVG file when run.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { glyphs } from './glyphs.ts';

/** Writes every glyph into one picture file, which the browser fetches with the first icon it draws. */

const root = fileURLToPath(new URL('../../../', import.meta.url));

/**
 * Inline markup is taken as it stands; an icon file loses its svg wrapper and spare whitespace.
 */
const shapesOf = (drawing: string) =>
  drawing.startsWith('<')
    ? drawing
    : readFileSync(`${root}node_modules/lucide-static/icons/${drawing}.svg`, 'utf8')
        .replace(/^[\s\S]*?<svg[^>]*>|<\/svg>\s*$/g, '')
        .replace(/\s+/g, ' ')
        .replace(/> </g, '><')
        .replace(/ \/>/g, '/>')
        .trim();

const symbols = Object.entries(glyphs).map(([name, drawing]) => {
  // Keeps the lines equally thick at whatever size a symbol is drawn.
  const shapes = shapesOf(drawing).replace(
    /<(path|circle|rect|line|ellipse|polyline|polygon) /g,
    '<$1 vector-effect="non-scaling-stroke" ',
  );
  return `<symbol id="${name}" viewBox="0 0 24 24">${shapes}</symbol>`;
});

writeFileSync(
  fileURLToPath(new URL('../assets/icons.svg', import.meta.url)),
  `<svg xmlns="http://www.w3.org/2000/svg">\n${symbols.join('\n')}\n</svg>\n`,
);
