/*
 * Stands between the screens and OrganizationsAPI: it checks what people typed, brings it into the
 * form that is sent, and then passes it on. A fault found here ends the matter before a request is
 * made and comes out as a message id, both as an error action and in the returned outcome for
 * `create`. Changes of colour are also wrapped in phases of their own. The remaining methods hand
 * their arguments to the API unchanged.
 */
import { dispatch } from '@/core/dispatcher';
import type { Outcome } from '@/core/requests';
import { type RecordId, ResourceActions } from '@/core/resources';
import { validateCompanyName, validateEmail, validateName, validatePassword } from '@/core/validation';
import type { OrganizationRecord } from './OrganizationRecord';
import { OrganizationsAPI } from './OrganizationsAPI';
import { phasesOf } from './phasesOf';

/** A company, with `create_user` together with its first administrator. */
interface NewOrganization {
  readonly name: string;
  readonly subdomain: string;
  readonly create_user?: boolean;
  readonly admin_name?: string;
  /** The address that gets an invitation, where a reseller's administrator makes the company. */
  readonly admin_email?: string;
  readonly email?: string;
  readonly password?: string;
  readonly gdpr_consent_date?: Date | string | null;
  /** A token in place of the password, after an outside provider has vouched for the person. */
  readonly auth_token?: string;
}

/** The contacts come as one text with commas, or as the list that is sent. */
export type OrganizationChanges = Partial<Omit<OrganizationRecord, 'billing_contacts'>> & {
  /**
   * Text as it was typed, a finished list, or null; `listOf` turns all three into a list.
   */
  readonly billing_contacts?: string | readonly string[] | null;
  readonly known_iframe_domains?: readonly string[];
  readonly known_billing_contacts?: readonly string[];
  readonly image_logo?: null;
  readonly image_logo_2x?: null;
  readonly image_icon?: null;
  readonly image_icon_2x?: null;
};

function listOf(contacts: string | readonly string[] | null | undefined): readonly string[] {
  if (typeof contacts !== 'string') return contacts ?? [];
  // People end a list with a comma; one between two addresses has lost its own.
  const text = contacts.replace(/[\s,]+$/, '');
  // An empty part in the middle is kept on purpose: "a, , b," gives "a", "" and "b", and the
  // validation can then point at the gap. The check on `text` matters because splitting an empty
  // text would give a list of one empty contact.
  return text ? text.split(',').map((contact) => contact.trim()) : [];
}

class CompanyActions extends ResourceActions<'ORGANIZATIONS'> {
  override async create(company: NewOrganization): Promise<Outcome<OrganizationRecord>> {
    // One fault is reported at a time: the administrator's come first, then the company's name,
    // then the missing address. Without `create_user` the first part is falsy and the
    // administrator's fields are not looked at.
    const fault =
      (company.create_user && administratorFault(company)) ||
      validateCompanyName(company.name) ||
      (company.subdomain ? undefined : 'errors.validation.required.subdomain');
    if (!fault) return OrganizationsAPI.create(company);
    // The action lets listeners of the store hear of the fault as they would of a refusal by the
    // service; the returned outcome tells the caller.
    dispatch({ type: 'ORGANIZATIONS_CREATE_ERROR', error: fault });
    return { error: fault };
  }

  override async update(id: RecordId, changes: OrganizationChanges): Promise<Outcome<OrganizationRecord>> {
    const { billing_contacts, ...others } = changes;
    // Asks whether the key is there, not what it holds: null contacts are sent as an empty list,
    // which clears them, while absent contacts stay out of the request.
    const attributes =
      'billing_contacts' in changes ? { ...others, billing_contacts: listOf(billing_contacts) } : changes;
    // Either key counts, even with null as its value, since going back to the brand's colours is a
    // change of colour too.
    if (!('primary_color' in changes || 'accent_color' in changes)) return super.update(id, attributes);
    const { starting, done } = phasesOf('SET_COLORS');
    starting();
    // `finally` ends the phase after a rejection as well, so a button that waits for it is
    // released.
    return super.update(id, attributes).finally(done);
  }

  override validateUpdate(_id: RecordId, changes: OrganizationChanges): string | undefined {
    // A name that isn't among the changes is not checked; one that is there must not be empty. The
    // empty case is caught first, to give it a message other than the one `create` gives.
    if ('name' in changes && !changes.name) return 'errors.validation.required.name';
    const fault = 'name' in changes && validateCompanyName(changes.name);
    if (fault) return fault;
    // Contacts are checked in their order and the first fault is returned. Absent contacts make an
    // empty list and so no fault.
    return listOf(changes.billing_contacts)
      .map((contact) => validateEmail(contact))
      .find(Boolean);
  }

  uploadIconImage = (id: RecordId, file: File) => OrganizationsAPI.uploadImage(id, 'icon', file);
  uploadLogoImage = (id: RecordId, file: File) => OrganizationsAPI.uploadImage(id, 'logo', file);
  generateSubdomain = (params: { readonly organization: string }) =>
    OrganizationsAPI.generateSubdomain(params);
  checkSubdomainValidity = (params: { readonly subdomain: string }) =>
    OrganizationsAPI.checkSubdomainValidity(params);
  loadIntegrationData = (id: RecordId) => OrganizationsAPI.loadIntegrationData(id);
  createWebhookEndpoint = (id: RecordId, url: string) => OrganizationsAPI.createWebhookEndpoint(id, url);
  toggleWebhookEndpoint = (id: RecordId, endpoint: RecordId, enabled: boolean) =>
    OrganizationsAPI.toggleWebhookEndpoint(id, endpoint, enabled);
  getWebhookEndpointEvents = (id: RecordId, endpoint: RecordId) =>
    OrganizationsAPI.getWebhookEndpointEvents(id, endpoint);
}

/**
 * Checks run in the order name, email, password, and `??` stops at the first that yields a fault.
 * With a token there is no password to check.
 */
const administratorFault = ({ admin_name, email, password, auth_token }: NewOrganization) =>
  validateName(admin_name) ?? validateEmail(email) ?? (auth_token ? undefined : validatePassword(password));

export const OrganizationsActions = new CompanyActions(OrganizationsAPI, 'ORGANIZATIONS');
