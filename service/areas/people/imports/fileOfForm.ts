import type { MultipartFile } from '@fastify/multipart';

type Part = MultipartFile | { type: 'field'; fieldname: string; value: unknown };

/** The file that a form carries under a name, and what else stands in the form. */
export async function fileOfForm(parts: AsyncIterable<Part>, field: string) {
  const found = { bytes: Buffer.alloc(0), filename: '', fields: {} as Record<string, unknown> };
  for await (const part of parts) {
    if (part.type === 'field') {
      found.fields[part.fieldname] = part.value;
      continue;
    }
    const bytes = await part.toBuffer();
    if (part.fieldname === field) Object.assign(found, { bytes, filename: part.filename });
  }
  return found;
}
