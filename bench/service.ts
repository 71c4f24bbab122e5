/*
 * Fills a data folder through a service in this process, then runs the real service as a child
 * process on that folder. Each run measures its load at rest and with a subscription open, then
 * the waits of several requests, and at last kills it while it writes. The kill starts a successor
 * on the same folder, which the next run measures, so the data carries over from run to run. Only
 * the last child is ended gently, before the folder is removed.
 */
import { spawn } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { newMeeting } from '../service/areas/calls/meetings/Meeting';
import { newParticipant } from '../service/areas/calls/meetings/Participant';
import type { RunningService } from '../service/ground/service';
import { startTestService, Visitor } from '../service/testing';
import { pause } from './bench';
import { readProcess } from './processes';

/**
 * Measures the local service with much in its data folder: `npm run bench:service`. Processor time is that of its own
 * process, so that it holds on a busy machine too; waits are upper bounds there.
 */
const [MEETINGS, CONTACTS, MESSAGES] = [5_000, 10_000, 100_000];
const [RUNS, IDLE_SECONDS, REQUESTS] = [3, 15, 500];
const DAY = 24 * 3600_000;

const folder = mkdtempSync(join(tmpdir(), 'velmora-bench-'));
/**
 * Goes round the list: place 7 in a list of five gives the third. The list must not be empty, as
 * the result would then be undefined in spite of its type.
 */
const at = <T>(list: readonly T[], place: number) => list[place % list.length]!;

async function fill() {
  const service = await startTestService({ folder });
  const { data, tables, newId, transaction } = service;
  const accounts = data.accounts.filter(({ organization_id }) => organization_id === 1);
  transaction(() => {
    for (let n = 0; n < MEETINGS; n++) {
      const isOver = n % 2 === 0;
      // Even numbers lie in the past and odd ones ahead, by 1 to 60 days: 0 was a day ago, 61 is
      // in two days.
      const start = Date.now() + (isOver ? -1 : 1) * (1 + (n % 60)) * DAY;
      // Six accounts in a row, the first of which is handed to the new meeting by itself too. With
      // fewer than six accounts the same one would come twice.
      const people = Array.from({ length: 6 }, (_, place) => at(accounts, n + place));
      data.meetings.push(
        newMeeting(people[0]!, {
          id: newId(),
          access_code: String(5_000_000_000 + n),
          start_time: new Date(start).toISOString(),
          end_time: new Date(start + 3600_000).toISOString(),
          ended_at: isOver ? new Date(start + 3600_000).toISOString() : null,
          participants: people.map(({ id, person }) =>
            newParticipant({
              id: newId(),
              account_id: id,
              person_id: person.id,
              name: person.name,
              rsvp: 'attending',
            }),
          ),
        }),
      );
    }
    for (let n = 0; n < CONTACTS; n++) {
      const { id: account_id } = at(accounts, n);
      tables.contacts.put({
        id: newId(),
        account_id,
        name: `Contact ${n}`,
        email: `${n}@far.example`,
        mobile_phone: null,
      });
    }
    for (let n = 0; n < MESSAGES; n++) {
      const { id, person } = at(accounts, n);
      tables.messages.put({
        id: newId(),
        chat_room_id: at(data.chat.rooms, n).id,
        uuid: randomUUID(),
        content: `Message ${n}: the proofs are in the drive, have a look before noon.`,
        message_type: 'user_message',
        person_id: person.id,
        account_id: id,
        participant_id: null,
        name: person.name,
        timestamp: new Date().toISOString(),
      });
    }
  });
  // The child opens the same folder next, so this service has to be done with it first.
  await service.stop();
}

