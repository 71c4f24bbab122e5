import billing from './billing.json';
import catalogue from './catalogue.json';
import company from './company.json';
import frame from './frame.json';
import money from './money.json';
import people from './people.json';
import reports from './reports.json';
import reseller from './reseller.json';
import settings from './settings.json';

/** What only the administration console says: a file for each family of its screens. */
export default {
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
