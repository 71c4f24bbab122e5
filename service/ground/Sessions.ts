import { createHash, randomBytes } from 'node:crypto';
import type { IncomingHttpHeaders } from 'node:http';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { touch } from './Memory';
import { Refusal } from './Refusal';
import { same, type Tokens } from './Tokens';

declare module './area' {
  interface Data {
    /** Sessions by the digest of their cookie, so that the file alone opens none. */
    sessions: Record<string, Session>;
  }
}

/** What the service knows of one browser. Areas add optional fields by declaration merging. */
export interface Session {
  /** Stays the same when the cookie is renewed. Not a secret. */
  readonly key: string;
  /** The signed-in account; absent for a guest. */
  accountId?: number;
  remember?: boolean;
  lastSeen: number;
  /** The administrator who looks through this account for now, and goes back to their own. */
  administrator?: { readonly accountId: number; readonly remember: boolean };
  /** Opened with an API token: of this account, or of somebody who administers it. */
  token?: { readonly id: number; readonly accountId: number };
}

declare module 'fastify' {
  interface FastifyRequest {
    session: Session;
  }
}

const COOKIE = 'velmora_session';
/**
 * Browsers keep the usual cookie from frames on other sites. There this one serves: each site around the client has a
 * copy of its own (it is partitioned), so nobody is signed in inside a page where they didn't sign in.
 */
const FRAMED_COOKIE = 'velmora_framed';
type Cookies = Record<string, string | undefined>;
export const FRAMED = { sameSite: 'none', secure: true, partitioned: true } as const;
const DAY = 24 * 3600 * 1000;
/** Browsers come back with their cookie at once, for the page's files. */
const RETURN_MS = 5 * 60_000;
/** The most guests at one address: each is looked at whenever something is kept, and slows everybody a little. */
const MOST_GUESTS = 10_000;

const digest = (id: string) => createHash('sha256').update(id).digest('base64url');
const blank = (): Session => ({ key: randomBytes(16).toString('base64url'), lastSeen: Date.now() });

/** Sessions in cookies that scripts can't read, and the token that proves that a request comes from our page. */
export class Sessions {
  private readonly records: Record<string, Session>;
  private readonly tokens: Tokens;
  private readonly site: string;
  private cleaned = 0;
  private readonly digests = new Map<Session, string>();
  /** Sessions whose cookie hasn't come back since it was given out, the oldest first: robots never bring it back. */
  private readonly unclaimed = new Map<Session, number>();
  /** Who has come as a guest, by the address. */
  private readonly guests = new Map<string, Set<Session>>();
  private readonly endings: ((session: Session) => void)[] = [];

  /** `site` tells brands apart that lie at one name: browsers give a cookie to all ports there. */
  constructor(records: Record<string, Session>, tokens: Tokens, site = '') {
    this.records = records;
    this.tokens = tokens;
    this.site = site;
    for (const [key, session] of Object.entries(records)) this.digests.set(session, key);
    this.forgetOld();
  }

  /**
   * The session of a Cookie header; for strangers a blank one that nobody keeps. Where a browser sends the cookie of
   * frames along with requests of other sites, it opens nothing.
   */
  find(cookies: Cookies, headers: IncomingHttpHeaders = {}): Session {
    const isForeign = headers['sec-fetch-site'] === 'cross-site' && headers['sec-fetch-mode'] !== 'navigate';
    const framed = isForeign ? undefined : cookies[this.cookieName(FRAMED_COOKIE)];
    const id = cookies[this.cookieName(COOKIE)] ?? framed;
    const session = this.records[digest(id ?? '')];
    if (!session) return blank();
    session.lastSeen = Date.now();
    this.unclaimed.delete(session);
    return touch(session);
  }

  /** Whether a browser has brought the cookie of this session: `find` makes a blank one for those without. */
  has = (session: Session) => this.digests.has(session);

  /** When anybody was heard last: while the service starts, until when it knew of its people before. */
  heardLast(): string {
    const times = Object.values(this.records).map(({ lastSeen }) => lastSeen);
    return new Date(times.reduce((latest, time) => Math.max(latest, time), 0)).toISOString();
  }

  /** What a cookie is called at this site. */
  cookieName = (name: string) => `${name}${this.site}`;

  /** Whether this comes from the client in another site's page, whose browser keeps only cookies as in `FRAMED`. */
  isFramed({ cookies, headers }: FastifyRequest) {
    return (
      cookies[this.cookieName(COOKIE)] === undefined &&
      (headers['sec-fetch-dest'] === 'iframe' || cookies[this.cookieName(FRAMED_COOKIE)] !== undefined)
    );
  }