async function start() {
  const begun = performance.now();
  // Node is started directly, without npm or a shell between, so that the child's id is that of
  // the service itself: both the load and the signals depend on it.
  const child = spawn(process.execPath, ['--import', 'tsx', 'service/main.ts'], {
    cwd: fileURLToPath(new URL('..', import.meta.url)),
    env: { ...process.env, PORT: '0', DATA_DIR: folder, DIST_DIR: join(folder, 'dist') },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  // Port 0 lets the system choose a free port, so the address is known only from what the service
  // prints. The listener stays on afterwards and keeps the pipe from filling up.
  const url = await new Promise<string>((resolve) => {
    child.stdout.on('data', (text) => {
      const address = /runs at (\S+)/.exec(String(text))?.[1];
      if (address) resolve(address);
    });
  });
  const hanna = await Visitor.open({ url } as RunningService, 'hanna@northlight.example');
  const { body: account } = await hanna.get('/accounts');
  // The time covers more than the launch: it ends once a visitor is in and has the first answer.
  return { child, hanna, token: account.token as string, started: performance.now() - begun };
}

async function load(pid: number, seconds: number) {
  const before = readProcess(pid).work;
  await pause(seconds * 1000);
  // Work is in seconds of one processor: 0.3 seconds of it within 15 are 2.0 %. With several
  // threads busy it can go above 100.
  return `${(((readProcess(pid).work - before) / seconds) * 100).toFixed(1)} %`;
}

async function waits(ask: () => Promise<unknown>) {
  const times: number[] = [];
  for (let n = 0; n < REQUESTS; n++) {
    const begun = performance.now();
    await ask();
    times.push(performance.now() - begun);
    await pause(5);
  }
  times.sort((a, b) => a - b);
  // Of 500 sorted times these are the places 249, 494 and 499: the median, the 99th percentile and
  // the longest.
  return [0.5, 0.99, 1].map((part) => times[Math.ceil(times.length * part) - 1]!.toFixed(1)).join(' / ');
}

/** Writes as quickly as it may, kills the service amid it, and looks for what was answered. */
async function kill({ child, hanna }: Awaited<ReturnType<typeof start>>) {
  const accepted: string[] = [];
  // Writes without end until a request fails because the service is gone; the catch turns that
  // failure into the normal end of the loop. A slug counts only once its answer has come, so a
  // write cut off before that is not called lost.
  const writing = (async () => {
    for (;;) {
      const slug = `kept-${randomUUID()}`;
      const { status } = await hanna.post('/chat_rooms', { slug });
      if (status === 200) accepted.push(slug);
    }
  })().catch(() => undefined);
  await pause(2000);
  // A process can't catch SIGKILL, so the service gets no chance to save anything on its way out.
  child.kill('SIGKILL');
  // After this the list no longer grows, so the comparison below sees all that was accepted.
  await writing;
  const next = await start();
  const slugs = new Set(
    (await next.hanna.get('/chat_rooms')).body.map(({ slug }: { slug?: string }) => slug),
  );
  const lost = accepted.filter((slug) => !slugs.has(slug)).length;
  return { next, killed: `${lost} of ${accepted.length} lost` };
}

try {
  await fill();
  let service = await start();
  for (let run = 0; run < RUNS; run++) {
    const { child, hanna, token, started } = service;
    const pid = child.pid!;
    await pause(3000);
    const idle = await load(pid, IDLE_SECONDS);
    const page = hanna.subscribe('UpcomingConferencesChannel', { account_token: token });
    // The load is read only once the subscription stands, or its setting up would be counted too.
    // It is closed again before the requests are timed.
    await page.confirmed;
    const watched = await load(pid, IDLE_SECONDS);
    page.close();
    const small = await waits(() => hanna.get('/accounts'));
    const month = await waits(() => hanna.get('/conf/upcoming_conferences?month=1'));
    const past = await waits(() => hanna.get('/conf/past_conferences'));
    const found = await waits(() => hanna.get('/conf/past_conferences?query=meeting'));
    const change = await waits(() => hanna.put('/accounts/pause_notification', { minutes: 5 }));
    // Comes last in the run, as it ends the service that the other figures are taken from.
    const { next, killed } = await kill(service);
    console.log({
      'start, ms': Math.round(started),
      idle,
      'with a dashboard open': watched,
      'small request, ms: half / 99 of 100 / longest': small,
      'a month of meetings, ms': month,
      'past meetings, ms': past,
      'a search among them, ms': found,
      'small change, ms': change,
      'killed while writing': killed,
    });
    service = next;
  }
  // The listener is in place before the signal is sent, so that the exit can't be missed.
  const ended = once(service.child, 'exit');
  service.child.kill('SIGTERM');
  await ended;
} finally {
  rmSync(folder, { recursive: true, force: true });
}
