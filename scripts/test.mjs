/*
 * Runs all checks and tests of the project and ends with one sum of them. Types, lint, unit tests
 * and the build start side by side; the size check and the browser tests need the build, so they
 * follow it and are left out when it fails. `check` counts a command as one result, while `runner`
 * takes the counts from a JSON report. Both go through `run` and add to `total`, which decides the
 * exit code.
 */
import { spawn } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { installChromium } from './chromium.mjs';
import { installFirefox } from './firefox.mjs';
import { installForwarder } from './forwarder.mjs';
import { installPackages } from './setup.mjs';

installPackages();
installChromium();
installFirefox();
installForwarder();

const reports = mkdtempSync(join(tmpdir(), 'velmora-test-'));
const total = { passed: 0, failed: 0, skipped: 0 };
const vite = 'node_modules/vite/bin/vite.js';

/**
 * Not awaited here, so that the next commands start at once; the promises are collected further
 * down.
 */
const types = check('types', 'node_modules/typescript/bin/tsc', '--noEmit');
const lint = check('lint', 'node_modules/@biomejs/biome/bin/biome', 'check', '--error-on-warnings', '.');
const unit = runner(
  'unit tests',
  'unit.json',
  countUnits,
  'node_modules/vitest/vitest.mjs',
  'run',
  '--reporter=default',
  '--reporter=json',
  `--outputFile.json=${reports}/unit.json`,
);
const built = check('build', vite, 'build', '--logLevel', 'warn');
if (await built) {
  await check('size', 'scripts/size.mjs');
  // The browser tests begin only when these have ended, so they don't share the machine with them.
  await Promise.all([types, lint, unit]);
  await runner(
    'browser tests',
    'browser.json',
    countPages,
    'node_modules/@playwright/test/cli.js',
    'test',
    '--config=e2e',
    '--reporter=list,json',
  );
}
// Matters when the build failed: without it the sum would be printed while these still run. After
// a good build they are settled already.
await Promise.all([types, lint, unit]);

rmSync(reports, { recursive: true });
console.log(
  `\n${total.passed} passed, ${total.failed} failed${total.skipped ? `, ${total.skipped} skipped` : ''}`,
);
process.exit(total.failed ? 1 : 0);

/** One thing that passes or fails as a whole. */
async function check(name, ...command) {
  const passed = await run(name, command);
  total[passed ? 'passed' : 'failed'] += 1;
  return passed;
}

/** A test runner, which counts its tests. One that ends badly without a failed test has failed itself. */
async function runner(name, file, count, ...command) {
  // Playwright reads its report's path from this variable; Vitest has got its own as an argument.
  const passed = await run(name, command, { PLAYWRIGHT_JSON_OUTPUT_NAME: join(reports, file) });
  let counts = { passed: 0, failed: 0, skipped: 0 };
  try {
    // A runner that broke down early leaves no readable report; the counts then stay at zero, and
    // the next line makes one failure of it.
    counts = count(JSON.parse(readFileSync(join(reports, file), 'utf8')));
  } catch {}
  if (!passed && !counts.failed) counts.failed = 1;
  for (const key of Object.keys(total)) total[key] += counts[key];
}

function countUnits({ numPassedTests, numFailedTests, numPendingTests }) {
  return { passed: numPassedTests, failed: numFailedTests, skipped: numPendingTests };
}

function countPages({ stats, suites }) {
  // A flaky test failed at first and passed on a later try. It counts as passed below, but is
  // named here so that it doesn't go unseen.
  const flaky = suites.flatMap(specsOf).filter(({ tests }) => tests.some(({ status }) => status === 'flaky'));
  for (const { file, title } of flaky) console.log(`Passed only when tried again: ${file}: ${title}`);
  return { passed: stats.expected + stats.flaky, failed: stats.unexpected, skipped: stats.skipped };
}

function specsOf({ specs, suites = [] }) {
  // Suites can hold further suites, so this goes down through them until the specs are in one flat
  // list.
  return [...specs, ...suites.flatMap(specsOf)];
}

/** Runs a command side by side with others, and shows what it said when it has ended. */
function run(name, command, settings = {}) {
  return new Promise((resolve) => {
    const start = Date.now();
    const child = spawn(process.execPath, command, {
      stdio: ['ignore', 'pipe', 'pipe'],
      env: { ...process.env, ...settings },
    });
    // Kept as bytes and joined before decoding, because a letter of several bytes can be split
    // between two chunks.
    const said = [];
    child.stdout.on('data', (bytes) => said.push(bytes));
    child.stderr.on('data', (bytes) => said.push(bytes));
    // "close" comes after both streams have ended, unlike "exit", so nothing of the output is
    // missing.
    child.on('close', (code) => {
      const seconds = ((Date.now() - start) / 1000).toFixed(1);
      console.log(`${code === 0 ? '✓' : '✗'} ${name} (${seconds} s)`);
      // The size check is shown even when it passes, since its figures are worth reading.
      if (code !== 0 || name === 'size') console.log(Buffer.concat(said).toString().trimEnd());
      resolve(code === 0);
    });
  });
}
