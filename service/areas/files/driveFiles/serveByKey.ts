import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { owns } from './access';
import type { FilePages } from './FilePages';
import { presentationKey } from './presentationKey';
import type { StoredFile } from './StoredFile';

const Page = z.object({
  key: z.string(),
  page: z.coerce.number().int().positive(),
  size: z.enum(['small', 'large', 'full']).default('large'),
});
/** The longer side of a page's picture. Pictures themselves are there in full, too. */
const PIXELS = { small: 240, large: 2_048, full: 2_048 } as const;
const TYPES: Readonly<Record<number, string>> = { 137: 'image/png', 255: 'image/jpeg', 82: 'image/webp' };

/** What the key of a file opens without a session: the pictures of its pages, and the file itself. */
export function serveByKey(service: Service, pages: FilePages): void {
  const { http, files } = service;
  const { driveFiles } = service.tables;
  // What was sent into a chat stays there until it is deleted for good.
  const isShared = ({ size, added_to_trash_at, chat_room_id }: StoredFile) =>
    size !== null && (added_to_trash_at === null || chat_room_id !== null);

  // The key names one file and can't be guessed: pictures are asked for without the session. Of a file that was thrown
  // away only its owner sees the pages, and a meeting that is looking at them.
  function pagesBy(key: string, session: Session): StoredFile | undefined {
    const file = driveFiles.last({ key });
    if (file) return isShared(file) || owns(service, file, session) ? file : undefined;
    const shown = service.data.meetings.find(
      ({ document }) => document && presentationKey(service, document) === key,
    );
    return driveFiles.get(shown?.document?.drive_file_id ?? -1);
  }
  http.get(
    '/drive_files/image_preview',
    { config: { embedded: true } },
    async ({ query, session }, reply) => {
      const { key, page, size } = Page.parse(query);
      const file = pagesBy(key, session);
      if (!file?.preview_size || page > file.page_count!) throw new Refusal(404, 'There is no such page.');
      // A picture of a few bytes can have pixels that fill the memory of everybody who is only shown it among others.
      const { width, height } = file.preview_size;
      const isAsItIs = size === 'full' || Math.max(width, height) <= PIXELS[size];
      if (!file.page_sizes && isAsItIs) return reply.redirect(files.address(file.storage_key));
      const picture = await pages.draw(file, page - 1, PIXELS[size]).catch(() => {
        throw new Refusal(404, 'There is no such page.');
      });
      return reply
        .type(TYPES[picture[0]!]!)
        .header('cache-control', 'private, max-age=86400, immutable')
        .send(Buffer.from(picture));
    },
  );

  // The link that owners hand on. It opens this one file, as long as it isn't thrown away.
  http.get<{ Params: { key: string } }>(
    '/drive_files/shared/:key',
    { config: { page: true } },
    ({ params: { key } }, reply) => {
      const file = driveFiles.last({ key });
      if (!file || !isShared(file)) throw new Refusal(404, 'This file is no longer shared.');
      return reply.redirect(files.address(file.storage_key, file.filename));
    },
  );
}
