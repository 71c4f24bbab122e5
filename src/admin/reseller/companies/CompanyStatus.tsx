/*
 * Shows a company's status as text, marked by how serious it is, and offers the same statuses as a
 * column filter. Both draw on TEXTS, so the filter and the cells use the same words.
 */
import type { MessageId } from '@/locales';
import type { OrganizationRecord } from '@/session/organization';
import { ChoiceFilter } from '@/ui/table/ChoiceFilter';
import type { FilterProps } from '@/ui/table/tableColumns';
import { Text } from '@/ui/text';
import { Tooltip } from '@/ui/tooltip/Tooltip';
import { State } from '../../frame/State';

type Status = NonNullable<OrganizationRecord['status']>;

/**
 * The Record type asks for a text for each status: a new one in OrganizationRecord doesn't compile
 * until it is added here.
 */
const TEXTS: Readonly<Record<Status, MessageId>> = {
  Active: 'companies.status.active',
  'Grace Period': 'companies.status.payment_required',
  Suspended: 'companies.status.suspended',
  Cancelled: 'companies.status.cancelled',
};

/** How a company's subscriptions stand. */
export function CompanyStatus({ status }: { status: Status | null | undefined }) {
  // A status that the service sends but TEXTS lacks shows nothing, rather than a Text without an
  // id.
  if (!status || !(status in TEXTS)) return null;
  const text = <Text id={TEXTS[status]} />;
  if (status === 'Active') return text;
  if (status === 'Cancelled') return <State kind="off">{text}</State>;
  // Only "Suspended" and "Grace Period" get this far, so whatever isn't suspended is in its grace
  // period.
  const isSuspended = status === 'Suspended';
  return (
    <Tooltip
      elementType="span"
      text={isSuspended ? 'companies.suspended.tooltip' : 'companies.grace_period.tooltip'}
    >
      <State kind={isSuspended ? 'wrong' : 'waiting'}>{text}</State>
    </Tooltip>
  );
}

export const CompanyStatusFilter = (filter: FilterProps) => (
  <ChoiceFilter {...filter} all="drop_down.all" choices={TEXTS} />
);
