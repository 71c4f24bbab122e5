import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { FilePages } from './FilePages';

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

  // The key names one file and can't be guessed: pictures are asked for without the session.
  http.get('/drive_files/image_preview', { config: { embedded: true } }, async ({ query }, reply) => {
    const { key, page, size } = Page.parse(query);
    const file = driveFiles.last({ key });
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
  });

  // The link that owners hand on. It opens this one file, as long as it isn't thrown away.
  http.get<{ Params: { key: string } }>(
    '/drive_files/shared/:key',
    { config: { page: true } },
    ({ params: { key } }, reply) => {
      const file = driveFiles.last({ key });
      if (!file || file.size === null || (file.added_to_trash_at && file.chat_room_id === null))
        throw new Refusal(404, 'This file is no longer shared.');
      return reply.redirect(files.address(file.storage_key, file.filename));
    },
  );
}
