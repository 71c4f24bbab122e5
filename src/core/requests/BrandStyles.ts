import { Logger } from '@/core/errors';
import { AssetPath, type Page } from '@/core/platform';

const VARIABLES_ID = 'css_vars_link';
const SHEETS = 'link[rel~="stylesheet"][href*="assets/"]';
const LOAD_MS = 2000;

type Manifest = Record<string, string>;

/** The brand's style sheets, which follow the API base. */
export class BrandStyles {
  readonly #page: Page;
  readonly #readManifest: () => Promise<{ assets?: Manifest } | null>;
  #manifest: Manifest | undefined;
  /** The theme's next variables, while they load. */
  #coming: HTMLLinkElement | undefined;

  constructor(page: Page, read: (url: string) => Promise<{ assets?: Manifest } | null>) {
    this.#page = page;
    this.#readManifest = () => read(AssetPath.getPath('/assets/sprockets-manifest.json'));
  }

  /** Takes the theme's variables from this API base. Those in use stay until the new ones are there. */
  updateVariables(base: string, onLoad: () => void): void {
    const { document } = this.#page;
    this.#coming?.remove();
    const link = this.#link(`${base}/themes/css_vars/`);
    this.#coming = link;
    const isWanted = () => this.#coming === link;
    link.onerror = () => isWanted() && link.remove();
    link.onload = () => {
      if (!isWanted()) return;
      this.#coming = undefined;
      document.getElementById(VARIABLES_ID)?.remove();
      link.id = VARIABLES_ID;
      onLoad();
    };
    document.head.insertBefore(link, document.head.querySelector('link'));
  }

  /** Our copy of the style sheet that the service's page names with a fingerprint. */
  lookup(href: string): string | undefined {
    const name = href.replace(/^.*assets\//, '').replace(/-[^-]*(?=\.[^.]*$)/, '');
    return this.#manifest && Object.hasOwn(this.#manifest, name) ? this.#manifest[name] : undefined;
  }

  /** Puts the sheets of the service's page in place of the present ones, once all have loaded. */
  async updateSheets(serverPage: Document | undefined): Promise<void> {
    this.#manifest ??= (await this.#readManifest().catch(() => null))?.assets;
    if (!this.#manifest) {
      Logger.warn('Asset manifest not found');
      return;
    }
    const { head } = this.#page.document;
    const fileOf = (link: Element) => this.lookup(link.getAttribute('href') ?? '');
    // The client's own sheets lie in the same folder; the manifest names the brand's alone.
    const old = [...head.querySelectorAll<HTMLLinkElement>(SHEETS)].filter(fileOf);
    const wanted = new Set([...(serverPage?.querySelectorAll(SHEETS) ?? [])].map(fileOf));
    const present = old.map(fileOf);
    const missing = [...wanted].filter((file) => file !== undefined && !present.includes(file));
    for (const file of missing) if (!(await this.#load(AssetPath.getPath(`/assets/${file}`)))) return;
    if (missing.length > 0) for (const link of old) if (!wanted.has(fileOf(link))) link.remove();
  }

  #link(href: string): HTMLLinkElement {
    const link = this.#page.document.createElement('link');
    link.rel = 'stylesheet';
    link.href = href;
    return link;
  }

  #load(href: string): Promise<boolean> {
    return new Promise((resolve) => {
      const link = this.#link(href);
      const fail = () => {
        link.remove();
        resolve(false);
      };
      const timer = setTimeout(fail, LOAD_MS);
      link.onerror = fail;
      link.onload = () => {
        clearTimeout(timer);
        resolve(true);
      };
      this.#page.document.head.append(link);
    });
  }
}
