import type { MultipartFile } from '@fastify/multipart';
import { decodeText } from '../../../../src/core/formats/decodeText';

type Part = MultipartFile | { type: 'field'; fieldname: string; value: unknown };

/** The file that a form carries under a name, and what else stands in the form. */
export async function textOfFile(parts: AsyncIterable<Part>, field: string) {
  const found = { text: '', filename: '', fields: {} as Record<string, unknown> };
  for await (const part of parts) {
    if (part.type === 'field') {
      found.fields[part.fieldname] = part.value;
      continue;
    }
    const bytes = await part.toBuffer();
    if (part.fieldname === field) Object.assign(found, { text: decodeText(bytes), filename: part.filename });
  }
  return found;
}
