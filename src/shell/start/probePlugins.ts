import { type NativeShell, NativeShellHelpers, type PhonePlugins } from '@/core/platform';

const PATIENCE_MS = 850;

/** Plugins that may be there without working: each is asked something that it must answer. */
const QUERIES: { [K in keyof PhonePlugins]?: (plugin: PhonePlugins[K]) => Promise<unknown> | undefined } = {
  audioRoute: (plugin) => plugin.currentMode(),
  androidScreenshare: (plugin) => plugin.ping(),
  backgroundMode: (plugin) => plugin.isScreenOff?.(),
  // A failure is an answer too.
  deepLinks: (plugin) => plugin.latest().catch(() => undefined),
};
const PATIENCE: Partial<Record<keyof PhonePlugins, number>> = { deepLinks: PATIENCE_MS / 2 };

/** Takes away each optional plugin that doesn't answer in time, so that nobody waits for it later. */
export function probePlugins(shell: NativeShell = NativeShellHelpers): void {
  for (const name of Object.keys(QUERIES) as (keyof PhonePlugins)[]) {
    const plugin = shell.getPlugin(name);
    if (typeof plugin !== 'object' || plugin === null) continue;
    const timer = setTimeout(() => shell.removePlugin(name), PATIENCE[name] ?? PATIENCE_MS);
    const answered = () => clearTimeout(timer);
    (QUERIES[name] as (plugin: unknown) => Promise<unknown> | undefined)(plugin)?.then(
      answered,
      () => undefined,
    );
  }
}
