import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

/** Logic runs in plain Node; a file that needs a document starts with `// @vitest-environment jsdom`. */
export default defineConfig({
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  test: {
    environment: 'node',
    // Generous, since a test that passes never waits for them; machines that do much else at a time need them.
    testTimeout: 30_000,
    hookTimeout: 30_000,
    expect: { poll: { timeout: 15_000 } },
    restoreMocks: true,
    unstubGlobals: true,
    projects: [
      {
        extends: true,
        test: {
          name: 'client',
          include: ['{src,widget,scripts}/**/*.test.{ts,tsx}'],
          setupFiles: ['src/ui/testing/document.ts'],
        },
      },
      {
        extends: true,
        test: {
          name: 'service',
          include: ['service/**/*.test.ts'],
          setupFiles: ['service/testing/afterFile.ts'],
          // Loading the service's code takes longer than most of its tests: each worker does it once, not for each file.
          isolate: false,
        },
      },
    ],
  },
});
