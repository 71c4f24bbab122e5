import { createElement } from 'react';
import { RequestHelper, settle } from '@/core/requests';
import { FormError } from '@/ui/form/FormError';
import { Toasts } from '@/ui/toast';

interface Called {
  readonly access_code: string;
  readonly person_id: number;
  readonly name: string;
}

/** Calls a telephone: this page goes to the call, and there it rings. */
export const callP2P = (target: { readonly country_code: string; readonly phone_number: string }) =>
  settle(() => RequestHelper.postJSON<Called>('/conferences/phone_call', target), {
    succeed: ({ access_code, person_id, name }) =>
      RequestHelper.goToCall(access_code, {
        skipJoin: true,
        one_on_one_contact_id: person_id,
        contact_name: name,
        // nobody looks: "Switch to video call" turns it on
        mute: 'camera',
      }),
    fail: (error) => void Toasts.error(createElement(FormError, { error })),
  });
