import { spawn } from 'node:child_process';
import { installPackages } from './setup.mjs';

installPackages();

// The sources come from Vite, which reloads them in the page; the service fronts it and restarts on its own changes.
const port = Number(process.env.PORT ?? 3000);
const env = { ...process.env, PORT: String(port), DEV_SERVER: `http://localhost:${port + 1}` };
const run = (...args) => spawn(process.execPath, args, { stdio: ['ignore', 'inherit', 'inherit'], env });
const children = [
  run('node_modules/vite/bin/vite.js', '--logLevel', 'warn', '--bypass-lock'),
  run('node_modules/tsx/dist/cli.mjs', 'watch', '--clear-screen=false', 'service/main.ts'),
];

function stop() {
  for (const child of children) child.kill();
}
for (const child of children) child.on('exit', stop);
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, stop);
