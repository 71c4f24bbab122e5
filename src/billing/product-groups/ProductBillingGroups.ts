import {
  PaginatedResourceStore,
  type RecordId,
  ResourceActions,
  ResourceApi,
  ResourceListStore,
  ResourceServerActions,
} from '@/core/resources';
import type { SelectOption } from '@/ui/select/options';
import { OrganizationSubscriptionsStore } from '../subscriptions';

/** Dial-in numbers whose minutes cost the same. */
export interface DialInBillingGroup {
  readonly id: number;
  /** "local": people read "billing_groups.names.local" where there is such a text, else the name itself. */
  readonly name: string;
  readonly description: string;
}

/** What a group's minutes cost with one product of the catalogue. New subscriptions get a copy. */
export interface ProductBillingGroup {
  readonly id: number;
  readonly product_id: number;
  readonly grouped_billing_id: number;
  /** The text that names the group. */
  readonly description: string;
  /** In the currency's smallest unit, with a tenth; 0 for minutes without end. */
  readonly rate: number;
  readonly free_usage: number;
}

declare module '@/core/resources' {
  interface ListResources {
    DIAL_IN_BILLING_GROUPS: DialInBillingGroup;
    PRODUCT_BILLING_GROUPS: ProductBillingGroup;
  }
}

interface GroupOption extends SelectOption {
  readonly value: number;
  readonly label: string;
}

class ProductGroups extends PaginatedResourceStore<'PRODUCT_BILLING_GROUPS'> {
  chargesForProduct = (productId: RecordId) =>
    this.all().some(({ product_id, rate }) => String(product_id) === String(productId) && Number(rate) > 0);

  /** The groups of some products, each once. */
  getSelectOptionsForProducts(productIds: readonly RecordId[]): GroupOption[] {
    const wanted = new Set(productIds.map(String));
    const found = new Map<number, GroupOption>();
    for (const { product_id, grouped_billing_id: value, description: label } of this.all())
      if (wanted.has(String(product_id)) && !found.has(value)) found.set(value, { value, label });
    return [...found.values()];
  }
  /** For a number that belongs to a company: the groups of what it has subscribed to. */
  getSelectOptionsForOrganizationCustomNumbers = (organizationId: RecordId) =>
    this.getSelectOptionsForProducts(
      OrganizationSubscriptionsStore.getSubscribedPlanIDs(Number.parseInt(String(organizationId), 10)),
    );
}

type Price = Partial<Record<keyof ProductBillingGroup, unknown>>;

/** The message id that tells what is wrong with a price. */
function faultOf({ rate = 0, free_usage = 0 }: Price): string | undefined {
  if (!Number.isInteger(free_usage) || Number(free_usage) < 0)
    return 'validations.product_billing_groups.negative_free_usage';
  return Number(rate) >= 0 ? undefined : 'validations.product_billing_groups.negative_rate';
}

class ProductGroupActions extends ResourceActions<'PRODUCT_BILLING_GROUPS'> {
  protected override validateCreate = (price: object) => faultOf(price);
  protected override validateUpdate = (_: RecordId, price: object) => faultOf(price);
}

export const ProductBillingGroupsStore = new ProductGroups('PRODUCT_BILLING_GROUPS');
export const ProductBillingGroupActions = new ProductGroupActions(
  new ResourceApi('/product_billing_groups', new ResourceServerActions('PRODUCT_BILLING_GROUPS')),
  'PRODUCT_BILLING_GROUPS',
);

class DialInGroups extends ResourceListStore<'DIAL_IN_BILLING_GROUPS'> {
  /** Groups that the product doesn't have yet. */
  getGroupOptionsForProduct = (productId: RecordId): GroupOption[] => {
    const held = new Set(
      ProductBillingGroupsStore.all()
        .filter(({ product_id }) => String(product_id) === String(productId))
        .map(({ grouped_billing_id }) => grouped_billing_id),
    );
    return this.all()
      .filter(({ id }) => !held.has(id))
      .map(({ id, name }) => ({ value: id, label: name }));
  };
}

export const DialInBillingGroupsStore = new DialInGroups('DIAL_IN_BILLING_GROUPS');

class DialInGroupActions extends ResourceActions<'DIAL_IN_BILLING_GROUPS'> {
  protected override validateCreate = ({ name }: { name?: string }) =>
    name?.trim() ? undefined : 'grouped_billing.errors.blank_name';
}
export const DialInBillingGroupActions = new DialInGroupActions(
  new ResourceApi('/dial_in_billing_groups', new ResourceServerActions('DIAL_IN_BILLING_GROUPS')),
  'DIAL_IN_BILLING_GROUPS',
);
