import { readdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { ariaLocales } from './scripts/ariaLocales.ts';
import { chunks } from './scripts/chunks.ts';
import { compress } from './scripts/compress.ts';
import { lastBuild } from './scripts/lastBuild.ts';
import { layers } from './scripts/layers.ts';
import { messages } from './scripts/messages.ts';
import { widget } from './scripts/widget.ts';
import { widths } from './scripts/widths.ts';
import { withoutNode } from './scripts/withoutNode.ts';

const root = fileURLToPath(new URL('.', import.meta.url));
const servicePort = Number(process.env.PORT ?? 3000);

export default defineConfig(({ command }) => ({
  plugins: [
    react(),
    layers(),
    widths(),
    ariaLocales(),
    messages(),
    chunks(),
    widget(),
    lastBuild(),
    compress(),
  ],
  // One per port: several people can work in one folder.
  cacheDir: `node_modules/.vite/${servicePort}`,
  resolve: { alias: { '@': `${root}src` } },
  build: {
    outDir: process.env.DIST_DIR ?? 'dist',
    emptyOutDir: false,
    target: 'es2022',
    // From these on light-dark() and relative colours work as written, in any part of a page.
    cssTarget: ['chrome125', 'edge125', 'firefox128', 'safari18'],
    manifest: true,
    modulePreload: { polyfill: false },
    // The page admits no data: scripts, styles or fonts.
    assetsInlineLimit: 0,
    // What a person waits for is measured by scripts/size.mjs; late parts may be large.
    chunkSizeWarningLimit: 1000,
    rolldownOptions: {
      input: [...readdirSync(root).filter((name) => name.endsWith('.html')), 'src/shell/server-pages.ts'],
      // These only offer things: whoever takes one of them needs none of the others, the slice store above all.
      treeshake: {
        moduleSideEffects: [
          {
            test: /\/src\/(core\/(constants|slices|resources|channels|validation|records)|session\/(organization|account\/AccountChannel))\b/,
            sideEffects: false,
          },
          // A component that nobody draws brings nothing, though the index that lists it is read.
          { test: /\/src\/(?!shell\/)[^?]+\.tsx$/, sideEffects: false },
        ],
      },
    },
  },
  worker: { format: 'es', plugins: () => [withoutNode()] },
  // The service fronts this server, so that pages have one origin; only hot updates come from here directly.
  server: {
    port: servicePort + 1,
    strictPort: true,
    host: 'localhost',
    hmr: { clientPort: servicePort + 1 },
  },
  html: command === 'serve' ? { cspNonce: 'dev' } : {},
}));
