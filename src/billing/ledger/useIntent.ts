import { useRef } from 'react';

/**
 * The key of what somebody means to do with money. It stays while the same is sent again, because no answer came, and
 * the service then does nothing a second time. Anything else, and whatever follows an answer, is another intent.
 *
 *   const intent = useIntent();
 *   const { error } = await AccountTransactionActions.create({ ...payment, intent_key: intent.keyFor(payment) });
 *   if (!error) intent.done();
 */
export function useIntent() {
  const held = useRef<{ key: string; content: string }>(undefined);
  return {
    keyFor(values: object): string {
      const content = JSON.stringify(values);
      if (held.current?.content !== content) held.current = { key: crypto.randomUUID(), content };
      return held.current.key;
    },
    done() {
      held.current = undefined;
    },
  };
}
