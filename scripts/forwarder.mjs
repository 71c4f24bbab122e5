import { spawnSync } from 'node:child_process';
import {
  accessSync,
  constants,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  renameSync,
  rmSync,
} from 'node:fs';
import { tmpdir, userInfo } from 'node:os';
import { delimiter, join, resolve } from 'node:path';

/*
 * The forwarding server for calls of many: Janus, as Debian packages it. The service starts it when a call needs it.
 */

const canRun = (path) => {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
};
const onPath = (name) =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .map((folder) => join(folder, name))
    .find(canRun);

/** The program named by JANUS, or the one on the PATH. */
export const findForwarder = () =>
  [process.env.JANUS].find((path) => path && canRun(path)) ?? onPath('janus');

const apt = (args, options = {}) =>
  spawnSync('apt-get', ['-q', ...args], {
    encoding: 'utf8',
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive', LC_ALL: 'C' },
    timeout: 120_000,
    ...options,
  });

/** Installs it for the whole machine, where that is possible without asking anybody. */
export function installForwarder() {
  if (findForwarder() || process.getuid?.() !== 0 || !onPath('apt-get')) return findForwarder();
  console.log('Installing the forwarding server for large calls…');
  // its package would start a server of its own
  apt(['update']);
  apt(['install', '-y', '--no-install-recommends', 'janus']);
  return findForwarder();
}

/**
 * Unpacks it into a folder, with the packages that this machine lacks: that needs no rights, only Debian or one of its
 * relatives. Gives the program, or nothing.
 */
export function unpackForwarder(folder) {
  const program = resolve(folder, 'usr/bin/janus');
  if (findForwarder()) return findForwarder();
  if (existsSync(program)) return program;
  if (!onPath('apt-get') || !onPath('dpkg')) return undefined;
  const work = mkdtempSync(join(tmpdir(), 'velmora-packages-'));
  try {
    for (const part of ['lists/partial', 'cache/archives/partial', 'debs', 'files'])
      mkdirSync(join(work, part), { recursive: true });
    // lists of its own: a fresh machine has none, and /var belongs to root
    const own = [
      `Dir::State::lists=${work}/lists`,
      `Dir::Cache=${work}/cache`,
      `APT::Sandbox::User=${userInfo().username}`,
    ].flatMap((setting) => ['-o', setting]);
    if (apt([...own, 'update']).status !== 0) return undefined;
    const plan = apt([...own, 'install', '-s', '--no-install-recommends', 'janus']).stdout ?? '';
    const names = [...plan.matchAll(/^Inst (\S+)/gm)].map(([, name]) => name);
    if (!names.includes('janus')) return undefined;
    if (apt([...own, 'download', ...names], { cwd: join(work, 'debs') }).status !== 0) return undefined;
    for (const name of readdirSync(join(work, 'debs')))
      if (spawnSync('dpkg', ['-x', join(work, 'debs', name), join(work, 'files')]).status !== 0)
        return undefined;
    // whole or not at all
    mkdirSync(resolve(folder, '..'), { recursive: true });
    rmSync(folder, { recursive: true, force: true });
    spawnSync('cp', ['-a', join(work, 'files'), `${folder}.new`]);
    renameSync(`${folder}.new`, folder);
    return canRun(program) ? program : undefined;
  } finally {
    rmSync(work, { recursive: true, force: true });
  }
}
