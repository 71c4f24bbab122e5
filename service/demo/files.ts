/*
 * Puts a few files into the libraries of the demo's accounts: texts kept here as strings, and
 * pictures read from the public folder. For each entry whose account exists, keepDemoFiles makes a
 * record, writes the bytes to the path of its storage key, and then enters the record in the
 * table. Nothing here looks for files from an earlier run.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { newFile } from '../areas/files/driveFiles/keptFiles';
import { findAccount } from '../areas/people/accounts/rights';
import type { Service } from '../ground/service';

/**
 * The path starts from this module, not from the folder in which the process was started. A
 * missing picture throws.
 */
const picture = (name: string) =>
  readFileSync(new URL(`../../public/images/backgrounds/${name}.jpg`, import.meta.url));

const PRICES = `What,Half a day,A day
Portraits,480,820
Products on white,390,690
Products in a room,560,980
Retouching (each picture),12,12
`;
const CONSENT = `Pictures of the staff of Harbour Clinic

1. Whoever is in a picture has seen it before anybody else does.
2. The clinic shows the pictures on its own pages and walls, nowhere else.
3. Whoever leaves, or changes their mind, writes one line to Hanna Berg, and the picture is gone within a week.
`;
const SHOTS = `Page,Picture,Light,Who
4,Window seat with blanket,North window,Amara
6,Three lamps on a shelf,Two softboxes,Kwame
12,Hands with clay,One lamp from the left,Yuki
17,The long table,Evening,Hanna
`;

/** What the demo's people have in their libraries. */
const FILES: readonly [account: number, daysAgo: number, filename: string, content: () => string | Buffer][] =
  [
    [11, 212, 'Price list.csv', () => PRICES],
    [11, 71, 'Backdrop for portraits.jpg', () => picture('loft')],
    [11, 20, 'Spring catalogue, list of pictures.csv', () => SHOTS],
    [11, 4, 'Consent form, Harbour Clinic.txt', () => CONSENT],
    [12, 133, 'The new studio, first look.jpg', () => picture('gallery')],
    [14, 16, 'Reading corner.jpg', () => picture('library')],
    [20, 34, 'The room in Lisbon.jpg', () => picture('study')],
  ];
/**
 * Entered for pictures without measuring them, so a new one has to have this size for its record
 * to be true.
 */
const SIZE = { width: 1280, height: 720 };

/** The first time that the service runs with the demo's data. */
export function keepDemoFiles(service: Service): void {
  const { data, tables, files } = service;
  for (const [account_id, daysAgo, filename, read] of FILES) {
    const account = findAccount(data, account_id);
    if (!account) continue;
    // Text becomes UTF-8 here, so `size` counts bytes as they lie on disk, not characters.
    const content = Buffer.from(read());
    const isPicture = filename.endsWith('.jpg');
    const file = newFile(service, {
      filename,
      account_id,
      person_id: account.person.id,
      content_library: true,
      created_at: new Date(Date.now() - daysAgo * 24 * 3600_000).toISOString(),
      size: content.length,
      presentation_status: isPicture ? 'ready' : 'unsupported',
      ...(isPicture && { page_count: 1, preview_size: SIZE }),
    });
    // The bytes come first: if writing throws, the table has no entry that leads to a missing
    // file.
    writeFileSync(files.path(file.storage_key), content);
    tables.driveFiles.put(file);
  }
}