  /** Gives a browser that has none its own session: done for every page, since only pages hold the token. */
  open(request: FastifyRequest, reply: FastifyReply) {
    if (this.digests.has(request.session)) return;
    const now = Date.now();
    for (const [session, since] of this.unclaimed) {
      if (since > now - RETURN_MS) break;
      this.forget(session);
    }
    this.renew(request, reply);
    this.unclaimed.set(request.session, now);
    const here = this.guests.get(request.ip) ?? new Set();
    this.guests.set(request.ip, here.add(request.session));
    if (here.size > MOST_GUESTS) this.makeRoom(here);
  }

  /** Forgets the guests at an address who have been silent for longest. */
  private makeRoom(here: Set<Session>) {
    const guests = [...here].filter((one) => one.accountId === undefined && this.has(one));
    guests.sort((a, b) => b.lastSeen - a.lastSeen);
    here.clear();
    for (const [place, guest] of guests.entries())
      if (place < MOST_GUESTS * 0.9) here.add(guest);
      else this.forget(guest);
  }

  /**
   * Signs this browser in. Its cookie changes, so that nobody who planted or read the old one comes along; the
   * page's token stays good, and so do its open cable subscriptions.
   */
  signIn(
    request: FastifyRequest,
    reply: FastifyReply,
    accountId: number,
    remember = false,
    administrator?: Session['administrator'],
  ) {
    if (request.session.accountId) for (const end of this.endings) end(request.session);
    delete request.session.administrator;
    delete request.session.token;
    Object.assign(request.session, { accountId, remember, ...(administrator && { administrator }) });
    this.renew(request, reply);
  }

  /** Signs this browser out: everything the session held is forgotten, and its sockets are closed. */
  signOut(request: FastifyRequest, reply: FastifyReply) {
    const { session } = request;
    this.end(session);
    request.session = { key: session.key, lastSeen: Date.now() };
    this.renew(request, reply);
  }

  /** Ends the sessions of an account everywhere, but for one: after a new password, or when it is deleted. */
  endAll(accountId: number, except?: Session) {
    this.endWhere(
      (session) =>
        [session.accountId, session.administrator?.accountId, session.token?.accountId].includes(accountId) &&
        session !== except,
    );
  }

  /** Ends all sessions of which this is true. */
  endWhere(isOver: (session: Session) => boolean) {
    for (const session of [...this.digests.keys()]) if (isOver(session)) this.end(session);
  }

  /** Calls back whenever a session ends. */
  onEnd(callback: (session: Session) => void) {
    this.endings.push(callback);
  }

  csrfToken(session: Session) {
    return this.tokens.mac('csrf', session.key);
  }

  mayChange(request: FastifyRequest) {
    const token = request.headers['x-csrf-token'];
    const { session } = request;
    return this.digests.has(session) && typeof token === 'string' && same(token, this.csrfToken(session));
  }

  /** Whether the session is still that of the account which the page shows. A page that names none shows none. */
  isWhoever(request: FastifyRequest) {
    const named = request.headers['x-account-id'];
    return named === undefined || named === String(request.session.accountId);
  }

  /**
   * To be called before anything changes. All pages of a browser have one cookie: a page that was opened for one
   * account must not change the next one that signs in beside it.
   */
  checkChange(request: FastifyRequest) {
    if (!this.mayChange(request)) throw new Refusal(403, 'This page is out of date. Load it again.');
    if (!this.isWhoever(request)) throw new Refusal(401, 'This page belongs to a session that has ended.');
  }

  private end(session: Session) {
    this.forget(session);
    for (const end of this.endings) end(session);
  }

  private forget(session: Session) {
    delete this.records[this.digests.get(session) ?? ''];
    this.digests.delete(session);
    this.unclaimed.delete(session);
  }

  private forgetOld() {
    this.cleaned = Date.now();
    this.guests.clear();
    for (const session of [...this.digests.keys()])
      if (session.accountId ? session.lastSeen < Date.now() - 30 * DAY : session.lastSeen < Date.now() - DAY)
        session.accountId ? this.end(session) : this.forget(session);
  }

  private renew(request: FastifyRequest, reply: FastifyReply) {
    if (this.cleaned < Date.now() - DAY) this.forgetOld();
    const id = randomBytes(32).toString('base64url');
    this.forget(request.session);
    // it lies in another place from now on
    this.records[digest(id)] = touch(request.session);
    this.digests.set(request.session, digest(id));
    const kept = {
      path: '/',
      httpOnly: true,
      ...(request.session.remember && { maxAge: (30 * DAY) / 1000 }),
    };
    reply.setCookie(this.cookieName(COOKIE), id, {
      ...kept,
      sameSite: 'lax',
      secure: request.protocol === 'https',
    });
    // On another site's page the browser refuses the first one and takes this; on our own pages it isn't given.
    if (this.isFramed(request)) reply.setCookie(this.cookieName(FRAMED_COOKIE), id, { ...kept, ...FRAMED });
  }
}
