import type { Done, Task } from './Helper';

// Does one task after the other, in a process of its own.

/** What a large file has filled isn't given back: the next one would lack it. */
const MUCH = 500 * 1024 * 1024;

process.on('disconnect', () => process.exit());
process.on('message', async ({ tools, name, given }: Task) => {
  const send = (done: Done) => process.send!(done);
  try {
    const { [name]: work } = await import(tools);
    send({ answer: await work(...given), isSpent: process.memoryUsage.rss() > MUCH });
  } catch (error) {
    send({ error: String(error), isSpent: true });
  }
});
