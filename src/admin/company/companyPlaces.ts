import { latePanel } from '@/ui/frames/places';
import { billsCustomers, isReseller, isResellerOrBills, never, paysByHand } from '../conditions';
import type { ConsolePlaces } from '../frame/ConsolePlace';
import { companyReports } from '../reportPlaces';

/** The screens about one company. A new one is a line here. */
export const companyPlaces: ConsolePlaces = [
  [
    {
      path: '/general',
      label: 'sidebar.general',
      Screen: latePanel(async () => (await import('../settings/CompanyGeneralPage')).CompanyGeneralPage),
    },
    {
      path: '/developers',
      label: 'sidebar.developers',
      Screen: latePanel(
        async () => (await import('../developers/CompanyDevelopersPage')).CompanyDevelopersPage,
      ),
    },
  ],
  [
    {
      path: '/billing',
      label: 'sidebar.billing',
      parts: [
        {
          path: '/billing/subscriptions',
          label: 'sidebar.billing.subscriptions',
          Screen: latePanel(
            async () => (await import('../subscriptions/SubscriptionsRoutes')).SubscriptionsRoutes,
          ),
        },
        {
          path: '/billing/payment-method',
          label: 'sidebar.billing.payment_method',
          isListed: billsCustomers,
          Screen: latePanel(async () => (await import('../billing/PaymentMethodPage')).PaymentMethodPage),
        },
        {
          path: '/billing/storage',
          label: 'sidebar.billing.storage',
          isListed: isResellerOrBills,
          Screen: latePanel(
            async () => (await import('../storage/StorageRetentionPage')).StorageRetentionPage,
          ),
        },
        {
          path: '/billing/address',
          label: 'sidebar.billing.account_information',
          isListed: isResellerOrBills,
          Screen: latePanel(
            async () => (await import('../billing/BillingAddressForm')).CompanyBillingAddress,
          ),
        },
        {
          path: '/billing/create-transaction',
          label: 'sidebar.billing.create_transaction',
          isThere: isReseller,
          Screen: latePanel(
            async () => (await import('../billing/CreateTransactionPage')).CreateTransactionPage,
          ),
        },
        {
          path: '/billing/make-payment',
          label: 'sidebar.billing.make_payment',
          isListed: paysByHand,
          Screen: latePanel(async () => (await import('../billing/MakePaymentPage')).MakePaymentPage),
        },
        {
          path: '/billing/issue-refund',
          label: 'sidebar.billing.issue_refund',
          isThere: isReseller,
          Screen: latePanel(async () => (await import('../billing/IssueRefundPage')).IssueRefundPage),
        },
        {
          path: '/billing/payment-allocations',
          label: 'sidebar.billing.payment_allocations',
          isThere: isReseller,
          Screen: latePanel(
            async () => (await import('../billing/PaymentAllocationsTable')).PaymentAllocationsTable,
          ),
        },
      ],
    },
  ],
  [companyReports],
  [
    {
      path: '/users',
      label: 'sidebar.users',
      Screen: latePanel(async () => (await import('../users/UsersRoutes')).UsersRoutes),
    },
    {
      path: '/users/departments',
      label: 'sidebar.users.departments',
      Screen: latePanel(async () => (await import('../departments/DepartmentsRoutes')).DepartmentsRoutes),
    },
  ],
  [
    {
      path: '/dial-in-numbers',
      label: 'sidebar.dialin_numbers',
      Screen: latePanel(
        async () => (await import('../dial-in-numbers/DialInNumbersRoutes')).DialInNumbersRoutes,
      ),
    },
    {
      path: '/greetings',
      label: 'sidebar.greetings',
      isListed: isReseller,
      Screen: latePanel(async () => (await import('../greetings/GreetingsPage')).GreetingsPage),
    },
    {
      path: '/add-greeting',
      label: 'sidebar.greetings',
      isListed: never,
      Screen: latePanel(async () => (await import('../greetings/AddGreetingPage')).AddGreetingPage),
    },
    {
      path: '/upload-csv',
      label: 'sidebar.company_directory',
      Screen: latePanel(async () => (await import('../directory/CompanyDirectoryPage')).CompanyDirectoryPage),
    },
    {
      path: '/design',
      label: 'sidebar.design',
      Screen: latePanel(async () => (await import('../design/DesignPage')).DesignPage),
    },
  ],
  [
    {
      path: '/invoice',
      label: 'reports.list.invoices',
      isListed: never,
      Screen: latePanel(async () => (await import('../billing/InvoiceViewer')).InvoiceViewer),
    },
    {
      path: '/:org_id/invoice/:id',
      label: 'reports.list.invoices',
      isListed: never,
      Screen: latePanel(async () => (await import('../billing/InvoiceViewer')).InvoiceViewer),
    },
  ],
];
