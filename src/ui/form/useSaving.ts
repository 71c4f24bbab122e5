import { useState } from 'react';
import { type Outcome, RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import type { FormNotice } from './GuidedForm';

export type Saving = ReturnType<typeof useSaving>;

/**
 * What a form says about its own saves: `save` runs a request, shows that it is under way, and then the given text or
 * what was wrong with that very request. What else fails meanwhile is no news here.
 *
 * `success`: without one, it shows by itself. `failure`: in place of the request's own reason.
 */
export function useSaving(success?: MessageId, failure?: MessageId) {
  const [notice, setNotice] = useState<FormNotice>();
  const [isSaving, setSaving] = useState(false);

  /** Tells whether it was saved. `done` says so in other words than usual. */
  async function save(request: () => Promise<Outcome | undefined>, done = success): Promise<boolean> {
    setNotice(undefined);
    setSaving(true);
    try {
      const error = (await request())?.error;
      const isSaved = error === undefined;
      if (!isSaved) setNotice({ content: failure ?? (error || 'errors.generic_error') });
      else if (done) setNotice({ type: 'success', content: done });
      return isSaved;
    } finally {
      // Where a save leads elsewhere, the button stays busy until that is there: a second click would save again.
      void RequestHelper.history.arrival().then(() => setSaving(false));
    }
  }
  return { notice, setNotice, isSaving, save };
}
