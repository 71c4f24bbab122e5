import { spawnSync } from 'node:child_process';
import { findProgram } from './findProgram.mjs';

let isUpToDate = false;

const apt = (...args) =>
  spawnSync('apt-get', ['-q', ...args], {
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  });

/** Installs packages of Debian or one of its relatives, where that is possible without asking anybody. */
export function installSystemPackages(...names) {
  if (process.getuid?.() !== 0 || !findProgram(['apt-get'])) return;
  console.log(`Installing ${names[0]}…`);
  if (!isUpToDate) apt('update');
  isUpToDate = true;
  apt('install', '-y', '--no-install-recommends', ...names);
}
