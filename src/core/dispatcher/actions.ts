/**
 * Every action of the client and what it carries. The module that owns an action adds it here:
 *
 *   declare module '@/core/dispatcher' {
 *     interface ActionPayloads {
 *       PARTICIPANT_RENAMED: { id: number; name: string };
 *       ACCOUNT_SIGN_OUT: Nothing;
 *     }
 *   }
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the modules that own the actions
export interface ActionPayloads {}

/** The payload of an action that carries nothing. */
export type Nothing = Record<never, never>;

export type ActionType = keyof ActionPayloads & string;

/** One action, or the union of the actions of several types. */
export type Action<T extends ActionType = ActionType> = { [K in T]: { type: K } & ActionPayloads[K] }[T];

/** What the dispatcher carries when it does not look inside. */
export interface AnyAction {
  type: string;
}
