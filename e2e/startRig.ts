import { fork } from 'node:child_process';
import { once } from 'node:events';
import { fileURLToPath } from 'node:url';
import type { MediaIdentity } from '../service/areas/calls/signalling';

export type Rig = Awaited<ReturnType<typeof startRig>>;

/**
 * A part of the client alone, in a page of its own, against the real signalling and security policy: the conferencing
 * layer or the media engine, without the meeting around them.
 */
export async function startRig(page: 'conferencing' | 'media', settings: Record<string, string> = {}) {
  const child = fork(fileURLToPath(new URL('./rigService.ts', import.meta.url)), [`./${page}`], {
    execArgv: ['--import', 'tsx'],
    env: { ...process.env, NODE_OPTIONS: '', ...settings },
  });
  const url = await new Promise<string>((resolve, reject) => {
    child.once('message', (message: { url: string }) => resolve(message.url));
    child.once('exit', () => reject(new Error('The page could not be built or served.')));
  });
  let calls = 0;
  return {
    url,
    /** The media configuration of participant `id`, as the client gets it. `hidden`: the others take them for gone. */
    async configuration(
      room: string,
      id: number | null,
      { hidden, ...more }: Partial<MediaIdentity> & { hidden?: boolean } = {},
    ) {
      calls += 1;
      const call = calls;
      const identity = {
        room,
        participantId: id,
        name: `Person ${id}`,
        role: 'participant',
        gateway: false,
        ...more,
      };
      child.send({ call, identity, hidden });
      for (;;) {
        const [answer] = await once(child, 'message');
        if (answer.call === call) return answer.configuration as { bosh: string; mediaToken: string };
      }
    },
    async stop() {
      const ended = once(child, 'exit');
      child.disconnect();
      await ended;
    },
  };
}
