import signUp from '../app/signup.json';
import billing from './billing.json';
import catalogue from './catalogue.json';
import company from './company.json';
import frame from './frame.json';
import money from './money.json';
import people from './people.json';
import reports from './reports.json';
import reseller from './reseller.json';
import settings from './settings.json';

/** What the administration console says: a file for each family of its screens, and the words of the sign-up. */
export default {
  ...signUp,
  ...frame,
  ...reseller,
  ...company,
  ...people,
  ...catalogue,
  ...reports,
  ...billing,
  ...money,
  ...settings,
};
