/*
 * Follows one payment through two people: marta pays part of what her company owes, priya refunds
 * it, and marta then looks up her invoices. The amount due is read from the page at the start, and
 * later expectations are calculated from it, so the steps depend on their order. The odd sum of
 * $12.34 is what finds the payment again in the refund list.
 */
import { axe, expect, test } from './test';

// A second refund is refused.
test.use({ expectedErrors: [/status of 422/] });

test('an amount due is paid once, the payment is refunded once, and its invoice opened', async ({
  newPerson,
}) => {
  const marta = await newPerson('marta@northlight.example');
  await marta.goto('/admin/company/billing/make-payment');
  const due = marta.getByRole('heading', { name: 'Amount due' });
  await expect(due).toContainText('$1,');
  await axe(marta);
  // Leaves digits and the point: "Amount due $1,250.00" would become 1250.
  const before = Number((await due.innerText()).replace(/[^\d.]/g, ''));
  const money = new Intl.NumberFormat('en', { style: 'currency', currency: 'USD' });
  const amount = marta.getByLabel('Amount being paid');
  await expect(amount).toHaveValue(money.format(before));
  // typed over what stands there, with a decimal comma, and sent by the same hand
  await amount.click();
  await marta.keyboard.type('12,34');
  await marta.keyboard.press('Enter');
  await expect(marta.getByRole('dialog')).toContainText('4242');
  await axe(marta);
  // The double click tries to pay twice. From 1250.00 the amount due must fall to 1237.66; a
  // second payment would bring it to 1225.32.
  await marta.getByRole('button', { name: 'Pay $12.34' }).dblclick();
  await expect(marta.getByText('Payment has been successfully processed.')).toBeVisible();
  await expect(amount).toHaveValue(money.format(before - 12.34));
  await expect(due).toContainText(money.format(before - 12.34));

  const priya = await newPerson('priya@velmora.example');
  await priya.goto('/admin/company/billing/issue-refund?company=1');
  const refund = priya.getByRole('button', { name: 'Refund' });
  await priya
    .getByRole('row', { name: /\$12\.34/ })
    .getByRole('radio')
    .check();
  await refund.click();
  await expect(priya.getByLabel('Amount To Refund:')).toHaveValue('$12.34');
  await expect(priya.getByText('$12.34 goes back to the card •••• 4242.')).toBeVisible();
  await axe(priya);
  await priya.getByRole('button', { name: 'Confirm' }).click();
  await expect(priya.getByText('Refund has been successfully processed')).toBeVisible();
  // The same payment is still chosen, so this asks for its refund a second time and leads to the
  // 422 that is allowed above.
  await refund.click();
  await priya.getByRole('button', { name: 'Confirm' }).click();
  await expect(priya.getByText('This payment has been refunded already.')).toBeVisible();

  await marta.goto('/admin/company/reports/invoices');
  await marta
    .getByRole('img', { name: /Total charges/ })
    .getByText(/^Dec \d+$/)
    .click();
  // The month stands in the number of the invoice, so a click on a day in December must open one
  // with -12- in it.
  await expect(marta.getByRole('heading', { name: /Invoice #\d+-12-/ })).toBeVisible();
  await marta.goBack();
  await marta.getByRole('link', { name: 'Details' }).first().click();
  await expect(marta.getByRole('heading', { name: /Invoice #/ })).toBeVisible();
  // The invoice still shows the full amount from before the payment.
  await expect(marta.getByRole('article')).toContainText(money.format(before));
  await axe(marta);
  const address = await marta.getByRole('link', { name: 'Download PDF' }).getAttribute('href');
  // The request carries the cookies of the page, so the file is fetched as marta. A PDF begins
  // with these five characters.
  const file = await marta.request.get(address ?? '');
  expect((await file.body()).subarray(0, 5).toString()).toBe('%PDF-');
});
