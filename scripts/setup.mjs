/*
 * Compares the lock file with npm's own record in node_modules and runs `npm ci` only where they
 * differ. Paths are relative, so it must start in the project's folder.
 */
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';

/** Says in plain words what is missing, and ends. */
export function giveUp(...lines) {
  console.error(`\n${lines.join('\n')}\n`);
  process.exit(1);
}

/** Installs the packages that the lock file names and this folder lacks. Needs nothing but Node.js. */
export function installPackages() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  // 20.18 is refused, while 20.19 and 21.0 pass.
  if (major < 20 || (major === 20 && minor < 19))
    giveUp(`This is Node.js ${process.versions.node}; Velmora needs 20.19 or newer: https://nodejs.org`);
  if (isInstalled()) return;
  console.log('Installing packages…');
  const { status } = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    stdio: ['ignore', 'inherit', 'inherit'],
    shell: process.platform === 'win32',
  });
  // The status is null when npm couldn't start at all, which ends here too.
  if (status !== 0)
    giveUp('The packages could not be installed. npm, just above, says why; often it is the network.');
}

function isInstalled() {
  const lock = 'node_modules/.package-lock.json';
  if (!existsSync(lock)) return false;
  const installed = JSON.parse(readFileSync(lock, 'utf8')).packages;
  const wanted = Object.entries(JSON.parse(readFileSync('package-lock.json', 'utf8')).packages);
  // The entry '' is the project itself, and optional packages may be absent on this system; any
  // other that is missing or differs in version means a new install.
  return wanted.every(
    ([path, { version, optional }]) => path === '' || optional || installed[path]?.version === version,
  );
}
