import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import { chromium } from 'playwright-core';
import { register } from 'tsx/esm/api';
import { build, preview } from 'vite';
import { findChromium, PRETENDED_DEVICES } from '../scripts/chromium.mjs';

/**
 * Measures the client as people run it, built and in a real browser, and prints the figures. It judges nothing:
 * times differ from machine to machine.
 *
 *   npm run bench             all of it
 *   npm run bench -- stores   the files whose name holds this text
 *
 * A new file `*.bench.ts` or `*.bench.tsx` in this folder is found by itself; `bench.ts` tells what it holds.
 * So is a file `*.road.ts`: it measures the whole product from outside, as `coldStart.road.ts` shows.
 */
const wanted = process.argv[2] ?? '';
const root = fileURLToPath(new URL('.', import.meta.url));
const outDir = mkdtempSync(join(tmpdir(), 'velmora-bench-'));
const config = {
  configFile: false,
  root,
  logLevel: 'error',
  plugins: [react()],
  resolve: { alias: { '@': join(root, '../src') } },
  build: { outDir, emptyOutDir: true, target: 'es2022' },
  worker: { format: 'es' },
  preview: { port: 4900, host: 'localhost' },
};

const files = readdirSync(root);
const find = (ending) => files.filter((name) => ending.test(name) && name.includes(wanted));

let server;
let browser;
try {
  browser = await chromium.launch({ executablePath: findChromium(), args: PRETENDED_DEVICES });
  if (find(/\.bench\.tsx?$/).length) await measureInside();
  if (find(/\.road\.ts$/).length) await measureRoads();
} finally {
  await browser?.close();
  await server?.close();
  rmSync(outDir, { recursive: true });
}

async function measureInside() {
  await build(config);
  server = await preview(config);
  const page = await browser.newPage();
  page.on('console', (message) => console.log(message.text()));
  const failed = new Promise((_, reject) => page.on('pageerror', reject));
  await page.goto(server.resolvedUrls.local[0]);
  await Promise.race([failed, page.evaluate((wanted) => window.measure(wanted), wanted)]);
}

async function measureRoads() {
  register();
  await build({ logLevel: 'error', build: { outDir, emptyOutDir: true } });
  process.env.DIST_DIR = outDir;
  const { startProduct } = await import('../e2e/service.ts');
  const product = await startProduct();
  try {
    for (const file of find(/\.road\.ts$/)) {
      console.log(`\n${file.replace('.road.ts', '')}`);
      for (const [name, measure] of Object.entries((await import(`./${file}`)).default)) {
        const figures = Object.entries(await measure(browser, product.url));
        console.log(`  ${name}: ${figures.map((figure) => figure.join(' ')).join(', ')}`);
      }
    }
  } finally {
    await product.stop();
  }
}
