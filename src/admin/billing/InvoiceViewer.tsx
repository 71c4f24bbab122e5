/*
 * Shows the invoice whose id stands in the address, taking it from the store or asking the service
 * when the store lacks it. The request's result isn't used directly: the view follows the store,
 * and only an error is kept locally.
 */
import { useEffect, useState } from 'react';
import { useLocation, useParams, useSearchParams } from 'react-router';
import { getInvoiceSummary, InvoiceSummaryStore } from '@/billing/accounts';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { Alert } from '@/ui/alert/Alert';
import { Button, buttonClasses } from '@/ui/button/Button';
import { PageHead } from '@/ui/frames/Page';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { BillChange } from '../reports/BillChange';
import { InvoiceSheetView } from './InvoiceSheetView';

/** One invoice as it is on paper, and its PDF. The route names it, or `invoice` in the address. */
export function InvoiceViewer() {
  const [search] = useSearchParams();
  // The route's parameter wins over the query, and with neither the id is an empty string.
  const id = useParams().id ?? search.get('invoice') ?? '';
  const invoice = useStore(InvoiceSummaryStore, () => InvoiceSummaryStore.find(id));
  // React Router gives the first entry of a session the key `default`, which is how `back` knows
  // that no page of ours came before.
  const { key } = useLocation();
  /** Goes back to the list as it was left, with its filters. People who came by a mail's link have none behind them. */
  const back = () =>
    key === 'default'
      ? RequestHelper.navigate(AdminUrls.buildCompanyUrl('/reports/invoices'))
      : history.back();
  // Holds the id that failed instead of a flag, so an error for one invoice isn't shown for the
  // next when the address changes under the same component.
  const [failed, setFailed] = useState<string>();
  useEffect(() => {
    if (InvoiceSummaryStore.find(id)) return;
    setFailed(undefined);
    void getInvoiceSummary(id).then(({ error }) => error && setFailed(id));
  }, [id]);

  // An invoice in the store comes before a remembered failure, so one that arrives later by
  // another way is still shown.
  if (!invoice)
    return failed === id ? (
      <Alert open type="error" closable message={<Text id="invoices.errors.receive" />} />
    ) : (
      <Loading />
    );
  const { s3_url, pdf_filename, sheet, bills } = invoice;
  return (
    <>
      <PageHead title={<Text id="invoice.heading" />} figure={sheet && `#${sheet.number}`}>
        <ExternalLink className={buttonClasses({})} href={s3_url} target="_blank">
          <Text id="invoice.download_pdf" />
        </ExternalLink>
        <Button look="tertiary" onClick={back}>
          <Text id="buttons.back" />
        </Button>
      </PageHead>
      {sheet && bills && <BillChange bills={bills} code={sheet.currency} />}
      {sheet ? (
        <InvoiceSheetView sheet={sheet} />
      ) : (
        <p>
          <Text id="invoice.fallback_description" values={{ filename: <b>{pdf_filename}</b> }} />
        </p>
      )}
    </>
  );
}
