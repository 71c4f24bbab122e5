/*
 * Prepares and starts the service in one go: packages first, then the forwarder and the client's
 * build, then the service as a child process that gets the forwarder's path in `JANUS`.
 */
import { spawn, spawnSync } from 'node:child_process';
import { fetchForwarder } from './forwarder.mjs';
import { giveUp, installPackages } from './setup.mjs';

installPackages();
// it takes some seconds, which the build takes too
const forwarder = fetchForwarder(process.env.DATA_DIR ?? '.data');
console.log('Building the client…');
const build = spawnSync(process.execPath, ['node_modules/vite/bin/vite.js', 'build', '--logLevel', 'warn'], {
  stdio: ['ignore', 'inherit', 'inherit'],
});
// The status is null when a signal ended the build, which counts as failure too.
if (build.status !== 0) giveUp('The client could not be built; the reason stands above.');

await forwarder.wait();
const service = spawn(process.execPath, ['--import', 'tsx', 'service/main.ts'], {
  stdio: ['ignore', 'inherit', 'inherit'],
  env: { ...process.env, JANUS: forwarder.program },
});
service.on('exit', (code) => process.exit(code ?? 0));
// With a listener Node.js no longer ends at these signals by itself, so this process stays until
// the service has exited.
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => service.kill(signal));
