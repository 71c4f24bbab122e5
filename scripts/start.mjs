import { spawn, spawnSync } from 'node:child_process';
import { giveUp, installPackages } from './setup.mjs';

installPackages();
console.log('Building the client…');
const build = spawnSync(process.execPath, ['node_modules/vite/bin/vite.js', 'build', '--logLevel', 'warn'], {
  stdio: ['ignore', 'inherit', 'inherit'],
});
if (build.status !== 0) giveUp('The client could not be built; the reason stands above.');

const service = spawn(process.execPath, ['--import', 'tsx', 'service/main.ts'], {
  stdio: ['ignore', 'inherit', 'inherit'],
});
service.on('exit', (code) => process.exit(code ?? 0));
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => service.kill(signal));
