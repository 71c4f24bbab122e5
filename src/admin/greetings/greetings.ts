import type { DIAL_IN_NUMBER_LOCALES } from '@/core/constants';
import { errorReporter } from '@/core/errors';
import { type Outcome, RequestHelper, settle } from '@/core/requests';
import { listResource } from '@/core/resources';

/** A recording that callers of a company's meetings hear. */
export interface Greeting {
  readonly id: number;
  readonly organization_id: number;
  readonly locale: (typeof DIAL_IN_NUMBER_LOCALES)[number];
  /** The usual greeting that this one replaces. */
  readonly name: 'greeting_plus_enter_conf';
  /** Where it can be heard. */
  readonly url: string;
}

declare module '@/core/resources' {
  interface ListResources {
    PROMPT: Greeting;
  }
}

const PATH = '/custom_prompt';

export const { store: PromptStore, actions: PromptActions } = listResource('PROMPT', PATH, {
  check: ({ url, locale, name }) => {
    if (!url) return 'errors.validation.required.file';
    if (!locale) return 'errors.validation.required.locale';
    return name ? undefined : 'errors.validation.required.name';
  },
});

/** Where the object store has put a file, as its answer says it. */
function locationIn(answer: string): string {
  const page = new DOMParser().parseFromString(answer, 'application/xml');
  const location = page.querySelector('PostResponse > Location')?.textContent;
  if (!location) throw new Error('The answer names no location.');
  return location;
}

/** Sends a sound to where it is kept, by a form that the service has signed. Answers with its address. */
export const uploadGreeting = (organization_id: number, file: File): Promise<Outcome<string>> =>
  settle(
    async () => {
      const { url, ...fields } = await RequestHelper.postJSON<{ url: string } & Record<string, string>>(
        `${PATH}/generate_upload_url`,
        { organization_id },
      );
      const form = new FormData();
      for (const [name, value] of Object.entries(fields)) form.append(name, value);
      form.append('file', file);
      return locationIn(await RequestHelper.post<string>(url, form, { jsonResp: false }));
    },
    { fail: (_, error) => errorReporter.sendError('api/Prompt#_sendPromptToDataStore', error) },
  );
