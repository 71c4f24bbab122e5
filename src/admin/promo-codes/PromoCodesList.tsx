import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { Button } from '@/ui/button/Button';
import { PageHead } from '@/ui/frames/Page';
import { Link } from '@/ui/link/Link';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { useWholeTable } from '@/ui/table/useServerTable';
import { Text, useMessage } from '@/ui/text';
import { type PromoCode, PromoCodeActions, PromoCodesStore } from './PromoCodes';
import { promoCodeAddress } from './promoCodeAddress';

const open = (id?: number) => RequestHelper.navigate(promoCodeAddress(id));

const editCell = ({ row: { id, code } }: { row: PromoCode }) => (
  <Link onClick={() => open(id)}>
    <Text id="buttons.edit" /> <span className="unseen">{code}</span>
  </Link>
);

/** The site's promo codes: found by what is typed above the columns, opened by a press. */
export function PromoCodesList() {
  const say = useMessage();
  const canEdit = useStore(Account, () => Account.isResellerAdmin());
  const table = useWholeTable({ store: PromoCodesStore, actions: PromoCodeActions });

  const columns: Column<PromoCode>[] = [
    { id: 'code', Header: say('promo_codes.code'), place: 'lead' },
    {
      id: 'percentage_discount',
      Header: say('promo_codes.percentage_discount'),
      place: 'sum',
      Cell: ({ value }) => `${value}%`,
    },
    { id: 'subscription_count', Header: say('promo_codes.subscription_count'), place: 'detail' },
    {
      id: 'created_at',
      Header: say('promo_codes.created_at'),
      filterable: false,
      Cell: ({ row }) => row.created_at && getTime(row.created_at, 'MMM D YYYY h:mm A z', 'GMT'),
    },
    {
      id: 'id',
      Header: say('promo_codes.edit'),
      place: 'end',
      show: canEdit,
      sortable: false,
      filterable: false,
      Cell: editCell,
    },
  ];
  return (
    <>
      <PageHead title={<Text id="promo_codes.title" />} figure={table.data.length || undefined}>
        {canEdit && (
          <Button onClick={() => open()}>
            <Text id="promo_codes.add_code" />
          </Button>
        )}
      </PageHead>
      <DataTable
        {...table}
        columns={columns}
        aria-label={say('promo_codes.title')}
        className="table--few"
        filterable
        getTrProps={(row) => (canEdit ? { onClick: () => open(row.id) } : {})}
      />
    </>
  );
}
