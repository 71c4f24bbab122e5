/*
 * Lists dial-in numbers with their filters, for the whole site or for one company. Numbers from
 * CompanyNumbersStore are filtered by feature flag and role, then flattened into rows of plain
 * values that the columns show and filter. Products and billing groups are looked up by id in
 * their own stores. The role also decides which columns and buttons appear and whether rows lead
 * to a record.
 */
import { useMemo } from 'react';
import { groupText } from '@/billing/billing-groups';
import { DialInBillingGroupsStore } from '@/billing/product-groups';
import { ProductsStore } from '@/billing/products';
import { DialInNumberType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { Features } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { CompanyNumbersStore } from '@/dial-in-numbers';
import type { MessageId } from '@/locales';
import { Account } from '@/session/account';
import { Button } from '@/ui/button/Button';
import { ListPage } from '@/ui/frames/records';
import { ChoiceFilter } from '@/ui/table/ChoiceFilter';
import type { Column } from '@/ui/table/DataTable';
import type { FilterProps } from '@/ui/table/tableColumns';
import { type Say, Text, useMessage } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { companyIdInView } from '../company/companyInView';

/**
 * The keys serve three purposes: the filter's choices, the type of a row's status and the lookup
 * of its text. A status added to the numbers needs an entry here.
 */
const STATUSES = {
  VISIBLE: 'dialin_numbers.status.VISIBLE',
  HIDDEN: 'dialin_numbers.status.HIDDEN',
  INACTIVE: 'dialin_numbers.status.INACTIVE',
} as const satisfies Record<string, MessageId>;
/**
 * The keys are the numeric number types written as text, which is how the filter's value is
 * compared in isSame.
 */
export const NUMBER_TYPES: Readonly<Record<string, MessageId>> = {
  0: 'dialin_numbers.number_type.0',
  1: 'dialin_numbers.number_type.1',
  2: 'dialin_numbers.number_type.2',
  3: 'dialin_numbers.number_type.3',
};
const StatusFilter = (filter: FilterProps) => (
  <ChoiceFilter {...filter} all="dailin_numbers.status.ALL" choices={STATUSES} />
);
const TypeFilter = (filter: FilterProps) => (
  <ChoiceFilter {...filter} all="dialin_numbers.number_type.ALL" choices={NUMBER_TYPES} />
);

/** Lines of browsers, which nobody dials. */
const NO_TELEPHONE = 'WEBRTC';
/** The word in place of a city, for numbers that cost callers nothing in all of a country. */
const NOWHERE = 'Toll-free';

/**
 * Ids and lists are already turned into text here, because the filter methods compare the row's
 * own values and not what a Cell renders.
 */
interface Row {
  readonly id: number;
  /**
   * International and national form together, so a filter on this column has both to look at.
   */
  readonly phone_number: string;
  readonly international: string;
  readonly locale: string | undefined;
  readonly country_code: string;
  readonly dialout: string;
  readonly location: string;
  readonly carrier: string | undefined;
  readonly products: string;
  readonly group: string;
  readonly number_type: number;
  readonly status: keyof typeof STATUSES;
}

/**
 * Lives outside the component, so one report is sent per page load, however many rows lack a group
 * and however often they are rebuilt.
 */
let hasReported = false;
function groupName(id: number | null | undefined, say: Say): string {
  // The loose comparison covers both null and undefined, while an id of 0 would still be looked
  // up.
  if (id == null) return '';
  const group = DialInBillingGroupsStore.find(id);
  if (group) return say(groupText(group.name));
  // Before the groups have loaded a missing one is expected; only afterwards does it mean that a
  // number points to an unknown group. The cell stays empty either way.
  if (DialInBillingGroupsStore.isLoaded() && !hasReported) {
    hasReported = true;
    errorReporter.sendError(
      'DialInNumbers#_renderBillingGroupName',
      new Error('DialInNumbers table was unable to render the billing group name for one or more dial-ins'),
    );
  }
  return '';
}

/**
 * Compares as text, since the filter's value is a key such as '2' while the row holds the number
 * 2.
 */
const isSame: Column<Row>['filterMethod'] = ({ id, value }, row) => String(row[id as keyof Row]) === value;
/**
 * Ignores case but looks at the start of the whole text: for products "Gold, Basic" the entry "go"
 * matches and "basic" doesn't, though it is one of the products.
 */
const beginsWith: Column<Row>['filterMethod'] = ({ id, value }, row) =>
  String(row[id as keyof Row])
    .toLowerCase()
    .startsWith(String(value).toLowerCase());

/** The telephone numbers of the site, or those of one company with what it sees of them. */
export function DialInNumbersTable() {
  const say = useMessage();
  const company = companyIdInView();
  const isReseller = useStore(Account, () => Account.isResellerAdmin());
  const hasTypes = useStore(Features, () => Features.enabled('FEATURE_FLAG_CALL_ME'));
  // The numbers and groups aren't read directly below. Subscribing to them and naming them as
  // dependencies is what rebuilds the rows when either store changes, because the memo reads the
  // stores itself.
  const numbers = useStore(CompanyNumbersStore, () => CompanyNumbersStore.all());
  const groups = useStore(DialInBillingGroupsStore, () => DialInBillingGroupsStore.all());
  // biome-ignore lint/correctness/useExhaustiveDependencies: the rows are made of what lies in these stores
  const rows = useMemo(
    () =>
      CompanyNumbersStore.getNumbersWithStatus(company)
        .filter(({ number_type, location }) => {
          // With the feature off, only meeting numbers are listed, for resellers too. The next
          // line hides browser lines from everybody but resellers.
          if (!hasTypes && number_type !== DialInNumberType.MEETING) return false;
          return isReseller || location !== NO_TELEPHONE;
        })
        .map(
          (number): Row => ({
            id: number.id,
            phone_number: `${number.international_format} ${number.number}`,
            international: number.international_format,
            locale: number.locale,
            country_code: number.country_code,
            dialout: number.dialout_country_codes?.join(', ') ?? '',
            location: number.location === NOWHERE ? say('billing_groups.names.toll_free') : number.location,
            carrier: number.carrier,
            products:
              number.product_ids?.map((id) => ProductsStore.find(id)?.display_name ?? '').join(', ') ?? '',
            group: groupName(number.grouped_billing_id, say),
            number_type: number.number_type,
            status: number.status,
          }),
        ),
    [numbers, groups, company, hasTypes, isReseller],
  );

  // Each id must be a key of Row, as the filter methods use it to pick the value. Columns with
  // show set to false are those meant for resellers, or for the feature that brings number types.
  const columns: Column<Row>[] = [
    {
      id: 'phone_number',
      Header: say('dialin_numbers.number'),
      place: 'lead',
      // Shows the international form alone, although the row's value also carries the national
      // one.
      Cell: ({ row }) => row.international,
    },
    { id: 'locale', Header: say('dialin_numbers.locale'), place: 'detail' },
    { id: 'country_code', Header: say('dialin_numbers.country') },
    { id: 'dialout', Header: say('dialin_numbers.dialout'), place: 'detail', maxWidth: 120 },
    { id: 'location', Header: say('dialin_numbers.location') },
    { id: 'carrier', Header: say('dialin_numbers.carrier'), show: isReseller, place: 'detail' },
    { id: 'products', Header: say('dialin_numbers.products'), filterMethod: beginsWith, maxWidth: 200 },
    {
      id: 'group',
      Header: say('dialin_numbers.billing_group'),
      show: isReseller,
      filterMethod: beginsWith,
    },
    {
      id: 'number_type',
      Header: say('dialin_numbers.number_type'),
      show: isReseller && hasTypes,
      Filter: TypeFilter,
      filterMethod: isSame,
      // A type without a text of its own is shown with that of type 0.
      Cell: ({ row }) => say(NUMBER_TYPES[row.number_type] ?? 'dialin_numbers.number_type.0'),
    },
    {
      id: 'status',
      Header: say('dialin_numbers.status'),
      Filter: StatusFilter,
      filterMethod: isSame,
      Cell: ({ row }) => say(STATUSES[row.status]),
    },
  ];
  // Builds the links within the current scope. Resellers get the link to add and rows that open a
  // record; others get the link to request. Rehoming is offered to resellers outside any company,
  // the same condition its page checks.
  const address = (path: string) => AdminUrls.buildCompanyUrl(`/dial-in-numbers/${path}`);
  return (
    <ListPage
      title="dialin_numbers.title"
      add={
        isReseller
          ? { id: 'add_dialin_link', text: 'dialin_numbers.add_number', to: address('add') }
          : { id: 'request_dialin_link', text: 'dialin_numbers.request_number', to: address('request') }
      }
      actions={
        isReseller &&
        company === undefined && (
          <Button id="rehome_link" look="tertiary" onClick={() => RequestHelper.navigate(address('rehome'))}>
            <Text id="dialin_numbers.rehome_number" />
          </Button>
        )
      }
      addressOf={isReseller ? ({ id }) => AdminUrls.buildRecordUrl('/dial-in-numbers', id) : undefined}
      data={rows}
      columns={columns}
    />
  );
}
