import { spawn, spawnSync } from 'node:child_process';
import { cpSync, mkdirSync, mkdtempSync, readdirSync, renameSync, rmSync } from 'node:fs';
import { tmpdir, userInfo } from 'node:os';
import { join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { canRun, findProgram } from './findProgram.mjs';
import { installSystemPackages } from './systemPackages.mjs';

/*
 * The forwarding server for calls of many: Janus, as Debian packages it. The service starts it when a call needs it.
 */

const SELF = fileURLToPath(import.meta.url);
const PATIENCE_MS = 10_000;

/** The program named by JANUS, or the one on the PATH. */
export const findForwarder = () => findProgram(['janus'], process.env.JANUS);

/** Whether this system's own packages have it. */
export const hasPackages = () => Boolean(findProgram(['apt-get']) && findProgram(['dpkg']));

const apt = (args, cwd) =>
  spawnSync('apt-get', ['-q', ...args], {
    cwd,
    encoding: 'utf8',
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive', LC_ALL: 'C' },
  });

/** For the tests: installs it for the whole machine, or else for this folder. */
export function installForwarder() {
  if (findForwarder() || !hasPackages()) return;
  installSystemPackages('janus');
  if (!findForwarder()) process.env.JANUS = unpack('node_modules/.cache/janus') ?? '';
}

/**
 * For a start: unpacks it into the data folder, beside other work. Gives where the program will be, and waits for it no
 * longer than people would: a large call finds it later.
 */
export function fetchForwarder(folder) {
  const program = findForwarder();
  if (program || !hasPackages()) return { program: program ?? '', wait: async () => undefined };
  const target = join(folder, 'janus');
  const child = spawn(process.execPath, [SELF, target], { stdio: 'ignore' });
  const ended = new Promise((done) => child.on('close', done));
  const patience = () => new Promise((done) => setTimeout(done, PATIENCE_MS).unref());
  return { program: programIn(target), wait: () => Promise.race([ended, patience()]) };
}

const programIn = (folder) => resolve(folder, 'usr/bin/janus');

/** Unpacks it with the packages that this machine lacks. That needs no rights, only Debian or one of its relatives. */
function unpack(folder) {
  const program = programIn(folder);
  if (canRun(program)) return program;
  const work = mkdtempSync(join(tmpdir(), 'velmora-packages-'));
  const inWork = (name) => join(work, name);
  try {
    for (const name of ['lists/partial', 'cache/archives/partial', 'packages', 'files'])
      mkdirSync(inWork(name), { recursive: true });
    // lists of its own: a fresh machine has none, and /var belongs to root
    const own = [
      `Dir::State::lists=${inWork('lists')}`,
      `Dir::Cache=${inWork('cache')}`,
      `APT::Sandbox::User=${userInfo().username}`,
      'Acquire::http::Timeout=10',
      'Acquire::Retries=1',
    ].flatMap((setting) => ['-o', setting]);
    apt([...own, 'update']);
    const plan = apt([...own, 'install', '-s', '--no-install-recommends', 'janus']).stdout ?? '';
    const names = [...plan.matchAll(/^Inst (\S+)/gm)].map(([, name]) => name);
    if (!names.includes('janus')) return undefined;
    if (apt([...own, 'download', ...names], inWork('packages')).status !== 0) return undefined;
    for (const name of readdirSync(inWork('packages')))
      if (spawnSync('dpkg', ['-x', join(inWork('packages'), name), inWork('files')]).status !== 0)
        return undefined;
    // whole, or not at all
    const next = `${resolve(folder)}.new`;
    rmSync(next, { recursive: true, force: true });
    cpSync(inWork('files'), next, { recursive: true, verbatimSymlinks: true });
    rmSync(folder, { recursive: true, force: true });
    renameSync(next, folder);
    return canRun(program) ? program : undefined;
  } finally {
    rmSync(work, { recursive: true, force: true });
  }
}

if (process.argv[1] === SELF) unpack(process.argv[2]);
