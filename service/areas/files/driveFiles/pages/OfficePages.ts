import { spawn } from 'node:child_process';
import { copyFile, mkdir, open, rm, stat, writeFile } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { findProgram } from '../../../../../scripts/findProgram.mjs';
import { scratchFolder } from '../../../../ground/scratchFolder';

/** Texts, tables and slides as office programs keep them. */
const OFFICE = /\.(docx?|rtf|odt|xlsx?|ods|pptx?|ppsx?|odp)$/;

/** How such files begin. The program would read anything else as a text, and show people its bytes. */
const BEGINNINGS = ['504b0304', 'd0cf11e0', '7b5c7274'];

async function isOffice(path: string): Promise<boolean> {
  const file = await open(path);
  try {
    const { buffer } = await file.read(Buffer.alloc(4), 0, 4, 0);
    return BEGINNINGS.includes(buffer.toString('hex'));
  } finally {
    await file.close();
  }
}

/** A document that takes longer is broken, or made to keep the service busy. */
const LONGEST_WORK_MS = 90_000;
const LARGEST_PDF = 200 * 1024 * 1024;
/** A longer line would keep people waiting for what never comes. */
const MOST_WAITING = 20;
/** In KB of address space: a small file can unfold to any size. */
const MOST_MEMORY = 6 * 1024 * 1024;
/** In seconds of the processor: the work ends also when the service isn't there any more to end it. */
const MOST_WORK = 300;

/** Runs no macros, and opens nothing else that a document names: no other file, and no address. */
const SETTINGS = [
  ['Common/Security/Scripting', 'DisableMacrosExecution', 'true'],
  ['Common/Security/Scripting', 'MacroSecurityLevel', '3'],
  ['Common/Security/Scripting', 'BlockUntrustedRefererLinks', 'true'],
  ['Writer/Content/Update', 'Link', '2'],
  ['Calc/Content/Update', 'Link', '2'],
];
const PROFILE = `<?xml version="1.0" encoding="UTF-8"?>
<oor:items xmlns:oor="http://openoffice.org/2001/registry">
${SETTINGS.map(
  ([path, name, value]) =>
    `<item oor:path="/org.openoffice.Office.${path}"><prop oor:name="${name}" oor:op="fuse"><value>${value}</value></prop></item>`,
).join('\n')}
</oor:items>
`;

/** The office program that turns documents into pages: the one named by SOFFICE, or the first one on the PATH. */
const findOffice = () => findProgram(['soffice'], process.env.SOFFICE);

/**
 * Strangers' documents meet a large old program: it gets little memory, and no network where the system lets it have one
 * of its own.
 */
const CONFINED = `ulimit -v ${MOST_MEMORY} 2>/dev/null
ulimit -t ${MOST_WORK} 2>/dev/null
if unshare -rn true 2>/dev/null; then exec unshare -rn "$@"; fi
exec "$@"`;

/** Makes PDF documents of office documents, one after the other. */
export class OfficePages {
  readonly #program: string | undefined;
  #last: Promise<unknown> = Promise.resolve();
  #waiting = 0;
  readonly #ends = new AbortController();

  constructor(program = findOffice()) {
    this.#program = program;
  }

  canRead = (name: string): boolean => this.#program !== undefined && OFFICE.test(name);

  /** Leaves the PDF at `target`. */
  async convert(source: string, target: string): Promise<void> {
    if (this.#waiting >= MOST_WAITING) throw new Error('Too many documents are waiting.');
    this.#waiting += 1;
    const work = this.#last.then(() => this.#convert(source, target));
    this.#last = work.catch(() => undefined).finally(() => (this.#waiting -= 1));
    return work;
  }

  close = (): void => this.#ends.abort();

  async #convert(source: string, target: string): Promise<void> {
    this.#ends.signal.throwIfAborted();
    if (!(await isOffice(source))) throw new Error('This is no office document.');
    // a profile of its own, so that nothing stays of one document when the next one comes
    const folder = scratchFolder('office');
    try {
      const profile = join(folder, 'profile');
      await mkdir(join(profile, 'user'), { recursive: true });
      await writeFile(join(profile, 'user', 'registrymodifications.xcu'), PROFILE);
      const document = join(folder, `document${extname(source)}`);
      await copyFile(source, document);
      await this.#run(folder, [
        `-env:UserInstallation=${pathToFileURL(profile)}`,
        ...['--headless', '--norestore', '--nolockcheck', '--nodefault', '--nofirststartwizard'],
        ...['--convert-to', 'pdf', '--outdir', folder, document],
      ]);
      const made = join(folder, 'document.pdf');
      if ((await stat(made)).size > LARGEST_PDF) throw new Error('The document is too large.');
      await copyFile(made, target);
    } finally {
      await rm(folder, { recursive: true, force: true, maxRetries: 3 });
    }
  }

  #run(folder: string, options: readonly string[]): Promise<void> {
    return new Promise((resolve, reject) => {
      const office = spawn('sh', ['-c', CONFINED, 'sh', this.#program!, ...options], {
        cwd: folder,
        // none of the service's secrets
        env: { PATH: process.env.PATH, HOME: folder, TMPDIR: folder, LANG: 'C.UTF-8' },
        stdio: 'ignore',
        // it starts others, which end with it
        detached: true,
      });
      const kill = () => {
        try {
          process.kill(-office.pid!, 'SIGKILL');
        } catch {
          // it has ended by itself
        }
      };
      const timer = setTimeout(kill, LONGEST_WORK_MS);
      this.#ends.signal.addEventListener('abort', kill);
      office.on('error', reject);
      office.on('exit', (code) => {
        clearTimeout(timer);
        this.#ends.signal.removeEventListener('abort', kill);
        kill();
        if (code === 0) resolve();
        else reject(new Error(`The office program ended with ${code}.`));
      });
    });
  }
}
