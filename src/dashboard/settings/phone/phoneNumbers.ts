/*
 * Defines the slice that holds pinless phone numbers, with the checks made on a record and the
 * messages for failed requests. Both checks and messages end up as ids of translated texts.
 */
import { type MessageDescriptor, type RequestKind, ResourceSlice, type SliceInput } from '@/core/slices';

/** A telephone whose calls are recognised as its owner's. */
export interface PinlessPhoneNumber {
  readonly id: number;
  /** One of `DIALING_CODE_COUNTRIES`. */
  readonly country_code: string;
  /** Digits, without the country's. */
  readonly national_number: string;
  readonly receive_sms: boolean;
}

class PhoneNumbers extends ResourceSlice<PinlessPhoneNumber> {
  /**
   * Undefined means valid. The country is checked first, so with both fields empty its message is
   * the one shown. An update that carries `country_code` must carry the number as well, or it
   * counts as blank.
   */
  override validateRecord(record: SliceInput<PinlessPhoneNumber>, kind: RequestKind) {
    const { country_code, national_number } = record;
    // what isn't among the changes stays as it is
    if (kind === 'update' && !('country_code' in record)) return undefined;
    if (!country_code) return 'validations.phone_number.country_code_blank';
    return national_number ? undefined : 'validations.phone_number.phone_number_blank';
  }

  /**
   * A conflict (409) means the number is taken, and other request errors share one message. The
   * rest goes to the base class; a null error is read as an empty object.
   */
  override getErrorMessage(error: unknown): MessageDescriptor {
    const { name, status } = (error ?? {}) as { name?: string; status?: number };
    const isRequest = name === 'RequestError';
    if (isRequest && status === 409) return { id: 'validations.phone_number.taken' };
    return isRequest ? { id: 'errors.phone_number.save_error' } : super.getErrorMessage(error);
  }
}

export const phoneNumbers = new PhoneNumbers('phoneNumbers', { path: '/phone_numbers' });
