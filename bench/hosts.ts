/*
 * Fills a test service by pushing straight onto its lists, then times three requests of a
 * signed-in visitor. Each request runs ten times in a row, and the service is closed even if one
 * fails.
 */
import { newAccount } from '../service/areas/people/accounts/Account';
import { newCompany } from '../service/areas/people/organizations/Company';
import { startTestService, Visitor } from '../service/testing';

/** Measures the console's lists with 20,000 hosts and 10,000 companies: `npm run bench:hosts`. */
const service = await startTestService();
try {
  const { accounts, organizations } = service.data;
  // The last id is 109,999, the one that the first request below looks for.
  for (let id = 100_000; id < 110_000; id++)
    organizations.push(newCompany({ id, name: `Company ${id}`, subdomain: `company-${id}` }));
  // `index % 997` gives each name to about 20 hosts, so sorting by name meets many equals.
  for (let index = 0; index < 20_000; index++)
    accounts.push(
      newAccount({
        id: 1_000_000 + index,
        organization_id: 2,
        role: 'organizer',
        conference_code: String(3_000_000_000 + index),
        person: { id: 2_000_000 + index, name: `Host ${index % 997}`, email: `host${index}@harbour.example` },
      }),
    );
  const priya = await Visitor.open(service, 'priya@velmora.example');
  for (const [name, path] of Object.entries({
    'a company among 10,000': '/organization?name=109999&page=1&per_page=10',
    'all hosts, by name': '/organization_accounts?organization_id=2&sorted[0][id]=name',
    'a page of hosts, filtered':
      '/organization_accounts?organization_id=2&page_only=true&email=host1999&sorted[0][id]=account_id&page=1',
  })) {
    const times = [];
    for (let turn = 0; turn < 10; turn++) {
      const start = performance.now();
      await priya.get(path);
      times.push(performance.now() - start);
    }
    // Sorted as numbers, since the default order compares text. Index 5 is then the sixth of ten
    // times and index 9 the slowest.
    times.sort((a, b) => a - b);
    console.log(`${name}: half within ${times[5]?.toFixed()} ms, all within ${times[9]?.toFixed()} ms`);
  }
} finally {
  await service.close();
}
