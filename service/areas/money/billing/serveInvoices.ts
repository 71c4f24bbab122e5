/*
 * Gives those who administer a company its invoices, its list of transactions and its receipts. An
 * invoice is first made into a sheet, which goes out as data for the summary or is drawn as a PDF,
 * so the two agree. Rows and receipts come from the ledger by way of ownTransaction. A PDF can
 * also be opened with a token instead of a session.
 */
import type { FastifyRequest } from 'fastify';
import { AccountTransactionType as T } from '../../../../src/core/constants/billing';
import { plainPage } from '../../../ground/plainPage';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { languageOf } from '../../../mails';
import { languageAsked } from '../../../refusals';
import { sessionAdministers, signedIn } from '../../people/accounts/rights';
import { invoicePdf } from './invoicePdf';
import { invoiceSheet } from './invoiceSheet';
import { pdfName } from './invoicing';
import { MOVED, ownTransaction, receiptBody } from './ownTransactions';

type ById = { Params: { id: string } };

/** Invoices and receipts, for those who pay. */
export function serveInvoices(service: Service): void {
  const { http, data, tables, tokens } = service;

  const languageFor = (request: FastifyRequest) => languageOf(service, languageAsked(data, request));

  // Both the summary and the PDF opened without a token come through here, so they follow one rule
  // on who may look.
  function invoiceFor(session: Parameters<typeof signedIn>[1], id: string) {
    signedIn(data, session);
    const invoice = tables.invoices.get(Number(id));
    // Whether an invoice exists is nobody else's business.
    if (!invoice || !sessionAdministers(data, session, invoice.organization_id))
      throw new Refusal(404, 'There is no such invoice.');
    return invoice;
  }
  http.get<ById>('/billing_account_invoice_summary/:id', ({ params, session }) => {
    const invoice = invoiceFor(session, params.id);
    const pdf_filename = pdfName(invoice.number);
    const { organization_id, billing_date } = invoice;
    // "Below" leaves out the invoice itself. With bills of March, April and May, asking for April
    // gives March and then April in bills; the first bill a company ever had stands there alone.
    const before = { organization_id, billing_date: { below: billing_date } };
    return {
      id: invoice.id,
      pdf_filename,
      s3_url: `/billing_account_invoice_summary/${invoice.id}/${pdf_filename}`,
      sheet: invoiceSheet(service, invoice),
      bills: [...tables.invoices.find(before, { order: '-billing_date', limit: 1 }), invoice],
    };
  });
  http.get<{ Params: { id: string; file: string }; Querystring: { token?: string } }>(
    '/billing_account_invoice_summary/:id/:file',
    { config: { page: true } },
    async (request, reply) => {
      const { params, query, session } = request;
      // Without a token that can be read, the lookup is made with 0.
      const mailed = tables.invoices.get(tokens.read<number>('invoice', query.token) ?? 0);
      // A token opens the one invoice it names: one made for invoice 7 doesn't help with the path
      // of invoice 8, which then needs a session with the right to it.
      const invoice = String(mailed?.id) === params.id ? mailed! : invoiceFor(session, params.id);
      // The file name in the path isn't used; the one in the header is made from the invoice's
      // number. The answer is for one reader, so caches are told not to keep it.
      return reply
        .type('application/pdf')
        .header('cache-control', 'private, no-store')
        .header('content-disposition', `inline; filename="${pdfName(invoice.number)}"`)
        .send(await invoicePdf(invoiceSheet(service, invoice), languageFor(request)));
    },
  );

  // The payments of the person who pays: hosts have none.
  http.get('/billing_transactions', (request) => {
    const { organization_id } = signedIn(data, request.session);
    if (!sessionAdministers(data, request.session, organization_id)) return [];
    // Failed payments and plain charges aren't in MOVED and so don't appear. The newest 500 are
    // given.
    return tables.transactions
      .find({ organization_id, transaction_type: MOVED }, { order: '-created_at', limit: 500 })
      .map((entry) => ownTransaction(service, entry, languageFor(request)));
  });
  http.get<ById>('/billing/invoice/:id', { config: { page: true } }, (request, reply) => {
    const { params, session } = request;
    const language = languageFor(request);
    signedIn(data, session);
    // Only payments have a receipt: the id of a refund or a credit gets the same 404 as one that
    // doesn't exist.
    const entry = tables.transactions.get(Number(params.id));
    if (
      !entry ||
      entry.transaction_type !== T.PAYMENT ||
      !sessionAdministers(data, session, entry.organization_id)
    )
      throw new Refusal(404, 'There is no such receipt.');
    return plainPage(reply, data.site.display_name, receiptBody(service, entry, language), {
      isFramed: true,
      language,
    });
  });
}
