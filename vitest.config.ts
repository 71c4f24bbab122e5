import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

/** Logic runs in plain Node; a file that needs a document starts with `// @vitest-environment jsdom`. */
export default defineConfig({
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  test: {
    environment: 'node',
    setupFiles: ['src/ui/testing/document.ts'],
    include: ['{src,service,widget,scripts}/**/*.test.{ts,tsx}'],
    restoreMocks: true,
    unstubGlobals: true,
  },
});
