import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { Plugin } from 'vite';

const brotli = promisify(brotliCompress);
const zip = promisify(gzip);

/** Lays a compressed copy beside every built file that gains by it: the service sends those. */
export function compress(): Plugin {
  let folder = '';
  return {
    name: 'compress',
    apply: ({ build }, { command }) => command === 'build' && build?.write !== false,
    configResolved: ({ root, build }) => {
      folder = resolve(root, build.outDir);
    },
    async closeBundle(failure) {
      // it is told when we are through
      if (failure) return;
      const names = readdirSync(folder, { recursive: true, encoding: 'utf8' });
      const worthwhile = names.filter((name) => /\.(js|css|svg|json|wasm|tflite|binarypb)$/.test(name));
      await Promise.all(
        worthwhile.map(async (name) => {
          const path = join(folder, name);
          const bytes = readFileSync(path);
          if (bytes.length < 1000) return;
          // The last eighth costs much time, which only the client's own files are worth.
          const params = { [constants.BROTLI_PARAM_QUALITY]: bytes.length < 1_000_000 ? 11 : 9 };
          writeFileSync(`${path}.br`, await brotli(bytes, { params }));
          writeFileSync(`${path}.gz`, await zip(bytes));
        }),
      );
    },
  };
}
