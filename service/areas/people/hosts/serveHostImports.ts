import { plainLine } from '../../../../src/core/validation';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { takeMails } from '../accounts/mailShare';
import { findAccount } from '../accounts/rights';
import { fileOfForm } from '../imports/fileOfForm';
import { findCompany } from '../organizations/Company';
import { isTaken, type NewHost } from './hostChanges';
import { scopeOf } from './hostScope';
import { addHosts, type HostImport, readHosts } from './importHosts';

/** A file of hosts that is being worked on. Its id is the company's. */
interface HeldImport {
  id: number;
  account_id: number;
  filename: string;
  hosts: NewHost[];
  known?: number;
}

declare module '../../../ground/area' {
  interface Tables {
    hostImports: HeldImport;
  }
}

/** Files of hosts, worked on in the background. */
export function serveHostImports(service: Service): void {
  const { http, data, tables } = service;

  /** The last file of each company, for the pages that follow it. */
  const imports = new Map<number, HostImport>();

  /** Adds those of a file who aren't there yet. */
  function work({ id, account_id, filename, hosts, known = 0 }: HeldImport): HostImport | undefined {
    const by = findAccount(data, account_id);
    // whoever brought the file has left since
    if (!by) {
      tables.hostImports.remove({ id });
      return undefined;
    }
    const company = findCompany(service, id);
    const rest = hosts.filter(({ email }) => !isTaken(service, company, email));
    const done = hosts.length - rest.length;
    const job: HostImport = { filename, total: hosts.length, known, done, added: done, isDone: false };
    imports.set(id, job);
    addHosts(service, company, by, rest, job)
      .catch((error) => {
        job.isDone = true;
        console.error('Hosts of a file:', error);
      })
      .then(() => tables.hostImports.remove({ id }))
      .catch(console.error);
    return job;
  }
  // What a restart has cut off goes on, once the service has an address that invitations can name.
  http.server.once('listening', () => tables.hostImports.find().forEach(work));

  http.post('/organization_accounts/upload_csv', async (request) => {
    // Before anything is read: the company is named by the form itself.
    scopeOf(service, request);
    const { bytes, filename, fields } = await fileOfForm(request.parts(), 'uploaded_file');
    const { company, account, isReseller } = scopeOf(service, request, fields.organization_id ?? '');
    const found = await readHosts(service, company, account, bytes, isReseller);
    if (imports.get(company.id)?.isDone === false)
      throw new Refusal(409, 'Another file is being processed. Wait until it is done.');
    if (!isReseller) takeMails(service, account, found.hosts.length);
    return work(
      tables.hostImports.put({
        id: company.id,
        account_id: account.id,
        filename: plainLine(filename) || 'people.csv',
        ...found,
      }),
    );
  });
  http.get(
    '/organization_accounts/upload_csv',
    (request) => imports.get(scopeOf(service, request).company.id) ?? {},
  );
}
