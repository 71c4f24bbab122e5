import type { AnyAction } from '@/core/dispatcher';
import { PaginatedResourceStore, type RecordId } from '@/core/resources';
import { Site } from '@/session/site';
import { sourceSet } from '../sourceSet';
import type { OrganizationRecord } from './OrganizationRecord';
import { Organization } from './OrganizationStore';

interface CompanyEvents {
  SET_COLORS_REQUEST_STARTING: [];
  SET_COLORS_REQUEST_DONE: [];
}

/** The companies of the chooser and of the administration console. */
class Companies extends PaginatedResourceStore<'ORGANIZATIONS', CompanyEvents> {
  /** Without an id the administrator's own company is meant. */
  override find(id?: RecordId | null): OrganizationRecord | undefined {
    const wanted = id ?? (Organization.loaded() ? Organization.get('id') : undefined);
    return wanted === undefined ? undefined : super.find(wanted);
  }

  getIconSet(id?: RecordId | null) {
    const company = this.find(id);
    return sourceSet(company?.icon, company?.icon_2x);
  }
  getLogoSet(id?: RecordId | null) {
    const company = this.find(id);
    return sourceSet(company?.logo, company?.logo_2x);
  }
  /** Where the company's people find help: the brand's support site. */
  getSupportLink = (_id?: RecordId | null) => Site.getInfo('customer_support_url');

  /** Only answers about a company's programs name its endpoints; all others leave them as they are. */
  protected override update(record: OrganizationRecord): OrganizationRecord {
    const held = record.id === undefined ? undefined : super.find(record.id);
    return super.update(
      held?.webhook_endpoints ? { webhook_endpoints: held.webhook_endpoints, ...record } : record,
    );
  }

  protected override onEvent(action: AnyAction): void {
    super.onEvent(action);
    const { type, requestType } = action as AnyAction & { requestType?: string };
    if (requestType !== 'SET_COLORS') return;
    if (type === 'ORGANIZATION_API_REQUEST_STARTING') this.emit('SET_COLORS_REQUEST_STARTING');
    if (type === 'ORGANIZATION_API_REQUEST_DONE') this.emit('SET_COLORS_REQUEST_DONE');
  }
}

export const OrganizationsStore = new Companies('ORGANIZATIONS');
