import { NotBuiltYet } from '@/ui/error/NotBuiltYet';
import { latePanel } from '@/ui/frames/places';
import { billsCustomers, isReseller, isResellerOrBills, never } from '../conditions';
import type { ConsolePlaces } from '../frame/ConsolePlace';
import { companyReports } from '../reportPlaces';

/** The screens about one company. A new one is a line here. */
export const companyPlaces: ConsolePlaces = [
  [
    { path: '/general', label: 'sidebar.general', Screen: NotBuiltYet },
    { path: '/developers', label: 'sidebar.developers', Screen: NotBuiltYet },
  ],
  [
    {
      path: '/billing',
      label: 'sidebar.billing',
      parts: [
        { path: '/billing/subscriptions', label: 'sidebar.billing.subscriptions', Screen: NotBuiltYet },
        {
          path: '/billing/payment-method',
          label: 'sidebar.billing.payment_method',
          isListed: billsCustomers,
          Screen: NotBuiltYet,
        },
        {
          path: '/billing/storage',
          label: 'sidebar.billing.storage',
          isListed: isResellerOrBills,
          Screen: NotBuiltYet,
        },
        {
          path: '/billing/address',
          label: 'sidebar.billing.account_information',
          isListed: isResellerOrBills,
          Screen: NotBuiltYet,
        },
        {
          path: '/billing/create-transaction',
          label: 'sidebar.billing.create_transaction',
          isThere: isReseller,
          Screen: NotBuiltYet,
        },
        {
          path: '/billing/make-payment',
          label: 'sidebar.billing.make_payment',
          isListed: billsCustomers,
          Screen: NotBuiltYet,
        },
        {
          path: '/billing/issue-refund',
          label: 'sidebar.billing.issue_refund',
          isThere: isReseller,
          Screen: NotBuiltYet,
        },
        {
          path: '/billing/payment-allocations',
          label: 'sidebar.billing.payment_allocations',
          isThere: isReseller,
          Screen: NotBuiltYet,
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
    { path: '/dial-in-numbers', label: 'sidebar.dialin_numbers', Screen: NotBuiltYet },
    { path: '/greetings', label: 'sidebar.greetings', isListed: isReseller, Screen: NotBuiltYet },
    { path: '/add-greeting', label: 'sidebar.greetings', isListed: never, Screen: NotBuiltYet },
    { path: '/upload-csv', label: 'sidebar.company_directory', Screen: NotBuiltYet },
    { path: '/design', label: 'sidebar.design', Screen: NotBuiltYet },
  ],
  [
    { path: '/invoice', label: 'reports.list.invoices', isListed: never, Screen: NotBuiltYet },
    { path: '/:org_id/invoice/:id', label: 'reports.list.invoices', isListed: never, Screen: NotBuiltYet },
  ],
];
