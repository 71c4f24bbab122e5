/*
 * Writes a row's billing group as text, and offers a choice of groups to filter by. The groups
 * come from a shared store, while the chosen one belongs to the caller and changes through
 * onChange.
 */
import { useEffect } from 'react';
import { groupText } from '@/billing/billing-groups';
import { DialInBillingGroupActions, DialInBillingGroupsStore } from '@/billing/product-groups';
import { useStore } from '@/core/dispatcher';
import { Icon } from '@/ui/icon/Icon';
import type { FilterProps } from '@/ui/table/tableColumns';
import { Text, useMessage } from '@/ui/text';

/** A column's cell. */
export const groupCell = ({ row }: { row: { readonly billing_group: string | null } }) =>
  row.billing_group && <Text id={groupText(row.billing_group)} />;

/** Leaves the calls of one group of dial-in numbers. */
export function BillingGroupFilter({ value, onChange, label }: FilterProps) {
  const say = useMessage();
  // A value that isn't text counts as no choice.
  const chosen = typeof value === 'string' ? value : '';
  const groups = useStore(DialInBillingGroupsStore, () => DialInBillingGroupsStore.all());
  // Asks once per mount, and not at all if the store is already loaded.
  useEffect(() => {
    if (!DialInBillingGroupsStore.isLoaded()) void DialInBillingGroupActions.index();
  }, []);
  // The chosen group is added to the names so that it can be shown before the groups arrive; the
  // Set drops it once it is among them.
  return (
    <span className="table__filter">
      <select aria-label={label} value={chosen} onChange={(event) => onChange(event.target.value)}>
        <option value="">
          <Text id="billing_group_drop_down.all_billing_groups" />
        </option>
        {[...new Set([...groups.map(({ name }) => name), chosen].filter(Boolean))].map((group) => (
          <option key={group} value={group}>
            {say(groupText(group))}
          </option>
        ))}
      </select>
      <Icon name="chevron-down" size="small" />
    </span>
  );
}
