/**
 * Gathers device and network details that some browsers offer beside the user-agent text. Each
 * part is added only when its source exists, so an empty object is a normal answer.
 */
const HINTS = ['architecture', 'bitness', 'formFactor', 'model', 'platformVersion'] as const;
const NETWORK = ['downlink', 'effectiveType', 'rtt', 'saveData'] as const;

type Values<K extends string> = Partial<Record<K, unknown>>;
/** Only what the browser offers is there. */
export interface UserAgentData {
  ua?: Values<(typeof HINTS)[number]>;
  network?: Values<(typeof NETWORK)[number]>;
  device?: { memory: number };
}

interface Hinting extends Navigator {
  userAgentData?: { getHighEntropyValues?(hints: readonly string[]): Promise<Record<string, unknown>> };
  connection?: Record<string, unknown>;
  deviceMemory?: number;
}

function pick<K extends string>(keys: readonly K[], from: Record<string, unknown>): Values<K> {
  const picked: Values<K> = {};
  // Only undefined is dropped; `saveData: false` or an `rtt` of 0 is kept.
  for (const key of keys) if (from[key] !== undefined) picked[key] = from[key];
  return picked;
}

export async function readUserAgentData(navigator: Navigator | undefined): Promise<UserAgentData> {
  const { userAgentData, connection, deviceMemory } = (navigator ?? {}) as Partial<Hinting>;
  const data: UserAgentData = {};
  // A browser without the method and one that refuses both give undefined here, so `ua` is left
  // out and the other parts are still read.
  const hints = await userAgentData?.getHighEntropyValues?.(HINTS).catch(() => undefined);
  if (hints) data.ua = pick(HINTS, hints);
  if (connection) data.network = pick(NETWORK, connection);
  if (deviceMemory) data.device = { memory: deviceMemory };
  return data;
}
