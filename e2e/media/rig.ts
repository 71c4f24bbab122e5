import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createInterface } from 'node:readline';
import { fileURLToPath } from 'node:url';
import type { ConnectionOptions } from '../../src/media/conferencing';

export interface Rig {
  readonly url: string;
  /** How each participant reaches the room's media. */
  readonly configurations: Readonly<Record<string, ConnectionOptions>>;
  stop(): Promise<void>;
}

/** A room's media without the meeting around it, for these participants. */
export async function startRig(ids: readonly number[]): Promise<Rig> {
  const child = spawn(
    process.execPath,
    ['node_modules/tsx/dist/cli.mjs', 'e2e/media/serve.ts', ...ids.map(String)],
    { cwd: fileURLToPath(new URL('../..', import.meta.url)), stdio: ['ignore', 'pipe', 'inherit'] },
  );
  const [line] = await once(createInterface(child.stdout), 'line');
  return {
    ...JSON.parse(line),
    async stop() {
      child.kill();
      await once(child, 'exit');
    },
  };
}
