import { existsSync, mkdirSync, readdirSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import fastifyCookie from '@fastify/cookie';
import fastifyMultipart from '@fastify/multipart';
import fastifyStatic from '@fastify/static';
import fastify, { type FastifyInstance, type FastifyRequest } from 'fastify';
import { parse } from 'qs';
import { flattenError, ZodError } from 'zod';
import './fieldLimits';
import { languageOf } from '../mails';
import { languageAsked, toReader } from '../refusals';
import type { Area, Beginning, ChildBrand, Data, OpenTables, PlainArea } from './area';
import { Cable } from './Cable';
import { Database } from './Database';
import { checkDisk, isDiskFull } from './disk';
import { isEmbedded } from './embedding';
import { Files } from './Files';
import { HeldBodies } from './HeldBodies';
import { Limits } from './Limits';
import { type Mail, Mailbox } from './Mailbox';
import { Memory, putFileAside } from './Memory';
import { Numbers } from './Numbers';
import { homeOf, isLoopback, isOpenToOthers, isOwnName, isOwnOrigin } from './origin';
import { packAnswers } from './packAnswers';
import { escaped, plainPage } from './plainPage';
import { Refusal } from './Refusal';
import { readJson } from './readJson';
import { Sessions } from './Sessions';
import { Shares } from './Shares';
import { Sockets } from './Sockets';
import { serveClient } from './serveClient';
import { openTable, type Row, type TableDefinition } from './Table';
import { Tokens } from './Tokens';
import { Workshop } from './workshop/Workshop';

declare module 'fastify' {
  interface FastifyContextConfig {
    /** False where a changing request comes without the page's token, and shows its right in another way. */
    csrf?: boolean;
    /** A GET whose answer pages draw, play or run: a file, a style. All others act for people and scripts alone. */
    embedded?: boolean;
    /** What comes goes straight to the disk: it may be large, and is held nowhere. */
    isStreamed?: boolean;
  }
}

/** What an area works with. */
export interface Service {
  /** Requests: `http.get('/features', …)`. "/accounts" and "/accounts/" are the same. */
  http: FastifyInstance;
  /** All that stays small. It is kept by itself after every changing request and perform; a timer calls `save`. */
  data: Data;
  save(): void;
  /** A number that grows with each change of `data`: for timers that need to do nothing while it stays. */
  version(): number;
  /** What grows without end. Each record is on the disk when `put` returns. */
  tables: OpenTables;
  /** Writes to several tables whole or not at all. `work` can't wait for anything. */
  transaction<Result>(work: () => Result): Result;
  /** A number that no other record has, ever. */
  newId(): number;
  cable: Cable;
  sockets: Sockets;
  sessions: Sessions;
  tokens: Tokens;
  limits: Limits;
  mailbox: Mailbox;
  files: Files;
  /** The place where files from strangers are opened. */
  workshop: Workshop;
  /** Calls back before the service ends: for timers. */
  onClose(callback: () => void): void;
}

export interface RunningService extends Service {
  url: string;
  close(): Promise<void>;
}

export interface Options {
  port: number;
  host: string;
  folder: string;
  /** The built client. */
  dist: string;
  /** In place of the built client, where Vite serves the sources. */
  devServer?: string;
  demoPassword: string;
  /** Areas beside those in the folder. */
  areas?: (Area | PlainArea)[];
  /** What a new data folder starts with. */
  beginning: Beginning;
  /** The brands below this one, each at a port of this machine. */
  childBrands?: readonly ChildBrand[];
  /** The end of its cookies' names, where another brand lies at the same name. */
  site?: string;
}

/** What goes on all the same: people come in, meet, and delete something. `Files` itself refuses uploads. */
const NEEDS_NO_ROOM =
  /^\/(login|auth|calls|uploads?|accounts\/ping|breakout_admin|conferences|conf(?!\/conference_info))\b/;

/** The longest JSON body in bytes: ten thousand files that are thrown away at once take a tenth of it. */
const MOST_JSON = 10 * 1024 * 1024;
/** Reading it stops everybody else for a moment: people without an account send no lists that are as long. */
const MOST_OF_STRANGERS = MOST_JSON / 10;

/**
 * Pictures come with forms, and are held in memory, with all that stands beside them. Larger files are put to an upload
 * address.
 */
const FORM = { fileSize: 20 * 1024 * 1024, files: 2, fields: 20, fieldSize: 10_000, fieldNameSize: 100 };

const ground = [
  { name: 'sessions', byRecord: true, seed: () => ({}), start() {} },
  {
    name: 'mails',
    // Two hundred invitations to read through at each change would slow everybody down.
    byRecord: true,
    seed: () => [],
    upgrade: (old) =>
      (old as Mail[]).map((mail, place, all) => ({ ...mail, id: mail.id ?? all.length - place })),
    start() {},
  },
] as Area[];

export async function startService(options: Options) {
  const { folder } = options;
  let database: Database | undefined;
  try {
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    // First of all: where another service is at work, nothing may be touched.
    database = new Database(folder);
    return await start(options, database);
  } catch (error) {
    database?.close();
    if (isDiskFull(error))
      throw new Error(`The disk of the data folder ${folder} is full. Make some room, and start again.`);
    throw error;
  }
}

async function start(options: Options, database: Database) {
  const { port, host, folder, dist, devServer, demoPassword, beginning } = options;
  const found = [...(await loadAreas(devServer !== undefined)), ...(options.areas ?? [])];
  const areas = found.map(beginningWith(beginning));
  const keepers = areas.filter((area): area is Area => 'name' in area);
  const memory = new Memory(database, folder, [...ground, ...keepers], { demoPassword });
  const { data, save } = memory;
  const { tables, numbers } = database.transaction(() => {
    const opened = {
      tables: openTables(
        database,
        [...areas, { tables: { uploads: { by: ['key', 'until'] } }, start() {} }],
        ({ takeOver, seed }) => takeOver?.(memory.old) ?? seed?.(data, { demoPassword }, memory.old) ?? [],
      ),
      // Older releases lost the last ones that they had given out when they were killed.
      numbers: new Numbers(database, Number(memory.old.lastId ?? 0) + 1000),
    };
    memory.commit();
    memory.forget(Object.keys(opened.tables));
    return opened;
  });
  putFileAside(folder);

  const http = fastify({
    trustProxy: 'loopback',
    bodyLimit: MOST_JSON,
    forceCloseConnections: true,
    routerOptions: {
      ignoreTrailingSlash: true,
      maxParamLength: 1000,
      querystringParser: (text) => parse(text) as Record<string, unknown>,
    },
  });
  await http.register(fastifyCookie);
  await http.register(fastifyMultipart, { limits: FORM });
  await http.register(fastifyStatic, { root: folder, serve: false });
  http.removeContentTypeParser('application/json');
  http.addContentTypeParser('application/json', { parseAs: 'string' }, ({ session }, body, done) => {
    if (session.accountId === undefined && body.length > MOST_OF_STRANGERS)
      return done(new Refusal(413, 'The file is too large.'));
    try {
      done(null, body === '' ? undefined : readJson(String(body)));
    } catch {
      done(new Refusal(400, 'The body is no JSON.'));
    }
  });

  const tokens = new Tokens(folder);
  const sessions = new Sessions(data.sessions, tokens, options.site);
  const shares = new Shares(sessions);
  http.decorateRequest('session');
  const isPrivate = isLoopback(host);
  http.addHook('onRequest', async (request, reply) => {
    // All limits for a caller go by it.
    Object.defineProperty(request, 'ip', { value: homeOf(request.ip) });
    if (isPrivate && !isOwnName(request.raw))
      throw new Refusal(
        403,
        'This service does not know itself by this name. Set PUBLIC_URL to its address.',
      );
    const find = () => sessions.find(request.cookies, request.headers);
    request.session = find();
    const turn = shares.of(request.session, request.raw).turn();
    if (turn) {
      await turn;
      // by now they may have signed out
      request.session = find();
    }
    reply.headers({ 'x-content-type-options': 'nosniff', 'referrer-policy': 'same-origin' });
    const reads = ['GET', 'HEAD', 'OPTIONS'].includes(request.method);
    // Browsers keep answers from pages elsewhere; these don't even get one.
    if (reads && !request.is404 && !request.routeOptions.config.page && !isOwnOrigin(request.raw))
      throw new Refusal(403, 'This page belongs to another site.');
    // An address in somebody's text must do nothing by itself in the name of those who read it.
    const { config, url } = request.routeOptions;
    if (reads && !request.is404 && url !== '/*' && !config.embedded && isEmbedded(request.raw))
      throw new Refusal(403, 'This file is not a picture.');
    if (reads || request.is404 || request.routeOptions.config.csrf === false) return;
    if (!isOwnOrigin(request.raw)) throw new Refusal(403, 'This page belongs to another site.');
    sessions.checkChange(request);
  });
  http.addHook('onRequest', async ({ method, headers, is404, routeOptions }) => {
    if (is404 || !['POST', 'PUT'].includes(method) || NEEDS_NO_ROOM.test(routeOptions.url ?? '')) return;
    checkDisk(folder, Number(headers['content-length'] ?? 0));
  });
  const bodies = new HeldBodies(MOST_JSON);
  http.addHook('onRequest', async (request, reply) => {
    if (!request.routeOptions.config.isStreamed) bodies.take(request, reply);
  });
  // Before the answer leaves: what people were told is kept.
  http.addHook('onSend', async ({ method }, reply) => {
    if (method !== 'GET' || reply.hasHeader('set-cookie') || memory.isWaiting) memory.commit();
  });
  packAnswers(http);
  http.setErrorHandler((error: Error & { statusCode?: number }, request, reply) => {
    const { status, body } = refused(error, request);
    const said = toReader(data, request, body);
    reply.status(status);
    // Scripts ask for no markup. Whoever has followed a link, or sent a form without one, reads the reason as a page.
    if (!request.headers.accept?.includes('text/html')) return reply.send(said);
    const reason = 'error' in said ? said.error : Object.values(said.errors).flat().join(' ');
    const home = data.site ? `      <p><a href="/">${escaped(data.site.display_name)}</a></p>` : '';
    reply.removeHeader('content-disposition');
    const language = data.site && languageOf({ data }, languageAsked(data, request));
    return plainPage(reply, reason, home, { isFramed: true, language });
  });

  function refused(error: Error & { statusCode?: number }, request: FastifyRequest) {
    // What the page's own account could do, whoever has its session by now can't: the page has to know why.
    if (error instanceof Refusal && error.status === 403 && !sessions.isWhoever(request))
      return { status: 401, body: { error: 'This page belongs to a session that has ended.' } };
    if (error instanceof Refusal) return error;
    if (error instanceof ZodError)
      return { status: 422, body: { errors: flattenError(error).fieldErrors as Record<string, string[]> } };
    const status = error.statusCode ?? 500;
    // The route alone: the address itself may hold a token that opens something.
    if (status >= 500) console.error(`${request.method} ${request.routeOptions.url}:`, error);
    const text =
      status >= 500 ? 'Something went wrong' : status === 413 ? 'The file is too large.' : error.message;
    return { status, body: { error: text } };
  }

  const sockets = new Sockets(http.server, sessions, shares, isPrivate);
  const cable = new Cable(sockets, sessions, {
    save,
    commit: () => {
      if (memory.isWaiting) memory.commit();
    },
  });
  const closings: (() => void)[] = [];
  const files = new Files(folder, tokens, http, tables.uploads, numbers.next);
  const service: Service = {
    http,
    data,
    save,
    version: () => memory.version,
    tables,
    transaction: (work) => database.transaction(work),
    newId: numbers.next,
    cable,
    sockets,
    sessions,
    tokens,
    limits: new Limits(),
    mailbox: new Mailbox(data.mails, http, files, isOpenToOthers(host) ? join(folder, 'mails') : undefined),
    files,
    workshop: new Workshop(),
    onClose: (callback) => closings.push(callback),
  };

  async function end() {
    for (const callback of closings) callback();
    service.workshop.close();
    cable.close();
    sockets.close();
    await http.close();
    memory.close();
  }
  try {
    beginning.bringFiles?.(service);
    for (const area of areas) area.start(service, options);
    serveClient(service, dist, devServer);
    await http.listen({ port, host });
  } catch (error) {
    await end();
    throw error;
  }
  const url = `http://localhost:${(http.server.address() as AddressInfo).port}`;
  let closing: Promise<void> | undefined;
  function close() {
    closing ??= (async () => {
      await end();
      numbers.close();
      database.close();
    })();
    return closing;
  }
  return { ...service, url, close } satisfies RunningService;
}

/** The same area, starting with what the brand begins with. */
const beginningWith =
  (beginning: Beginning) =>
  (area: Area | PlainArea): Area | PlainArea => ({
    ...area,
    ...('name' in area && beginning.data[area.name] && { seed: beginning.data[area.name] as Area['seed'] }),
    tables: Object.fromEntries(
      Object.entries(area.tables ?? {}).map(([name, definition]) => [
        name,
        { ...definition, seed: beginning.tables[name as keyof typeof beginning.tables] ?? definition.seed },
      ]),
    ),
  });

/** The tables of all areas. */
function openTables(
  database: Database,
  areas: readonly (Area | PlainArea)[],
  fill: (definition: TableDefinition<Row>) => Iterable<Row>,
): OpenTables {
  const definitions = areas.flatMap(({ tables = {} }) =>
    Object.entries(tables as Record<string, TableDefinition<Row>>),
  );
  return Object.fromEntries(
    definitions.map(([name, definition]) => [
      name,
      openTable(database, name, definition, () => fill(definition)),
    ]),
  ) as unknown as OpenTables;
}

/** Every file, and every folder with an index, in a wing of `areas` is one area. */
async function loadAreas(developing: boolean): Promise<(Area | PlainArea)[]> {
  const folder = fileURLToPath(new URL('../areas', import.meta.url));
  const paths = readdirSync(folder)
    .flatMap((wing) =>
      readdirSync(join(folder, wing), { withFileTypes: true }).map((entry) =>
        join(folder, wing, entry.name, entry.isDirectory() ? 'index.ts' : ''),
      ),
    )
    .filter((path) => !path.includes('.test.') && existsSync(path));
  const areas: (Area | PlainArea)[] = [];
  // One after the other: areas import each other too, and Vite's loader, which the tests run on, may run a module twice
  // that is asked for by two names at a time. Each copy would then hold a state of its own.
  for (const path of paths)
    try {
      areas.push((await import(/* @vite-ignore */ path)).default);
    } catch (error) {
      // While somebody works on one area, the others go on.
      if (!developing) throw error;
      console.error(`Left out ${path}:`, error);
    }
  return areas;
}
