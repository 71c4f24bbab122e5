/*
 * Lists the promo codes and, for a reseller's administrator, leads to the pages that add or change
 * them. The rows come from the promo code store by way of useWholeTable, whose result is spread
 * into ListPage first, so the props written after it win. Others see the same columns without
 * those ways in.
 */
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { Account } from '@/session/account';
import { ListPage } from '@/ui/frames/records';
import { useWholeTable } from '@/ui/table/useServerTable';
import { useIntl, useMessage } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { PromoCodeActions, PromoCodesStore } from './PromoCodes';

/**
 * Called without an id for the button that adds a code, and with a row's id to open that code.
 */
const address = (id?: number) => AdminUrls.buildRecordUrl('/promo-codes', id);

/** The site's promo codes: found by what is typed above the columns, opened by a press. */
export function PromoCodesList() {
  const say = useMessage();
  const { formatNumber } = useIntl();
  // Decides both the add button and the rows' addresses; when false, both are undefined.
  const canEdit = useStore(Account, () => Account.isResellerAdmin());
  return (
    <ListPage
      {...useWholeTable({ store: PromoCodesStore, actions: PromoCodeActions })}
      title="promo_codes.title"
      add={canEdit ? { text: 'promo_codes.add_code', to: address() } : undefined}
      addressOf={canEdit ? ({ id }) => address(id) : undefined}
      edit="promo_codes.edit"
      className="table--few"
      columns={[
        { id: 'code', Header: say('promo_codes.code'), place: 'lead' },
        {
          id: 'percentage_discount',
          Header: say('promo_codes.percentage_discount'),
          place: 'sum',
          // The percent style multiplies by 100, so the stored whole number is divided first: 25
          // becomes 0.25 and is shown as 25%.
          Cell: ({ value }) =>
            formatNumber(Number(value) / 100, { style: 'percent', maximumFractionDigits: 2 }),
        },
        {
          id: 'subscription_count',
          Header: say('promo_codes.subscription_count'),
          place: 'figure',
        },
        {
          id: 'created_at',
          Header: say('promo_codes.created_at'),
          filterable: false,
          // A null date leaves the cell empty. The zone is fixed to GMT, not the reader's own.
          Cell: ({ row }) => row.created_at && getTime(row.created_at, DATE_TIME_ZONE_FORMAT, 'GMT'),
        },
      ]}
    />
  );
}
