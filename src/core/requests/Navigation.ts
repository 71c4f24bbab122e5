import { MEETING_ENDED, MEETING_PATHS, Paths, SessionKeys } from '@/core/constants';
import { Logger } from '@/core/errors';
import { AppHistory, type HistoryListener, type HistoryTarget } from './AppHistory';
import { currentAddress } from './currentAddress';
import { FileTransfers } from './FileTransfers';
import { stringifyQuery, withMark } from './queryText';

/** Moving between the client's pages and to others. */
export class Navigation extends FileTransfers {
  #history: AppHistory | undefined;
  #previousPath: string | undefined;

  /** The history, made when it is first needed: by then the phone shell is there, if there is one. */
  get history(): AppHistory {
    this.#history ??= new AppHistory(this.page);
    return this.#history;
  }
  protected get address(): URL {
    return currentAddress(this.page);
  }

  navigate(target: HistoryTarget): void {
    this.#previousPath = this.address.pathname;
    Logger.debug('RequestHelper: _navigate() to ', target);
    this.history.push(target);
  }
  navigationReplace(path: string, params?: object | null): void {
    this.history.replace(path + withMark(stringifyQuery(params)));
  }
  go(steps: number): void {
    this.history.go(steps);
  }
  listen(listener: HistoryListener): () => void {
    return this.history.listen(listener);
  }

  /** A full page load. Addresses that run a script in this page are refused. */
  goToUrl(url: string): void {
    if (this.isScriptUrl(url)) {
      Logger.error('RequestHelper: refused to open a script address');
      return;
    }
    if (!this.page.phoneShell || /^https?:/i.test(url)) {
      this.page.location.href = url;
      return;
    }
    Logger.debug('RequestHelper: reload() to ', url);
    this.page.location.href = this.history.createHref(url);
    this.page.location.reload();
  }
  protected isScriptUrl(url: string): boolean {
    if (!URL.canParse(url, this.origin)) return false;
    return ['javascript:', 'data:', 'vbscript:'].includes(new URL(url, this.origin).protocol);
  }

  pathMatch(path: string, exact = false): boolean {
    const current = this.address.pathname.replace(/\/$/, '');
    return exact ? current === path : current.startsWith(path);
  }
  /** Whether somebody is in a meeting on this page, or watches one: nothing may take it away. */
  isInMeeting(): boolean {
    return this.address.hash !== MEETING_ENDED && MEETING_PATHS.some((path) => this.pathMatch(`${path}/`));
  }
  getQueryString(): string {
    return this.address.search;
  }
  getQueryStringValue(key: string): string | undefined {
    return this.address.searchParams.get(key) || undefined;
  }
  getPreviousPath(): string | undefined {
    return this.#previousPath;
  }
  getCallUrl(accessCode: string | number): string {
    return `${Paths.CALL}/${String(accessCode).replace(/\D/g, '')}`;
  }

  /** Says that this way into a meeting is ours: its address may ask for more than anybody's link. */
  leadTo(path: string): void {
    this.platform.setSessionValue(SessionKeys.LED_TO, path);
  }
  /** Whether people were led to this page like that; it counts once. */
  takeLead(): boolean {
    const path = this.platform.getSessionValue(SessionKeys.LED_TO);
    this.platform.clearSessionValue(SessionKeys.LED_TO);
    return path !== null && this.pathMatch(path, true);
  }

  setJoinToken(token: string | null | undefined): void {
    if (!token) return;
    this.platform.setSessionValue(SessionKeys.JOIN_TOKEN, token);
    this.platform.setSkipAppModal();
  }
}
