import { useState } from 'react';
import type { MessageId } from '@/locales';
import type { FormErrorValue } from '@/ui/form/FormError';
import type { FormNotice } from '@/ui/form/GuidedForm';

interface SavingStore {
  listen(event: 'ERROR', listener: (error?: unknown) => void): () => void;
}

export type Saving = ReturnType<typeof useAccountSaveAlert>;

/**
 * What a panel says about its own saves: `save` runs a request, shows that it is under way, and then the given text or
 * what the store says is wrong. What others change meanwhile is no news here.
 */
export function useAccountSaveAlert(
  store: SavingStore,
  /** Without one, success shows by itself. */
  successMessage: MessageId | undefined,
  /** In place of what the store says is wrong. */
  failureMessage?: MessageId,
) {
  const [notice, setNotice] = useState<FormNotice>();
  const [isSaving, setSaving] = useState(false);

  /** Tells whether it was saved. */
  async function save(request: () => Promise<unknown>): Promise<boolean> {
    let failure: FormNotice | undefined;
    const end = store.listen('ERROR', (error) => {
      const said = error as FormErrorValue | undefined;
      failure = { content: failureMessage ?? said ?? 'errors.generic_error' };
    });
    setNotice(undefined);
    setSaving(true);
    try {
      await request();
    } finally {
      end();
      setSaving(false);
    }
    setNotice(failure ?? (successMessage && { type: 'success', content: successMessage }));
    return !failure;
  }
  return { notice, setNotice, isSaving, save };
}
