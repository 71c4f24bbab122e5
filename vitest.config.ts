import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

/** Logic runs in plain Node; a file that needs a document starts with `// @vitest-environment jsdom`. */
export default defineConfig({
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  test: {
    environment: 'node',
    setupFiles: ['src/ui/testing/document.ts'],
    include: ['{src,service,widget,scripts}/**/*.test.{ts,tsx}'],
    // Generous, since a test that passes never waits for them; machines that do much else at a time need them.
    testTimeout: 30_000,
    hookTimeout: 30_000,
    expect: { poll: { timeout: 15_000 } },
    restoreMocks: true,
    unstubGlobals: true,
  },
});
