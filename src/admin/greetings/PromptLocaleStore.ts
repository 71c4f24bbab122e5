/*
 * Keeps, for each company, the list of languages that the service has for its greetings. getAll
 * fetches a list and dispatches it, the store files it under the company's number, and readers ask
 * with isLoaded and allForOrganization. Signing out empties the whole record.
 */
import { castDraft } from 'immer';
import { dispatch, type Nothing, Store } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { RequestHelper, settle } from '@/core/requests';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_PROMPT_LOCALES: { organizationID: number; locales: readonly string[] };
    RECEIVE_PROMPT_LOCALES_ERROR: Nothing;
  }
}

type Id = number | string;
const USUAL = ['en-US'] as const;

/** In which languages the callers of each company can be greeted. */
class PromptLocales extends Store<{ readonly byCompany: Readonly<Record<number, readonly string[]>> }> {
  protected override handlers = this.handle({
    // The new list replaces the old one whole, so a language whose greeting was deleted
    // disappears. castDraft changes only the type, not the value.
    RECEIVE_PROMPT_LOCALES: (state, { organizationID, locales }) => {
      state.byCompany[organizationID] = castDraft(locales);
    },
    // What was held before stays.
    RECEIVE_PROMPT_LOCALES_ERROR: (_, __, emit) => emit('ERROR', 'prompt_locales.errors.receive'),
    ACCOUNT_SIGN_OUT: (state) => {
      state.byCompany = {};
    },
  });

  /**
   * An empty list counts as loaded, though allForOrganization then answers with USUAL.
   */
  isLoaded = (company: Id) => this.state.byCompany[Number(company)] !== undefined;
  allForOrganization(company: Id): readonly string[] {
    const held = this.state.byCompany[Number(company)];
    return held?.length ? held : USUAL;
  }
}
export const PromptLocaleStore = new PromptLocales({ byCompany: {} });

export const PromptLocaleActions = {
  getAll: (organization_id: number) =>
    settle(() => RequestHelper.getJSON<readonly string[]>('/prompt_locales/', { organization_id }), {
      succeed: (locales) =>
        dispatch({ type: 'RECEIVE_PROMPT_LOCALES', organizationID: organization_id, locales }),
      fail(_, error) {
        errorReporter.sendError('api/PromptLocale#getAll', error);
        dispatch({ type: 'RECEIVE_PROMPT_LOCALES_ERROR' });
      },
    }),
};
