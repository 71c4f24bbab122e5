import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { build, type Plugin } from 'vite';

const folder = fileURLToPath(new URL('../widget', import.meta.url));

/** One plain script without modules: other sites load it from an address that never changes. */
export async function bundleWidget(): Promise<string> {
  const built = await build({
    configFile: false,
    logLevel: 'warn',
    root: folder,
    // Whatever stays of `import.meta` would be an error in a script that is no module.
    define: { 'import.meta.env.VITE_WIDGET_NAME': JSON.stringify(process.env.VITE_WIDGET_NAME ?? '') },
    build: {
      write: false,
      target: 'es2022',
      lib: { entry: `${folder}/main.ts`, formats: ['iife'], name: 'velmoraWidget' },
    },
  });
  const [{ output }] = (Array.isArray(built) ? built : [built]) as [{ output: { code?: string }[] }];
  return output[0]!.code!;
}

/** Lays the script for other sites, and its types, beside the client. */
export const widget = (): Plugin => ({
  name: 'widget',
  async generateBundle() {
    this.emitFile({ type: 'asset', fileName: 'widget.js', source: await bundleWidget() });
    this.emitFile({
      type: 'asset',
      fileName: 'widget.d.ts',
      source: readFileSync(`${folder}/velmora.d.ts`, 'utf8'),
    });
  },
  configureServer({ middlewares }) {
    middlewares.use('/widget.js', async (_, response) => {
      response.setHeader('content-type', 'text/javascript');
      response.end(await bundleWidget());
    });
  },
});
