import { type ChildProcess, spawn } from 'node:child_process';
import { randomBytes } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { dirname, join, resolve } from 'node:path';
import { scratchFolder } from '../../../../ground/scratchFolder';

interface Settings {
  /** Where it listens for services, such as `ws_port = 8188`. Without it: a socket in a folder that only we can open. */
  listen?: string;
  secret?: string;
}

const START_MS = 10_000;
/** Ends the server when we are gone, however that happened. */
const LEASH = '/usr/bin/setpriv';

/** Where the parts of the program lie, beside it. */
function partsOf(program: string) {
  const libraries = resolve(dirname(program), '../lib');
  const folders = [libraries, ...readdirSync(libraries).map((name) => join(libraries, name))];
  const folder = folders.find((one) => existsSync(join(one, 'janus/plugins/libjanus_videoroom.so')));
  if (!folder) throw new Error(`There is no room plugin beside ${program}.`);
  return folder;
}

/** Janus as a child of this process, with a configuration of its own: rooms alone, and nobody gets in without the secret. */
export async function startJanus(program: string, onEnd: () => void, settings: Settings = {}) {
  const libraries = partsOf(program);
  const folder = scratchFolder('janus');
  // it holds the secret, and the way in: neither stays longer than it is needed, however we end
  const forget = () => rmSync(folder, { recursive: true, force: true });
  const secret = settings.secret ?? randomBytes(24).toString('base64url');
  const write = (name: string, ...lines: string[]) =>
    writeFileSync(join(folder, name), `${lines.join('\n')}\n`);
  for (const name of ['plugins', 'transports', 'events', 'loggers']) mkdirSync(join(folder, name));
  for (const part of ['plugins/libjanus_videoroom.so', 'transports/libjanus_websockets.so'])
    symlinkSync(join(libraries, 'janus', part), join(folder, part));
  const { MEDIA_PORTS = '20000-29999', MEDIA_ADDRESS: address } = process.env;
  write(
    'janus.jcfg',
    `general: { configs_folder = "${folder}" plugins_folder = "${folder}/plugins" transports_folder = "${folder}/transports"`,
    `events_folder = "${folder}/events" loggers_folder = "${folder}/loggers" api_secret = ${JSON.stringify(secret)} debug_level = 4 }`,
    `media: { rtp_port_range = "${MEDIA_PORTS}" ipv6 = true }`,
    `nat: { ice_lite = true ice_tcp = true ${address ? `nat_1_1_mapping = "${address}" keep_private_host = true` : ''} }`,
  );
  const listen = settings.listen ?? `ws_unix = "${folder}/socket"`;
  write(
    'janus.transport.websockets.jcfg',
    `general: { json = "compact" ws = true ${listen} ws_logging = "none" }`,
  );
  write(
    'janus.plugin.videoroom.jcfg',
    `general: { string_ids = true admin_key = ${JSON.stringify(secret)} }`,
  );

  const command = [program, '-F', folder, '-o'];
  if (existsSync(LEASH)) command.unshift(LEASH, '--pdeathsig', 'KILL');
  const child = spawn(command[0]!, command.slice(1), {
    stdio: ['ignore', 'pipe', 'pipe'],
    env: { ...process.env, LD_LIBRARY_PATH: `${libraries}:${process.env.LD_LIBRARY_PATH ?? ''}` },
  });
  const kill = () => void child.kill('SIGKILL');
  process.once('exit', kill);
  child.once('exit', () => {
    process.off('exit', kill);
    forget();
  });
  await ready(child);
  child.once('exit', onEnd);
  if (settings.listen) forget();
  return { address: `ws+unix:${folder}/socket:/`, secret, stop: kill, forget };
}

function ready(child: ChildProcess) {
  return new Promise<void>((done, fail) => {
    let said = '';
    const late = setTimeout(() => child.kill('SIGKILL'), START_MS);
    const hear = (bytes: Buffer) => {
      if (said.length < 100_000) said += bytes;
      if (/WebSockets thread started/.test(said)) {
        clearTimeout(late);
        said = '';
        done();
      }
    };
    child.stdout!.on('data', hear);
    child.stderr!.on('data', hear);
    child.once('error', fail);
    child.once('exit', () => {
      clearTimeout(late);
      fail(new Error(`The forwarding server did not start: ${said.slice(-2_000)}`));
    });
  });
}
