import type { FastifyRequest } from 'fastify';

/** The parts of a form, one by one. A file that nobody reads is let go by: what follows it would never come. */
export async function* formParts(request: FastifyRequest) {
  for await (const part of request.parts()) {
    yield part;
    if (part.type === 'file') part.file.resume();
  }
}
