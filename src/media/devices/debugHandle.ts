/** The page's debug object, for the console of those who look into a call. */
export type DebugHandle = Record<string, unknown>;

/** Adds to the page's debug object `_APP` and answers it. */
export function registerDebugHandle(
  properties: PropertyDescriptorMap = {},
  values: object = {},
): DebugHandle {
  const page = globalThis as { _APP?: DebugHandle };
  page._APP ??= {};
  Object.defineProperties(page._APP, properties);
  return Object.assign(page._APP, values);
}
