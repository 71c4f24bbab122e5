import { errorReporter } from '@/core/errors';
import { isRequestError } from '@/core/requests';
import { ResourceActions, ResourceApi, ResourceListStore, ResourceServerActions } from '@/core/resources';
import type { MessageId } from '@/locales';

/** A meeting as a visitor finds it by its access code. */
interface CallRecord {
  readonly id: number;
  /** Where its room is, at the address of the company that holds it. */
  readonly in_call_page_url: string;
}

declare module '@/core/resources' {
  interface ListResources {
    CALLS: CallRecord;
  }
}

const REFUSALS: Readonly<Record<number, MessageId>> = {
  404: 'landing_page.landing.error_not_exists',
  429: 'errors.rate_limited.generic',
};

const refusalIn = (error: unknown) => (isRequestError(error) ? REFUSALS[error.status] : undefined);

class CallApi extends ResourceApi<'CALLS'> {
  /** An access code that nobody has is an answer, no fault; without an answer it isn't called wrong. */
  override create(call: { readonly number: string }) {
    return super.create(call, {
      onSuccess: (found) => this.ServerActions.createSuccess(found),
      reason: (error) => refusalIn(error) ?? 'errors.generic_error',
      onFailure: (error) => {
        const refusal = refusalIn(error);
        if (!refusal) errorReporter.sendError('/calls#create', error);
        this.ServerActions.createError(refusal ?? 'errors.generic_error');
      },
    });
  }
}

export const CallStore = new ResourceListStore('CALLS');
export const CallActions = new ResourceActions(
  new CallApi('/calls', new ResourceServerActions('CALLS')),
  'CALLS',
);
