import { createElement } from 'react';
import { PhoneNumberUtils } from '@/core/phone';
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

/** A number as it is kept, with the country that it is in. */
export const targetOf = (phone_number: string) => ({
  country_code: PhoneNumberUtils.parsePhoneNumber(phone_number)?.country ?? '',
  phone_number,
});
