import { fork } from 'node:child_process';
import { once } from 'node:events';
import { fileURLToPath } from 'node:url';
import type { MediaIdentity } from '../../service/areas/signalling';

/** The conferencing layer alone, in a page of its own, against the real signalling and security policy. */
export async function startRig() {
  const child = fork(fileURLToPath(new URL('./rigService.ts', import.meta.url)), {
    execArgv: ['--import', 'tsx'],
    env: { ...process.env, NODE_OPTIONS: '' },
  });
  const [{ url }] = await once(child, 'message');
  let calls = 0;
  return {
    url: url as string,
    /** The media configuration of participant `id`, as the client gets it. */
    async configuration(room: string, id: number | null, more: Partial<MediaIdentity> = {}) {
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
      child.send({ call, identity });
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
