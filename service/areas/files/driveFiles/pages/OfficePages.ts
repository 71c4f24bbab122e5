import { copyFile, mkdir, open, rm, stat, writeFile } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { findProgram } from '../../../../../scripts/findProgram.mjs';
import { scratchFolder } from '../../../../ground/scratchFolder';
import { kill, spawnConfined } from '../../../../ground/workshop/confined';
import type { Workshop } from '../../../../ground/workshop/Workshop';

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
/** A small file can unfold to any size. */
const BOUNDS = { memory: 2 * 1024 * 1024, seconds: 300 };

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

/** Makes PDF documents of office documents. */
export class OfficePages {
  readonly #program: string | undefined;
  readonly #workshop: Workshop;

  constructor(workshop: Workshop, program = findOffice()) {
    this.#workshop = workshop;
    this.#program = program;
  }

  canRead = (name: string): boolean => this.#program !== undefined && OFFICE.test(name);

  /** Leaves the PDF at `target`. `person` is who has to answer for the document. */
  convert = (person: string, source: string, target: string): Promise<void> =>
    this.#workshop.take(person, (signal) => this.#convert(source, target, signal));

  async #convert(source: string, target: string, signal: AbortSignal): Promise<void> {
    if (!(await isOffice(source))) throw new Error('This is no office document.');
    // a profile of its own, so that nothing stays of one document when the next one comes
    const folder = scratchFolder('office');
    try {
      const profile = join(folder, 'profile');
      await mkdir(join(profile, 'user'), { recursive: true });
      await writeFile(join(profile, 'user', 'registrymodifications.xcu'), PROFILE);
      const document = join(folder, `document${extname(source)}`);
      await copyFile(source, document);
      await this.#run(signal, folder, [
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

  #run(signal: AbortSignal, folder: string, options: readonly string[]): Promise<void> {
    return new Promise((resolve, reject) => {
      const office = spawnConfined(BOUNDS, [this.#program!, ...options], {
        cwd: folder,
        env: { HOME: folder, TMPDIR: folder },
        stdio: 'ignore',
      });
      const end = () => kill(office);
      const timer = setTimeout(end, LONGEST_WORK_MS);
      signal.addEventListener('abort', end);
      office.on('error', reject);
      office.on('exit', (code) => {
        clearTimeout(timer);
        signal.removeEventListener('abort', end);
        end();
        if (code === 0) resolve();
        else reject(new Error(`The office program ended with ${code}.`));
      });
    });
  }
}
