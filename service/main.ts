/*
 * Starts the service from its environment variables and keeps it running until a signal ends it.
 * Before anything listens, it refuses a start that is open to others without a demo password, or
 * one without a client to serve. Then it starts the service and, when only this machine can reach
 * it, a second site that embeds it. From there on, stray errors are logged instead of ending the
 * process, and a signal closes the service before the process exits. A failure during the start
 * itself ends with exit code 1.
 */
import { existsSync } from 'node:fs';
import { resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { forwardingAdvice } from './areas/calls/signalling/forwarding/ForwardingServers';
import { relayAdvice } from './areas/calls/signalling/relays';
import { demo } from './demo';
import { childBrands } from './demo/brands';
import start from './demo/people.json';
import { startEmbeddingDemo } from './embeddingDemo';
import { isOpenToOthers } from './ground/origin';
import { startService } from './ground/service';

/**
 * These defaults only replace variables that are not set; one that is set to an empty string stays
 * empty.
 */
const {
  PORT = '3000',
  HOST = 'localhost',
  DATA_DIR = '.data',
  DIST_DIR = 'dist',
  DEV_SERVER,
  DEMO_PASSWORD,
} = process.env;
/**
 * The folder above the one of this file. Relative folders are resolved against it, so the working
 * directory doesn't matter, while an absolute DATA_DIR or DIST_DIR is taken as it is.
 */
const root = fileURLToPath(new URL('..', import.meta.url));

/**
 * Decides four things below: whether a demo password is required, whether child brands and the
 * embedding site are started, which advice is given, and where mails are said to arrive.
 */
const isOpen = isOpenToOthers(HOST);
if (isOpen && !DEMO_PASSWORD) {
  console.error(
    'With this HOST or PUBLIC_URL others reach the service: set DEMO_PASSWORD, since everybody knows the usual one.',
  );
  process.exit(1);
}
// With a development server no built client is needed, so the check is skipped.
if (!DEV_SERVER && !existsSync(resolve(root, DIST_DIR, 'index.html'))) {
  console.error(`There is no built client in ${DIST_DIR}. Run: npm start`);
  process.exit(1);
}
/**
 * The password from people.json can only be reached when the service is not open to others, as the
 * check above has ended the process otherwise.
 */
const demoPassword = DEMO_PASSWORD || start.password;
/**
 * An account without a "show" text still exists in the demo data; it is just not listed in the
 * greeting below, which prints that text.
 */
const demoAccounts = start.people.filter(({ show }) => show);

// The handlers that keep the process alive are set only after startService has succeeded. Up to
// then a failure goes to the catch at the end, so a service that never started doesn't linger.
try {
  // PORT 0 lets the system choose a port. That is why the address is taken from service.url from
  // here on and not put together from HOST and PORT.
  const service = await startService({
    port: Number(PORT),
    host: HOST,
    folder: resolve(root, DATA_DIR),
    dist: resolve(root, DIST_DIR),
    devServer: DEV_SERVER,
    demoPassword,
    beginning: demo,
    // Others reach no further port of this machine.
    childBrands: isOpen ? [] : childBrands,
  });
  // A timer that can't write to a full disk, a program that ends amid a message: that must not end everybody's meetings.
  for (const event of ['uncaughtException', 'unhandledRejection'])
    process.on(event, (error) => console.error('Something failed, and the service goes on:', error));
  // The development server has the port between.
  const demoSite = isOpen ? undefined : await startEmbeddingDemo(service, Number(PORT) && Number(PORT) + 2);
  // A terminal sends its signal to every process there, and npm passes it on: the second must not cut off the first.
  let isEnding = false;
  // Runs once, however many signals come. The flag is set before the first await, so a second
  // signal that arrives while the service is still saving returns at once.
  const end = async () => {
    if (isEnding) return;
    isEnding = true;
    demoSite?.close();
    try {
      // Has to be awaited: process.exit below stops everything, including writes that are still
      // under way.
      await service.close();
    } catch (error) {
      console.error('The latest changes could not be saved:', error);
      // process.exit is called without an argument and so uses this code. Whoever started the
      // service can tell from it that changes were lost.
      process.exitCode = 1;
    }
    process.exit();
  };
  // Setting a handler replaces Node's default of ending at once on these signals, which would skip
  // the saving.
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, end);
  // Either advice can be missing; then nothing is printed for it.
  for (const advice of [relayAdvice(!isOpen), forwardingAdvice()]) if (advice) console.warn(advice);
  // main.test.ts reads the address from the words "runs at", so they and the address after them
  // have to stay together. A password of one's own is not printed, only the name of its variable.
  console.log(`
Velmora runs at ${service.url}
Mails arrive ${isOpen ? `as files in ${resolve(root, DATA_DIR, 'mails')}` : `at ${service.url}/mailbox`}${demoSite ? `\nAnother site shows it at ${demoSite.url}` : ''}

Demo accounts, password ${DEMO_PASSWORD ? 'as in DEMO_PASSWORD' : demoPassword}
${demoAccounts.map(({ name, email, show }) => `  ${email.padEnd(26)} ${name}, ${show}`).join('\n')}
`);
} catch (error) {
  // What is caught has no type, so the cast only gives access to code, which Node sets on system
  // errors; on other errors it is undefined and the message is printed.
  const { code, message } = error as NodeJS.ErrnoException;
  console.error(
    code === 'EADDRINUSE' ? `Port ${PORT} is taken. Choose another one: PORT=3001 npm start` : message,
  );
  process.exit(1);
}
