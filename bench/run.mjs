import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import { chromium } from 'playwright-core';
import { build, preview } from 'vite';
import { findChromium } from '../scripts/chromium.mjs';

/**
 * Measures the client as people run it, built and in a real browser, and prints the figures. It judges nothing:
 * times differ from machine to machine.
 *
 *   npm run bench             all of it
 *   npm run bench -- stores   the files whose name holds this text
 *
 * A new file `*.bench.ts` or `*.bench.tsx` in this folder is found by itself; `bench.ts` tells what it holds.
 */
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

let server;
let browser;
try {
  await build(config);
  server = await preview(config);
  browser = await chromium.launch({ executablePath: findChromium() });
  const page = await browser.newPage();
  page.on('console', (message) => console.log(message.text()));
  const failed = new Promise((_, reject) => page.on('pageerror', reject));
  await page.goto(server.resolvedUrls.local[0]);
  await Promise.race([failed, page.evaluate((wanted) => window.measure(wanted), process.argv[2] ?? '')]);
} finally {
  await browser?.close();
  await server?.close();
  rmSync(outDir, { recursive: true });
}
